/*
 * A page without state or steps of its own: what it shows is in its template, and the rest of its
 * behaviour comes from BasePage.
 */
import { Component } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';

@Component({
  selector: 'page-stat-jockey-draw-popup',
  imports: [BackButtonComponent, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './jockey-draw-records.page.html',
})
export class StatJockeyDrawPopupPage extends BasePage {}

/*
 * Declares a page with no logic of its own: its behaviour comes from BasePage, and its template
 * may use the Ionic frame, the back button and the translate pipe.
 */
import { Component } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';

@Component({
  selector: 'page-stat-quinella-combo-records',
  imports: [BackButtonComponent, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './pair-records.page.html',
})
export class StatQuinellaComboRecordsPage extends BasePage {}

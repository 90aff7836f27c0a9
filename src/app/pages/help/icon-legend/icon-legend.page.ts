/*
 * Hands the constant groups of signs to the template and has no logic or changing state of its
 * own.
 */
import { Component } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { LEGEND } from './legend';

/** What the icons of the race card and of a horse's page mean. */
@Component({
  selector: 'page-icon-info',
  imports: [BackButtonComponent, IconComponent, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './icon-legend.page.html',
  styleUrl: './icon-legend.page.scss',
})
export class IconInfoPage extends BasePage {
  /**
   * Built once, when the legend's module loads, so a page opened again shows the same objects;
   * they are readonly and must stay unchanged.
   */
  protected readonly groups = LEGEND;
}

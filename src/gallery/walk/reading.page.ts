/*
 * Lays out numbered lines under a header of two bars and writes the direction of the latest swipe
 * over the content into the second bar. The class adds no scroll handling of its own and leaves
 * that to its base class.
 */
import { Component } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import type { Swipe } from '#app/directives/custom-hammer.config';
import { AutoHideHeaderPage } from '#app/baseClasses/auto-hide-header.page';

/** A long page whose header makes room while one reads. */
@Component({
  selector: 'app-reading',
  imports: [IonContent, IonHeader, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar><ion-title>Reading</ion-title></ion-toolbar>
      <ion-toolbar
        ><ion-title>Swiped: {{ swiped }}</ion-title></ion-toolbar
      >
    </ion-header>
    <ion-content (swipe)="swiped = $event.direction">
      <h2 class="sticks-below-header">Lines</h2>
      @for (line of lines; track line) {
        <p>Line {{ line }}</p>
      }
    </ion-content>
  `,
  styleUrl: './walk.page.scss',
})
export class ReadingPage extends AutoHideHeaderPage {
  /**
   * Empty until the first swipe; each later one replaces it.
   */
  protected swiped: Swipe['direction'] | '' = '';
  /**
   * The numbers 1 to 80, all different, so each can serve as its own key in the template's loop.
   */
  protected readonly lines = Array.from({ length: 80 }, (_, i) => i + 1);
}

import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular';

/** Where the journeys through pages, steps and dialogs start. */
@Component({
  selector: 'app-walk',
  imports: [IonContent],
  template: '<ion-content><h1>Walk</h1></ion-content>',
})
export class WalkPage {}

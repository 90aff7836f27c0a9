import { Component } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { IonApp, IonContent, provideIonicAngular } from '@ionic/angular';

/** The least that the UI kit can show. The app's own start is measured against it. */
@Component({
  selector: 'app-root',
  imports: [IonApp, IonContent],
  template: `<ion-app><ion-content></ion-content></ion-app>`,
})
class EmptyPageComponent {}

bootstrapApplication(EmptyPageComponent, { providers: [provideIonicAngular({ mode: 'md' })] }).catch(
  (error) => console.error('[empty-page]', error),
);

/*
 * What the app uses of its UI kit from the first page on. The kit's own index is out of bounds: whoever imports one
 * name of it has every page wait for all. Whatever is wanted later is imported from its own file:
 * '@ionic/angular/ion-refresher'.
 */
export { IonApp } from '@ionic/angular/ion-app';
export { IonFooter } from '@ionic/angular/ion-footer';
export { IonHeader } from '@ionic/angular/ion-header';
export { IonSpinner } from '@ionic/angular/ion-spinner';
export { IonTitle } from '@ionic/angular/ion-title';
export { IonToolbar } from '@ionic/angular/ion-toolbar';
export { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
export { MenuController } from '@ionic/angular/menu-controller';
export { NavController } from '@ionic/angular/nav-controller';
export { Platform } from '@ionic/angular/platform';
export { mdTransitionAnimation } from '@ionic/core/components';
export { provideKit } from './provide-kit';
export { SteadyContent as IonContent, SteadyOutlet as IonRouterOutlet } from './steady-frames';

export type {
  AlertOptions,
  AnimationBuilder,
  RefresherCustomEvent,
  ViewDidEnter,
  ViewDidLeave,
  ViewWillEnter,
  ViewWillLeave,
} from '@ionic/angular';

/*
 * Frames the routed pages and starts the hardware back handling as soon as the root component is
 * created.
 */
import { Component, inject, ViewChild } from '@angular/core';
import { IonApp, IonRouterOutlet } from '#app/platform/kit';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { HardwareBackProvider } from '#app/providers/navigation/hardware-back/hardware-back';

/** The app's frame without its jobs and its server. */
@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet],
  template: '<ion-app><ion-router-outlet /></ion-app>',
})
export class GalleryAppComponent {
  private readonly navParams = inject(CustomNavParamService);

  constructor() {
    inject(HardwareBackProvider).start();
  }

  /**
   * A setter, because the outlet exists only once the view is made; it is then passed on for page
   * navigation.
   */
  @ViewChild(IonRouterOutlet)
  set outlet(outlet: IonRouterOutlet) {
    this.navParams.ionRouterOutlet = outlet;
  }
}

import { Component, inject, ViewChild } from '@angular/core';
import { IonApp, IonRouterOutlet } from '@ionic/angular';
import { CustomNavParamService } from './providers/custom-nav-param/custom-nav-param';
import { HardwareBackProvider } from './providers/hardware-back/hardware-back';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet],
  template: '<ion-app><ion-router-outlet /></ion-app>',
})
export class AppComponent {
  private readonly navParams = inject(CustomNavParamService);

  constructor() {
    inject(HardwareBackProvider).start();
  }

  @ViewChild(IonRouterOutlet)
  set outlet(outlet: IonRouterOutlet) {
    this.navParams.ionRouterOutlet = outlet;
  }
}

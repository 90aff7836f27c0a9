import { Component, inject, ViewChild } from '@angular/core';
import { IonApp, IonRouterOutlet } from '@ionic/angular';
import { TranslateService } from '@ngx-translate/core';
import { AdBannerBottomComponent } from './components/ad-banner-bottom/ad-banner-bottom.component';
import { CustomLoadingComponent } from './components/custom-loading/custom-loading.component';
import { FloatingBarComponent } from './components/floating-bar/floating-bar.component';
import { MemoryNoticeComponent } from './components/memory-notice/memory-notice.component';
import { OpenElsewhereComponent } from './components/open-elsewhere/open-elsewhere.component';
import { CustomNavParamService } from './providers/custom-nav-param/custom-nav-param';
import { CustomStorageProvider } from './providers/custom-storage/custom-storage';
import { HardwareBackProvider } from './providers/hardware-back/hardware-back';
import { Util } from './util/util';

@Component({
  selector: 'app-root',
  imports: [
    AdBannerBottomComponent,
    CustomLoadingComponent,
    FloatingBarComponent,
    IonApp,
    IonRouterOutlet,
    MemoryNoticeComponent,
    OpenElsewhereComponent,
  ],
  template: `
    <ion-app>
      <ion-router-outlet />
      <custom-loading />
      <floating-bar />
      <ad-banner-bottom />
      <app-memory-notice />
    </ion-app>
    <app-open-elsewhere />
  `,
})
export class AppComponent {
  private readonly navParams = inject(CustomNavParamService);

  constructor() {
    Util.applyStoredLanguage(inject(CustomStorageProvider), inject(TranslateService));
    inject(HardwareBackProvider).start();
  }

  @ViewChild(IonRouterOutlet)
  set outlet(outlet: IonRouterOutlet) {
    this.navParams.ionRouterOutlet = outlet;
  }
}

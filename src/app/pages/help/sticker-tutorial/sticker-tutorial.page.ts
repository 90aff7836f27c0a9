import { Component } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';

/** How saved stickers get into WeChat. */
@Component({
  selector: 'page-sticker-tutorial',
  imports: [BackButtonComponent, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  template: `
    <ion-header>
      <ion-toolbar>
        <back-button />
        <ion-title>{{ 'weChatInstallationInstruction' | translate }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <ol>
        @for (step of [1, 2, 3]; track step) {
          <li class="ui-card" data-fits-row>
            <span class="screen">
              <img [src]="'assets/imgs/wechat_step_' + step + '.png'" alt="" />
              <img class="search" src="assets/imgs/wechat_search_btn.svg" alt="" />
            </span>
            <img class="number" [src]="'assets/imgs/wechat_step_' + step + '_number.svg'" [alt]="step" />
            <span data-fits="always">{{ 'weChatStep' + step | translate }}</span>
          </li>
        }
      </ol>
    </ion-content>
  `,
  styleUrl: './sticker-tutorial.page.scss',
})
export class StickerTutorialPage extends BasePage {}

import { Component, inject, Injector } from '@angular/core';
import { NgComponentOutlet } from '@angular/common';
import { AdBannerBottomComponent } from '#app/components/frame/banner/banner.component';
import { TipsterFaceComponent } from '#app/components/tips/tipster-face/tipster-face.component';
import { BramwixFabComponent } from '#app/components/controls/back-to-top/back-to-top-button.component';
import { FloatingBarComponent } from '#app/components/frame/status-strip/status-strip.component';
import { LiveStreamingComponent } from '#app/components/frame/live-radio-button/live-radio-button.component';
import { AdBanner } from '#app/model/ad-banner';
import { AdBannerBottomProvider } from '#app/providers/notices/banners/banners';
import { LiveRadioProvider, STREAMING_STATUS } from '#app/providers/media/live-radio/live-radio';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { BroadcastTopic } from '#app/providers/base/event-bus/topics';
import { Constants } from '#app/util/constants';
import { SayPipe } from '../say.pipe';

const { READY, LOADING_PLAY, PLAYING, DISABLED } = STREAMING_STATUS;
/**
 * Builds a picture as a data URL, so nothing is fetched. The encoding is needed because a bare #
 * in the fill colour would start the fragment of the URL and cut the picture short.
 */
const picture = (width: number) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="80"><rect width="100%" height="100%" fill="#0b5f47"/></svg>`)}`;

/** What stands around the pages. */
@Component({
  selector: 'app-frame-example',
  imports: [
    AdBannerBottomComponent,
    TipsterFaceComponent,
    BramwixFabComponent,
    FloatingBarComponent,
    NgComponentOutlet,
    SayPipe,
  ],
  providers: [
    {
      provide: AdBannerBottomProvider,
      useValue: { isShown: true, load: async () => [new AdBanner(picture(320), picture(728), '', '', '')] },
    },
  ],
  template: `
    <div class="ui-card">
      <div class="bar">
        @for (radio of radios; track $index) {
          <ng-container [ngComponentOutlet]="live" [ngComponentOutletInjector]="radio" />
        }
      </div>
      <div class="page">
        <tipster-face [tipsterId]="2" [size]="50" [tipsterScore]="86" [isTipPublished]="true" />
        <tipster-face [tipsterId]="7" [size]="100" [tipsterScore]="61" [isTipPublished]="true" />
        <tipster-face [tipsterId]="12" [size]="50" [tipsterScore]="0" />
        <bramwix-fab [isHide]="false" [unreadCounter]="3" />
      </div>
      <button class="ui-button ui-button-quiet" type="button" (click)="notify()">
        {{ ['公告', '公告', 'Notice'] | say }}
      </button>
      <button class="ui-button ui-button-quiet" type="button" (click)="work()">
        {{ ['更新資料', '更新资料', 'New data'] | say }}
      </button>
      <floating-bar />
      <ad-banner-bottom />
    </div>
  `,
  styles: `
    .ui-card {
      overflow: hidden;
    }
    .bar {
      display: flex;
      flex-wrap: wrap;
      background: var(--brand);
    }
    .page {
      position: relative;
      display: flex;
      align-items: end;
      gap: var(--space-4);
      padding: var(--space-6) var(--space-4);
    }
  `,
})
export class FrameExample {
  private readonly events = inject(TempCustomEventService);
  /**
   * Has to stand above radios, whose initialiser uses it as the parent; fields are set in the
   * order they are written.
   */
  private readonly injector = inject(Injector);

  protected readonly live = LiveStreamingComponent;
  /**
   * One injector for each status. The component takes its state from LiveRadioProvider and not
   * from an input, so four buttons under the same injector would all show the same status.
   * Everything else they inject is looked up through the parent. Since playerPause does nothing,
   * calling it leaves the status as it is.
   */
  protected readonly radios = [READY, LOADING_PLAY, PLAYING, DISABLED].map((status) =>
    Injector.create({
      parent: this.injector,
      providers: [{ provide: LiveRadioProvider, useValue: { status, playerPause: () => {} } }],
    }),
  );

  constructor() {
    // Done in the constructor so that the flag is set before the child components are created. It
    // is held by Constants, so it reaches beyond this card.
    Constants.setIsLoggedIn(true);
  }

  /**
   * Sends the text in all three languages at once, leaving the choice to whoever receives it.
   */
  protected notify(): void {
    this.events.publish(BroadcastTopic.Notice, {
      text: 'Race 5 has been put off by ten minutes. The new start is 15:15.',
      text_ZH_TW: '第5場延遲十分鐘開跑，新開跑時間為15:15。',
      text_ZH_CN: '第5场延迟十分钟开跑，新开跑时间为15:15。',
    });
  }

  /**
   * Plays a data update in three steps: 0 percent at once, 45 percent after half a second, and
   * completion after two seconds.
   */
  protected work(): void {
    this.events.publish('db:changeDb', { percentage: 0 });
    setTimeout(() => this.events.publish('db:changeDb', { percentage: 45 }), 500);
    // Both delays count from the click and not from each other, so 45 percent stands for 1.5
    // seconds. Completion is a topic of its own, not a percentage of 100.
    setTimeout(() => this.events.publish('db:changeDbCompleted'), 2000);
  }
}

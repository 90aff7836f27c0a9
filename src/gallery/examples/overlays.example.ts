/*
 * Offers a button for each of several kinds of overlay, so that they can be opened and compared on
 * one page. The anchored overlay, the popover and the two dialogs are declared in the template and
 * steered through the anchor field or template references. The alert, toast, loading message and
 * modal come from injected controllers, where create must resolve before present can be called on
 * its result. The progress message is shown and dismissed by id instead.
 */
import { Component, inject } from '@angular/core';
import { AlertController, LoadingController, ToastController } from '#app/providers/base/dialogs/dialogs';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { BramwixDialogComponent } from '#app/components/controls/dialog/dialog.component';
import { BramwixPopoverComponent } from '#app/components/controls/dialog-in-a-box/dialog-in-a-box.component';
import { CustomLoadingComponent } from '#app/components/frame/loading-message/loading-message.component';
import { LoadingCtrlProvider } from '#app/providers/base/loading-overlay/loading-overlay';
import { CUSTOM_LOADING_ID } from '#app/providers/base/loading-overlay/loading-queue';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { SayPipe } from '../say.pipe';

/**
 * The anchored overlay exists only while anchor is set. Pressing another odds button hands the new
 * element to the same overlay, because the condition stays true and Angular keeps the view;
 * setting anchor to undefined destroys it. The second dialog is a sibling of the first, and the
 * button that presents it does not dismiss the first.
 */
@Component({
  selector: 'app-overlays-example',
  imports: [
    AnchoredOverlayComponent,
    BramwixDialogComponent,
    BramwixPopoverComponent,
    CustomLoadingComponent,
    SayPipe,
    TranslatePipe,
  ],
  template: `
    <div class="ui-card">
      @for (place of places; track place) {
        <button #here class="ui-button ui-button-quiet" type="button" (click)="anchor = here">
          {{ ['賠率', '赔率', 'Odds'] | say }}
        </button>
      }
      <button class="ui-button ui-button-quiet" type="button" (click)="dialog.present()">
        {{ ['對話框', '对话框', 'Dialog'] | say }}
      </button>
      <button class="ui-button ui-button-quiet" type="button" (click)="popover.present()">
        {{ ['蓋住卡片', '盖住卡片', 'Over the card'] | say }}
      </button>
      <button class="ui-button ui-button-quiet" type="button" (click)="ask()">
        {{ ['提問', '提问', 'Question'] | say }}
      </button>
      <button class="ui-button ui-button-quiet" type="button" (click)="tell()">
        {{ ['短訊', '短讯', 'Toast'] | say }}
      </button>
      <button class="ui-button ui-button-quiet" type="button" (click)="wait()">
        {{ ['等候', '等候', 'Wait'] | say }}
      </button>
      <button class="ui-button ui-button-quiet" type="button" (click)="load()">
        {{ ['載入賽事', '载入赛事', 'Race progress'] | say }}
      </button>
      @if (!isInDialog) {
        <button class="ui-button ui-button-quiet" type="button" (click)="nest()">
          {{ ['在視窗內', '在视窗内', 'In a modal'] | say }}
        </button>
      }

      <bramwix-popover #popover>
        <button class="ui-button" type="button" (click)="popover.dismiss()">{{ 'close' | translate }}</button>
      </bramwix-popover>
    </div>

    @if (anchor) {
      <app-anchored-overlay label="Odds" [anchor]="anchor" (closed)="anchor = undefined">
        <dl>
          <dt>{{ ['現時', '现时', 'Now'] | say }}</dt>
          <dd>4.7</dd>
          <dt>{{ ['十分鐘前', '十分钟前', '10 min ago'] | say }}</dt>
          <dd>6.1</dd>
          <dt>{{ ['隔夜', '隔夜', 'Overnight'] | say }}</dt>
          <dd>12</dd>
        </dl>
        <button class="ui-button ui-button-plain" type="button" (click)="anchor = undefined">
          {{ 'close' | translate }}
        </button>
        <button class="ui-button ui-button-plain" type="button" (click)="ask()">
          {{ ['提問', '提问', 'Ask'] | say }}
        </button>
      </app-anchored-overlay>
    }

    <custom-loading />

    <bramwix-dialog #dialog label="Dialog" [preventScroll]="true">
      <div class="sheet ui-card">
        <h2>{{ ['停止接收通知？', '停止接收通知？', 'Stop the alerts?'] | say }}</h2>
        <p>{{ question | say }}</p>
        <button class="ui-button" type="button" (click)="dialog.dismiss()">{{ 'ok' | translate }}</button>
        <button class="ui-button ui-button-quiet" type="button" (click)="second.present()">
          {{ ['更多', '更多', 'More'] | say }}
        </button>
      </div>
    </bramwix-dialog>
    <bramwix-dialog #second label="Second dialog">
      <div class="sheet ui-card">{{ ['上面的一個', '上面的一个', 'The upper one'] | say }}</div>
    </bramwix-dialog>
  `,
  styles: `
    .ui-card {
      position: relative;
      padding: var(--space-3);
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-2);
    }
    .sheet {
      display: block;
      max-width: 300px;
      padding: var(--space-4);
    }
    .sheet p {
      margin: var(--space-2) 0 var(--space-4);
    }
    .sheet button {
      margin-inline-end: var(--space-2);
    }
    dl {
      display: grid;
      grid-template-columns: auto auto;
      gap: var(--space-1) var(--space-4);
      margin: var(--space-3) var(--space-4) 0;
    }
    dt {
      color: var(--ink-soft);
    }
    dd {
      margin: 0;
      text-align: end;
    }
  `,
})
export class OverlaysExample {
  /**
   * Only the count matters: an entry makes one button to anchor to, and its value is not shown.
   * The values must differ, since they are the track keys.
   */
  protected readonly places = [1, 2, 3];
  protected readonly question = [
    '賠率急變時將不再提示。',
    '赔率急变时将不再提示。',
    'Sharp moves will no longer be announced.',
  ] as const;
  /**
   * The pressed button as a DOM element, which is what the overlay's anchor input takes. Undefined
   * means closed.
   */
  protected anchor?: Element;

  private readonly alerts = inject(AlertController);
  private readonly toasts = inject(ToastController);
  private readonly loadings = inject(LoadingController);
  private readonly navModals = inject(NavModalController);
  /**
   * Read once when the component is created, so a modal opened later does not change it here.
   * navModals has to be declared above it, as fields are initialised in order.
   */
  protected readonly isInDialog = this.navModals.isShowingModal();
  private readonly progress = inject(LoadingCtrlProvider);
  private readonly translate = inject(TranslateService);

  /**
   * Both calls must name the same id, as it is what ties the dismissal to the message. The two
   * seconds are counted here with setTimeout, unlike in wait, where the duration is handed to the
   * overlay itself.
   */
  protected load(): void {
    const { RACE_CARD_LOADING_PROGRESS } = CUSTOM_LOADING_ID;
    this.progress.showCustomLoading(RACE_CARD_LOADING_PROGRESS, this.translate.instant('loading'));
    setTimeout(() => this.progress.dismissCustomLoading(RACE_CARD_LOADING_PROGRESS), 2000);
  }

  /** The same examples over a dialog of the UI kit. */
  protected async nest(): Promise<void> {
    // Opens a second instance of this same component. The template leaves out the button for nest
    // where isInDialog is true, so passing true keeps the copy from offering yet another copy.
    const modal = await this.navModals.create(OverlaysExample, { isInDialog: true });
    await modal.present();
  }

  /**
   * Reached from the card and from inside the anchored overlay. The pipe is built with new, which
   * works only as long as SayPipe needs nothing from Angular's injector: a click handler runs
   * outside an injection context.
   */
  protected async ask(): Promise<void> {
    const alert = await this.alerts.create({
      header: new SayPipe().transform(['播放賽事重播？', '播放赛事重播？', 'Watch the replay?']),
      message: new SayPipe().transform(this.question),
      inputs: [{ type: 'checkbox', label: 'OK', value: 'ok' }],
      buttons: [
        { text: this.translate.instant('cancel'), role: 'cancel' },
        { text: this.translate.instant('ok'), handler: () => false },
      ],
    });
    await alert.present();
  }

  protected async tell(): Promise<void> {
    const message = new SayPipe().transform(['已儲存筆記', '已储存笔记', 'Note saved']);
    await (await this.toasts.create({ message, duration: 3000 })).present();
  }

  protected async wait(): Promise<void> {
    // instant answers at once and falls back to the key itself when no translation is loaded.
    const message = this.translate.instant('loading');
    await (await this.loadings.create({ message, duration: 2000 })).present();
  }
}

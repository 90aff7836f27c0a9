/*
 * Exercises navigation, dialogs, the event bus, loading overlays and alerts from one page. Each
 * page opened from here is told a depth one greater than its opener's. What comes back, be it a
 * published text, a dialog's result or an answer, is added to the heard list in order of arrival,
 * while the chosen race is kept in step with the page's stack of inner states.
 */
import { Component, inject } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { BasePage } from '#app/baseClasses/base.page';
import type { NavigationOptions } from '#app/providers/navigation/page-stack/steps-to-restore';
import { LoadingCtrlProvider } from '#app/providers/base/loading-overlay/loading-overlay';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { Constants } from '#app/util/constants';
import { StackChildrenType } from '#app/util/enums/index';
import { WalkDialogPage } from './walk-dialog.page';

/**
 * Merges one more topic into the bus's own interface, so that publishing and listening are both
 * checked for a string. It exists for the compiler alone.
 */
declare module '#app/providers/base/event-bus/topics' {
  interface Topics {
    'walk:published': string;
  }
}

/** A page that can be opened on top of itself, with steps inside, dialogs above and an ear on the bus. */
@Component({
  selector: 'app-walk',
  imports: [IonContent, IonHeader, IonTitle, IonToolbar],
  templateUrl: './walk.page.html',
  styleUrl: './walk.page.scss',
})
export class WalkPage extends BasePage {
  private readonly events = inject(TempCustomEventService);
  private readonly navModalCtrl = inject(NavModalController);
  private readonly loadingCtrl = inject(LoadingCtrlProvider);
  private readonly alertCtrl = inject(AlertController);

  protected readonly races = [1, 2, 3, 4];
  /**
   * A page opened without a depth counts as the first.
   */
  protected readonly depth = this.navParams.get<number>('depth') ?? 1;
  protected readonly heard: string[] = [];
  protected chosen = 1;

  constructor() {
    super();
    this.shown.on('walk:published', (text) => this.heard.push(text));
    // The cast holds as long as choose is what records the states, since it stores nothing but
    // race numbers as payload.
    this.shown.onBack(({ state }) => (this.chosen = state.payload as number));
  }

  /** The state before a change is a step, too: Back has to find it. */
  protected choose(race: number): void {
    const { Races } = StackChildrenType;
    // On a fresh page, choosing 3 records 1 and then 3; choosing 4 after that records only 4,
    // because the last state is already of this type. The old value has to be recorded before
    // chosen is overwritten.
    if (this.navParams.currentStack()?.children.at(-1)?.type !== Races) {
      this.navParams.setStackChildren(Races, { payload: this.chosen });
    }
    this.chosen = race;
    this.navParams.setStackChildren(Races, { payload: race });
  }

  protected openPage(options: NavigationOptions = {}): void {
    // The time in the address sets each opened page apart from the one beneath. The state comes
    // after the options, so a state passed by the caller is replaced.
    this.navParams.navigate([`/walk/${Date.now()}`], { ...options, state: { depth: this.depth + 1 } });
  }

  protected openRoot(): void {
    this.navParams.navigateRoot(`/walk/${Date.now()}`, { state: { depth: this.depth + 1 } });
  }

  protected publish(): void {
    this.events.publish('walk:published', `from ${this.depth}`);
  }

  protected async openDialog(): Promise<void> {
    const modal = await this.navModalCtrl.create(WalkDialogPage, { depth: 'dialog 1' });
    await modal.present();
    // Waits until the dialog has gone. One that closes without data is listed as 'closed'.
    const { data } = await modal.onDidDismiss<string>();
    this.heard.push(data ?? 'closed');
  }

  /** Two replies: one before its overlay is drawn, one while it comes up. */
  protected async loadQuickly(): Promise<void> {
    const { LOADING_ENTRY_CARD, CHANGING_ENTRY_CARD } = Constants;
    this.loadingCtrl.createCmdLoading(LOADING_ENTRY_CARD);
    // Follows in the same turn, with no await between, so the first overlay is dismissed before
    // the browser can paint.
    this.loadingCtrl.dismissCmdLoading(LOADING_ENTRY_CARD);
    this.loadingCtrl.createCmdLoading(CHANGING_ENTRY_CARD);
    setTimeout(async () => {
      await this.loadingCtrl.dismissCmdLoading(CHANGING_ENTRY_CARD);
      this.heard.push('loaded');
    }, 40);
  }

  /** A question that stays until its box is ticked. */
  protected async ask(): Promise<void> {
    const alert = await this.alertCtrl.create({
      header: 'Watch the replay?',
      inputs: [{ type: 'checkbox', label: 'I agree', value: 'agreed' }],
      buttons: [
        {
          text: 'Watch',
          // Ticked, the list is ['agreed'] and the result true. Unticked, the join gives an empty
          // text, 'not agreed' is listed, and false keeps the alert open; each further press lists
          // it again.
          handler: (ticked: string[]) => {
            this.heard.push(ticked.join() || 'not agreed');
            return ticked.length > 0;
          },
        },
      ],
    });
    await alert.present();
  }
}

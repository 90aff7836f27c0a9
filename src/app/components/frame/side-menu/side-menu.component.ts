/*
 * Runs the side menu: it looks up the coming entries when it opens, leads to pages, dialogs and
 * outside addresses, sends the user's records and signs out. What closes the menu goes through
 * `close`, which waits until the menu is at rest. `isMoving` carries that state: `opens` sets it,
 * and the template has to set it back, or every closing would wait for good. Most other state is
 * read from the storage and the injected providers when it is needed.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { IonMenu } from '@ionic/angular/ion-menu';
import { IonContent, IonSpinner, MenuController } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { BehaviorSubject, filter, firstValueFrom } from 'rxjs';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { ContactsProvider } from '#app/providers/notices/contacts/contacts';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { DisclaimerProvider } from '#app/providers/notices/disclaimer/disclaimer';
import { FirstPaint } from '#app/providers/base/first-paint/first-paint';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { NotificationsProvider } from '#app/providers/notices/announcements/announcements';
import { OutsideOpenerProvider } from '#app/providers/navigation/outside-opener/outside-opener';
import { RecordsSentProvider } from '#app/providers/data/user-data/changes-to-server/tell-outcome';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { SignOutProvider } from '#app/providers/lifecycle/sign-out/sign-out';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { LanguageChoiceComponent } from '#app/components/controls/language-choice/language-choice.component';

/** So many taps on the version switch the secret mode. */
const SECRET_TAPS = 6;

/** Slides in from the left: what belongs to no single page. */
@Component({
  selector: 'app-side-menu',
  imports: [
    IconComponent,
    IonContent,
    IonMenu,
    IonSpinner,
    LanguageChoiceComponent,
    NgTemplateOutlet,
    TranslatePipe,
  ],
  templateUrl: './side-menu.component.html',
  styleUrl: './side-menu.component.scss',
})
export class SideMenuComponent {
  private readonly menuCtrl = inject(MenuController);
  private readonly navParams = inject(CustomNavParamService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly events = inject(TempCustomEventService);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly disclaimer = inject(DisclaimerProvider);
  private readonly signOut = inject(SignOutProvider);
  private readonly opener = inject(OutsideOpenerProvider);
  protected readonly firstPaint = inject(FirstPaint);
  readonly db = inject(DbAtStart);
  readonly loginProvider = inject(LoginProvider);
  readonly notifications = inject(NotificationsProvider);
  protected readonly contacts = inject(ContactsProvider);
  readonly recordsSent = inject(RecordsSentProvider);

  protected readonly Util = Util;
  readonly constants = Constants;
  /** The day of the coming meeting's entries, or empty. */
  entryCardDate = '';
  isSending = false;
  /**
   * Starts as false, so a closing before the first `opens` doesn't wait.
   */
  protected readonly isMoving = new BehaviorSubject(false);
  private secretClickCount = 0;

  get isMobile(): boolean {
    return this.responsive.isMobile();
  }

  /** The name that the member has chosen, or the number. */
  protected get member(): string {
    // Read from the storage each time it is asked for, so a changed nickname needs no event to get
    // here.
    const nickname = this.storage.get<string>(Constants.STORAGE_KEY_NICKNAME);
    return (
      nickname || Util.readablePhoneNumber(this.storage.get(Constants.STORAGE_KEY_PHONELOGIN_PHONENUMBER))
    );
  }

  get isShowEntry(): boolean {
    return !!this.entryCardDate;
  }

  /** The sign-in names its address, if the server has one. */
  protected get hasBroadcastPage(): boolean {
    return !!this.storage.get(Constants.STORAGE_KEY_CACHED_BROADCAST_URL);
  }

  /**
   * Belongs at the start of the slide. The flag is set before the first `await`, so a tap during
   * the lookup already finds the menu moving.
   */
  async opens(): Promise<void> {
    this.isMoving.next(true);
    // A lookup that fails counts as no coming meeting: the menu then does without the entries
    // instead of failing itself.
    const date = await this.db.getLastEntryRaceDate().catch(() => null);
    this.entryCardDate = date ? Util.convertDate2DDMMYY(date) : '';
  }

  async goToPage(route: string, state?: Record<string, unknown>): Promise<void> {
    // Navigation starts only when the menu has gone.
    await this.close();
    await this.navParams.navigate([route], state && { state });
  }

  /** The outcome comes as an alert. */
  async sendRecords(): Promise<void> {
    // A second tap does nothing while the first sending runs.
    if (this.isSending) return;
    this.isSending = true;
    await this.db.updateClientDb2Server('sideMenu', null, null, true, true);
    this.isSending = false;
  }

  async showTutorial(): Promise<void> {
    // First, while the tap still allows it.
    this.opener.open(Util.getUsersGuideUrl());
    await this.close();
  }

  /** The sticker packs on the web. */
  async showSticker(): Promise<void> {
    // Opened ahead of any `await`, for the same reason as the guide: browsers let a page open a
    // window only shortly after a tap.
    this.opener.open(Util.getStickerPageUrl());
    await this.close();
  }

  async showDisclaimer(): Promise<void> {
    await this.close();
    await this.disclaimer.showDisclaimer();
  }

  logout(): Promise<void> {
    return this.signOut.logout();
  }

  /** While the menu slides in, the kit would not hear of it. */
  private async close(): Promise<void> {
    // A `BehaviorSubject` hands its present value to each new subscriber, so a menu at rest passes
    // at once, and a moving one at the next false.
    await firstValueFrom(this.isMoving.pipe(filter((isMoving) => !isMoving)));
    await this.menuCtrl.close();
  }

  secretClick(): void {
    // The count goes up before it is compared: taps one to five return here, and the sixth finds 6
    // < 6 false and goes on. Neither a pause between taps nor closing the menu sets the count
    // back.
    if (++this.secretClickCount < SECRET_TAPS) return;
    this.secretClickCount = 0;
    // Nothing stored counts as off, so the first six taps switch the mode on and the next six
    // switch it off.
    const isEnabled = !this.storage.get(Constants.STORAGE_KEY_ENABLED_SECRET_MODE);
    this.storage.set(Constants.STORAGE_KEY_ENABLED_SECRET_MODE, isEnabled);
    // The event carries the new value, so a listener need not read the storage.
    this.events.publish('secretModeUpdated', isEnabled);
  }
}

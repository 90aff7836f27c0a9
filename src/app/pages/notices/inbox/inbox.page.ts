/*
 * Lists the notices kept in the inbox and opens one again on request. The list is read anew when
 * the page is entered and when a notice arrives, and each reading clears the unread mark.
 */
import { Component, inject } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar, type ViewWillEnter } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { AnnouncementsToShow } from '#app/pages/notices/announcement/announcements-to-show';
import { type InboxNotice, textOfNotice } from '#app/providers/notices/announcements/announcement.types';
import { NotificationsProvider } from '#app/providers/notices/announcements/announcements';

/** What the server has announced, to read again. */
@Component({
  selector: 'page-inbox',
  imports: [BackButtonComponent, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './inbox.page.html',
  styleUrl: './inbox.page.scss',
})
export class InboxPage extends BasePage implements ViewWillEnter {
  private readonly notifications = inject(NotificationsProvider);
  private readonly prompts = inject(AnnouncementsToShow);

  protected readonly getProperData = textOfNotice;
  protected inbox: readonly InboxNotice[] = [];

  constructor() {
    super();
    // An arrival runs the same code as entering the page, so the new notice is listed and its
    // unread mark goes at once.
    this.shown.follow(this.notifications.arrived, () => this.ionViewWillEnter());
  }

  ionViewWillEnter(): void {
    this.notifications.hasUnreadItem = false;
    this.inbox = this.notifications.getNotificationInbox() ?? [];
  }

  /**
   * The promise settles once the prompt is closed; a second tap while it is open does nothing, as
   * showAgain lets one through at a time.
   */
  protected showNotifcation(notice: InboxNotice): Promise<void> {
    return this.prompts.showAgain(notice);
  }
}

/*
 * Puts the contact details on a page, builds the address that opens the user's mail program and
 * sends the reader to the user's guide. The details come from the contacts provider, and the app's
 * name is handed in with the call. Both ways out need no request of the page's own, and it keeps
 * no state that changes.
 */
import { Component, inject } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { OutsideOpenerProvider } from '#app/providers/navigation/outside-opener/outside-opener';
import { ContactsProvider } from '#app/providers/notices/contacts/contacts';
import { Util } from '#app/util/util';

/** The way to the people behind the app, also for those who cannot sign in. */
@Component({
  selector: 'page-contact-us',
  imports: [BackButtonComponent, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './contact-us.page.html',
  styleUrl: './contact-us.page.scss',
})
export class ContactUsPage extends BasePage {
  private readonly device = inject(DeviceFacts);
  private readonly opener = inject(OutsideOpenerProvider);

  protected readonly contacts = inject(ContactsProvider).contacts;

  /** What whoever answers would ask first stands in the subject. */
  protected mailAddress(appName: string): string {
    const { appVersion, platform, osVersion } = this.device;
    const subject = [appName, appVersion, platform, osVersion].join(' ').trim();
    // Encoding keeps the subject in one piece: a space becomes %20 and an & becomes %26, which
    // would otherwise begin another field of the mailto address.
    return `mailto:${this.contacts.email}?subject=${encodeURIComponent(subject)}`;
  }

  protected showTutorial(): void {
    this.opener.open(Util.getUsersGuideUrl());
  }
}

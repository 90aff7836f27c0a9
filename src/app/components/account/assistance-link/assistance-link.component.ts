/*
 * Offers a button to the contact page, and only while the contacts provider says that someone can
 * be reached; otherwise nothing is rendered.
 */
import { Component, inject, Input } from '@angular/core';
import { MarkupKeyDirective } from '#app/directives/markup.directive';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { ContactsProvider } from '#app/providers/notices/contacts/contacts';

/** Where to turn when no message comes: one line at the foot of the sign-in pages. */
@Component({
  selector: 'assistance-link',
  imports: [MarkupKeyDirective],
  template: `
    @if (contacts.isReachable) {
      <button type="button" (click)="handleLinkClick($event)">
        <span
          [appMarkupKey]="
            isForgotPasswordSendLinkByEmail ? 'contactForAssistanceForEmail' : 'contactForAssistance'
          "
        ></span>
      </button>
    }
  `,
  styleUrl: './assistance-link.component.scss',
})
export class AssistanceLinkComponent {
  private readonly navParams = inject(CustomNavParamService);
  /**
   * Protected rather than private, since the template reads it.
   */
  protected readonly contacts = inject(ContactsProvider);

  /**
   * Picks the wording alone: true takes the key for e-mail, false the general one. The target of
   * the button is the same.
   */
  @Input() isForgotPasswordSendLinkByEmail = false;

  handleLinkClick(_event: Event): void {
    void this.navParams.navigate(['/contact-us']);
  }
}

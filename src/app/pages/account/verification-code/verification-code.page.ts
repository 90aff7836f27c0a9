/*
 * Adds sending a new code to the shared code form. The provider's record and the countdown are
 * renewed together after a successful request; entering and checking the code stay in the base
 * class.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountFrameComponent } from '#app/components/account/account-frame/account-frame.component';
import { AssistanceLinkComponent } from '#app/components/account/assistance-link/assistance-link.component';
import { CodeFieldComponent } from '#app/components/account/code-field/code-field.component';
import { FocuserDirective } from '#app/directives/focuser.directive';
import { TouchFeedbackDirective } from '#app/directives/touch-feedback.directive';
import { VerificationCodeForm } from './verification-code.form';

@Component({
  selector: 'page-verification-code',
  imports: [
    AccountFrameComponent,
    AssistanceLinkComponent,
    CodeFieldComponent,
    FocuserDirective,
    TouchFeedbackDirective,
    TranslatePipe,
  ],
  templateUrl: './verification-code.page.html',
  styleUrl: './verification-code.page.scss',
})
export class VerificationCodePage extends VerificationCodeForm {
  protected readonly passwordRoute = '/set-password';

  async resendVerificationCode(): Promise<void> {
    await this.run(async () => {
      // A rejected request becomes null, so it shares the error branch with a refusal; having no
      // code of its own, it gets the general message.
      const reply = await this.rest.reqSMSCode(this.fullNumber, 'mobile', this.language).catch(() => null);
      if (reply?.result) {
        this.sentCode.keep({
          purpose: 'register',
          phonePrefix: this.phonePrefix.countryCode,
          phoneNum: this.phoneNum,
        });
        // Has to follow keep, since the countdown reads the provider's next time once at its
        // start.
        this.startCountDown();
      } else await this.tell('error', reply?.code || 'alertMessageCannotReceiveSMSVerificationCode');
    });
  }
}

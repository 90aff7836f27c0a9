/*
 * Gives phones their own selector and class for resetting a password, while the checks, the
 * requests and the sign-in that follows come from the shared form, and template and styles from
 * the reset-password page. A change to that template therefore shows on both pages.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountFrameComponent } from '#app/components/account/account-frame/account-frame.component';
import { CodeFieldComponent } from '#app/components/account/code-field/code-field.component';
import { PasswordFieldComponent } from '#app/components/account/password-field/password-field.component';
import { FocuserDirective } from '#app/directives/focuser.directive';
import { ResetPasswordForm } from '#app/pages/account/reset-password/reset-password.form';

@Component({
  selector: 'page-mobile-reset-password',
  imports: [
    AccountFrameComponent,
    CodeFieldComponent,
    FocuserDirective,
    PasswordFieldComponent,
    TranslatePipe,
  ],
  templateUrl: '../reset-password/reset-password.page.html',
  styleUrl: '../reset-password/reset-password.page.scss',
})
export class MobileResetPasswordPage extends ResetPasswordForm {
  /**
   * The base class declares this abstract, so each variant has to decide.
   */
  protected readonly hasNote = false;
}

/*
 * Makes the shared reset form a routed page with its own template and styles, which the mobile
 * variant borrows. Number, code and password handling all live in the base class.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountFrameComponent } from '#app/components/account/account-frame/account-frame.component';
import { CodeFieldComponent } from '#app/components/account/code-field/code-field.component';
import { PasswordFieldComponent } from '#app/components/account/password-field/password-field.component';
import { FocuserDirective } from '#app/directives/focuser.directive';
import { ResetPasswordForm } from './reset-password.form';

@Component({
  selector: 'page-reset-password',
  imports: [
    AccountFrameComponent,
    CodeFieldComponent,
    FocuserDirective,
    PasswordFieldComponent,
    TranslatePipe,
  ],
  templateUrl: './reset-password.page.html',
  styleUrl: './reset-password.page.scss',
})
export class ResetPasswordPage extends ResetPasswordForm {
  /**
   * Fixed per page rather than measured, so the choice does not follow the screen size.
   */
  protected readonly hasNote = true;
}

import { Component } from '@angular/core';
import { SignInForm } from '#app/pages/account/login/sign-in.form';
import { SIGN_IN_PARTS } from '#app/pages/account/login/sign-in.parts';

/** Asks for the password alone: registration has found that the number is a member's. */
@Component({
  selector: 'page-mobile-login-password',
  imports: SIGN_IN_PARTS,
  templateUrl: './mobile-login-password.page.html',
  styleUrl: '../login/login.page.scss',
})
export class MobileLoginPasswordPage extends SignInForm {
  protected readonly routes = {
    forgotPassword: '/mobile-forgot-password',
    resetPassword: '/mobile-reset-password',
    verification: '/mobile-verification-code',
  };

  /** The number is the one that the page was opened with. */
  protected override fillInNumber(): void {}
}

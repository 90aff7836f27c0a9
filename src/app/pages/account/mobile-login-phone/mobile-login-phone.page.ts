/*
 * Sets up the shared sign-in form for phones: it borrows the login page's template and styles, and
 * its routes lead to the mobile versions of the follow-up pages.
 */
import { Component } from '@angular/core';
import { SignInForm } from '#app/pages/account/login/sign-in.form';
import { SIGN_IN_PARTS } from '#app/pages/account/login/sign-in.parts';

/** Sign-in on phones. */
@Component({
  selector: 'page-mobile-login-phone',
  imports: SIGN_IN_PARTS,
  templateUrl: '../login/login.page.html',
  styleUrl: '../login/login.page.scss',
})
export class MobileLoginPhonePage extends SignInForm {
  protected readonly label = 'phoneNumberPlaceHolder';
  protected readonly routes = {
    forgotPassword: '/mobile-forgot-password',
    resetPassword: '/mobile-reset-password',
    verification: '/mobile-verification-code',
  };

  /**
   * Takes no state along, so the number typed here is not passed on.
   */
  register(): void {
    void this.navParams.navigate(['/mobile-member-reg']);
  }
}

/*
 * Gives `SignInForm` its template, its label and the addresses its links lead to, and adds the way
 * to registration; the signing in itself stays in the base class.
 */
import { Component } from '@angular/core';
import { SIGN_IN_PARTS } from './sign-in.parts';
import { SignInForm } from './sign-in.form';

/** Sign-in on tablets. */
@Component({
  selector: 'page-login',
  imports: SIGN_IN_PARTS,
  templateUrl: './login.page.html',
  styleUrl: './login.page.scss',
})
export class LoginPage extends SignInForm {
  protected readonly label = 'memberAccount';
  protected readonly routes = {
    forgotPassword: '/forgot-password',
    resetPassword: '/reset-password',
    verification: '/verification-code',
  };

  /** The terms come first; they lead on to registration. */
  register(): void {
    void this.navParams.navigate(['/terms-n-conditions'], { state: { isShowAgree: true } });
  }
}

/*
 * Maps each address of sign-in, registration and password to the page that serves it, and loads
 * the page's code only when the address is first opened. Many steps have two addresses, a plain
 * one and one beginning with `mobile-`, each with a page class of its own. Pages name these paths
 * as text when they navigate, as `LoginPage` does with '/forgot-password', so a path renamed here
 * has to be renamed there too.
 */
import type { Routes } from '@angular/router';

/** From the first look at the sign-in page to a member at the races. */
export const accountRoutes: Routes = [
  {
    path: 'login',
    // The router compares whole path segments, so 'login' does not catch 'mobile-login-phone' and
    // the order of the entries is free. `then` picks the class out of the loaded module by its
    // exported name.
    loadComponent: () => import('./login/login.page').then((m) => m.LoginPage),
  },
  {
    path: 'mobile-login-phone',
    loadComponent: () =>
      import('./mobile-login-phone/mobile-login-phone.page').then((m) => m.MobileLoginPhonePage),
  },
  {
    path: 'mobile-login-password',
    loadComponent: () =>
      import('./mobile-login-password/mobile-login-password.page').then((m) => m.MobileLoginPasswordPage),
  },
  {
    path: 'terms-n-conditions',
    // The sign-in page for tablets opens this one with `isShowAgree` in the navigation state, on
    // the way to registration.
    loadComponent: () => import('./terms/terms.page').then((m) => m.TermsNConditionsPage),
  },
  {
    path: 'member-reg',
    loadComponent: () => import('./register/register.page').then((m) => m.MemberRegPage),
  },
  {
    path: 'mobile-member-reg',
    loadComponent: () => import('./mobile-register/mobile-register.page').then((m) => m.MobileMemberRegPage),
  },
  {
    path: 'verification-code',
    loadComponent: () =>
      import('./verification-code/verification-code.page').then((m) => m.VerificationCodePage),
  },
  {
    path: 'mobile-verification-code',
    loadComponent: () =>
      import('./mobile-verification-code/mobile-verification-code.page').then(
        (m) => m.MobileVerificationCodePage,
      ),
  },
  {
    path: 'set-password',
    loadComponent: () => import('./set-password/set-password.page').then((m) => m.SetPasswordPage),
  },
  {
    path: 'mobile-set-default-password',
    // This step has no plain counterpart in the list.
    loadComponent: () =>
      import('./mobile-set-default-password/mobile-set-default-password.page').then(
        (m) => m.MobileSetDefaultPasswordPage,
      ),
  },
  {
    path: 'forgot-password',
    loadComponent: () => import('./forgot-password/forgot-password.page').then((m) => m.ForgotPasswordPage),
  },
  {
    path: 'mobile-forgot-password',
    loadComponent: () =>
      import('./mobile-forgot-password/mobile-forgot-password.page').then((m) => m.MobileForgotPasswordPage),
  },
  {
    path: 'reset-password',
    loadComponent: () => import('./reset-password/reset-password.page').then((m) => m.ResetPasswordPage),
  },
  {
    path: 'mobile-reset-password',
    loadComponent: () =>
      import('./mobile-reset-password/mobile-reset-password.page').then((m) => m.MobileResetPasswordPage),
  },
];

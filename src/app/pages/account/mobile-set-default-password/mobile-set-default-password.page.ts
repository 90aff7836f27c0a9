/*
 * Registers the shared set-password form under a selector for phones, adding no logic; the account
 * is requested as soon as the page initialises, by the inherited ngOnInit.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountFrameComponent } from '#app/components/account/account-frame/account-frame.component';
import { SetPasswordForm } from '#app/pages/account/set-password/set-password.form';

@Component({
  selector: 'page-mobile-set-default-password',
  imports: [AccountFrameComponent, TranslatePipe],
  templateUrl: '../set-password/set-password.page.html',
  styleUrl: '../set-password/set-password.page.scss',
})
export class MobileSetDefaultPasswordPage extends SetPasswordForm {}

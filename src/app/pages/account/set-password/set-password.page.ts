/*
 * Binds the shared set-password form to its template and styles; creating the account and signing
 * in are both inherited.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountFrameComponent } from '#app/components/account/account-frame/account-frame.component';
import { SetPasswordForm } from './set-password.form';

@Component({
  selector: 'page-set-password',
  imports: [AccountFrameComponent, TranslatePipe],
  templateUrl: './set-password.page.html',
  styleUrl: './set-password.page.scss',
})
export class SetPasswordPage extends SetPasswordForm {}

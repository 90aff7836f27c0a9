import { Component, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountFormPage } from '#app/baseClasses/account-form.page';
import { AccountFrameComponent } from '#app/components/account/account-frame/account-frame.component';
import { BramwixCheckboxComponent } from '#app/components/controls/checkbox/checkbox.component';
import { Util } from '#app/util/util';

/** The terms, to read, or to agree to on the way to registration. */
@Component({
  selector: 'page-terms-n-conditions',
  imports: [AccountFrameComponent, BramwixCheckboxComponent, TranslatePipe],
  templateUrl: './terms.page.html',
  styleUrl: './terms.page.scss',
})
export class TermsNConditionsPage extends AccountFormPage {
  readonly isShowAgree = !!this.navParams.get('isShowAgree');
  agree = false;
  /** The app's own server, and a language code that was checked when it was stored. */
  readonly trustedUrl = inject(DomSanitizer).bypassSecurityTrustResourceUrl(
    `${Util.getPrivacyTCPageUrl()}?lang=${this.language}`,
  );

  memberReg(): void {
    if (!this.agree) void this.tell('error', 'alertMessageAge18AndAgreeTC');
    else void this.navParams.navigate(['/member-reg']);
  }
}

import { TestBed } from '@angular/core/testing';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { SentCodeProvider } from '#app/providers/lifecycle/sent-code/sent-code';
import { ForgotPasswordPage } from './forgot-password.page';

const sent = { result: true, code: null };
const EMAIL = 'alertMessageResetPasswordEmailSent';
const SMS = 'alertMessageResetPasswordSMSSent';

// Each row gives country code, outcome, and the header and message expected. The first three show
// how the road is chosen: 852 gets SMS, 86 mail, and 86 SMS when the server says so.
it.each([
  ['852', sent, 'success', SMS],
  ['86', sent, 'success', EMAIL],
  ['86', { ...sent, returnInfo: 'SMS' }, 'success', SMS],
  ['852', { result: false, code: '300001' }, 'error', '300001'],
  ['852', { result: false }, 'error', '300009'],
  ['852', { status: 500, _body: '{"message":"300009"}' }, 'error', '300009'],
  ['852', { status: 502, _body: '<html>' }, 'error', '300009'],
  ['852', { status: 0, _body: '' }, 'error', 'noInternet'],
  ['852', { status: 429, _body: '{"code":"300006","returnInfo":"20"}' }, '300006Title', '300006'],
])(
  '%s: %o says %s, %s, and returns to sign-in with an offer of help',
  async (code, outcome, header, message) => {
    const { page, alerts, pages } = open();
    page.phonePrefix = page.findCountryCode(code)!;
    await page.showAlertMsg(outcome);
    expect(alerts).toEqual([{ header, message }]);
    // One step back is expected after errors too, not only after success.
    expect(pages).toEqual(['back']);
    expect(TestBed.inject(LoginProvider).showContactUsLinkOnLogin).toBe(true);
    const sentCode = TestBed.inject(SentCodeProvider);
    // A code may be kept only when one was sent; otherwise sign-in would offer to enter a code
    // that does not exist.
    expect(sentCode.current !== null).toBe(header === 'success');
    sentCode.forget();
  },
);

function open() {
  const alerts: object[] = [];
  const pages: string[] = [];
  const create = ({ header, message }: { header: string; message: string }) => {
    alerts.push({ header, message });
    // The alert counts as dismissed at once, so code that waits for the user's answer runs on.
    return { present: async () => {}, onDidDismiss: async () => ({ role: 'ok' }) };
  };
  const navParams = {
    init: () => {},
    get: () => null,
    // Records the step back instead of navigating; `canGoBack` answers true so that there is a
    // page to return to.
    pop: async () => pages.push('back'),
    ionRouterOutlet: { canGoBack: () => true },
  };
  // No translations are loaded, so a translated key comes back as itself and the cases can compare
  // keys.
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: AlertController, useValue: { create } },
      { provide: CustomNavParamService, useValue: navParams },
      { provide: LoginProvider, useValue: { showContactUsLinkOnLogin: false } },
    ],
  });
  return { page: TestBed.createComponent(ForgotPasswordPage).componentInstance, alerts, pages };
}

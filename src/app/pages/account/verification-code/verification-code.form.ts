import { Directive, inject, type OnDestroy, type OnInit } from '@angular/core';
import { ACTIVATION_CODE_LENGTH } from '#protocol/accounts';
import { AccountFormPage } from '#app/baseClasses/account-form.page';
import { SentCodeProvider } from '#app/providers/lifecycle/sent-code/sent-code';
import { Util } from '#app/util/util';

/** Second step of registration: the code that was just sent proves the number. */
@Directive()
export abstract class VerificationCodeForm extends AccountFormPage implements OnInit, OnDestroy {
  protected readonly sentCode = inject(SentCodeProvider);
  readonly phoneNumWithPrefix = Util.formatPhoneNumber(this.phonePrefix.countryCode, this.phoneNum);
  code = '';
  /** Whole seconds until the server sends another code. */
  countDown = 0;

  private timer?: ReturnType<typeof setInterval>;

  protected abstract readonly passwordRoute: string;

  ngOnInit(): void {
    this.startCountDown();
  }

  ngOnDestroy(): void {
    clearInterval(this.timer);
  }

  startCountDown(): void {
    // By the clock: while its user reads the message in another app, the phone lets timers sleep.
    const end = this.sentCode.nextAt;
    const count = () => {
      this.countDown = Math.max(0, Math.ceil((end - Date.now()) / 1000));
      if (!this.countDown) clearInterval(this.timer);
    };
    clearInterval(this.timer);
    this.timer = setInterval(count, 1000);
    count();
  }

  async verifySmsValidationCode(): Promise<void> {
    if (this.code.length < ACTIVATION_CODE_LENGTH) return this.refuse('code', 'verificationCodeMissing');
    await this.run(async () => {
      const reply = await this.rest.verifySMSCode(this.fullNumber, this.code).catch(() => null);
      if (!reply) return this.tell('error', 'noInternet');
      if (!reply.result) return this.refuse('code', reply.code!);
      this.sentCode.forget();
      const state = {
        phonePrefix: this.phonePrefix.countryCode,
        phoneNum: this.phoneNum,
        token: reply.token,
      };
      // The code is used up: Back from the next page leads to the number, where a new one can be had.
      return this.navParams.navigate([this.passwordRoute], { state, replaceUrl: true });
    });
  }
}

import { Directive, ElementRef, inject } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';
import type { CommandReply } from '#protocol/commands';
import { ACCOUNT_ERRORS, ACTIVATION_CODE_WAIT } from '#protocol/accounts';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { RestService, type HttpFailure } from '#app/services/account-calls.service';
import { Constants } from '#app/util/constants';
import { StacksRoute } from '#app/util/enums/index';
import type { PhonePrefix } from '#app/util/helpers/phone-numbers';
import { Util } from '#app/util/util';
import { BasePage } from './base.page';

export type AccountField = 'phone' | 'password' | 'confirmPassword' | 'code';

/**
 * The one form behind every account page, on tablets and phones: a phone number, what is wrong with the
 * fields, and one request at a time. What was typed survives every failure.
 */
// Whoever types is mending what was wrong.
@Directive({ host: { '(input)': 'errors = {}' } })
export abstract class AccountFormPage extends BasePage {
  protected readonly rest = inject(RestService);
  protected readonly storage = inject(CustomStorageProvider);
  private readonly translate = inject(TranslateService);
  private readonly alertCtrl = inject(AlertController);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly isWindows = inject(CustomPlatformService).is('windows');
  readonly phonePrefixOptionsKey = Util.phonePrefixes();
  phonePrefix: PhonePrefix = this.phonePrefixOptionsKey[0]!;
  /** The local number, without the country's code. */
  phoneNum = '';

  /** The text of the busy display; empty while nothing runs. */
  status = '';
  /** Keys of the texts that say what is wrong. */
  errors: Partial<Record<AccountField, string>> = {};

  constructor() {
    super();
    this.takeNumber();
  }

  /** The number that the page was opened with. */
  protected takeNumber(): void {
    // Pages with a list of countries get the whole entry, the others the code's digits.
    const prefix = this.navParams.get<PhonePrefix | string>('phonePrefix');
    this.phonePrefix =
      (typeof prefix === 'string' ? this.findCountryCode(prefix) : prefix) ?? this.phonePrefix;
    this.phoneNum =
      this.navParams.get<string>('phoneNum') ?? this.navParams.get<string>('loginPhone') ?? this.phoneNum;
  }

  findCountryCode(code: string): PhonePrefix | undefined {
    return this.phonePrefixOptionsKey.find(({ countryCode }) => countryCode === code);
  }

  /** A page that the link of a message opened has none below it. */
  goBack(): void {
    if (this.navParams.ionRouterOutlet?.canGoBack()) void this.navParams.pop();
    else void this.navParams.navigateRoot(`/${StacksRoute.StartUp}`);
  }

  /** As the account server knows it: digits only. */
  protected get fullNumber(): string {
    return this.phonePrefix.countryCode + this.phoneNum;
  }

  protected get language(): string {
    return this.storage.get<string>(Constants.STORAGE_KEY_LANG) ?? Constants.LANG_NAME;
  }

  protected async hasValidNumber(): Promise<boolean> {
    const key = Util.validatePhoneNumber(this.phonePrefix.countryCode, this.phoneNum);
    if (key) await this.refuse('phone', key);
    return !key;
  }

  /** Says what is wrong, leaves the word at its field, and puts the user there. */
  protected async refuse(field: AccountField, key: string): Promise<void> {
    this.errors = { [field]: key };
    await this.tell('error', key);
    this.element.querySelector<HTMLElement>('[aria-invalid=true]')?.focus();
  }

  /** An alert with one button. True when that was tapped; Back and a tap outside only close it. */
  protected async tell(header: string, message: string, params?: object): Promise<boolean> {
    this.status = '';
    const text = (key: string) => (key ? (this.translate.instant(key, params) as string) : '');
    const alert = await this.alertCtrl.create({
      header: text(header),
      message: text(message),
      cssClass: 'memberRegAlerts',
      buttons: [{ text: text('ok'), role: 'ok' }],
      // A dialog needs a name; without a title, it is what it says.
      ...(header ? {} : { htmlAttributes: { 'aria-label': text(message) } }),
    });
    await alert.present();
    return (await alert.onDidDismiss()).role === 'ok';
  }

  /** Runs a request with the busy display; a tap meanwhile does nothing. */
  protected async run(work: () => Promise<unknown>, statusKey = 'loading'): Promise<void> {
    if (this.status) return;
    this.errors = {};
    this.status = this.translate.instant(statusKey) as string;
    try {
      await work();
    } finally {
      this.status = '';
    }
  }
}

/** The server's answer inside a failed request, when it gave one that can be read. */
export function replyIn(failure: unknown): (CommandReply & { message?: string }) | null {
  try {
    return JSON.parse((failure as HttpFailure)._body) as CommandReply;
  } catch {
    return null;
  }
}

/** Seconds until the server sends the next code; 0 when something else went wrong. */
export function secondsToWait(failure: unknown): number {
  const reply = replyIn(failure);
  const passed = parseInt(reply?.returnInfo ?? '', 10);
  return reply?.code === ACCOUNT_ERRORS.codeTooSoon && passed >= 0
    ? Math.max(0, ACTIVATION_CODE_WAIT - passed)
    : 0;
}

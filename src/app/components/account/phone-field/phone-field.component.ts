import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { PhonePrefix } from '#app/util/helpers/phone-numbers';
import { Util } from '#app/util/util';
import { CountryCodeListComponent } from '#app/components/account/country-code-list/country-code-list.component';

let fields = 0;

/** A phone number: its country, the local number, and below them what is wrong with it. */
@Component({
  selector: 'app-phone-field',
  imports: [CountryCodeListComponent, TranslatePipe],
  templateUrl: './phone-field.component.html',
  styleUrl: './phone-field.component.scss',
})
export class PhoneFieldComponent {
  @Input() phonePrefix?: PhonePrefix;
  @Output() readonly phonePrefixChange = new EventEmitter<PhonePrefix>();
  @Input() phoneNum = '';
  @Output() readonly phoneNumChange = new EventEmitter<string>();
  /** Key of the number's name. */
  @Input() label = 'phoneNumberPlaceHolder';
  /** What the device offers to fill in: the name of a kept sign-in, or its owner's own number. */
  @Input() autocomplete: 'username' | 'tel-national' = 'tel-national';
  /** Key of the text that says what is wrong. */
  @Input() error = '';

  protected readonly errorId = `phone-error-${fields++}`;

  /** Contacts and password managers write blanks and hyphens between the digits, and the country before them. */
  protected change(field: HTMLInputElement): void {
    const digits = this.takeCountry(field.value.replace(/[\s()-]/g, ''));
    if (digits !== field.value) field.value = digits;
    this.phoneNum = digits;
    this.phoneNumChange.emit(digits);
  }

  private takeCountry(digits: string): string {
    if (!digits.startsWith('+')) return digits;
    const { countryCode, phoneNum } = Util.splitPhoneNumber(digits.slice(1));
    const prefix = Util.phonePrefixes().find((option) => option.countryCode === countryCode);
    if (!prefix) return digits;
    this.phonePrefix = prefix;
    this.phonePrefixChange.emit(prefix);
    return phoneNum;
  }
}

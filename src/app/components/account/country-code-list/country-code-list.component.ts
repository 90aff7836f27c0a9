/*
 * Wraps a native select, whose values are plain strings, and hands whole prefix objects to its
 * parent. The option list serves both ways: it draws the choices and turns the chosen code back
 * into its object.
 */
import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { PhonePrefix } from '#app/util/helpers/phone-numbers';
import { Util } from '#app/util/util';

/** The countries of a phone number. The phone's own chooser opens: it is the one its owner knows. */
@Component({
  selector: 'country-code-list',
  imports: [TranslatePipe],
  template: `
    <select
      #list
      class="ui-input"
      autocomplete="tel-country-code"
      [attr.aria-label]="'countryCode' | translate"
      (change)="choose(list.value)"
    >
      @for (option of options; track option.label) {
        <option [value]="option.countryCode" [selected]="option.countryCode === phonePrefix?.countryCode">
          {{ option.label | translate }}
        </option>
      }
    </select>
  `,
  styleUrl: './country-code-list.component.scss',
})
export class CountryCodeListComponent {
  /**
   * Matched by countryCode, not by identity, so an equal object from elsewhere selects its option
   * too. Without one, the browser shows the first option.
   */
  @Input() phonePrefix?: PhonePrefix;
  @Output() readonly phonePrefixChange = new EventEmitter<PhonePrefix>();

  protected readonly options = Util.phonePrefixes();

  /**
   * The code comes from an option of this same list, so the search finds its entry.
   */
  protected choose(code: string): void {
    this.phonePrefix = this.options.find(({ countryCode }) => countryCode === code);
    this.phonePrefixChange.emit(this.phonePrefix);
  }
}

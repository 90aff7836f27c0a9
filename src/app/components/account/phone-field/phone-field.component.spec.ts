/*
 * Fills the number field as a device would and compares what the parent is told with what the
 * input then shows. The last row has a country that is not on the list: its plus sign stays and no
 * prefix is emitted.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { PhoneFieldComponent } from './phone-field.component';

it.each([
  ['5550 0011', '852', '55500011'],
  ['+852 5550-0011', '852', '55500011'],
  ['+86 138 0013 8000', '86', '13800138000'],
  ['+999 123', '852', '+999123'],
])('a device that fills in "%s" gives %s and %s', (filledIn, countryCode, phoneNum) => {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const field = TestBed.createComponent(PhoneFieldComponent);
  // Starts at 852, which remains wherever the field emits no prefix.
  const given = { countryCode: '852', phoneNum: '' };
  field.componentInstance.phonePrefixChange.subscribe((prefix) => (given.countryCode = prefix.countryCode));
  field.componentInstance.phoneNumChange.subscribe((digits) => (given.phoneNum = digits));
  field.detectChanges();
  const input: HTMLInputElement = field.nativeElement.querySelector('input');
  input.value = filledIn;
  // Setting value from code fires no event, so it is sent by hand.
  input.dispatchEvent(new Event('input'));
  expect({ ...given, shown: input.value }).toEqual({ countryCode, phoneNum, shown: phoneNum });
});

/*
 * Runs the tick box through its states and checks, for each, the picture drawn and the value that
 * one tap reports.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { BramwixCheckboxComponent } from './checkbox.component';

it.each([
  [{ checked: true }, 'ico-tickbox.svg', false],
  [{ checked: false }, 'ico-tickbox-grey.svg', true],
  [{ checked: false, unCheckedImg: '' }, 'ico-tickbox-non.svg', true],
  [{ checked: true, disabled: true }, 'ico-tickbox-grey.svg', null],
  [{ checked: true, disabledClickAction: true }, 'ico-tickbox.svg', null],
])('with %o shows %s and a tap gives %s', (inputs, picture, given) => {
  // The inputs are set before the first detectChanges, so ngOnChanges picks the picture anew from
  // them.
  const fixture = TestBed.createComponent(BramwixCheckboxComponent);
  Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  const changes: boolean[] = [];
  fixture.componentInstance.checkedChange.subscribe((value) => changes.push(value));
  fixture.detectChanges();
  expect(fixture.nativeElement.querySelector('img').src).toMatch(`/assets/imgs/${picture}`);
  fixture.nativeElement.querySelector('button').click();
  // Null stands for no event at all, which an empty list proves; otherwise exactly one event with
  // the flipped value is due.
  expect(changes).toEqual(given === null ? [] : [given]);
});

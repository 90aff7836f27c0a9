/*
 * Draws the chooser on the first of three days and taps its last button three times, collecting
 * what `choose` reports.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { type DayToChoose } from './day-choices';
import { DayChooserComponent } from './day-chooser.component';

it('goes one day further with each tap, also between two paints, and not past the last', () => {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const chooser = TestBed.createComponent(DayChooserComponent<DayToChoose>);
  const days = ['2026-01-04', '2026-01-07', '2026-01-11'].map((id) => ({ id, notes: [] }));
  chooser.componentRef.setInput('days', days);
  chooser.componentRef.setInput('chosen', days[0]);
  chooser.detectChanges();
  const told: DayToChoose[] = [];
  chooser.componentInstance.choose.subscribe((day) => told.push(day));
  const after = [...(chooser.nativeElement as HTMLElement).querySelectorAll('button')].at(-1)!;
  // No detectChanges runs between the taps: go() itself moves `chosen` and works out the choices
  // again. The third tap finds no day after and emits nothing.
  for (let taps = 0; taps < 3; taps++) after.click();
  expect(told).toEqual([days[1], days[2]]);
});

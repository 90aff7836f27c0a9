/*
 * Checks which labels `TrackworkWeekComponent` puts on today's cell, on a phone and on a tablet.
 * `today` builds one week, changes a single day, renders it and returns the labels in page order,
 * with "absent" added last if the cell has that class. No translations are loaded, so the keys
 * themselves appear as text.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { TrackworkCalendarDay } from '#app/model/trackwork-calendar-day';
import { calendarWeeks } from './calendar-weeks';
import { TrackworkWeekComponent } from './trackwork-week.component';

/** What today says above its date and below it, and whether it looks like a day off. */
function today(day: Partial<TrackworkCalendarDay>, isPhone: boolean): string {
  // Counts back from Sunday 18 January, so entry 4 is Wednesday the 14th. The same 4 goes to
  // `calendarWeeks` below as today's place; the two must agree, or the changed day isn't the one
  // examined.
  const days = Array.from({ length: 7 }, (_, i) => new TrackworkCalendarDay(new Date(2026, 0, 18 - i), i));
  Object.assign(days[4]!, day);
  const kinds = { isGallop: true, isTrotting: true, isSwimming: true };
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const fixture = TestBed.createComponent(TrackworkWeekComponent);
  fixture.componentRef.setInput('week', calendarWeeks(days, 4, kinds)[0]);
  fixture.componentRef.setInput('isPhone', isPhone);
  fixture.detectChanges();
  const cell = (fixture.nativeElement as HTMLElement).querySelector('[aria-current=date]')!;
  const labels = [...cell.querySelectorAll('.now, .next, .stamp')].map((label) => label.textContent.trim());
  return [...labels, ...(cell.classList.contains('absent') ? ['absent'] : [])].join(' ');
}

it.each([
  [{ isNextRaceDay: true }, 'nextRaceDay', 'calendarToday nextRaceDay'],
  [{ isScratched: true }, 'calendarToday calendarScratched absent', 'calendarToday calendarScratched'],
  [{ isVoidedRace: true }, 'calendarToday voidShort', 'calendarToday'],
  [{ isVoidedRace: true, isScratched: true }, 'calendarToday voidShort absent', 'calendarToday void_race'],
  [{ isAbsent: true }, 'calendarToday absent', 'calendarToday absent'],
])('a day with %j says "%s" on a phone and "%s" on a tablet', (day, phone, tablet) => {
  expect(today(day, true)).toBe(phone);
  // `today` configures the test module on each call, and TestBed refuses that once a component has
  // been created, so it is reset in between.
  TestBed.resetTestingModule();
  expect(today(day, false)).toBe(tablet);
});

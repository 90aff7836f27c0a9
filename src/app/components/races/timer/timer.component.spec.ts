/*
 * Runs the countdown on fake timers, once through a whole race and once across a jump of the
 * clock.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { afterEach, expect, it, vi } from 'vitest';
import { TimerComponent } from './timer.component';

afterEach(() => void vi.useRealTimers());

it('shows the start, counts the last hour in minutes, says that the race runs, and shows the start again', () => {
  // 61.5 minutes before the start, rounded up to 62 and so above the 60 that are counted down.
  // After 90 seconds exactly 60 are left.
  vi.useFakeTimers({ now: new Date('2026-01-08T12:03:30+08:00') });
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const timer = TestBed.createComponent(TimerComponent);
  timer.componentRef.setInput('endTime', '2026-01-08 13:05:00');
  timer.componentRef.setInput('raceTime', '13:05');
  const read = (seconds: number) => {
    vi.advanceTimersByTime(seconds * 1000);
    timer.detectChanges();
    const { isShowTimer, publishTipsCounter } = timer.componentInstance;
    return isShowTimer ? publishTipsCounter : timer.nativeElement.textContent.trim();
  };
  // The reads add up in array order. The last falls exactly five minutes after the start, where
  // running has just ended.
  expect([read(0), read(90), read(60), read(58 * 60 + 30), read(30), read(5 * 60)]).toEqual([
    'raceStart13:05',
    60,
    59,
    1,
    'raceIsRunning13:05',
    'raceStart13:05',
  ]);
  timer.destroy();
  // Fails if the component leaves its interval ticking after it is destroyed.
  expect(vi.getTimerCount()).toBe(0);
});

it('counts anew when the device wakes, whose timers have slept while the clock went on, until the race is over', () => {
  vi.useFakeTimers({ now: new Date('2026-01-08T12:03:30+08:00') });
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const timer = TestBed.createComponent(TimerComponent);
  timer.componentRef.setInput('endTime', '2026-01-08 12:20:10');
  timer.detectChanges();
  // Moves the clock without firing timers. The next tick comes at 12:12:01, with 8 minutes 9
  // seconds left, shown as 9.
  vi.setSystemTime(new Date('2026-01-08T12:12:00+08:00'));
  vi.advanceTimersByTime(1000);
  expect(timer.componentInstance.publishTipsCounter).toBe(9);
  // Set while minutes are still left, so the result alone must end the countdown.
  timer.componentRef.setInput('isOver', true);
  timer.detectChanges();
  expect(timer.componentInstance.isShowTimer).toBe(false);
  timer.destroy();
});

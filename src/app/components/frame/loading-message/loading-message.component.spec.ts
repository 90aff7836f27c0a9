/*
 * Checks the loading message against the real queue, with only the platform faked. Messages go in
 * and out through the provider, and the test reads what the component then draws.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { LoadingCtrlProvider } from '#app/providers/base/loading-overlay/loading-overlay';
import { CUSTOM_LOADING_ID } from '#app/providers/base/loading-overlay/loading-queue';
import { CustomLoadingComponent } from './loading-message.component';

// The empty platform name stands for anything but Windows. The second column serves only the
// test's title.
it.each([
  ['', 'a spinner', 1],
  ['windows', 'no spinner', 0],
])('follows the queue, on "%s" with %s', (platform, _, spinners) => {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: CustomPlatformService, useValue: { is: (name: string) => name === platform } },
    ],
  });
  const loading = TestBed.inject(LoadingCtrlProvider);
  const overlay = TestBed.createComponent(CustomLoadingComponent);
  // Change detection comes first, or the text would still be that of the previous state.
  const read = () => {
    overlay.detectChanges();
    return overlay.nativeElement.textContent.trim();
  };
  expect(read()).toBe('');
  loading.showCustomLoading(CUSTOM_LOADING_ID.RACE_CARD_LOADING_PROGRESS, 'Odds');
  // The same id a second time replaces the message and does not add to a count: the single
  // dismissal below empties the overlay.
  loading.showCustomLoading(CUSTOM_LOADING_ID.RACE_CARD_LOADING_PROGRESS, 'Tips');
  expect(read()).toBe('Tips');
  expect(overlay.nativeElement.querySelectorAll('ion-spinner')).toHaveLength(spinners);
  loading.dismissCustomLoading(CUSTOM_LOADING_ID.RACE_CARD_LOADING_PROGRESS);
  expect(read()).toBe('');
});

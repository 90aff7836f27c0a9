/*
 * Checks where WayIn opens the app for an address and a state of sign-in, with all its neighbours
 * replaced by small fakes. The rows give address and member, the fakes turn these into answers,
 * and a fake navigateRoot writes down the pages in the order they were opened. Two spies then tell
 * whether the work that follows an opening at the races was done.
 */
import { TestBed } from '@angular/core/testing';
import { provideKit } from '#app/platform/kit';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { AppLocationStrategy } from '#app/platform/history/app-location.strategy';
import { FirstPaint } from '#app/providers/base/first-paint/first-paint';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { SignedInData } from '#app/providers/lifecycle/login/signed-in-data';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { RaceReader } from '#app/providers/races/race-reader/race-reader';
import { WebSocketService } from '#app/services/web-socket.service';
import { AnnouncementsToShow } from '#app/pages/notices/announcement/announcements-to-show';
import { WayIn } from './way-in';

// A reset link counts only with both a phone and a code, so the row that ends in "code=" goes to
// the start-up page. Damaged data shows only after the races were opened, hence two pages in that
// row; missing data is known beforehand, hence one.
it.each([
  { address: '/', member: 'none', pages: ['/start-up'] },
  { address: '/race-cards', member: 'none', pages: ['/start-up'] },
  { address: '/reset-password', member: 'none', pages: ['/start-up'] },
  { address: '/reset-password?phone=85255500001&code=', member: 'none', pages: ['/start-up'] },
  { address: '/reset-password?phone=85255500001&code=123456', member: 'none', pages: ['the link'] },
  { address: '/', member: 'signed in', pages: ['/race-cards'] },
  { address: '/login', member: 'signed in', pages: ['/race-cards'] },
  { address: '/reset-password?phone=85255500001&code=123456', member: 'signed in', pages: ['the link'] },
  { address: '/', member: 'signed in, without data', pages: ['/start-up'] },
  { address: '/', member: 'signed in, the data is damaged', pages: ['/race-cards', '/start-up'] },
])('leads from $address to $pages, member: $member', async ({ address, member, pages }) => {
  const opened: string[] = [];
  // An address opened unchanged is noted as "the link", which tells it from a page that WayIn
  // chose itself. The bare "/" is exempt.
  const navigateRoot = async (url: string) =>
    void opened.push(url === address && url !== '/' ? 'the link' : url);
  const postLogin = vi.fn(async () => {});
  const showNotices = vi.fn(async () => {});
  TestBed.configureTestingModule({
    providers: [
      provideKit(),
      provideTranslateService(),
      { provide: AppLocationStrategy, useValue: { path: () => address } },
      { provide: CustomNavParamService, useValue: { navigateRoot } },
      {
        provide: LoginProvider,
        useValue: { isSignedIn: () => member !== 'none', postLogin, finishSignOut() {} },
      },
      {
        provide: SignedInData,
        useValue: { isReady: !/without/.test(member), openAgain: async () => !/damaged/.test(member) },
      },
      { provide: RaceReader, useValue: { begin() {}, drop() {} } },
      { provide: FirstPaint, useValue: { show: async () => {}, done: Promise.resolve() } },
      { provide: WebSocketService, useValue: { connectWS: vi.fn(), connectionStatusSubject: [true] } },
      { provide: AnnouncementsToShow, useValue: { show: showNotices } },
    ],
  });
  await TestBed.inject(WayIn).begin();
  expect(opened).toEqual(pages);
  // The last page counts: with damaged data the races open first but the start-up page ends the
  // list, so neither spy may have been called.
  const isAtRaces = Number(pages.at(-1) === '/race-cards');
  // Else the odds on the race card would stand still.
  expect(postLogin).toHaveBeenCalledTimes(isAtRaces);
  // The code for them comes once the page is open.
  await vi.waitFor(() => expect(showNotices).toHaveBeenCalledTimes(isAtRaces));
});

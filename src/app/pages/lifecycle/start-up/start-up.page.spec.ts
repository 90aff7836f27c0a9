/*
 * Tests the start-up page from launch to sign-in, with fakes for login, navigation and the server
 * connection. open builds the page and lets each test replace the steps that should fail or hang.
 * The tests then act through the restart button, the browser's online event or the clock, and look
 * at the alert, the text and the calls made.
 */
import { TestBed } from '@angular/core/testing';
import { provideKit } from '#app/platform/kit';
import { provideTranslateService } from '@ngx-translate/core';
import { BehaviorSubject } from 'rxjs';
import { expect, it, onTestFinished, vi } from 'vitest';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { SignedInData } from '#app/providers/lifecycle/login/signed-in-data';
import { WebSocketService } from '#app/services/web-socket.service';
import { AnnouncementsToShow } from '#app/pages/notices/announcement/announcements-to-show';
import { StartUpPage } from './start-up.page';

async function open({
  postLogin = vi.fn(async () => {}),
  signOut = vi.fn(async () => {}),
  navigateRoot = vi.fn(),
  status = '',
  params = {} as Record<string, unknown>,
}) {
  // Signed in until signOut has been called. A call that rejects counts too, so the test with a
  // failing sign-out also goes on as signed out.
  const isSignedIn = () => !signOut.mock.calls.length;
  const navParams = {
    init: vi.fn(),
    // The page reads logout, forceLogout and isStuck through this; a key that is not given is
    // undefined, which means a plain launch.
    get: (key: string) => params[key],
    isKnownPage: () => true,
    navigateRoot,
  };
  const server = { connectWS: vi.fn(), connectionStatusSubject: new BehaviorSubject(true) };
  TestBed.configureTestingModule({
    providers: [
      provideKit(),
      provideTranslateService({ lang: 'EN' }),
      { provide: AnnouncementsToShow, useValue: { show: vi.fn() } },
      { provide: CustomNavParamService, useValue: navParams },
      { provide: DbAtStart, useValue: { perc: 0 } },
      {
        provide: LoginProvider,
        useValue: { postLogin, signOut, status: new BehaviorSubject(status), isSignedIn },
      },
      { provide: SignedInData, useValue: {} },
      { provide: WebSocketService, useValue: server },
    ],
  });
  const page = TestBed.createComponent(StartUpPage);
  page.autoDetectChanges();
  // Lets ngOnInit and the first launch run as far as they can before the test looks at the page.
  await page.whenStable();
  return { element: page.nativeElement as HTMLElement, navigateRoot };
}

const RESTARTS: Record<string, (element: HTMLElement) => unknown> = {
  'by a tap': (element) => element.querySelector('button')!.click(),
  'as soon as there is a network': () => window.dispatchEvent(new Event('online')),
};

it.each(Object.keys(RESTARTS))('tries again %s when no racing data could be had', async (way) => {
  // Fails once only: the first launch ends in the alert, the second goes through.
  const postLogin = vi.fn(async () => {}).mockRejectedValueOnce(new Error('offline'));
  const { element } = await open({ postLogin });
  // Has to hold before the restart, since the page ignores a returning network unless its restart
  // button is showing.
  expect(element.querySelector('[role=alert]')).not.toBeNull();
  RESTARTS[way](element);
  await vi.waitFor(() => expect(element.querySelector('[role=alert]')).toBeNull());
  expect(postLogin).toHaveBeenCalledTimes(2);
});

it.each(['logout', 'forceLogout'])('forgets the user after a sign-out (%s)', async (param) => {
  const postLogin = vi.fn(async () => {});
  const { navigateRoot } = await open({ postLogin, params: { [param]: true } });
  await vi.waitFor(() => expect(navigateRoot).toHaveBeenCalledOnce());
  // Signed out, the way leads to navigateRoot without loading anything for a user.
  expect(postLogin).not.toHaveBeenCalled();
});

it('comes to the sign-in whatever goes wrong on the way', async () => {
  // Two failures in a row: the page logs the one of signOut and launches all the same, then the
  // first navigation fails and brings the alert.
  const signOut = vi.fn().mockRejectedValue(new Error('the files are in use'));
  const navigateRoot = vi.fn().mockRejectedValueOnce(new TypeError('Importing a module script failed.'));
  const { element } = await open({ signOut, navigateRoot, params: { logout: true } });
  await vi.waitFor(() => expect(element.querySelector('[role=alert]')).not.toBeNull());
  element.querySelector('button')!.click();
  // Checked without waiting, so the tap has to reach the navigation in the same turn.
  expect(navigateRoot).toHaveBeenCalledTimes(2);
});

it('blames the connection when a download stands still', async () => {
  // Only the interval and the date are faked; setTimeout stays real for whatever waits on it while
  // the page is built.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  onTestFinished(() => void vi.useRealTimers());
  // Never settles, so the launch stays pending and its watch on the progress keeps running.
  const postLogin = vi.fn(() => new Promise<void>(() => {}));
  const { element } = await open({ postLogin, status: 'downloading' });
  vi.advanceTimersByTime(5000);
  expect(element.textContent).not.toContain('startIsSlow');
  // The first look, after 1 second, notes the status as new. At 5 seconds 4000 ms have passed
  // since then, at 9 seconds 8000, which is not yet more than PATIENCE; at 10 seconds 9000 is, and
  // the message appears.
  vi.advanceTimersByTime(5000);
  expect(element.textContent).toContain('startIsSlow');
});

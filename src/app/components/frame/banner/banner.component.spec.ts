/*
 * Runs the banner strip against a faked server, navigation, storage and opener, while the banner
 * provider and the record of used features stay real. The render function sets up those fakes and
 * hands back the component with the two spies that record where a tap leads. Loading is
 * asynchronous, so tests that need the list wait until it has arrived. The strip starts a timer
 * when it is created, which is why each test destroys what it rendered.
 */
import { HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { afterEach, expect, it, vi } from 'vitest';
import { AdBanner } from '#app/model/ad-banner';
import { UsedFeatures } from '#app/providers/notices/banners/used-features';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { OutsideOpenerProvider } from '#app/providers/navigation/outside-opener/outside-opener';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { Constants } from '#app/util/constants';
import { AdBannerBottomComponent } from './banner.component';

// Login and language are static state that outlives the testing module, so what one test sets
// would otherwise leak into the next.
afterEach(() => {
  Constants.setIsLoggedIn(false);
  Constants.setLanguage(Constants.LANG_ZH_TW);
});

/** The server's list, whatever the language or for each. */
function render(banners: object[] | ((address: string) => object[])) {
  const navigate = vi.fn();
  const open = vi.fn();
  // The one page this app knows: a banner with the action "app" and any other destination is
  // dropped on loading and ignored on a tap.
  const isKnownPage = (name: string) => name === 'race-cards';
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      {
        provide: HttpClient,
        useValue: { get: (address: string) => of(banners instanceof Function ? banners(address) : banners) },
      },
      { provide: CustomNavParamService, useValue: { navigate, isKnownPage } },
      {
        provide: CustomStorageProvider,
        useValue: {
          // User 42 is what the web addresses below carry. Every other key reads as null, so the
          // strip does not take the user to be signing out.
          get: (key: string) => (key === Constants.STORAGE_KEY_USER_ID ? 42 : null),
          set: () => {},
        },
      },
      { provide: OutsideOpenerProvider, useValue: { open } },
    ],
  });
  return { strip: TestBed.createComponent(AdBannerBottomComponent), navigate, open };
}

it('shows a banner to signed-in users only, and none without its picture', async () => {
  const { strip } = render([{ small: '/media/a-small.svg', large: 'https://cdn.example/a.svg' }]);
  await Promise.resolve();
  // Renders before it looks, since a change of login or list reaches the DOM only with change
  // detection.
  const picture = () => {
    strip.detectChanges();
    return strip.nativeElement.querySelector('img')?.src;
  };
  // The list is there before anyone signs in, so the missing picture below is due to the login and
  // not to a pending load.
  await vi.waitFor(() => expect(strip.componentInstance.adBanners).toHaveLength(1));
  expect(picture()).toBeUndefined();
  Constants.setIsLoggedIn(true);
  expect(picture()).toBe('https://cdn.example/a.svg');
  // A failed picture removes its banner from the list. It was the only one, so nothing is left to
  // draw.
  strip.nativeElement.querySelector('img').dispatchEvent(new Event('error'));
  expect(picture()).toBeUndefined();
  strip.destroy();
});

it('leaves out a banner for a page that the app does not have', async () => {
  const pages = ['race-cards', 'unknown'].map((destination) => ({ action: 'app', destination }));
  const { strip } = render([...pages, { action: 'web', destination: 'https://ads.example' }, {}]);
  const offered = () => strip.componentInstance.adBanners.map(({ destination }) => destination);
  // Of four banners "unknown" goes. The web banner stays, as its address is not checked against
  // the app's pages, and so does the empty one, which has no action and hence an empty
  // destination.
  await vi.waitFor(() => expect(offered()).toEqual(['race-cards', 'https://ads.example', '']));
  strip.destroy();
});

it('points out a feature until it was used once, and nothing while there is a real banner', async () => {
  // The feature inside the JSON of param is what marks a banner as a hint.
  const hints = ['marks', 'race-cards'].map((feature) => ({
    small: feature,
    param: JSON.stringify({ feature }),
  }));
  const { strip } = render(hints);
  const shown = () => strip.componentInstance.adBanners.map(({ param }) => JSON.parse(param).feature);
  await vi.waitFor(() => expect(shown()).toEqual(['marks', 'race-cards']));
  // The strip chooses anew as soon as a feature is noted, so the next line need not wait.
  TestBed.inject(UsedFeatures).note('marks');
  expect(shown()).toEqual(['race-cards']);
  strip.destroy();

  // A testing module that has already created something cannot be configured again, so it is reset
  // before the second render.
  TestBed.resetTestingModule();
  const { strip: other } = render([...hints, { small: 'sponsor' }]);
  await vi.waitFor(() => expect(other.componentInstance.adBanners).toHaveLength(1));
  expect(other.componentInstance.adBanners[0]!.small).toContain('sponsor');
  other.destroy();
});

it('follows the user to another language', async () => {
  // The server answers with the last two characters of the address it was asked for, which makes
  // the language of the request visible in the banner.
  const { strip } = render((address) => [{ small: address.slice(-2), large: '' }]);
  const shown = () => strip.componentInstance.adBanners[0]?.small.slice(-2);
  await vi.waitFor(() => expect(shown()).toBe('TW'));
  Constants.setLanguage('EN');
  // The strip loads again on this event, and that request carries the new language.
  TestBed.inject(TempCustomEventService).publish('userSettings:changeLanguage');
  await vi.waitFor(() => expect(shown()).toBe('EN'));
  strip.destroy();
});

// The last column holds the arguments of the one expected call, or undefined where a tap must do
// nothing. A user already in the address is replaced, so user=7 becomes user=42, and the query
// stays ahead of the fragment.
it.each([
  ['app', 'race-cards', '{"raceID":7}', [['race-cards'], { state: { raceID: 7 } }]],
  ['app', 'race-cards', 'no JSON', [['race-cards'], { state: {} }]],
  ['app', 'unknown', '', undefined],
  ['web', 'https://ads.example/a?b=1#c', '', ['https://ads.example/a?b=1&user=42#c']],
  ['web', 'https://ads.example/?user=7', '', ['https://ads.example/?user=42']],
  ['web', 'no address', '', undefined],
  ['other', 'race-cards', '', undefined],
])('a tap on "%s" to "%s" with "%s" opens %o', (action, destination, param, opened) => {
  // Param that is not JSON is logged and then counts as an empty state. The spy keeps that log out
  // of the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  const { strip, navigate, open } = render([]);
  strip.componentInstance.clickedBanner(new AdBanner('a', 'b', action, destination, param));
  // Joining the calls of both spies also proves that a tap opens one thing at most.
  expect([...navigate.mock.calls, ...open.mock.calls]).toEqual(opened ? [opened] : []);
  strip.destroy();
});

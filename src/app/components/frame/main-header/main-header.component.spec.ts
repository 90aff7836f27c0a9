import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideKit } from '#app/platform/kit';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AutoNavigationProvider } from '#app/providers/navigation/auto-navigation/auto-navigation';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { LiveRadioProvider, STREAMING_STATUS } from '#app/providers/media/live-radio/live-radio';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { RaceCardState } from '#app/providers/races/race-card-manager/race-card-state';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { SessionProvider } from '#app/providers/base/session/session';
import { SyncDbManagerProvider } from '#app/providers/data/racing-data/sync-job/sync-job';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { AutomationSettingPages, EventTopic, HeaderButtonTab } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { DropdownMainMenuComponent } from '#app/components/frame/list-of-pages/list-of-pages.component';
import { StartsInSight } from '#app/components/races/timer/starts-in-sight';
import { type HeaderHost, MAIN_HEADER_DISPLAY_MODE, type RaceChangeParam } from './header-host';
import { JockeyTrainerSwitches, type JockeyTrainerStepParam } from './steps-of-jockeys-and-trainers';
import { MainHeaderComponent } from './main-header.component';

/**
 * The router knows these four alone, so sections such as the tipsters or the broadcasts count as
 * pages the app does not have.
 */
const PAGES = ['race-cards', 'in-race-horse-details', 'odds-hot-trend', 'jockey-trainer'];

/** Ten races from 13:00 on, every half hour. */
const races = Array.from({ length: 10 }, (_, i) => ({
  RaceID: 100 + i + 1,
  RaceNum: i + 1,
  RaceDate: `2026-12-23 ${13 + Math.floor(i / 2)}:${i % 2 ? '30' : '00'}:00`,
  FormattedRaceDate: '23/12/26',
  RaceCourse: 0,
  RaceTrack: i === 3 ? 0 : 3,
  TrackCondition: 1,
  PenetrometerReading: 2.75,
  CleggHammerReading: 0,
  raceCourseDisplayed: { backgroundColor: 'green', raceDistanceDisplayedFull: '1200' },
}));

// At 14:02 the third race, of 14:00, is under way, and the fourth, of 14:30, is 28 minutes off.
// Many expected values below rest on this.
beforeEach(() => Util.setRaceNow('2026-12-23 14:02:00'));
// The clock, the timers and the globals outlive a test bed. Put back here, they are restored even
// when a test fails halfway.
afterEach(() => {
  Util.setRaceNow();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Makes a header that has loaded its races and been drawn. `given` overrides the usual inputs, and
 * `width` is that of the screen in pixels.
 */
async function render(given: Partial<HeaderHost> = {}, width = 1180) {
  const state = Object.assign(new RaceCardState(), {
    raceDate: '2026-12-23',
    racesInfo: races,
    isAllLoaded: true,
  });
  // Returned to the tests, which change it after the header is made: the header holds the same
  // object and sees the new card or the new races.
  const db = {
    showNewRaceCardIcon: false,
    getRacesInfo: async () => races,
    getEntriesInfo: async () => races,
  };
  // One log for addresses, new cards and closed menus, so that the order among them can be checked
  // too.
  const opened: unknown[] = [];
  TestBed.configureTestingModule({
    providers: [
      provideRouter(PAGES.map((path) => ({ path, children: [] }))),
      provideKit(),
      provideTranslateService(),
      { provide: DbProvider, useValue: db },
      { provide: LiveRadioProvider, useValue: { status: STREAMING_STATUS.DISABLED } },
      { provide: RaceCardManagerProvider, useValue: state },
      { provide: SyncDbManagerProvider, useValue: { loadNewRaceCards: async () => opened.push('new card') } },
      { provide: WebSocketService, useValue: { isConnectedToWebSocket: true } },
    ],
  });
  // Set before the header is made, so that its first drawing already has the layout of this width.
  TestBed.inject(ResponsiveProvider).updateCurrentScreenWidth(width);
  const navParams = TestBed.inject(CustomNavParamService);
  // Steps are noted on the current page of the stack. It begins without any, so whatever Back
  // finds later was put there by the test.
  navParams.routeStacks = [{ route: 'race-cards', state: null, id: 0, children: [] }];
  // Nothing is really opened, so the header under test stays. `push` returns the new length, at
  // least 1, which makes the answer true, as for a navigation that worked.
  vi.spyOn(navParams, 'navigateByUrl').mockImplementation(async (url) => !!opened.push(url));

  const fixture = TestBed.createComponent(MainHeaderComponent);
  const header = fixture.componentInstance;
  const heard: unknown[] = [];
  header.setIsChangingRace.subscribe((isChanging) => heard.push(isChanging));
  header.raceChanged.subscribe(({ raceNum }) => heard.push(`race ${raceNum}`));
  const inputs = { activeName: 'race-cards', raceDate: '2026-12-23', selectedRaceId: 101, ...given };
  // `HeaderHost` works out its first `activeBtn` from the router's address when it is made. The
  // `activeName` set here comes too late for that, so a test that needs another section must give
  // `activeBtn` as well.
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  // `setImmediate` comes after the promises that are already under way, so their results are there
  // when the header is drawn again. Under faked timers it would never come: render first, then
  // fake them.
  const settle = async () => {
    await new Promise((resolve) => setImmediate(resolve));
    fixture.detectChanges();
  };
  fixture.detectChanges();
  await settle();
  const element: HTMLElement = fixture.nativeElement;
  // Counts from 1, like the races: `tap(7)` clicks the element at place 6.
  const tap = async (race: number) => {
    element.querySelectorAll<HTMLElement>('.race')[race - 1]!.click();
    await settle();
  };
  return { db, element, fixture, header, heard, navParams, opened, settle, tap };
}

it('takes the user from race to race, and Back the same way back', async () => {
  const { heard, navParams, tap } = await render();
  // The first change notes race 1 and then race 2, the later ones only themselves. The steps are
  // then 1, 2, 5, 7. No `false` is heard, since after a real change it is the page that lowers the
  // flag.
  for (const race of [2, 5, 7]) await tap(race);
  expect(heard).toEqual([true, 'race 2', true, 'race 5', true, 'race 7']);
  expect(TestBed.inject(SessionProvider).get(Constants.SESSION_KEY_CURRENT_VIEW_RACE_ID)).toBe(107);

  const restored: number[] = [];
  TestBed.inject(TempCustomEventService).subscribe(EventTopic.HardwareBackButton, ({ state }) =>
    restored.push((state.payload as RaceChangeParam).raceNum),
  );
  // Each call takes back one step, and true tells that none is left. Race 7 is on screen, so the
  // first one restored is 5.
  while (!navParams.executeStackChildren());
  expect(restored).toEqual([5, 2, 1]);
});

// The ways in which `changeRace` can end without a change. On a wide screen the analysis takes the
// tap; on a phone the list of races does, followed by `false`; an entry has no analysis and gets
// `false` at once. While a race is loading, the tap is dropped before anything is emitted.
it.each([
  ['the race on screen', 1180, {}, 1, [true, 'analysis 1']],
  ['the race on screen, on a phone', 390, {}, 1, [true, false]],
  ['the entry on screen', 1180, { isEntryCard: true }, 1, [true, false]],
  ['another race while one is loading', 1180, { isChangingRace: true }, 2, []],
])(
  'a tap on %s leaves no page waiting, and Back nothing to undo',
  async (_, width, given, race, expected) => {
    const { header, heard, navParams, tap } = await render(given, width);
    // A listener is what makes `hasAnalysis` true. Without it the first row would end in `false`,
    // as the next test shows.
    header.showAnalysisPopoverEvent.subscribe(({ raceNum }) => heard.push(`analysis ${raceNum}`));
    await tap(race);
    expect(heard).toEqual(expected);
    // True at the very first call: a tap that changes nothing must not note the race on screen as
    // a step either.
    expect(navParams.executeStackChildren()).toBe(true);
  },
);

it('waits for nothing on a page without an analysis, nor after a race that the meeting does not have', async () => {
  const { header, heard, tap } = await render();
  await tap(1);
  // No race has the id 999, so `setSelectedRace` returns false and the raised flag is taken back.
  // Otherwise the page would ignore later taps.
  header.races.changeRace(null, 999);
  expect(heard).toEqual([true, false, true, false]);
});

it('lists the other races when the one on screen is tapped on a phone', async () => {
  const { heard, settle, tap } = await render({}, 390);
  await tap(1);
  const list = document.querySelector('page-main-header-horse-tabs-popover')!;
  // Place 6 is race 7, as the list also has the race on screen. The first tap gave `true` and
  // `false`; the choice begins a change of its own.
  list.querySelectorAll('button')[6]!.click();
  await settle();
  expect(heard).toEqual([true, false, true, 'race 7']);
  expect(list.isConnected).toBe(false);
});

it('tells past, running and coming races apart', async () => {
  const { element } = await render();
  const named = ['over', 'running', 'next', 'coming'];
  // Takes the first of the four names that an element carries. By the clock of 14:02 the races of
  // 13:00 and 13:30 are over.
  const phases = [...element.querySelectorAll('.race')].map(({ classList }) =>
    named.find((name) => classList.contains(name)),
  );
  expect(phases.slice(0, 5)).toEqual(['over', 'over', 'running', 'next', 'coming']);
});

it('counts down to the next race, unless the race card on screen does, and knows which are over', async () => {
  const { db, element, fixture, settle } = await render({ fromRaceCards: true, selectedRaceId: 104 });
  // Without these texts the pipe would give back the bare keys, and the number of minutes would
  // not appear.
  TestBed.inject(TranslateService).setTranslation('en', {
    minutes: '{{mins}} min',
    raceIsRunning: 'Running',
  });
  TestBed.inject(TranslateService).use('en');
  // The races 2 to 5: one that is over, the running one, the next and the one after it.
  const read = () => {
    fixture.detectChanges();
    return [...element.querySelectorAll('.startsAt')]
      .slice(1, 5)
      .map(({ textContent }) => textContent!.trim());
  };
  expect(read()).toEqual(['13:30', 'Running', '28 min', '15:00']);
  // Says that a countdown to 14:30 is in sight on the page. The header then shows the plain time,
  // so that the same minutes do not stand there twice.
  TestBed.inject(StartsInSight).set({}, new Date('2026-12-23T14:30:00'));
  expect(read()).toEqual(['13:30', 'Running', '14:30', '15:00']);
  // Race 4 is no longer the one on screen, and the header counts down to it again.
  fixture.componentRef.setInput('selectedRaceId', 106);
  // The races 1 to 3 are now marked as over. "Running" gives way to 14:00 for race 3, although the
  // clock still stands at 14:02.
  db.getRacesInfo = async () => races.map((race) => ({ ...race, IsOver: Number(race.RaceID <= 103) }));
  TestBed.inject(TempCustomEventService).publish('db:updated');
  await settle();
  expect(read()).toEqual(['13:30', '14:00', '28 min', '15:00']);
});

// Race 4 is the one on the other track, and its reading is 0. It has to show as a number: `??`
// puts "--" only for null or undefined, where `||` would swallow the 0.
it.each([
  ['turf', 101, '(2.75)'],
  ['the all-weather track, also when it is 0', 104, '(0)'],
])('shows the reading of %s', async (_, selectedRaceId, reading) => {
  const { element } = await render({ selectedRaceId });
  expect(element.querySelector('.goingReading')!.textContent).toContain(reading);
});

it('offers the pages that the app has, and opens them on the race on screen', async () => {
  const { element, header, navParams, settle } = await render({ selectedRaceId: 105 });
  const buttons = [...element.querySelectorAll<HTMLElement>('header-section-buttons button')];
  expect(buttons.map(({ id }) => id)).toEqual([
    Constants.APPID_MAIN_HEADER_RACES,
    Constants.APPID_MAIN_HEADER_HORSES,
    Constants.APPID_MAIN_HEADER_ODDS,
    Constants.APPID_MAIN_HEADER_JT,
  ]);
  // The third button is the odds, in the order of `HEADER_SECTIONS` without the pages that the
  // router lacks.
  buttons[2]!.click();
  const state = expect.objectContaining({ raceDate: '2026-12-23', raceID: 105 });
  expect(navParams.navigateByUrl).toHaveBeenCalledWith('/odds-hot-trend', expect.objectContaining({ state }));
  // The page may come back, and is still the race cards.
  await settle();
  expect(header.activeBtn).toBe(HeaderButtonTab.RaceCards);
});

it('opens a section that is tapped before any race shows on the race to come', async () => {
  const { header, navParams, settle } = await render({ raceDate: '', selectedRaceId: -1 });
  // `Object.assign` returns the provider itself, so the header sees the emptied day and the
  // replaced `loadRaces`.
  const state = Object.assign(TestBed.inject(RaceCardManagerProvider), { raceDate: '' });
  state.loadRaces = async () => {
    const meeting = races.map((race) => ({ ...race, RaceDateTime: race.RaceDate }));
    Object.assign(state, { raceDate: '2026-12-23', races: meeting });
  };
  // Not awaited here: the races have to be loaded first, and `settle` gives that its time.
  void header.sections.setActiveBtn(HeaderButtonTab.Odds);
  await settle();
  // Race 104 starts at 14:30, the first after 14:02. The key is `raceId` on this way, while a
  // section opened from a race on screen passes `raceID`.
  const given = expect.objectContaining({ raceDate: '2026-12-23', raceId: 104 });
  expect(navParams.navigateByUrl).toHaveBeenCalledWith(
    '/odds-hot-trend',
    expect.objectContaining({ state: given }),
  );
});

it('leads from the entries to their riders and trainers once it knows their day', async () => {
  const entries = {
    activeBtn: HeaderButtonTab.HorseDetails,
    isEntryCard: true,
    raceDate: '',
    selectedRaceId: -1,
  };
  const { element, fixture, navParams } = await render({ ...entries, activeName: 'entry-cards' });
  const button = () => element.querySelector<HTMLElement>('.trainerTable');
  // Without a day there is nothing to pass on, so the button is absent, not merely idle.
  expect(button()).toBeNull();
  fixture.componentRef.setInput('raceDate', '2026-12-27');
  fixture.detectChanges();
  button()!.click();
  const state = expect.objectContaining({ raceDate: '2026-12-27', isEntryCard: true });
  expect(navParams.navigateByUrl).toHaveBeenCalledWith(expect.any(String), { state });
});

it('goes where the main menu says', async () => {
  const { opened, settle } = await render({}, 390);
  // The menu is made outside the header and has no link to it but the services of the test bed.
  const menu = TestBed.createComponent(DropdownMainMenuComponent);
  menu.componentInstance.onClick = () => opened.push('closed');
  menu.detectChanges();
  menu.nativeElement.querySelectorAll('button')[2].click();
  await settle();
  expect(opened).toEqual(['closed', '/odds-hot-trend']);
});

it('names the pages in a list where their buttons would be too small', async () => {
  const { element, opened, settle } = await render({}, 320);
  const list = element.querySelector('select')!;
  const choose = async (tab: HeaderButtonTab) => {
    // A `select` takes only a value that one of its options has. The broadcasts are not offered
    // here, so the option is added to force that choice.
    list.append(new Option('', String(tab)));
    list.value = String(tab);
    list.dispatchEvent(new Event('change'));
    await settle();
  };
  for (const tab of [HeaderButtonTab.Broadcast, HeaderButtonTab.Odds]) await choose(tab);
  // Choosing the broadcasts opens nothing, as the app lacks the page. The list falls back to the
  // race cards, because the page on screen has not changed.
  expect([opened, list.value]).toEqual([['/odds-hot-trend'], String(HeaderButtonTab.RaceCards)]);
});

it('takes in a new race card with a tap on the race cards, and else stays where it is', async () => {
  const { db, element, opened, settle } = await render({}, 390);
  const button = element.querySelector<HTMLElement>(`#${Constants.APPID_MAIN_HEADER_RACES}`)!;
  // Already on the race cards and without a new card, this tap leaves no trace. Only the second
  // one, after the sign is up, is logged.
  button.click();
  db.showNewRaceCardIcon = true;
  button.click();
  await settle();
  expect(opened).toEqual(['new card']);
});

it('records the switches of the jockey and trainer page, the value on screen first', async () => {
  const { fixture, navParams } = await render({ activeName: 'jockey-trainer' });
  // Asked of the header's own injector, to get the instance that works on this very header.
  const switches = fixture.debugElement.injector.get(JockeyTrainerSwitches);
  switches.toggleJockeyTable();
  switches.toggleJockeyTable();
  switches.selectFilter(0);
  switches.selectFilter(2);
  const steps = navParams
    .currentStack()!
    .children.map(({ type, state }) => [type, (state.payload as JockeyTrainerStepParam).tab]);
  // Table 0 was on screen and is noted before the first toggle, then come 1 and 0. Filter 0 was on
  // screen too: choosing it again adds no second entry before 2.
  expect(steps).toEqual([
    ['JT_JockeyTable', 0],
    ['JT_JockeyTable', 1],
    ['JT_JockeyTable', 0],
    ['JT_Filter', 0],
    ['JT_Filter', 2],
  ]);
});

it('begins a run at once, on the first chosen page and with the race on screen', async () => {
  const { header, heard, opened } = await render({
    activeName: 'odds-hot-trend',
    activeBtn: HeaderButtonTab.Odds,
  });
  const features = [{ page: AutomationSettingPages.Odds }, { page: AutomationSettingPages.RaceCard }];
  TestBed.inject(CustomStorageProvider).set(Constants.STORAGE_KEY_AUTOMATION_FEATURES, features);
  header.start(0, true, [], false);
  // The odds are the first chosen page and already on screen, so the first address to be opened is
  // that of the second.
  expect(opened).toEqual(['/race-cards']);
  expect(heard).toEqual([]);
  // A run left going would keep its interval beyond the test.
  header.stop();
});

it('runs by itself through the chosen pages of each race, until it is stopped', async () => {
  const { header, heard, opened } = await render();
  const storage = TestBed.inject(CustomStorageProvider);
  const { Odds, RaceCard } = AutomationSettingPages;
  storage.set(Constants.STORAGE_KEY_AUTOMATION_FEATURES, [{ page: Odds }, { page: RaceCard }]);
  storage.set(Constants.STORAGE_KEY_AUTOMATION_CURRENT_PAGE_IDX, 0);
  // A former run ended there.
  storage.set(Constants.STORAGE_KEY_AUTOMATION_CURRENT_RACE, races[4]);
  storage.set(Constants.STORAGE_KEY_AUTOMATION_TIME_INTERVAL, 2000);
  // The last race of the ten. The run has to go round to race 1; from the stored race 5 it would
  // have come to race 6.
  header.selectedRaceId = 110;

  vi.useFakeTimers();
  const job = vi.fn();
  // Has the same period as the run and is made after the timers are faked, so it counts in the
  // same time. Two stretches of 4000 ms give four calls, two of them after the stop.
  setInterval(job, 2000);
  header.start(0, true, [], false);
  vi.advanceTimersByTime(4000);
  expect(opened).toEqual(['/odds-hot-trend']);
  expect(heard).toEqual([true, 'race 1']);

  header.stop();
  vi.advanceTimersByTime(4000);
  expect(heard).toEqual([true, 'race 1']);
  // The app's own jobs go on.
  expect(job).toHaveBeenCalledTimes(4);
  expect(TestBed.inject(AutoNavigationProvider).automationInterval).toBeUndefined();
});

it('tells how the ground is now on a page about the whole meeting, and how it was on that of a race', async () => {
  const { element, fixture, settle } = await render({ activeName: 'jockey-trainer', selectedRaceId: 101 });
  const reading = () => element.querySelector('.goingReading')!.textContent;
  expect(reading()).toContain('(2.75)');
  fixture.componentRef.setInput('displayMode', MAIN_HEADER_DISPLAY_MODE.READONLY);
  await settle();
  // Race 1 is still selected, but a page about the meeting shows the next race, number 4, with its
  // reading of 0.
  expect(reading()).toContain('(0)');
  // After the last start, that of the last race, whichever was looked at on the card.
  Util.setRaceNow('2026-12-23 22:00:00');
  // Race 4 would read 0 and race 10, the last, reads 2.75, so the result tells which of them the
  // header took.
  fixture.componentRef.setInput('selectedRaceId', 104);
  // The clock was moved after the header had been drawn; this has the meeting take the new time,
  // by which no race is left to come.
  fixture.componentInstance.meeting.lookAtClock();
  await settle();
  expect(reading()).toContain('(2.75)');
});

/*
 * Checks that a member's choices reach the server once there is a connection, survive a restart
 * and stay with the member who made them. UserSettingsService and DisplayChoices run for real,
 * over a map in place of storage and a mocked server call. Each test begins with start(), switches
 * the connection by hand and then looks at which settings went out, and for whom.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, filter } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { DisplayChoices } from '#app/providers/settings/display-choices/display-choices';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { UserSettingsService } from './user-settings';

/**
 * Outlives start(), so a second start() finds what the first app left, as after a restart.
 */
const stored = new Map<string, unknown>();
const storage = {
  get: (key: string) => stored.get(key) ?? null,
  set: (key: string, value: unknown) => stored.set(key, value),
  remove: (key: string) => stored.delete(key),
};
/** That of the app which runs now. */
let connection = new BehaviorSubject(false);
const updateUserSetting = vi.fn(async (_user: string, _settings: object) => ({ result: true }));

/** The app on the same device, opened anew. */
function start() {
  TestBed.resetTestingModule();
  connection = new BehaviorSubject(false);
  // Each next(true) announces a connection, even when there was one already. The initial false is
  // filtered out, so starting alone sends nothing.
  const server = {
    reachable$: connection.pipe(filter(Boolean)),
    isReachable: () => connection.value,
    updateUserSetting,
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: CustomStorageProvider, useValue: storage },
      { provide: WebSocketService, useValue: server },
    ],
  });
  const settings = TestBed.inject(UserSettingsService);
  settings.start();
  return { settings, choices: TestBed.inject(DisplayChoices) };
}

const sent = () => updateUserSetting.mock.calls.map(([user, settings]) => ({ user, ...settings }));

beforeEach(() => {
  stored.clear();
  stored.set(Constants.STORAGE_KEY_USER_ID, '7');
  updateUserSetting.mockClear();
});

it('sends what was chosen offline when the connection returns, also after a restart, and once', async () => {
  const { settings, choices } = start();
  choices.toggleShortcut('IsDisplayRaceCardSwitchRaceBtn');
  await settings.send();
  choices.toggleTriangle();
  await settings.send();
  expect(sent()).toEqual([]);

  start();
  connection.next(true);
  // This signal finds the first send still under way and joins it; the third, below, finds nobody
  // waiting.
  connection.next(true);
  await vi.waitFor(() => expect(stored.get(Constants.STORAGE_KEY_UNSENT_SETTINGS)).toEqual([]));
  connection.next(true);
  // Two choices but one entry: a send carries all settings as they stand at that moment, not a
  // list of changes.
  expect(sent()).toEqual([
    expect.objectContaining({
      user: '7',
      langZH_TW: true,
      langEN: false,
      isDisplayRaceCardSwitchRaceBtn: false,
      isDisplayRaceCardStatBtn: true,
      useTraditionalHorseDisplay: true,
      autoUpdateRaceCard: true,
      notifyRaceInfoSb: false,
    }),
  ]);
});

it('has the last of several quick choices at the server, and tries again what it refused', async () => {
  const { settings, choices } = start();
  connection.next(true);
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  updateUserSetting.mockRejectedValueOnce(new Error('busy'));
  expect(await settings.send()).toBe(false);
  // From false, the toggles give true, false, true. The first send goes out at once; the other two
  // only raise the version, so the loop sends once more with the last state, and all three get
  // that result.
  const sends = [1, 2, 3].map(() => {
    choices.toggleTriangle();
    return settings.send();
  });
  expect(await Promise.all(sends)).toEqual([true, true, true]);
  expect(sent().at(-1)).toMatchObject({ useTraditionalHorseDisplay: true });
});

it("tells of another language, and keeps one member's choices unsaid until that member is back", async () => {
  start();
  connection.next(true);
  const changeLanguage = () => TestBed.inject(TempCustomEventService).publish('userSettings:changeLanguage');
  changeLanguage();
  await vi.waitFor(() => expect(stored.get(Constants.STORAGE_KEY_UNSENT_SETTINGS)).toEqual([]));
  expect(sent()).toHaveLength(1);
  updateUserSetting.mockClear();

  connection.next(false);
  changeLanguage();
  stored.delete(Constants.STORAGE_KEY_USER_ID);
  // With nobody signed in, this choice is put down to no one; '7' still waits from the change
  // before.
  changeLanguage();
  stored.set(Constants.STORAGE_KEY_USER_ID, '8');
  connection.next(true);
  expect(sent()).toEqual([]);
  // Now '7' and '8' both wait, but only the member signed in is sent and taken off the list.
  changeLanguage();
  await vi.waitFor(() => expect(stored.get(Constants.STORAGE_KEY_UNSENT_SETTINGS)).toEqual(['7']));
  stored.set(Constants.STORAGE_KEY_USER_ID, '7');
  connection.next(true);
  expect(sent().map(({ user }) => user)).toEqual(['8', '7']);
});

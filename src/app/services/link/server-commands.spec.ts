/*
 * Calls commands by name on a subclass that records instead of sending. A table gives the payload
 * and the two flags expected for each call, and both codes need only be numbers. A separate case
 * pins the codes of the one command whose names are swapped.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { WS_CODES_KEY_MAP, type CommandReply } from '#protocol/commands';
import { Constants } from '#app/util/constants';
import { ServerCommands } from './server-commands';

/**
 * Overrides `send`, the last step of a command, so nothing reaches a server. `sent` holds the
 * latest call alone, hence a new Recorder for each case.
 */
class Recorder extends ServerCommands {
  sent: unknown[] = [];

  send(...args: unknown[]): Promise<CommandReply> {
    this.sent = args;
    return Promise.resolve({ result: true });
  }
}

const { WS_CODE_GET_RACE_HORSE_ALERT_REQUEST, WS_CODE_GET_RACE_HORSE_ALERT_RESPONSE } = Constants;
/**
 * `updateUserSetting` writes the id into this very object, so it also holds id 42 after that row.
 */
const settings = { langEN: true };

// A row without flags expects true for both. Zero must survive: WMaxDividend 0 passes the null
// filter and becomes '0', which is not an empty text, while an empty password turns to null and is
// dropped.
it.each<[string, (commands: Recorder) => unknown, object, boolean?, boolean?]>([
  [
    'a page of the change log',
    (c) => c.getDBUpdates2(5, '7', 9),
    { startId: 5, version: '7', device: 'browser' },
    true,
    false,
  ],
  ['records from the start', (c) => c.getClientDB(), { startId: 0 }, true, false],
  ['the alerts of a race', (c) => c.getRaceHorseAlert(71), { raceId: 71, startIdx: 0 }, true, true],
  ['the last odds', (c) => c.getLastOddsChange(71), { raceId: 71, requestVersion: 2 }, false, false],
  [
    'a profile without what is empty',
    (c) => c.updateHorseUserProfile(42, null, '', '', '', '', '', 0, false, undefined),
    { biographyDetail: '', nickname: '', hearType: 0, receivePromotion: false, id: 42 },
    false,
    false,
  ],
  [
    'odds settings as texts',
    (c) => c.updateOddsPrevSetting({ OddDec: 30, WMaxDividend: 0 }),
    { oddAlertPrevDesc: '30', oddAlertPrevWMaxDividend: '0' },
  ],
  [
    'the settings object itself',
    (c) => c.updateUserSetting(42, settings),
    { langEN: true, id: 42 },
    false,
    false,
  ],
  ['only the id', (c) => c.updateHorseUserNotificationSetting(42, null), { id: 42 }],
  [
    'a withdrawn like',
    (c) => c.setArticleReaction(-1, 0, 501, 7),
    { likeCount: -1, dislikeCount: 0, raceHorseID: 501, tipsterID: 7 },
  ],
  ['a deleted memo', (c) => c.deleteGeneralNotesRecording('m'), { name: null, nickname: 'm' }, false, false],
])('sends %s', (_, call, param, alert = true, overlay = true) => {
  const commands = TestBed.runInInjectionContext(() => new Recorder());
  call(commands);
  expect(commands.sent).toEqual([param, expect.any(Number), expect.any(Number), alert, overlay]);
  // The code must also have a payload key in the table.
  expect(WS_CODES_KEY_MAP[commands.sent[1] as number]).toBeDefined();
});

it('asks for race-horse alerts under the swapped names that the server knows', () => {
  const commands = TestBed.runInInjectionContext(() => new Recorder());
  void commands.getRaceHorseAlert(71);
  expect(commands.sent.slice(1, 3)).toEqual([
    WS_CODE_GET_RACE_HORSE_ALERT_RESPONSE,
    WS_CODE_GET_RACE_HORSE_ALERT_REQUEST,
  ]);
});

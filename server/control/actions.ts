/*
 * Maps the name of an action and its words to something done to the running server: a broadcast
 * over its sockets, a change to its live settings, or a write to its season data. The control door
 * looks the name up here, calls run with the words that came, and sends back what it returns or
 * the message of what it throws. Throwing is therefore how an action tells the caller of bad
 * input, and given and raceOf do so before anything is changed or sent.
 */
import { CODES, type CodeName } from '#protocol/commands';
import { accountOfPhone } from '../accounts/accounts';
import { endSignIn } from '../accounts/sign-ins';
import { type AppServer } from '../app-server';
import { type Fault } from '../link/sockets';
import { loadPlans, type RacePlan } from '../odds/race-plan';
import { sharpMove } from './sharp-move';
import { isKind, KINDS, sendNotice } from './send-notice';

interface Action {
  usage: string;
  help: string;
  /**
   * The words come as the caller typed them, so each may be undefined although the type says
   * string.
   */
  run(server: AppServer, ...args: string[]): unknown;
}

/**
 * "break" has no entry, as it is a single call to breakAll and not a state that lasts until
 * "resume".
 */
const FAULTS: Record<string, Fault> = {
  pause: 'paused',
  silence: 'silent',
  refuse: 'refused',
  resume: 'none',
};

/**
 * Takes "all", or three dotted numbers joined by hyphens: 7.3.0-7.3.9-7.4.0 fits because the
 * hyphen group occurs twice after the first number, while 7.3.0 alone does not.
 */
const VERSIONS = /^(all|\d+(\.\d+)*(-\d+(\.\d+)*){2})$/;

/** What can be done to a running server from outside, by name. */
export const ACTIONS: Record<string, Action> = {
  notice: {
    usage: 'notice [<kind>] <English> [<繁體> [<简体>]]',
    help: `scrolls a notice through every open app, where "" ends all that run; or shows one of a kind: ${KINDS.join(', ')}`,
    run: (server, first, ...others) => {
      // A leading kind is taken off the texts: "maintenance", "Closed" gives EN = "Closed", while
      // "Held back" alone is itself EN.
      const [EN, ZH_TW, ZH_CN] = isKind(first) ? others : [first, ...others];
      // An empty first word passes as a text, but a missing one is undefined and is rejected, as
      // is a kind without a text.
      const text = first === '' ? first : given(EN, 'a text');
      if (isKind(first)) return sendNotice(server, first, text, ZH_TW, ZH_CN);
      const notice = { text, text_ZH_TW: ZH_TW, text_ZH_CN: ZH_CN, recursive: false };
      server.sockets.broadcast('WS_CODE_BROADCAST_SERVER_NOTIFICATION', notice);
    },
  },
  'no-notices': {
    usage: 'no-notices',
    help: 'takes back what apps are shown when they start',
    // void keeps the assigned list out of the reply, so the caller gets null.
    run: ({ live }) => void (live.notices = []),
  },
  radio: {
    usage: 'radio [<address>]',
    help: 'moves the live radio to another address; without one it goes off the air',
    run: ({ sockets, live }, url = '') => {
      if (url && !/^https?:\/\/./.test(url)) throw new Error('Give an address that begins with http.');
      live.radioUrl = url;
      sockets.broadcast('WS_CODE_BROADCAST_RADIO', { result: true, returnInfoJson: JSON.stringify({ url }) });
    },
  },
  dividends: {
    usage: 'dividends <race>',
    help: 'sends the final odds and dividends of a race to every open app',
    run: async (server, race) => {
      const { raceNum } = raceOf(server, race);
      const code: CodeName = 'WS_CODE_BROADCAST_FINAL';
      // No signed-in user stands behind this call, so the handler gets a session of user 0 that
      // never counts as over. Its reply then goes to everybody.
      const session = { server, userId: 0, isOver: () => false };
      const reply = await server.commands.get(CODES[code])!({ raceNum }, session);
      server.sockets.broadcast(code, reply);
    },
  },
  move: {
    usage: 'move <race> <runner> <from> <to>',
    help: 'has the win odds of a runner jump, with heavy bets behind it',
    // Odds are typed in units and sent in tenths: from 4 to 2 becomes 40 to 20, a change of -50
    // percent. Words that are no numbers become NaN, which fails the comparisons in sharpMove and
    // makes it throw.
    run: (server, race, runner, from, to) =>
      server.sockets.broadcastFrame(
        sharpMove(raceOf(server, race), Number(runner), Number(from) * 10, Number(to) * 10, server.now()),
      ),
  },
  result: {
    usage: 'result <race>',
    help: 'brings out now all that is planned for a race',
    run: (server, race) =>
      server.season.publishNow('RaceNum = ?', raceOf(server, race).raceNum) || 'All of it is out already.',
  },
  'race-card': {
    usage: 'race-card',
    help: "brings out the next meeting's race card now",
    run: ({ season }) => season.publishNow("Kind = 'raceCard'") || 'It is out already.',
  },
  log: {
    usage: 'log <statement>',
    help: 'adds a statement to the change log, which every device runs on its racing file',
    run: ({ season }, query) => {
      season.append([{ mode: 0, ordinal: 0, query: given(query, 'a statement') }]);
      // Read after the append, so that the reply is the id of the statement just added.
      return season.maxLogId();
    },
  },
  versions: {
    usage: 'versions <minimal>-<recommended>-<latest>',
    help: 'tells apps that start from now on which versions still serve; after "all", none does',
    run: ({ live }, versions = '') => {
      if (!VERSIONS.test(versions)) throw new Error('Give three versions, such as 7.3.0-7.3.9-7.4.0.');
      live.appVersions = versions;
    },
  },
  logout: {
    usage: 'logout <country code and number>',
    help: 'ends a sign-in',
    run: (server, phone) => {
      const account = accountOfPhone(server.db, given(phone, 'a number'));
      if (!account) throw new Error(`Nobody has the number ${phone}.`);
      endSignIn(server, account.ID);
    },
  },
  sockets: {
    usage: 'sockets pause | silence | refuse | break | resume',
    help: 'holds messages back, loses them, lets nobody in, cuts every connection, or puts all right again',
    run: ({ sockets }, what) => {
      if (what === 'break') return sockets.breakAll();
      // Only own keys count; otherwise a word such as "constructor" would be found on the
      // prototype and set as a fault.
      if (!Object.hasOwn(FAULTS, what ?? '')) throw new Error('Say pause, silence, refuse, break or resume.');
      sockets.setFault(FAULTS[what]);
    },
  },
  outbox: {
    usage: 'outbox',
    help: 'prints the text messages and mails that were sent, newest first',
    run: ({ outbox }) => outbox.read(),
  },
};

function given(value: string | undefined, what: string): string {
  if (!value) throw new Error(`Give ${what}.`);
  return value;
}

/**
 * Compares as text, so "2" finds race 2, but "02", "abc" or a missing word finds none and throws.
 */
function raceOf({ season }: AppServer, raceNum = ''): RacePlan {
  const races = loadPlans(season.db);
  const race = races.find((plan) => String(plan.raceNum) === raceNum);
  if (!race) throw new Error(`Give a race of today, from 1 to ${races.length}.`);
  return race;
}

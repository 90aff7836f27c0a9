/*
 * Drives the real provider through the event bus, with its collaborators replaced by small stubs.
 * The variables `page`, `isSignedIn` and `mayLeave` are read by the stubs at call time, so a test
 * may set them after `beforeEach` has started the provider. Each test then publishes a date change
 * with two completed passes and looks at whether `navigateRoot` was called. The link counts as
 * down, which keeps the prompt for a new race card out of these tests.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { WebSocketService } from '#app/services/web-socket.service';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { SyncDbManagerProvider } from '#app/providers/data/racing-data/sync-job/sync-job';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { RaceDateChangesProvider } from './race-date-changes';

const checkNewRaceCard = vi.fn();
const navigateRoot = vi.fn();
let page: string;
let isSignedIn: boolean;
let mayLeave: boolean;

beforeEach(() => {
  vi.clearAllMocks();
  // Clearing the mocks forgets their calls but not what they return, so the rejection of a "fails"
  // case must be replaced here.
  checkNewRaceCard.mockResolvedValue(undefined);
  isSignedIn = mayLeave = true;
  const loginProvider = {
    sleepChecker: vi.fn(),
    getPostLoginState: () => false,
    isSignedIn: () => isSignedIn,
  };
  const navParams = {
    currentStack: () => ({ route: page }),
    mayLeaveAll: async () => mayLeave,
    navigateRoot,
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: WebSocketService, useValue: { isConnected: () => false } },
      { provide: DbAtStart, useValue: { getRaceHorseAlertFromServer: vi.fn() } },
      { provide: LoginProvider, useValue: loginProvider },
      { provide: OddsChangeProvider, useValue: {} },
      { provide: SyncDbManagerProvider, useValue: {} },
      { provide: RaceCardManagerProvider, useValue: { checkNewRaceCard } },
      { provide: CustomNavParamService, useValue: navParams },
    ],
  });
  TestBed.inject(RaceDateChangesProvider).start();
});

// A failed check is only logged, so the user is still led on: 1 either way.
it.each([
  ['odds-hot-trend', 'works', 1],
  ['odds-hot-trend', 'fails', 1],
  // The race cards follow the change by themselves.
  ['race-cards', 'works', 0],
])('leads from %s to the new meeting when the check for a newer one %s: %i', async (route, check, times) => {
  page = route;
  if (check === 'fails') checkNewRaceCard.mockRejectedValue('response is null');
  await changeRaceDate();
  expect(navigateRoot).toHaveBeenCalledTimes(times);
});

it('leaves the user on a page with something typed that must not go', async () => {
  page = 'user-preference';
  mayLeave = false;
  await changeRaceDate();
  expect(navigateRoot).not.toHaveBeenCalled();
});

it('leads nowhere when the pass that brought the new meeting ends after a sign-out', async () => {
  page = 'mobile-login-phone';
  // The page is not the race cards and may be left, so only the sign-in check can stop the
  // navigation.
  isSignedIn = false;
  await changeRaceDate();
  expect(navigateRoot).not.toHaveBeenCalled();
});

async function changeRaceDate(): Promise<void> {
  const events = TestBed.inject(TempCustomEventService);
  // The first pass takes the flag down before it awaits anything, so the second finds nothing to
  // do: one navigation, not two.
  events.publish('db:raceDateChanged');
  events.publish('db:completed');
  events.publish('db:completed');
  // Nobody awaits the handlers. A timer runs after their settled promises, without which "not
  // called" would prove nothing.
  await new Promise((resolve) => setTimeout(resolve));
}

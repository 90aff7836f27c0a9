import type { NavController } from '#app/platform/kit';
import { ExcludedParams, StacksRoute, StackChildrenType } from '#app/util/enums/index';

/** What a page is opened with: its parameters under `state`, beside the router's own options. */
export type NavigationOptions = NonNullable<Parameters<NavController['navigateRoot']>[1]>;

/** Something that the user changed inside a page. */
export interface StackChild<T = unknown> {
  type: StackChildrenType;
  state: { payload?: T };
}

/** One page that the user went to. */
export interface RouteStackEntry {
  route: string;
  state: NavigationOptions | null;
  id: number;
  /** Oldest first. */
  children: StackChild[];
}

/**
 * The step that Back restores. A page records the state before a change and the state after it, so that is
 * normally the step before the newest. When the newest stands alone in its kind, it is itself the state before.
 */
export function stepToRestore({ route, children }: RouteStackEntry): StackChild | undefined {
  return children.at(children.length === 1 || isKindsApart(route, children) ? -1 : -2);
}

export function removeNewestStep({ route, children }: RouteStackEntry): void {
  children.pop();
  // What is left is the state that the page was opened with.
  if (children.length <= 1) children.length = 0;
  else if (isKindsApart(route, children) || isRaceOfHorse(route, children)) children.pop();
}

/** Takes what held for one visit only out of the oldest entry of its page. */
export function forgetOneTimeParams(stack: RouteStackEntry[]): RouteStackEntry[] {
  for (const { page, param } of ExcludedParams) {
    const params = stack.find(({ route }) => route === page)?.state?.state;
    if (params) param.forEach((key) => delete params[key]);
  }
  return stack;
}

const ROUTES_OF_MANY_KINDS: readonly string[] = [
  StacksRoute.Odds,
  StacksRoute.JockeyTrainer,
  StacksRoute.HorseArticle,
];

/** Whether the newest two steps are of different kinds, on a page where each kind goes back by itself. */
function isKindsApart(route: string, children: StackChild[]): boolean {
  const [before, newest] = children.slice(-2);
  if (!newest || before?.type === newest.type) return false;
  return (
    ROUTES_OF_MANY_KINDS.includes(route) ||
    (route === StacksRoute.HorseDetails && before?.type === StackChildrenType.Races)
  );
}

/** Back in a race, a horse's page shows the runner looked at there last: the step before already says so. */
function isRaceOfHorse(route: string, children: StackChild[]): boolean {
  const [before, newest] = children.slice(-2).map(({ type }) => type);
  return (
    route === StacksRoute.HorseDetails &&
    before === StackChildrenType.Horses &&
    newest === StackChildrenType.Races
  );
}

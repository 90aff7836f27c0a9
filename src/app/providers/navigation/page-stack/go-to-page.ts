import { inject, Injectable } from '@angular/core';
import { GuardsCheckEnd, Router } from '@angular/router';
import { IonRouterOutlet, NavController } from '#app/platform/kit';
import { AlertController, ModalController, PopoverController } from '#app/providers/base/dialogs/dialogs';
import { EventTopic, type StackChildrenType, type StacksRoute } from '#app/util/enums/index';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { firstSegment } from './first-segment';
import {
  forgetOneTimeParams,
  removeNewestStep,
  stepToRestore,
  type NavigationOptions,
  type RouteStackEntry,
  type StackChild,
} from './steps-to-restore';

/** A page that the outlet keeps alive. */
export interface PageView {
  id: number;
  url: string;
  element: HTMLElement;
}

/** Goes with the navigations that open a page, as opposed to those that return to one. */
interface Opening {
  /** Called when the page is sure to come, and before it is built. */
  prepare(): void;
}

/**
 * The one door between pages. Each page reads what it was opened with through `get`. Those in a dialog get a
 * `DialogNavigation` in its place.
 */
@Injectable({ providedIn: 'root' })
export class CustomNavParamService {
  private readonly router = inject(Router);
  private readonly navCtrl = inject(NavController);
  private readonly events = inject(TempCustomEventService);
  private readonly overlays = {
    alert: inject(AlertController),
    popover: inject(PopoverController),
    modal: inject(ModalController),
  };

  /** Set by the root component. */
  ionRouterOutlet?: IonRouterOutlet;
  routeStacks: RouteStackEntry[] = [];
  routeID = 0;
  /** The parameters of the page on screen. */
  params: Record<string, unknown> | null = null;

  private readonly viewOf = new WeakMap<RouteStackEntry, PageView>();
  private readonly questions = new WeakMap<HTMLElement, () => Promise<boolean>>();
  private leaving: Promise<unknown> = Promise.resolve();

  constructor() {
    // An address that is still open below is returned to, not built anew: its page does not call `init` again.
    this.router.events.subscribe((event) => {
      if (!(event instanceof GuardsCheckEnd && event.shouldActivate)) return;
      (this.router.currentNavigation()?.extras.info as Opening | undefined)?.prepare();
    });
  }

  /** Every page calls it when it is built, before it reads its parameters. */
  init(): void {
    const navigation = this.router.currentNavigation();
    if (navigation) this.params = navigation.extras.state ?? null;
  }

  get<T = unknown>(key: string): T | null {
    return (this.params?.[key] as T | undefined) ?? null;
  }

  navigate(commands: readonly (string | number)[], options?: NavigationOptions): Promise<boolean> {
    return this.open(String(commands[0]), options, (extras) => this.router.navigate(commands, extras));
  }

  navigateByUrl(url: string, options?: NavigationOptions): Promise<boolean> {
    return this.open(url, options, (extras) => this.router.navigateByUrl(url, extras));
  }

  /** Makes the page the only one: Back from it leaves the app. */
  navigateRoot(url: string, options: NavigationOptions | null = null): Promise<boolean> {
    const { animated, animationDirection } = options ?? {};
    return this.open(
      url,
      options,
      (extras) => this.router.navigateByUrl(url, extras),
      // Any earlier: and the end of a navigation that this one overtakes would make the kit forget it.
      () => this.navCtrl.setDirection('root', animated, animationDirection),
    );
  }

  /** Whether the app has the page. Names that come from the server are asked about before they are opened. */
  isKnownPage(name: string): boolean {
    const page = firstSegment(name);
    return (
      !!page && page !== '**' && this.router.config.some(({ path }) => firstSegment(path ?? '') === page)
    );
  }

  /** Has Back and the sign-out ask the page first, by its element, whether what was typed there may go. */
  askBeforeLeaving(page: HTMLElement, mayLeave: () => Promise<boolean>): void {
    this.questions.set(page, mayLeave);
  }

  /** The pages that the outlet keeps alive, the one on screen first. */
  async mayLeaveAll(): Promise<boolean> {
    for (const { element } of [...this.views()].reverse())
      if ((await this.questions.get(element)?.()) === false) return false;
    return true;
  }

  /** Back to the page below, which finds its own parameters again. */
  pop(): Promise<unknown> {
    const page = this.views().at(-1)?.element;
    const mayLeave = page && this.questions.get(page);
    if (!mayLeave) return this.leave();
    // The question stands by itself: Back must not wait for it, for Back answers it.
    void mayLeave().then((isLeaving) => isLeaving && this.leave());
    return Promise.resolve();
  }

  resupply(stack: RouteStackEntry[]): RouteStackEntry[] {
    return forgetOneTimeParams(stack);
  }

  trimUrl(url = ''): string {
    return firstSegment(url);
  }

  currentStack(): RouteStackEntry | undefined {
    return this.routeStacks.at(-1);
  }

  /** Records a change inside the page, so that Back can undo it. */
  async setStackChildren(
    type: StackChildrenType,
    state: StackChild['state'] | null | undefined,
  ): Promise<void> {
    if (type && state) this.currentStack()?.children.push({ type, state });
  }

  /** Undoes one change inside the page. True when there is none left, so that the page may be left. */
  executeStackChildren(): boolean {
    const entry = this.currentStack();
    const step = entry && stepToRestore(entry);
    if (!step) return true;
    this.removeLastChildStack(entry);
    this.events.publish(EventTopic.HardwareBackButton, step);
    return false;
  }

  removeLastChildStack(entry: RouteStackEntry): void {
    if (entry.children.length) removeNewestStep(entry);
  }

  /** What Back would restore on the page is gone, however often the page was opened. */
  forgetSteps(route: StacksRoute): void {
    for (const entry of this.routeStacks) if (entry.route === route) entry.children = [];
  }

  async closeModal(): Promise<true | undefined> {
    return (await this.close('modal')) || undefined;
  }

  closePopover(): Promise<boolean> {
    return this.close('popover');
  }

  closeAlert(): Promise<boolean> {
    return this.close('alert');
  }

  getNavigationStack(): { views: PageView[]; length: number } {
    const views = this.views();
    return { views, length: views.length };
  }

  private leave(): Promise<unknown> {
    const before = { routeStacks: [...this.routeStacks], params: this.params };
    const below = this.views().at(-2);
    this.routeStacks.pop();
    // A replaced page left its entry behind; it must not lend its parameters to the page that comes back.
    if (below && this.routeStacks.some((entry) => this.viewOf.get(entry) === below)) {
      while (this.viewOf.get(this.routeStacks.at(-1)!) !== below) this.routeStacks.pop();
    }
    const top = this.currentStack();
    if (top?.state) this.resupply(this.routeStacks);
    this.params = top?.state?.state ?? null;
    // One page at a time: a second pop during the first would find the outlet unchanged.
    this.leaving = this.leaving
      .catch(() => undefined)
      .then(() => this.navCtrl.pop())
      // There was no page below, so the one on screen keeps what is its own.
      .then((hasLeft) => hasLeft || Object.assign(this, before));
    return this.leaving;
  }

  private async open(
    address: string,
    state: NavigationOptions | null | undefined,
    go: (extras: NavigationOptions) => Promise<boolean>,
    direct?: () => void,
  ): Promise<boolean> {
    const entry = { route: this.trimUrl(address), state: state ?? null, id: this.routeID++, children: [] };
    this.routeStacks.push(entry);
    const left = this.views().at(-1);
    let hasArrived: boolean | null = false;
    try {
      const prepare = () => {
        this.init();
        direct?.();
      };
      hasArrived = await go({ ...state, info: { prepare } satisfies Opening });
    } finally {
      const view = this.views().at(-1);
      if (hasArrived && view) {
        this.viewOf.set(entry, view);
        this.forgetClosedPages();
      }
      // A second tap would open a second page. The kit does the same when the pages begin to move, and undoes it.
      if (hasArrived && view !== left) left?.element.style.setProperty('pointer-events', 'none');
      // Refused, overtaken by the next tap, or already there: Back has nothing to undo.
      if (!hasArrived) this.routeStacks = this.routeStacks.filter((other) => other !== entry);
    }
    return !!hasArrived;
  }

  /** Who goes from section to section all night long opens hundreds: each would stay in memory with its entry. */
  private forgetClosedPages(): void {
    const open = this.views();
    this.routeStacks = this.routeStacks.filter((entry) => {
      const view = this.viewOf.get(entry);
      return !view || open.includes(view);
    });
  }

  private async close(kind: keyof typeof this.overlays): Promise<boolean> {
    const top = await this.overlays[kind].getTop();
    await top?.dismiss();
    return !!top;
  }

  /** The pages that the outlet keeps alive, the one on screen last. */
  private views(): PageView[] {
    return this.ionRouterOutlet?.['stackCtrl']?.views ?? [];
  }
}

/**
 * Reads what a page was opened with, where its opener has a type for that. A name that changes there no longer compiles
 * here.
 *
 *     private readonly param = openedWith<RaceResultsParams>();
 *     protected selectedRaceID = this.param('raceID') ?? -1;
 */
export function openedWith<T>() {
  const navParams = inject(CustomNavParamService);
  return <K extends keyof T & string>(name: K) => navParams.get<NonNullable<T[K]>>(name);
}

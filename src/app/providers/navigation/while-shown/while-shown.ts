import { DestroyRef, ElementRef, inject } from '@angular/core';
import type { Observable, Subscription } from 'rxjs';
import { EventTopic } from '#app/util/enums/index';
import type { StackChild } from '#app/providers/navigation/page-stack/steps-to-restore';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { TempCustomEventService, type EventHandler } from '#app/providers/base/event-bus/event-bus';
import type { Topic } from '#app/providers/base/event-bus/topics';
import { CoveredPages } from './covered-pages';

/**
 * Lets a page or a part of one listen while it is on screen:
 *
 *     private readonly shown = whileShown();
 *     constructor() {
 *       this.shown.on('db:updated', () => this.reload());
 *       this.shown.follow(this.odds.changes$, (changes) => this.mark(changes));
 *     }
 *
 * A covered page stays silent. When it shows again, each handler gets the last thing that it missed.
 * Everything is released with the page.
 */
export function whileShown(): WhileShown {
  return new WhileShown();
}

/** Resizes come in dozens while a window is dragged. */
const RESIZE_PAUSE = 50;

export class WhileShown {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyed = inject(DestroyRef);
  private readonly events = inject(TempCustomEventService);
  private readonly pages = inject(CoveredPages);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly missed = new Map<unknown, () => void>();

  constructor() {
    this.release(this.pages.shows(this.element).subscribe(() => this.catchUp()));
  }

  get isOnScreen(): boolean {
    return !this.pages.isCovered(this.element);
  }

  /** Resolves at once, or when the covered page shows again. */
  onScreen(): Promise<void> {
    return new Promise((resolve) => this.now(resolve, () => resolve()));
  }

  /** Hears a topic of the event bus. */
  on<T extends Topic>(topic: T, handler: EventHandler<T>): void {
    this.subscribe(topic, (payload) => this.now(handler, () => handler(payload)));
  }

  follow<T>(stream: Observable<T>, handler: (value: T) => unknown): void {
    this.release(stream.subscribe((value) => this.now(handler, () => handler(value))));
  }

  /** Gets the window's width after it has changed. */
  onResize(handler: (width: number) => unknown): void {
    let timer: ReturnType<typeof setTimeout> | undefined;
    this.on('page:resize', () => {
      clearTimeout(timer);
      timer = setTimeout(() => handler(this.responsive.currentScreenWidth.value), RESIZE_PAUSE);
    });
    this.destroyed.onDestroy(() => clearTimeout(timer));
  }

  /** Hears what matters at the moment only: missed, it is gone. */
  live<T extends Topic>(topic: T, handler: EventHandler<T>): void {
    this.subscribe(topic, (payload) => this.isOnScreen && handler(payload));
  }

  /** Gets the step that Back restores inside this page. */
  onBack(handler: (step: StackChild) => unknown): void {
    this.live(EventTopic.HardwareBackButton, handler);
  }

  private now(handler: unknown, call: () => unknown): unknown {
    if (this.isOnScreen) return call();
    this.missed.set(handler, call);
    return undefined;
  }

  private catchUp(): void {
    const calls = [...this.missed.values()];
    this.missed.clear();
    for (const call of calls) {
      try {
        call();
      } catch (error) {
        console.error('[WhileShown]', error);
      }
    }
  }

  private subscribe<T extends Topic>(topic: T, handler: EventHandler<T>): void {
    this.events.subscribe(topic, handler);
    this.destroyed.onDestroy(() => this.events.unsubscribe(topic, handler));
  }

  private release(subscription: Subscription): void {
    this.destroyed.onDestroy(() => subscription.unsubscribe());
  }
}

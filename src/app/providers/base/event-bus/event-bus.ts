import { Injectable } from '@angular/core';
import type { Topic, Topics } from './topics';

export type EventHandler<T extends Topic> = (payload: Topics[T]) => unknown;

/** What follows the topic: nothing when the topic carries nothing. */
export type Payload<T extends Topic> = Topics[T] extends void ? [] : [payload: Topics[T]];

/**
 * The event bus: `Topics` says what each topic carries. Screens don't subscribe here by hand: `whileShown()` does
 * it for them and keeps a covered page silent.
 */
@Injectable({ providedIn: 'root' })
export class TempCustomEventService {
  private readonly topics = new Map<Topic, Set<AnyHandler>>();

  /** Calls every handler, in the order in which they subscribed, before it returns. */
  publish<T extends Topic>(topic: T, ...payload: Payload<T>): void {
    const handlers = this.topics.get(topic);
    if (!handlers) return;
    for (const handler of [...handlers]) {
      // An earlier handler may have closed the screen that this one belongs to.
      if (handlers.has(handler)) run(topic, handler, payload);
    }
  }

  /** A handler that already listens to the topic is not called twice. */
  subscribe<T extends Topic>(topic: T, handler: EventHandler<T>): void {
    const handlers = this.topics.get(topic) ?? new Set<AnyHandler>();
    this.topics.set(topic, handlers.add(handler as AnyHandler));
  }

  /** Takes away exactly this handler or, without one, every handler of the topic. */
  unsubscribe<T extends Topic>(topic: T, handler?: EventHandler<T>): void {
    if (handler) this.topics.get(topic)?.delete(handler as AnyHandler);
    else this.topics.get(topic)?.clear();
  }
}

type AnyHandler = (...payload: readonly unknown[]) => unknown;

/** One screen's failure must not keep the others from hearing the event. */
function run(topic: Topic, handler: AnyHandler, payload: readonly unknown[]): void {
  const report = (error: unknown) => console.error('[TempCustomEventService.publish]', topic, error);
  try {
    const outcome = handler(...payload);
    if (outcome instanceof Promise) outcome.catch(report);
  } catch (error) {
    report(error);
  }
}

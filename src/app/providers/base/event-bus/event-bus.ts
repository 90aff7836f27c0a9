import { Injectable } from '@angular/core';

export type EventHandler<T = never> = (payload: T) => unknown;

/**
 * The event bus with text topics. Screens don't subscribe here by hand: `whileShown()` does it for them and
 * keeps a covered page silent.
 */
@Injectable({ providedIn: 'root' })
export class TempCustomEventService {
  private readonly topics = new Map<string, Set<EventHandler>>();

  /** Calls every handler, in the order in which they subscribed, before it returns. */
  publish(topic: string, ...payload: [payload?: unknown]): void {
    const handlers = this.topics.get(topic);
    if (!handlers) return;
    for (const handler of [...handlers]) {
      // An earlier handler may have closed the screen that this one belongs to.
      if (handlers.has(handler)) run(topic, handler, payload);
    }
  }

  /** A handler that already listens to the topic is not called twice. */
  subscribe<T>(topic: string, handler: EventHandler<T>): void {
    const handlers = this.topics.get(topic) ?? new Set<EventHandler>();
    this.topics.set(topic, handlers.add(handler));
  }

  /** Takes away exactly this handler or, without one, every handler of the topic. */
  unsubscribe<T>(topic: string, handler?: EventHandler<T>): void {
    if (handler) this.topics.get(topic)?.delete(handler);
    else this.topics.get(topic)?.clear();
  }
}

/** One screen's failure must not keep the others from hearing the event. */
function run(topic: string, handler: EventHandler, payload: [payload?: unknown]): void {
  const report = (error: unknown) => console.error('[TempCustomEventService.publish]', topic, error);
  try {
    const outcome = (handler as (...payload: unknown[]) => unknown)(...payload);
    if (outcome instanceof Promise) outcome.catch(report);
  } catch (error) {
    report(error);
  }
}

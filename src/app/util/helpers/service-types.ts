// What the helpers need of services that are handed to them.

/** The translation service. */
export interface Translator {
  instant(key: string, params?: Record<string, unknown>): string;
}

/** The device's key-value store. */
export interface ValueStore {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- what comes back is whatever was stored
  get(key: string): any;
  set(key: string, value: unknown): void;
}

/** The event bus. */
export interface EventBus {
  publish(topic: string, payload?: unknown): void;
}

/** The platform service. */
export interface PlatformFacts {
  is(name: string): boolean;
}

import { inject, Injectable } from '@angular/core';
import { VERSION } from '#app/util/constants/server-values';
import { KeyValueStore } from '#app/platform/storage/key-value-store';

/** "windows" is told by the shell of the Windows build alone: a browser on Windows is a browser. */
export type PlatformName = 'android' | 'ios' | 'windows' | 'browser';

const UNIQUE_ID = 'device.uniqueId';

@Injectable({ providedIn: 'root' })
export class DeviceFacts {
  private readonly store = inject(KeyValueStore);
  private readonly agent = navigator.userAgent;

  /** Tests and a native shell set it. */
  platform: PlatformName = platformOf(this.agent);
  /** True inside a native shell, not in a browser's page. */
  isApp = false;
  readonly appVersion = VERSION;
  readonly model = modelOf(this.agent);
  readonly osVersion = (/(?:Android|OS|NT|Mac OS X) ([\d._]+)/.exec(this.agent)?.[1] ?? '').replaceAll(
    '_',
    '.',
  );
  readonly manufacturer = /iPhone|iPad|Mac OS/.test(this.agent) ? 'Apple' : '';

  /** The same for this browser until its data is cleared; says nothing about the device itself. */
  get uniqueId(): string {
    let id = this.store.get<string>(UNIQUE_ID);
    if (!id) {
      id = Array.from(crypto.getRandomValues(new Uint32Array(4)), (n) =>
        n.toString(16).padStart(8, '0'),
      ).join('');
      this.store.set(UNIQUE_ID, id);
    }
    return id;
  }
}

function platformOf(agent: string): PlatformName {
  if (/Android/.test(agent)) return 'android';
  // An iPad calls itself a Mac, but no Mac has a touch screen.
  const isIpad = /Macintosh/.test(agent) && navigator.maxTouchPoints > 1;
  return isIpad || /iPhone|iPad|iPod/.test(agent) ? 'ios' : 'browser';
}

/** Android names the device last in the brackets, Apple and the others first. */
function modelOf(agent: string): string {
  const parts = (/\(([^)]*)\)/.exec(agent)?.[1] ?? '').split(';').map((part) => part.trim());
  return (/Android/.test(agent) ? parts.at(-1) : parts[0]) ?? '';
}

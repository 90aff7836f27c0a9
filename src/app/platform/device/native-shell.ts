import { Injectable } from '@angular/core';
import { EMPTY, type Observable } from 'rxjs';

/** The size that a window had, for the shell to open it in again. */
export interface WindowState {
  height: number;
  width: number;
  scale: number;
  isFullscreen: boolean;
}

/** What only a native shell around the page can tell or do. A browser has none of it, and says so. */
@Injectable({ providedIn: 'root' })
export class NativeShell {
  /** The system asks its apps to make do with less; `value` is what this one uses, in bytes. */
  readonly memoryWarnings: Observable<{ value?: number }> = EMPTY;

  readonly theme = { isDarkModeAvailable: async () => false, isDarkMode: async () => false };
  readonly navigationBar = { setBackground: (_colour: string, _hasDarkButtons: boolean): void => {} };
  readonly statusBar = {
    setBackground: (_colour: string): void => {},
    setContent: (_content: 'light' | 'default'): void => {},
  };

  /** False when nobody keeps it. */
  keepWindow(_state: WindowState): boolean {
    return false;
  }
}

import { inject, Injectable, signal } from '@angular/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';
import { FooterShortcutButtonData, type FooterShortcutKey } from '#app/util/enums/index';

export type ShownShortcuts = Readonly<Partial<Record<FooterShortcutKey, boolean>>>;

const { STORAGE_KEY_SHOW_FOOTER_SHORTCUTS, STORAGE_KEY_TRAD_HORSE_PLACE_DISPLAY } = Constants;
const ALL = Object.fromEntries(FooterShortcutButtonData.map(({ Key }) => [Key, true]));

/** What the user does without, or wants to see another way. Pages below the settings follow at once. */
@Injectable({ providedIn: 'root' })
export class DisplayChoices {
  private readonly storage = inject(CustomStorageProvider);

  /** Buttons at the foot of a page: all, until the user takes some away. */
  readonly shortcuts = signal<ShownShortcuts>(this.storage.get(STORAGE_KEY_SHOW_FOOTER_SHORTCUTS) ?? ALL);
  /** Among the first three of a race, the horse in view is a triangle in place of a flag. */
  readonly hasTriangle = signal(this.storage.get(STORAGE_KEY_TRAD_HORSE_PLACE_DISPLAY) === true);

  toggleShortcut(key: FooterShortcutKey): void {
    this.shortcuts.update((shown) => ({ ...shown, [key]: !shown[key] }));
    this.storage.set(STORAGE_KEY_SHOW_FOOTER_SHORTCUTS, this.shortcuts());
  }

  toggleTriangle(): void {
    this.hasTriangle.update((is) => !is);
    this.storage.set(STORAGE_KEY_TRAD_HORSE_PLACE_DISPLAY, this.hasTriangle());
  }
}

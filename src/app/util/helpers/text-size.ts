import {
  DEFAULT_SET_LARGE_TEXT_ZOOM,
  DEFAULT_SET_SMALL_TEXT_ZOOM,
  DEFAULT_SET_STANDARD_TEXT_ZOOM,
} from '#app/util/constants/display';
import { STORAGE_KEY_DISPLAY_TEXT_ZOOM } from '#app/util/constants/storage-keys';
import { DisplayTextSizeData, ScreenBreakpoint, ViewPortScale } from '#app/util/enums/layout';
import { EventTopic } from '#app/util/enums/navigation';
import type { EventBus, PlatformFacts, ValueStore } from './service-types';

// The chosen text size reaches every screen through the root font size: all type is set in rem.

/** What a browser takes as its font size unless the user says otherwise. */
const BROWSER_FONT_SIZE = 16;

interface Layout {
  readonly screeSize: number;
  updateDisplayTextZoom(zoom: number): void;
}

export function getScale(zoom?: number | string | null): ViewPortScale {
  if (Number(zoom) === DEFAULT_SET_SMALL_TEXT_ZOOM) return ViewPortScale.Small;
  return Number(zoom) === DEFAULT_SET_LARGE_TEXT_ZOOM ? ViewPortScale.Large : ViewPortScale.Medium;
}

/** Applies the chosen size on wide screens and lets the pages lay themselves out anew. */
export function scaleViewPort(
  events: EventBus,
  customStorageProvider: ValueStore,
  _platform: PlatformFacts,
  responsive: Layout,
): void {
  const zoom = storedZoom(customStorageProvider);
  if (responsive.screeSize / getScale(zoom) < ScreenBreakpoint.Screen720) return;
  setRootFontSize(zoom);
  setTimeout(() => {
    responsive.updateDisplayTextZoom(zoom);
    events.publish(EventTopic.ChangeOrientation);
  }, 300);
}

/** Applies the chosen size; the first time it stores the standard one. */
export function setDisplayTextSize(customStorageProvider: ValueStore, baseFontSize?: number | null): void {
  setBaseFontSize(null, customStorageProvider, null, baseFontSize);
}

export function setWindowsPreferredZoom(
  customStorageProvider: ValueStore,
  zoom?: number | string | null,
  baseFontSize = BROWSER_FONT_SIZE,
): void {
  if (!zoom) storeStandardZoom(customStorageProvider);
  const percent = Number(zoom || DEFAULT_SET_STANDARD_TEXT_ZOOM);
  document.documentElement.style.fontSize = `${(percent / 100) * baseFontSize}px`;
}

/** Style class of the chosen size, for a screen's main container. */
export function displayTextZoomClass(customStorageProvider: ValueStore): string | undefined {
  const zoom = customStorageProvider.get(STORAGE_KEY_DISPLAY_TEXT_ZOOM);
  return zoom == null ? undefined : (ZOOM_CLASSES[Number(zoom)] ?? '');
}

const ZOOM_CLASSES: Readonly<Record<number, string>> = {
  [DEFAULT_SET_SMALL_TEXT_ZOOM]: 'smallText',
  [DEFAULT_SET_STANDARD_TEXT_ZOOM]: 'standardText',
  [DEFAULT_SET_LARGE_TEXT_ZOOM]: 'largeText',
};

/** Sets the root font size. Every language and layout starts from the same base: the theme sees to their needs. */
export function setBaseFontSize(
  _language: string | null,
  customStorageProvider: ValueStore,
  _responsive?: unknown,
  baseFontSize?: number | null,
  _router?: unknown,
): void {
  if (customStorageProvider.get(STORAGE_KEY_DISPLAY_TEXT_ZOOM) == null) {
    storeStandardZoom(customStorageProvider);
  }
  setRootFontSize(storedZoom(customStorageProvider), baseFontSize ?? BROWSER_FONT_SIZE);
}

function storedZoom(customStorageProvider: ValueStore): number {
  const zoom = Number(customStorageProvider.get(STORAGE_KEY_DISPLAY_TEXT_ZOOM));
  return zoom || DEFAULT_SET_STANDARD_TEXT_ZOOM;
}

function storeStandardZoom(customStorageProvider: ValueStore): void {
  customStorageProvider.set(STORAGE_KEY_DISPLAY_TEXT_ZOOM, DisplayTextSizeData[1].Value);
}

/** In percent, so that a larger font set in the browser still counts. */
function setRootFontSize(zoom: number, baseFontSize = BROWSER_FONT_SIZE): void {
  document.documentElement.style.fontSize = `${(zoom * baseFontSize) / BROWSER_FONT_SIZE}%`;
}

/*
 * Turns resizes, rotations and changes of font size into topics on the event bus, after bringing
 * the shared layout values up to date. A rotation is stored and published, and the service's own
 * subscription to that topic then takes the same path as a resize. Each path ends with
 * `page:resize`. Nothing is heard until `start` is called, and it should be called once, as a
 * second call would add the listeners again.
 */
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { fromEvent } from 'rxjs';
import { NativeShell } from '#app/platform/device/native-shell';
import { ScreenShape } from '#app/platform/device/screen-shape';
import { Constants } from '#app/util/constants';
import { EventTopic } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';

/** Tells the screens about every change of the window: its size, its layout, which way it is held. */
@Injectable({ providedIn: 'root' })
export class WindowSizeProvider {
  private readonly platform = inject(CustomPlatformService);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly storage = inject(CustomStorageProvider);
  private readonly events = inject(TempCustomEventService);
  private readonly screen = inject(ScreenShape);
  private readonly router = inject(Router);
  private readonly shell = inject(NativeShell);

  start(): void {
    this.takeLayout();
    this.events.subscribe(EventTopic.ChangeOrientation, () => this.onWindowsResize());
    // Text that grows needs room as a window that shrinks does.
    this.events.subscribe(EventTopic.ChangeFontSize, () => {
      this.takeLayout();
      this.events.publish('page:resize');
    });
    fromEvent(window, 'resize').subscribe(() => this.onWindowsResize());
    this.screen.turns.subscribe(() => this.setScreenOrientation());
  }

  private onWindowsResize(): void {
    this.responsive.updateCurrentScreenWidth(this.platform.width());
    // Read before `setCurrentViewport` replaces it; compared afterwards, the two would always be
    // equal and a change of layout would go unnoticed.
    const before = this.responsive.getCurrentViewport();
    this.responsive.setCurrentViewport();
    if (this.responsive.getCurrentViewport() !== before) {
      // Comes before the topic, so that its listeners already find the new mobile flag and base
      // font size.
      this.takeLayout();
      this.events.publish(EventTopic.WindowsViewportChanged);
    }
    if (this.platform.is('windows')) {
      // Read once, so that the storage and the shell get the same state.
      const { windowState } = this.screen;
      this.storage.set(Constants.STORAGE_KEY_LAST_WINDOW_SIZE_STATE, windowState);
      this.shell.keepWindow(windowState);
    }
    // Goes out on every resize, even when the viewport stays the same, and last, once width and
    // layout are up to date.
    this.events.publish('page:resize');
  }

  private setScreenOrientation(): void {
    const record = { currentScreenWidth: this.platform.width(), type: this.screen.orientation };
    this.storage.set(Constants.STORAGE_KEY_ORIENTATION_CONFIG, record);
    // Published after the record is stored, so a listener that reads the storage isn't a turn
    // behind.
    this.events.publish(EventTopic.ChangeOrientation);
  }

  private takeLayout(): void {
    Constants.setIsMobile(this.responsive.isMobile());
    Util.setBaseFontSize(Constants.LANG_NAME, this.storage, this.responsive, null, this.router);
  }
}

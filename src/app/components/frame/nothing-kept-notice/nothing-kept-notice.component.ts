/*
 * Shows a warning that the user can close, chosen by two signals: who owns the database files, and
 * whether the stored values are out of reach. The choice is computed, so the notice comes and
 * changes by itself as they do.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BrowserSqliteBridge } from '#app/platform/sqlite/browser-sqlite-bridge';
import { KeyValueStore } from '#app/platform/storage/key-value-store';
import { IconComponent } from '#app/components/controls/icon/icon.component';

/** Tells that nothing will be left on the device, or that what is there could not be read, until the user has read it. */
@Component({
  selector: 'app-nothing-kept-notice',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (text() && !isRead()) {
      <aside class="ui-notice ui-notice-warn" role="status">
        <span>{{ text() | translate }}</span>
        <button
          type="button"
          class="ui-icon-button"
          [attr.aria-label]="'close' | translate"
          (click)="close()"
        >
          <app-icon name="close" />
        </button>
      </aside>
    }
  `,
  styleUrl: './nothing-kept-notice.component.scss',
})
export class NothingKeptNoticeComponent {
  private readonly bridge = inject(BrowserSqliteBridge);
  private readonly values = inject(KeyValueStore);
  /**
   * Lives in this component alone and is written nowhere, so a new instance shows the notice
   * again.
   */
  protected readonly isRead = signal(false);

  /**
   * Memory is asked first: if both cases hold, only `memoryOnly` is told. The result is a key that
   * the template translates.
   */
  protected readonly text = computed(() => {
    if (this.bridge.owner() === 'memory') return 'memoryOnly';
    return this.values.isOutOfReach() ? 'filesNotOpened' : '';
  });

  close(): void {
    this.isRead.set(true);
  }
}

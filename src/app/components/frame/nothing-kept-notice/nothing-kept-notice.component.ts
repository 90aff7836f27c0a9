import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BrowserSqliteBridge } from '#app/platform/sqlite/browser-sqlite-bridge';
import { IconComponent } from '#app/components/controls/icon/icon.component';

/** Tells that nothing will be left on the device, until the user has read it. */
@Component({
  selector: 'app-nothing-kept-notice',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (isShown()) {
      <aside class="ui-notice ui-notice-warn" role="status">
        <span>{{ 'memoryOnly' | translate }}</span>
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
  private readonly isRead = signal(false);

  readonly isShown = computed(() => this.bridge.owner() === 'memory' && !this.isRead());

  close(): void {
    this.isRead.set(true);
  }
}

/*
 * Shows the notices, the waiting state and the lost connection side by side. Everything is fixed
 * in the template and the class is empty, so nothing here changes unless a child component or the
 * language does it.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { DownloadIndicatorComponent } from '#app/components/frame/new-data-sign/new-data-sign.component';
import { SocketErrorComponent } from '#app/components/frame/no-connection/no-connection.component';
import { SayPipe } from '../say.pipe';

/**
 * The skeleton bars are empty spans, so the hidden word for loading is what gives the waiting card
 * any text for a screen reader. The rule that shortens the last bar counts children of the card:
 * the third bar has to stay the third child, which is why the hidden word comes after the bars.
 * The connection notice is held open by passing false for isConnected, whatever the real
 * connection is.
 */
@Component({
  selector: 'app-notices-example',
  imports: [
    CloseNavModalButtonComponent,
    DownloadIndicatorComponent,
    SayPipe,
    SocketErrorComponent,
    TranslatePipe,
  ],
  template: `
    <p class="bar">
      {{ ['第3場 14:05 沙田', '第3场 14:05 沙田', 'R3 14:05 Sha Tin'] | say }}
      <download-indicator />
      <close-nav-modal-button />
    </p>
    <p class="ui-notice">{{ ['1號馬退出', '1号马退出', 'No. 1 is scratched'] | say }}</p>
    <p class="ui-notice ui-notice-good">{{ ['已儲存', '已储存', 'Saved'] | say }}</p>
    <p class="ui-notice ui-notice-warn">
      {{ ['場地改為黏地', '场地改为粘地', 'Going changed to yielding'] | say }}
    </p>
    <p class="ui-notice ui-notice-bad">
      {{ ['未能儲存，已還原', '未能储存，已还原', 'Not saved; put back'] | say }}
    </p>
    <div class="ui-card waiting" aria-busy="true">
      <span class="ui-skeleton"></span><span class="ui-skeleton"></span><span class="ui-skeleton"></span>
      <span class="ui-hidden">{{ 'loading' | translate }}</span>
    </div>
    <div class="ui-card"><socket-error [isConnected]="false" /></div>
  `,
  styles: `
    .bar {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      padding: var(--space-2) var(--space-3);
      border-radius: var(--radius);
      background: var(--brand);
      color: var(--ink-on-brand);
    }
    .waiting {
      display: grid;
      gap: var(--space-2);
      margin-bottom: var(--space-2);
      padding: var(--space-3);
    }
    .waiting :nth-child(3) {
      width: 60%;
    }
  `,
})
export class NoticesExample {}

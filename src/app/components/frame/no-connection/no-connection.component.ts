/*
 * Shows an icon and two translated lines while its input denies a connection, and otherwise
 * nothing but the container.
 */
import { Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';

/** Stands in for a page's content while the device has no connection. */
@Component({
  selector: 'socket-error',
  imports: [IconComponent, TranslatePipe],
  template: `
    <div class="socketErrorContainer" role="status">
      @if (!isConnected) {
        <app-icon name="offline" />
        <p class="notConnectText">{{ 'noInternet1' | translate }}</p>
        <p class="notConnectTextReason">{{ 'noInternet2' | translate }}</p>
      }
    </div>
  `,
  styleUrl: './no-connection.component.scss',
})
export class SocketErrorComponent {
  /**
   * Without a value from the parent no warning shows. The container stays in either case, so a
   * screen reader hears the lines as they come into it.
   */
  @Input() isConnected = true;
}

import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { IonContent, IonHeader, IonSpinner, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { IconComponent } from '#app/components/controls/icon/icon.component';

/** What the account pages have in common: a bar with the way back, and one column that starts high enough for the keyboard. */
@Component({
  selector: 'app-account-frame',
  imports: [IconComponent, IonContent, IonHeader, IonSpinner, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './account-frame.component.html',
  styleUrl: './account-frame.component.scss',
})
export class AccountFrameComponent {
  /** Key of the page's title. */
  @Input({ required: true }) heading = '';
  @Input() hasBack = true;
  /** For a document: it gets all the room that the rest leaves. */
  @Input() isWide = false;
  /** The text of the busy display; without one, nothing runs. */
  @Input() status = '';
  @Output() readonly back = new EventEmitter<void>();

  protected readonly isWindows = inject(CustomPlatformService).is('windows');
}

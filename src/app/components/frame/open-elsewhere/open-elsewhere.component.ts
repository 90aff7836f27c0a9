import { Component, computed, effect, ElementRef, inject, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BrowserSqliteBridge } from '#app/platform/sqlite/browser-sqlite-bridge';

/** Covers the app while another tab has its data, and offers to bring it here. */
@Component({
  selector: 'app-open-elsewhere',
  imports: [TranslatePipe],
  templateUrl: './open-elsewhere.component.html',
  styleUrl: './open-elsewhere.component.scss',
})
export class OpenElsewhereComponent {
  private readonly bridge = inject(BrowserSqliteBridge);
  private readonly dialog = viewChild.required<ElementRef<HTMLDialogElement>>('dialog');

  readonly isSilent = computed(() => this.bridge.owner() === 'silent');
  readonly isElsewhere = computed(() => this.isSilent() || this.bridge.owner() === 'elsewhere');

  constructor() {
    // A modal dialog keeps keyboard and screen reader out of what lies under it.
    effect(() => {
      const { nativeElement } = this.dialog();
      if (!this.isElsewhere()) nativeElement.close();
      else if (!nativeElement.open) nativeElement.showModal();
    });
  }

  useHere(): void {
    this.bridge.takeOver();
  }
}

/*
 * Shows the message at the top of the loading queue and hides itself when there is none. The
 * provider's stream is followed from ngOnInit to ngOnDestroy, and each value it emits replaces the
 * one on screen.
 */
import { Component, inject, type OnDestroy, type OnInit } from '@angular/core';
import { IonSpinner } from '#app/platform/kit';
import type { Subscription } from 'rxjs';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { LoadingCtrlProvider } from '#app/providers/base/loading-overlay/loading-overlay';
import type { CustomLoading } from '#app/providers/base/loading-overlay/loading-queue';

/** Draws what LoadingCtrlProvider has at the top of its queue. It stands once, in the app's frame. */
@Component({
  selector: 'custom-loading',
  imports: [IonSpinner],
  template: `
    @if (loadingData?.isVisible) {
      <div class="overlay" role="status">
        <div class="box" [class.isWindows]="isWindows">
          @if (!isWindows) {
            <ion-spinner [name]="loadingData!.spinner" />
          }
          <span>{{ loadingData!.message }}</span>
        </div>
      </div>
    }
  `,
  styleUrl: './loading-message.component.scss',
})
export class CustomLoadingComponent implements OnInit, OnDestroy {
  private readonly loadingCtrl = inject(LoadingCtrlProvider);
  private subscription?: Subscription;

  /**
   * Null, or an entry that is not visible, draws nothing at all.
   */
  loadingData: CustomLoading | null = null;
  /**
   * Read once, as the platform does not change while the app runs. On Windows the text stands
   * without a spinner.
   */
  readonly isWindows = inject(CustomPlatformService).is('windows');

  ngOnInit(): void {
    this.subscription = this.loadingCtrl.topLoading$.subscribe((top) => (this.loadingData = top));
  }

  /**
   * The subscription is missing if the component goes before ngOnInit has run, hence the optional
   * call.
   */
  ngOnDestroy(): void {
    this.subscription?.unsubscribe();
  }
}

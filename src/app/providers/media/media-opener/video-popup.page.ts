import { Component, DestroyRef, inject } from '@angular/core';
import { DomSanitizer, type SafeResourceUrl } from '@angular/platform-browser';
import { IonContent, IonSpinner } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { VIDEO_SITE } from '#app/util/constants/web-and-media-addresses';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { embedAddressOf } from './embed-address';

/** A network that swallows all questions never says no. */
const PATIENCE = 15_000;

/** A film of the public video site, in the site's own player. */
@Component({
  selector: 'page-video-popup',
  imports: [IonContent, IonSpinner, TranslatePipe],
  templateUrl: './video-popup.page.html',
  styleUrl: './media-player.page.scss',
})
export class VideoPopupPage {
  protected readonly dialog = inject(OpenModal);
  protected readonly title = String(this.dialog.topParams['title'] ?? '');
  /** Nothing but what `embedAddressOf` lets through is ever trusted. */
  protected readonly videoUrl: SafeResourceUrl = inject(DomSanitizer).bypassSecurityTrustResourceUrl(
    embedAddressOf(String(this.dialog.topParams['videoUrl'])),
  );
  protected state: 'asking' | 'playing' | 'failed' = 'asking';
  /** A frame never tells that it stayed empty, so a picture of the same site goes ahead of it. */
  protected firstSign = '';
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    this.ask();
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  protected ask(): void {
    this.state = 'asking';
    this.firstSign = `${VIDEO_SITE}/favicon.ico?${Date.now()}`;
    this.timer = setTimeout(() => this.answered('failed'), PATIENCE);
  }

  protected answered(state: 'playing' | 'failed'): void {
    clearTimeout(this.timer);
    this.state = state;
  }
}

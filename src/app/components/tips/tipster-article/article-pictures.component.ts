/*
 * Draws one button per picture path and fills it once the promise of its address resolves. New
 * paths build the whole list anew, while a tap or a regained connection replaces only the entries
 * that failed. Both ways go through the same private method, which starts the request and hands
 * back a fresh entry.
 */
import { AsyncPipe } from '@angular/common';
import { Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PictureSlides } from '#app/providers/media/picture-slides/picture-slides';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { ArticlesAndLikes } from '#app/providers/tips/articles-and-likes/articles-and-likes';
import { WebSocketService } from '#app/services/web-socket.service';

interface Picture {
  path: string;
  /**
   * Requested when the entry is made. The template and the enlarged slides share this promise, so
   * enlarging a good picture starts no second request.
   */
  src: Promise<string>;
  hasFailed: boolean;
}

/** The pictures of an article, small and side by side. Their places are there before they come. A tap enlarges them. */
@Component({
  selector: 'article-pictures',
  imports: [AsyncPipe, TranslatePipe],
  template: `
    @for (picture of pictures; track picture.path + $index) {
      <button
        type="button"
        [attr.aria-label]="'enlargePicture' | translate: { number: $index + 1 }"
        (click)="enlarge($index)"
      >
        @if (picture.hasFailed) {
          <span>{{ 'pictureNotThere' | translate }}</span>
        } @else if (picture.src | async; as src) {
          <img [src]="src" alt="" (error)="picture.hasFailed = true" />
        }
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(7rem, 1fr));
      gap: var(--space-2);
    }

    button {
      display: grid;
      place-items: center;
      aspect-ratio: 16 / 9;
      max-width: 16rem;
      padding: 0;
      overflow: hidden;
      border: 1px solid var(--line);
      border-radius: var(--radius);
      background: var(--card-sunk);
    }

    img {
      width: 100%;
      height: 100%;
      object-fit: contain;
    }

    span {
      padding: var(--space-2);
      color: var(--ink-soft);
      font-size: var(--text-s);
    }
  `,
})
export class ArticlePicturesComponent implements OnChanges {
  /** On the server. */
  @Input({ required: true }) paths!: readonly string[];
  @Input({ required: true }) raceDate!: string;
  /** Whose pictures they are. */
  @Input() title = '';

  private readonly kept = inject(ArticlesAndLikes);
  private readonly slides = inject(PictureSlides);
  protected pictures: Picture[] = [];

  constructor() {
    const { connectionStatusSubject } = inject(WebSocketService);
    // A lost connection comes through here as false and must not start another attempt.
    whileShown().follow(connectionStatusSubject, (isConnected) => isConnected && this.tryAgain());
  }

  /** The article comes anew from the server with the pictures that it had: those stay. */
  ngOnChanges(): void {
    const { paths } = this;
    // Compares by content, as comma-joined text, because a reload hands over a new array with
    // equal paths. Returning here keeps the entries with their promises and failure marks. Order
    // counts: 'a,b' and 'b,a' differ, so a mere reordering fetches everything again.
    if (String(paths) === String(this.pictures.map(({ path }) => path))) return;
    this.pictures = paths.map((path) => this.fetch(path));
  }

  protected enlarge(slideIndex: number): void {
    // Must come before the addresses are gathered, or the slides would get the old promises of
    // failed pictures. Number and order stay the same, so the index still fits.
    this.tryAgain();
    const imageSrcs = this.pictures.map(({ src }) => src);
    void this.slides.open({ imageSrcs, slideIndex, title: this.title });
  }

  private tryAgain(): void {
    // Good pictures keep their object and with it their promise, so the async pipe does not
    // subscribe again.
    this.pictures = this.pictures.map((picture) => (picture.hasFailed ? this.fetch(picture.path) : picture));
  }

  private fetch(path: string): Picture {
    return { path, src: this.kept.picture(this, path), hasFailed: false };
  }
}

/*
 * Shows an article's pictures as a grid of buttons that are laid out before the images arrive. A
 * new list of paths yields one entry per path, and each entry's source is then asked of
 * KeptArticles and filled in on its own. The template reads those entries: an image once there is
 * a source, a message after a load error, an empty button until then. A tap hands all sources to
 * the slides.
 */
import { Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PictureSlides } from '#app/providers/media/picture-slides/picture-slides';
import { KeptArticles } from '#app/providers/tips/kept-articles/kept-articles';

interface Picture {
  path: string;
  /** Empty until it is there. */
  src: string;
  hasFailed: boolean;
}

/** The pictures of an article, small and side by side. Their places are there before they come. A tap enlarges them. */
@Component({
  selector: 'article-pictures',
  imports: [TranslatePipe],
  template: `
    @for (picture of pictures; track picture.path + $index) {
      <button
        type="button"
        [attr.aria-label]="'enlargePicture' | translate: { number: $index + 1 }"
        (click)="enlarge($index)"
      >
        @if (picture.hasFailed) {
          <span>{{ 'pictureNotThere' | translate }}</span>
        } @else if (picture.src) {
          <img [src]="picture.src" alt="" (error)="picture.hasFailed = true" />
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

  private readonly kept = inject(KeptArticles);
  private readonly slides = inject(PictureSlides);
  protected pictures: Picture[] = [];

  /** The article comes anew from the server with the pictures that it had: those stay. */
  ngOnChanges(): void {
    const { paths } = this;
    // Both lists are compared as comma-joined text, so order counts: "a,b" against "b,a" builds
    // all entries anew. A change of title alone ends here and keeps the loaded images.
    if (String(paths) === String(this.pictures.map(({ path }) => path))) return;
    this.pictures = paths.map((path) => ({ path, src: '', hasFailed: false }));
    // Each callback holds its own entry, not an index. An answer that comes after the list was
    // replaced fills an entry that is no longer shown.
    for (const picture of this.pictures)
      void this.kept.picture(this, picture.path).then((src) => (picture.src = src));
  }

  protected enlarge(slideIndex: number): void {
    // Pictures that have not come stay in as empty strings, so that the index still fits: with the
    // second of three missing, index 2 is still the third.
    const imageSrcs = this.pictures.map(({ src }) => src);
    void this.slides.open({ imageSrcs, slideIndex, title: this.title });
  }
}

import { AsyncPipe } from '@angular/common';
import {
  type AfterViewInit,
  Component,
  ElementRef,
  HostListener,
  inject,
  NgZone,
  type OnDestroy,
  ViewChild,
} from '@angular/core';
import { IonContent, IonSpinner } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { type Pictures } from './picture-slides';

/** One picture at a time on the whole screen: swiped, by the arrows beside it, or by the arrow keys. */
@Component({
  selector: 'page-image-modal',
  imports: [AsyncPipe, IonContent, IonSpinner, TranslatePipe],
  templateUrl: './image-modal.page.html',
  styleUrl: './image-modal.page.scss',
})
export class ImageModalPage implements AfterViewInit, OnDestroy {
  protected readonly dialog = inject(OpenModal);
  private readonly zone = inject(NgZone);
  private readonly given = this.dialog.topParams as unknown as Pictures;
  protected readonly title = this.given.title ?? '';
  protected readonly slides = this.given.imageSrcs.map((src) => new Slide(src));
  protected currentIndex = this.given.slideIndex ?? 0;
  /** The strip is on its way to `currentIndex`, and what it passes does not count. */
  private isMoving = false;
  @ViewChild('strip', { static: true }) private readonly strip!: ElementRef<HTMLElement>;
  /** The first picture is there as soon as there is room, and none is lost when the phone is turned. */
  private readonly size = new ResizeObserver(() => this.show('instant'));

  ngAfterViewInit(): void {
    const strip = this.strip.nativeElement;
    this.size.observe(strip);
    // Each frame of a swipe would otherwise have the whole app look for changes.
    this.zone.runOutsideAngular(() => {
      strip.addEventListener('scroll', () => this.slideChange());
      strip.addEventListener('pointerdown', () => (this.isMoving = false));
    });
  }

  ngOnDestroy(): void {
    this.size.disconnect();
  }

  @HostListener('document:keydown.arrowLeft')
  slideToPrevious(): void {
    this.slideTo(this.currentIndex - 1);
  }

  @HostListener('document:keydown.arrowRight')
  slideToNext(): void {
    this.slideTo(this.currentIndex + 1);
  }

  private slideTo(index: number): void {
    if (index < 0 || index >= this.slides.length) return;
    this.currentIndex = index;
    this.isMoving = true;
    this.show('smooth');
  }

  private show(behavior: ScrollBehavior): void {
    this.strip.nativeElement.scrollTo({ left: this.currentIndex * this.step, behavior });
  }

  private slideChange(): void {
    const index = Math.round(this.strip.nativeElement.scrollLeft / this.step);
    if (index === this.currentIndex) this.isMoving = false;
    else if (!this.isMoving) this.zone.run(() => (this.currentIndex = index));
  }

  /** From one picture to the next. */
  private get step(): number {
    return this.strip.nativeElement.clientWidth + GAP;
  }
}

/** Pixels between two pictures, as in the style. */
const GAP = 20;

/** A picture that does not come is asked for once more, then its place says so. */
class Slide {
  hasFailed = false;
  private tries = 0;

  constructor(readonly src: Promise<string>) {}

  failed(): void {
    this.hasFailed = true;
    if (!this.tries++) setTimeout(() => (this.hasFailed = false), 500);
  }
}

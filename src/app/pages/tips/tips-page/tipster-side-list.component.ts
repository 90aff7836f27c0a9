import {
  type AfterViewChecked,
  Component,
  ElementRef,
  EventEmitter,
  inject,
  Input,
  NgZone,
  type OnDestroy,
  Output,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TipsterFaceComponent } from '#app/components/tips/tipster-face/tipster-face.component';
import { type TipsterOfDay } from '#app/providers/data/racing-data/queries/tipsters-of-day';
import { TipsterProfileOpener } from '#app/providers/tips/tipster-profile-opener/tipster-profile-opener';
import { TipsterTextOpener } from '#app/providers/tips/tipster-text-opener/tipster-text-opener';
import { TIPSTER_FAV_TYPE } from '#app/util/enums/tips';
import { type TipsterSection } from './tipsters-of-day';

/** The tipsters of the day beside what they write; on a phone, a strip to swipe above it. */
@Component({
  selector: 'tipster-side-list',
  imports: [TipsterFaceComponent, TranslatePipe],
  templateUrl: './tipster-side-list.component.html',
  styleUrl: './tipster-side-list.component.scss',
})
export class TipsterSideListComponent implements AfterViewChecked, OnDestroy {
  @Input({ required: true }) sections: readonly TipsterSection[] = [];
  @Input({ required: true }) tipsterId = -1;
  @Input({ required: true }) raceId = -1;
  /** All favourites are on show, in place of one tipster. */
  @Input({ required: true }) isFavourites = false;
  @Output() readonly tipsterChosen = new EventEmitter<number>();
  @Output() readonly favouritesChosen = new EventEmitter<void>();

  private readonly profiles = inject(TipsterProfileOpener);
  private readonly texts = inject(TipsterTextOpener);
  private readonly list = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private inSight?: HTMLElement;
  /** Stays in sight when a phone is turned or unfolded. */
  private readonly size = new ResizeObserver(() => this.inSight && this.scrollTo(this.inSight));

  protected readonly FAV = TIPSTER_FAV_TYPE.FAV;
  protected readonly HIDE = TIPSTER_FAV_TYPE.HIDE;

  constructor() {
    this.size.observe(this.list);
  }

  ngOnDestroy(): void {
    this.size.disconnect();
  }

  /** Whoever was chosen elsewhere comes into sight. */
  ngAfterViewChecked(): void {
    const chosen = this.list.querySelector<HTMLElement>('[aria-current]');
    if (!chosen || chosen === this.inSight) return;
    this.inSight = chosen;
    // With the next frame: asked amid the rendering, its place costs a layout of the half-made page.
    this.zone.runOutsideAngular(() => requestAnimationFrame(() => this.scrollTo(chosen)));
  }

  /** The one who is being read shows who they are. */
  protected choose({ tipsterId }: TipsterOfDay): void {
    if (this.isChosen(tipsterId)) return void this.profiles.open({ tipsterId, raceId: this.raceId });
    this.tipsterId = tipsterId;
    this.isFavourites = false;
    this.tipsterChosen.emit(tipsterId);
  }

  protected isChosen(tipsterId: number): boolean {
    return !this.isFavourites && tipsterId === this.tipsterId;
  }

  protected describe(title: string, text: string): void {
    void this.texts.open({ title, text });
  }

  /** Not `scrollIntoView`: the page itself must stay where it is. */
  private scrollTo(chosen: HTMLElement): void {
    const { list } = this;
    const [outer, inner] = [list.getBoundingClientRect(), chosen.getBoundingClientRect()];
    if (inner.left < outer.left || inner.right > outer.right)
      list.scrollLeft += inner.left - outer.left - (outer.width - inner.width) / 2;
    if (inner.top < outer.top || inner.bottom > outer.bottom)
      list.scrollTop += inner.top - outer.top - (outer.height - inner.height) / 2;
  }
}

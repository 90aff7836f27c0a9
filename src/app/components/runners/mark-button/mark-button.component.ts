import { Component, ElementRef, EventEmitter, inject, Input, Output, ViewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type HorsePreference } from '#app/providers/data/user-data/queries/horse-preferences';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import {
  HorseMarksProvider,
  type MarkedHorse,
  type MarkSummary,
  markOf,
  summaryOf,
} from '#app/providers/runners/horse-marks/horse-marks';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { type Placement } from '#app/components/controls/anchored-overlay/place-beside';
import { MarkColoursComponent } from '#app/components/runners/mark-colours/mark-colours.component';
import { placePicker } from './place-colour-picker';

/** What a caller of `setFav` is about to do. Both are stored alike: changes in quick succession go out as one. */
export enum FavUpdateMode {
  SINGLE,
  MULTIPLE,
}

/** The user's mark on a horse: a marker that asks its host for a colour picker, or the picker's items themselves. */
@Component({
  selector: 'horse-fav',
  imports: [MarkColoursComponent, TranslatePipe],
  templateUrl: './mark-button.component.html',
  styleUrl: './mark-button.component.scss',
})
export class HorseFavComponent {
  private readonly marks = inject(HorseMarksProvider);
  private readonly platform = inject(CustomPlatformService);

  /** The host's own row; it is changed in place. */
  @Input({ required: true }) horse!: MarkedHorse | MarkSummary;
  /** Show the items as a grid. */
  @Input() inPopover = false;
  /** Show the items in one line. */
  @Input() isOneline = false;
  @Input() isMultipleFavUpdate = false;
  /** The host only uses `setFav` and shows the mark itself. */
  @Input() isListenEvent = false;
  @Input() hasDropDown = true;
  @Input() fromJTPage = false;
  /** All runners of a jockey or trainer, to be marked alike. `horse` then sums them up: see `summaryOf`. */
  @Input() favAllPopupDetails: readonly MarkedHorse[] = [];

  /** Where the host is to open its colour picker. */
  @Output() readonly showFav = new EventEmitter<Placement>();
  /** A change has been stored. */
  @Output() readonly dataChanged = new EventEmitter<HorseFavComponent>();

  @ViewChild('favElement') private readonly favElement?: ElementRef<SVGElement>;

  readonly isMobile = inject(ResponsiveProvider).isMobile();
  /** The marks of the race as the last change left them. */
  horsePreferences: HorsePreference[] = [];

  /** The horse's colour. The row has the last word: a horse that is no favourite has none, whatever a host binds. */
  @Input()
  set favColor(color: number) {
    this.givenColor = color;
  }
  get favColor(): number {
    const { type, color } = markOf(this.horse);
    return type === HORSE_FAV_TYPE.FAV && color < 0 ? this.givenColor : color;
  }
  private givenColor = -1;

  protected readonly HORSE_FAV_TYPE = HORSE_FAV_TYPE;

  get isFavAllHorses(): boolean {
    return this.favAllPopupDetails.length > 0;
  }

  protected get type(): HORSE_FAV_TYPE {
    return markOf(this.horse).type;
  }

  /** Asks the host for a colour picker at the marker. */
  toggleFav(event: Event | null): void {
    stop(event);
    const marker = this.favElement!.nativeElement.getBoundingClientRect();
    const window = { width: this.platform.width(), height: this.platform.height() };
    this.showFav.emit(placePicker(marker, window, this.isMobile));
  }

  /** Gives the horse a colour. The colour that it has, -1 or null take it away. */
  setColor(color: number | null): void {
    const isNew = color !== null && color >= 0 && color !== this.favColor;
    void this.store(isNew ? HORSE_FAV_TYPE.FAV : HORSE_FAV_TYPE.NORMAL, color ?? -1);
  }

  /** Hides the horse, or shows it again. */
  async toggleHide(event: Event | null): Promise<void> {
    stop(event);
    const type = this.type === HORSE_FAV_TYPE.HIDE ? HORSE_FAV_TYPE.NORMAL : HORSE_FAV_TYPE.HIDE;
    await this.store(type, -1);
  }

  /** For hosts with their own actions. Rejects when the mark cannot be stored; the row then has its old one. */
  setFav(
    favType: HORSE_FAV_TYPE,
    isUpdate: boolean,
    favColor: number,
    _mode?: FavUpdateMode,
  ): Promise<HorsePreference[]> {
    return this.marks.set(this.marked, favType, favColor);
  }

  /** The rows to store a mark for. A summary stands for its rides. */
  private get marked(): readonly MarkedHorse[] {
    const { horse, favAllPopupDetails: rides } = this;
    return rides.length || horse.HorseID === undefined ? rides : [horse];
  }

  private async store(type: HORSE_FAV_TYPE, color: number): Promise<void> {
    const mode = this.isMultipleFavUpdate ? FavUpdateMode.MULTIPLE : FavUpdateMode.SINGLE;
    try {
      this.horsePreferences = await this.setFav(type, true, color, mode);
      if (this.isFavAllHorses) Object.assign(this.horse, summaryOf(this.favAllPopupDetails));
      this.dataChanged.emit(this);
    } catch (error) {
      // The user has been told.
      console.error('[HorseFavComponent]', error);
    }
  }
}

function stop(event: Event | null): void {
  event?.preventDefault();
  event?.stopPropagation();
}

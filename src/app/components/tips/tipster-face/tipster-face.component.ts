import {
  Component,
  type ElementRef,
  EventEmitter,
  inject,
  Input,
  NgZone,
  type OnChanges,
  Output,
  type SimpleChanges,
  ViewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { tipsterIconFile } from '#protocol/downloads';
import { TipsterPictures } from '#app/providers/tips/tipster-pictures/tipster-pictures';

const NO_PICTURE = 'assets/imgs/noTipsterIcon.svg';

/** The least score for each cap, best first. */
const CAPS = [
  [80, 'assets/imgs/tipster-cap-gold.svg'],
  [60, 'assets/imgs/tipster-cap-silver.svg'],
  [40, 'assets/imgs/tipster-cap-bronze.svg'],
] as const;

/**
 * A tipster's face, from the device once it was seen. It holds its place while the picture comes, and a picture that
 * cannot be had becomes a placeholder. A score crowns it; word of new tips stands along its foot.
 */
@Component({
  selector: 'tipster-face',
  imports: [TranslatePipe],
  templateUrl: './tipster-face.component.html',
  styleUrl: './tipster-face.component.scss',
})
export class TipsterFaceComponent implements OnChanges {
  @Input({ required: true }) tipsterId = 0;
  /** For those who cannot see it; none where the name stands beside the face. */
  @Input() name = '';
  /** Width and height in pixels at the middle text size. */
  @Input() size = 50;
  /** Chosen in a list: there is a picture for that. Until it is there, and where it can't be had, the plain one stands. */
  @Input() isChosen = false;
  @Input() tipsterScore?: number | null;
  @Input() isTipPublished = false;
  /** The word of new tips was tapped. */
  @Output() readonly tipsTapped = new EventEmitter<void>();

  @ViewChild('face', { static: true }) private readonly face!: ElementRef<HTMLImageElement>;
  private readonly pictures = inject(TipsterPictures);
  private readonly zone = inject(NgZone);
  /** The best one first. */
  private files: readonly string[] = [];

  ngOnChanges({ tipsterId, isChosen }: SimpleChanges): void {
    if (!tipsterId && !isChosen) return;
    const plain = tipsterIconFile(this.tipsterId);
    this.files = this.isChosen ? [tipsterIconFile(this.tipsterId, '-sel'), plain] : [plain];
    this.showAsTheyCome((file) => this.pictures.fetch(file));
  }

  /** Empty below the lowest cap. */
  getProfileHighestScoreCap(): string {
    return CAPS.find(([least]) => (this.tipsterScore ?? 0) >= least)?.[1] ?? '';
  }

  btnClicked(): void {
    this.tipsTapped.emit();
  }

  protected repair(): void {
    const broken = this.face.nativeElement.getAttribute('src');
    if (!broken || broken === NO_PICTURE) return;
    this.showAsTheyCome((file) => this.pictures.repair(file, broken));
  }

  /** The twenty faces of a race are no reason to look through the whole page twenty times. */
  private showAsTheyCome(get: (file: string) => Promise<string>): void {
    const { files } = this;
    const pictures = files.map(get);
    this.showBest();
    this.zone.runOutsideAngular(() => {
      for (const picture of pictures) void picture.then(() => this.files === files && this.showBest());
    });
  }

  private showBest(): void {
    const { nativeElement } = this.face;
    const address = this.files.map((file) => this.pictures.shown(file)).find(Boolean) ?? NO_PICTURE;
    if (nativeElement.getAttribute('src') !== address) nativeElement.src = address;
  }
}

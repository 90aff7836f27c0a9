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
  @Input() tipsterScore?: number | null;
  @Input() isTipPublished = false;
  /** The word of new tips was tapped. */
  @Output() readonly tipsTapped = new EventEmitter<void>();

  @ViewChild('face', { static: true }) private readonly face!: ElementRef<HTMLImageElement>;
  private readonly pictures = inject(TipsterPictures);
  private readonly zone = inject(NgZone);

  ngOnChanges({ tipsterId }: SimpleChanges): void {
    if (!tipsterId) return;
    this.show(this.pictures.shown(this.tipsterId) ?? NO_PICTURE);
    this.showWhenThere(this.pictures.fetch(this.tipsterId));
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
    this.show(NO_PICTURE);
    this.showWhenThere(this.pictures.repair(this.tipsterId, broken));
  }

  /** The twenty faces of a race are no reason to look through the whole page twenty times. */
  private showWhenThere(picture: Promise<string>): void {
    const { tipsterId } = this;
    this.zone.runOutsideAngular(() =>
      picture.then((address) => {
        if (this.tipsterId === tipsterId) this.show(address);
      }),
    );
  }

  private show(address: string): void {
    const { nativeElement } = this.face;
    if (nativeElement.getAttribute('src') !== address) nativeElement.src = address;
  }
}

import { Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TipsterFaceComponent } from '#app/components/tips/tipster-face/tipster-face.component';
import { type HorsePredictionArticlePopover } from '#app/model/race-analyses';
import { TipsPageOpener } from '#app/providers/tips/tips-page-opener/tips-page-opener';
import { FilmsProvider } from '#app/providers/media/films/films';
import { TipsterProfileOpener } from '#app/providers/tips/tipster-profile-opener/tipster-profile-opener';

/** A tipster on one race in a line, with the ways to the profile, the film and the words. What the host adds stands inside. */
@Component({
  selector: 'tipster-line',
  imports: [TipsterFaceComponent, TranslatePipe],
  templateUrl: './tipster-line.component.html',
  styleUrl: './tipster-line.component.scss',
})
export class TipsterLineComponent implements OnChanges {
  @Input({ required: true }) tip!: HorsePredictionArticlePopover;

  protected readonly articles = inject(TipsPageOpener);
  protected readonly films = inject(FilmsProvider);
  protected readonly profiles = inject(TipsterProfileOpener);
  protected hasFilm = false;

  ngOnChanges(): void {
    this.hasFilm = this.films.canPlay(this.tip.videoUrl);
  }
}

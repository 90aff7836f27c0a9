import { Pipe, type PipeTransform } from '@angular/core';
import { Constants } from '#app/util/constants';
import { getDrawUnicode } from '#app/util/helpers/race-labels';

/** A draw, ringed in Chinese. Not pure, as the language may change. */
@Pipe({ name: 'drawNumber', pure: false })
export class DrawNumberPipe implements PipeTransform {
  transform(draw: number | null | undefined): string {
    return Constants.isEnglish() ? String(draw || '') : getDrawUnicode(draw);
  }
}

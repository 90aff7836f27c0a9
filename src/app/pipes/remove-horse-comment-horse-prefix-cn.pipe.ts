import { Pipe, type PipeTransform } from '@angular/core';

/**
 * Stewards' reports open each Chinese comment with the horse's name in corner brackets. A row that already names
 * the horse drops it, unless the sentence needs it: 「甲」與「乙」互相碰撞, 「甲」的騎師.
 */
const horsePrefix = /^\s*[「『][^」』]+[」』](?:\s*[（(]\d+[)）])?(?![與与和及跟、的之])[\s,，:：]*/;

@Pipe({ name: 'removeHorseCommentHorsePrefixCn' })
export class RemoveHorseCommentHorsePrefixCnPipe implements PipeTransform {
  /** Reports of every season open alike, so the race's date changes nothing. */
  transform(message: string | null | undefined, _raceDate?: string | null): string {
    return (message ?? '').replace(horsePrefix, '');
  }
}

import { Pipe, type PipeTransform } from '@angular/core';
import { Constants } from '#app/util/constants';

/** Sample words in the language on show: `{{ ['浪花', '浪花', 'Sea Spray'] | say }}`. */
@Pipe({ name: 'say', pure: false })
export class SayPipe implements PipeTransform {
  transform([traditional, simplified, english]: readonly [string, string, string]): string {
    return { ZH_TW: traditional, ZH_CN: simplified, EN: english }[Constants.LANG_NAME];
  }
}

import { inject, Pipe, type PipeTransform } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** English names are long for a table cell: SWIFT stands for Swift Courser. Chinese names fit whole. */
@Pipe({ name: 'sliceEnName' })
export class SliceEnNamePipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  transform<T extends string | null | undefined>(name: T, charCount: number): T | string {
    if (name == null || this.translate.getCurrentLang() !== 'EN') return name;
    return name.slice(0, charCount).toUpperCase();
  }
}

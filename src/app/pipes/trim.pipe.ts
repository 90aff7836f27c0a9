/*
 * Trims text in templates; null and undefined become an empty string.
 */
import { Pipe, type PipeTransform } from '@angular/core';

@Pipe({ name: 'trim' })
export class TrimPipe implements PipeTransform {
  transform(text: string | null | undefined): string {
    return (text ?? '').trim();
  }
}

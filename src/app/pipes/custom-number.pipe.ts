import { Pipe, type PipeTransform } from '@angular/core';

/** Odds for narrow columns: from 10 on without their decimals. */
@Pipe({ name: 'customNumber' })
export class CustomNumberPipe implements PipeTransform {
  transform(value: number | string): string {
    return Number(value) >= 10 ? String(Math.trunc(Number(value))) : String(value);
  }
}

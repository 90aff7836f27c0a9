/*
 * Checks when the line with the viewport width shows, with a stub in place of the logging service.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { LoggingService } from '#app/services/log-file.service';
import { ViewportWidthComponent } from './viewport-width.component';

it.each([
  { enableLogging: false, text: '' },
  { enableLogging: true, text: `Viewport: ${window.innerWidth}` },
  { enableLogging: false, isShown: true, text: `Viewport: ${window.innerWidth}` },
  { enableLogging: true, isShown: false, text: '' },
])(
  'shows by itself with the debug log, and else as it is told: $text',
  ({ enableLogging, isShown, text }) => {
    // Has to come before the component is created, because the default of `isShown` is read from
    // the service at that moment.
    TestBed.configureTestingModule({ providers: [{ provide: LoggingService, useValue: { enableLogging } }] });
    const line = TestBed.createComponent(ViewportWidthComponent);
    // Without a value the input stays untouched, so the default is tested; `false` must still be
    // set.
    if (isShown !== undefined) line.componentRef.setInput('isShown', isShown);
    line.detectChanges();
    expect((line.nativeElement as HTMLElement).textContent.trim()).toBe(text);
  },
);

/*
 * Checks the layout for window widths on both sides of the step from phone to tablet, 767 and 768,
 * and beyond.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { CustomPlatformService } from '../custom-platform/custom-platform';
import { ResponsiveProvider } from './responsive';

it.each([
  [390, true, 'phone'],
  [767, true, 'phone'],
  [768, false, 'tablet'],
  [1180, false, 'wide'],
])('lays out a window of %i pixels', (width, isMobile, viewport) => {
  // Has to come before the injection: the provider reads the width while it is constructed.
  TestBed.overrideProvider(CustomPlatformService, { useValue: { width: () => width } });
  const responsive = TestBed.inject(ResponsiveProvider);
  responsive.setCurrentViewport();
  expect([responsive.isMobile(), responsive.getCurrentViewport()]).toEqual([isMobile, viewport]);
});

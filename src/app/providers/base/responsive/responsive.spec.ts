/*
 * Checks the layout class on both sides of the 768 pixel limit and between two others: 1180 misses
 * 1200, so 1150 is the first that it reaches.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { VIEW_PORT } from '#app/util/enums/index';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { ResponsiveProvider } from './responsive';

it.each([
  [390, true, VIEW_PORT.MOBILE],
  [767, true, VIEW_PORT.MOBILE],
  [768, false, VIEW_PORT.TABLET],
  [1180, false, VIEW_PORT.TABLET1150],
])('lays out a window of %i pixels', (width, isMobile, viewport) => {
  // This must come before the inject, because the provider reads the width while it is
  // constructed.
  TestBed.overrideProvider(CustomPlatformService, { useValue: { width: () => width } });
  const responsive = TestBed.inject(ResponsiveProvider);
  responsive.setCurrentViewport();
  expect([responsive.isMobile(), responsive.getCurrentViewport()]).toEqual([isMobile, viewport]);
});

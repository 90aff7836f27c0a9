/*
 * Runs the rebuild against a real router with two routes, the empty page and the board, and a
 * width that the test switches by hand. It first shows that the empty page cannot be opened
 * directly, then that only a change of width leads to a new address.
 */
import { Location } from '@angular/common';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideKit } from '#app/platform/kit';
import { expect, it } from 'vitest';
import { BlankPage, onTheWayOnly } from '#app/pages/lifecycle/blank/blank.page';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { DesktopRebuild } from './desktop-rebuild';

@Component({ template: '' })
class Board {}

const MEETING = { raceDate: '2026-12-23', selectedRaceId: 7 };

it('makes the page anew on the desktop alone, and leaves nobody on the empty one', async () => {
  let isMobile = false;
  const routes = [
    { path: 'blank', component: BlankPage, canActivate: [onTheWayOnly] },
    { path: 'jockey-trainer/:time', component: Board },
  ];
  TestBed.configureTestingModule({
    providers: [
      DesktopRebuild,
      provideKit(),
      provideRouter(routes),
      { provide: ResponsiveProvider, useValue: { isMobile: () => isMobile } },
    ],
  });
  // `DesktopRebuild` asks for the platform once, when it is created, so this has to come before it
  // is injected.
  TestBed.inject(DeviceFacts).platform = 'windows';
  const [router, location] = [TestBed.inject(Router), TestBed.inject(Location)];
  await router.navigateByUrl('/jockey-trainer/1');
  expect(await router.navigateByUrl('/blank')).toBe(false);
  expect(router.url).toBe('/jockey-trainer/1');

  const seen: string[] = [];
  location.onUrlChange((url) => seen.push(url));
  const rebuild = TestBed.inject(DesktopRebuild);
  // The width is still the one found on creation, so this call returns before it navigates.
  await rebuild.follow(MEETING);
  expect(seen).toEqual([]);
  isMobile = true;
  await rebuild.follow(MEETING);
  // One entry only: the way over the empty page skips the location change. Five digits or more
  // tell the new time stamp from the 1 at the start.
  expect(seen).toEqual([expect.stringMatching(/^\/jockey-trainer\/\d{5,}$/)]);
  expect(TestBed.inject(CustomNavParamService).get('raceDate')).toBe(MEETING.raceDate);
});

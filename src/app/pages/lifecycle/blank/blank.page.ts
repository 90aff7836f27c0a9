import { Component, inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';

/** Nothing: the stop between a page and its successor, when a page makes itself anew in its own place. */
@Component({ selector: 'page-blank', template: '' })
export class BlankPage {}

/** Such a stop leaves no address. Whoever comes by one would be left with an empty screen. */
export const onTheWayOnly: CanActivateFn = () =>
  !!inject(Router).currentNavigation()?.extras.skipLocationChange;

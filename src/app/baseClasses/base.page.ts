import { Directive, inject } from '@angular/core';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';

/** What every page starts with: its parameters, and events that reach it while it is on screen. */
@Directive()
export abstract class BasePage {
  protected readonly navParams = inject(CustomNavParamService);
  protected readonly shown = whileShown();

  constructor() {
    this.navParams.init();
  }
}

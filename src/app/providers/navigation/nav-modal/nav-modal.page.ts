/*
 * Puts an `IonNav` into a dialog and joins it to the dialog's `OpenModal`. Pages inside get that
 * `OpenModal`, and a `DialogNavigation` as their `CustomNavParamService`, through the providers
 * here.
 */
import { Component, inject, type OnDestroy, type OnInit, type Type, ViewChild } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { DialogNavigation } from './dialog-navigation';
import type { NavModalController } from './nav-modal';
import { OpenModal, type PageParams } from './open-modal';

/** Fills every dialog that has pages of its own. */
@Component({
  selector: 'app-nav-modal',
  imports: [IonNav],
  providers: [
    { provide: OpenModal, useFactory: () => inject(NavModalPage).host },
    { provide: CustomNavParamService, useClass: DialogNavigation },
  ],
  template: `<ion-nav #content [root]="page" (ionNavDidChange)="controller.setActiveName('', 'nav')" />`,
})
export class NavModalPage implements OnInit, OnDestroy {
  // Handed in by the UI kit, which sets them as plain members.
  page!: Type<unknown>;
  params!: PageParams;
  /**
   * `NavModalController` fills this in only after the dialog's element exists, since `OpenModal`
   * needs that element.
   */
  host!: OpenModal;
  controller!: NavModalController;

  modalParams: PageParams = {};
  @ViewChild('content', { static: true }) content!: IonNav;

  ngOnInit(): void {
    this.modalParams = this.params;
    // Until this is set, `push` and `pop` of the host do nothing. The static query has `content`
    // ready this early.
    this.host.nav = this.content;
  }

  ngOnDestroy(): void {
    this.host.nav = null;
  }
}

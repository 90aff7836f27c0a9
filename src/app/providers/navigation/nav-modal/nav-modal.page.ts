import { Component, type OnDestroy, type OnInit, type Type, ViewChild } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import type { NavModalController } from './nav-modal';
import type { OpenModal, PageParams } from './open-modal';

/** Fills every dialog that has pages of its own. */
@Component({
  selector: 'app-nav-modal',
  imports: [IonNav],
  template: `<ion-nav #content [root]="page" (ionNavDidChange)="controller.setActiveName('', 'nav')" />`,
})
export class NavModalPage implements OnInit, OnDestroy {
  // Handed in by the UI kit, which sets them as plain members.
  page!: Type<unknown>;
  params!: PageParams;
  host!: OpenModal;
  controller!: NavModalController;

  modalParams: PageParams = {};
  @ViewChild('content', { static: true }) content!: IonNav;

  ngOnInit(): void {
    this.modalParams = this.params;
    this.host.nav = this.content;
  }

  ngOnDestroy(): void {
    this.host.nav = null;
  }
}

/*
 * A dialog that opens further copies of itself, as pages inside it or as dialogs above it. Each
 * copy is handed a text that extends its opener's, so the title tells the way by which it was
 * reached. Its buttons drive the shared modal controller, and closing hands a text back to whoever
 * awaits the result.
 */
import { Component, inject } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { BasePage } from '#app/baseClasses/base.page';
import { NavModalController, type NavModalOptions } from '#app/providers/navigation/nav-modal/nav-modal';

/** Shows, on request, what it was opened with: the answer must not be another dialog's. */
@Component({
  selector: 'app-walk-dialog',
  imports: [IonContent, IonHeader, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-title>{{ name }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <p>
        Parameters now: <output class="given">{{ now }}</output>
      </p>
      <p class="actions">
        <button type="button" class="ui-button" (click)="now = read()">Read</button>
        <button type="button" class="ui-button" (click)="push()">Page inside</button>
        <button type="button" class="ui-button" (click)="pop()">Page back</button>
        <button type="button" class="ui-button" (click)="openAbove()">Dialog above</button>
        <button type="button" class="ui-button" (click)="openAbove({ staysOpen: true })">Firm dialog</button>
        <button type="button" class="ui-button" (click)="close()">Close</button>
        <button type="button" class="ui-button" (click)="closeAll()">Close all</button>
      </p>
    </ion-content>
  `,
  styleUrl: './walk.page.scss',
})
export class WalkDialogPage extends BasePage {
  private readonly navModalCtrl = inject(NavModalController);

  /**
   * Read once while the dialog is constructed, so the parameters have to be there by then. It
   * stays fixed, while now is read afresh at each press of Read; if the two differ, the parameters
   * have changed underneath.
   */
  protected readonly name = this.read();
  protected now = this.name;

  protected read(): string {
    return this.navParams.get<string>('depth') ?? 'nothing';
  }

  protected push(): void {
    // From 'dialog 1' this opens 'dialog 1, inside', and from there 'dialog 1, inside, inside'.
    this.navModalCtrl.ionNavPush(WalkDialogPage, { depth: `${this.name}, inside` });
  }

  protected pop(): void {
    this.navModalCtrl.ionNavPop();
  }

  protected async openAbove(options?: NavModalOptions): Promise<void> {
    // The options go to the controller untouched; the plain button passes none. The result of the
    // upper dialog is not awaited here.
    const modal = await this.navModalCtrl.create(WalkDialogPage, { depth: `${this.name}, above` }, options);
    await modal.present();
  }

  protected closeAll(): void {
    this.navModalCtrl.dismissAll();
  }

  protected close(): void {
    // WalkPage.openDialog receives this as data and lists it, for example as 'closed dialog 1'.
    this.navModalCtrl.dismiss(`closed ${this.name}`);
  }
}

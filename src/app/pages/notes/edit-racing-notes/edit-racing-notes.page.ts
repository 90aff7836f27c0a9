import { Component } from '@angular/core';
import { IonContent, IonTitle, IonToolbar } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { type RacingNotesParam } from '#app/model/racing-notes';

/** What the user notes on one record of a horse, and on its other records without closing. */
@Component({
  selector: 'page-edit-racing-notes',
  imports: [CloseNavModalButtonComponent, IonContent, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './edit-racing-notes.page.html',
})
export class EditRacingNotesPage extends BasePage {
  protected readonly racingNotesParam = this.navParams.get<RacingNotesParam>('racingNotesParam')!;
}

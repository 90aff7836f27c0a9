import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/page-navigation';

/** Who a tipster is, and what the user thinks of them. */
@Component({
  selector: 'page-race-card-tipster-profile',
  imports: [CloseNavModalButtonComponent, IonContent],
  templateUrl: './tipster-profile.page.html',
  styleUrl: './tipster-profile.page.scss',
})
export class RaceCardTipsterProfilePage {
  protected readonly tipsterId = inject(CustomNavParamService).get<number>('tipsterId') ?? -1;
}

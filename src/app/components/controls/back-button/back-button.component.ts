import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/page-navigation';

/** At the start of a page's bar: to the page beneath, inside a dialog as well. */
@Component({
  selector: 'back-button',
  imports: [IconComponent, TranslatePipe],
  template: `
    <button class="ui-icon-button" type="button" [attr.aria-label]="'back' | translate" (click)="goBack()">
      <app-icon name="back" />
    </button>
  `,
})
export class BackButtonComponent {
  private readonly modals = inject(NavModalController);
  private readonly navParams = inject(CustomNavParamService);

  protected goBack(): void {
    void (this.modals.isShowingModal() ? this.modals.ionNavPop() : this.navParams.pop());
  }
}

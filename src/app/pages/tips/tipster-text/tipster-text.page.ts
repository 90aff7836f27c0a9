/*
 * Hands a dialog its title, its text and, where there is one, a tipster's id. All three are read
 * once from the opener's parameters as the page is created, and this class loads or changes
 * nothing afterwards.
 */
import { Component } from '@angular/core';
import { IonHeader, IonToolbar } from '#app/platform/kit';
import { BasePage } from '#app/baseClasses/base.page';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { TipsterFaceComponent } from '#app/components/tips/tipster-face/tipster-face.component';
import { MarkupDirective } from '#app/directives/markup.directive';
import { openedWith } from '#app/providers/navigation/page-stack/go-to-page';
import { type TipsterText } from '#app/providers/tips/tipster-text-opener/tipster-text-opener';

/** A tipster's day text or description, or what a group of tipsters is, as a dialog. */
@Component({
  selector: 'page-tipster-text',
  imports: [CloseNavModalButtonComponent, IonHeader, IonToolbar, MarkupDirective, TipsterFaceComponent],
  templateUrl: './tipster-text.page.html',
  styleUrl: './tipster-text.page.scss',
})
export class TipsterTextPage extends BasePage {
  /**
   * Must stay above the fields below, whose initialisers call it.
   */
  private readonly param = openedWith<TipsterText>();
  protected readonly title = this.param('title') ?? '';
  protected readonly text = this.param('text') ?? '';
  /**
   * Has no fallback, unlike the two above: undefined is how a text without a tipster is told
   * apart.
   */
  protected readonly tipsterId = this.param('tipsterId');
}

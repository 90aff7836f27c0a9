import { Directive, ElementRef, inject, Input, type OnChanges, type OnDestroy } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { Subscription } from 'rxjs';
import { cleanMarkup, escapeMarkupParams } from '#app/util/markup';

/** Shows a text that may carry plain formatting: `<p [appMarkup]="article.text"></p>`. */
@Directive({ selector: '[appMarkup]' })
export class MarkupDirective implements OnChanges {
  @Input({ required: true }) appMarkup: string | null | undefined;

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  ngOnChanges(): void {
    this.element.innerHTML = cleanMarkup(this.appMarkup);
  }
}

/** The same for a dictionary text: `<b appMarkupKey="raceNum2" [params]="{ raceNum }"></b>`. */
@Directive({ selector: '[appMarkupKey]' })
export class MarkupKeyDirective implements OnChanges, OnDestroy {
  @Input({ required: true }) appMarkupKey = '';
  @Input() params?: Record<string, unknown>;

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly translate = inject(TranslateService);
  private text?: Subscription;

  ngOnChanges(): void {
    this.text?.unsubscribe();
    // Names and numbers are text, whatever signs they hold; only the dictionary's own formatting counts.
    this.text = this.translate
      .stream(this.appMarkupKey, escapeMarkupParams(this.params))
      .subscribe((text: string) => (this.element.innerHTML = cleanMarkup(text)));
  }

  ngOnDestroy(): void {
    this.text?.unsubscribe();
  }
}

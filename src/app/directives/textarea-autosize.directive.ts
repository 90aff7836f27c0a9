import { Directive, ElementRef, inject, type OnDestroy, type OnInit } from '@angular/core';

/** Lets the text area inside grow and shrink with what is written. */
@Directive({ selector: '[appTextareaAutosize]', host: { '(input)': 'oninput($event.target)' } })
export class TextareaAutosizeDirective implements OnInit, OnDestroy {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private timer?: ReturnType<typeof setTimeout>;

  ngOnInit(): void {
    // The first text is there only after the first rendering.
    this.timer = setTimeout(() => this.adjust());
  }

  ngOnDestroy(): void {
    clearTimeout(this.timer);
  }

  oninput(_textArea?: unknown): void {
    this.adjust();
  }

  adjust(): void {
    const area = this.element.matches('textarea') ? this.element : this.element.querySelector('textarea');
    if (!area) return;
    area.style.overflow = 'hidden';
    area.style.height = 'auto';
    area.style.height = `${area.scrollHeight}px`;
  }
}

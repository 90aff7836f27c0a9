import {
  Directive,
  ElementRef,
  EventEmitter,
  inject,
  Input,
  NgZone,
  type OnChanges,
  type OnDestroy,
  Output,
} from '@angular/core';

/**
 * Stands after a list that is read piece by piece, and asks for the next piece before the reader gets there:
 *
 *     @for (record of records; track record.id) { … }
 *     <div [after]="records" (appNearEnd)="readOn()"></div>
 *
 * It asks once for each list that it is given. When there is nothing more, leave it out.
 */
@Directive({
  selector: '[appNearEnd]',
  // It reaches over the last rows, without taking room or taps.
  host: {
    style: 'display: block; height: 600px; margin-top: -600px; visibility: hidden; pointer-events: none',
  },
})
export class NearEndDirective implements OnChanges, OnDestroy {
  /** The list, a new one with each piece. */
  @Input({ required: true }) after: unknown;
  @Output() readonly appNearEnd = new EventEmitter<void>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private readonly sight = new IntersectionObserver((changes) => {
    if (!changes.at(-1)!.isIntersecting) return;
    this.sight.disconnect();
    this.zone.run(() => this.appNearEnd.emit());
  });

  /** The browser answers each new watch with how things are. */
  ngOnChanges(): void {
    this.sight.disconnect();
    this.sight.observe(this.element);
  }

  ngOnDestroy(): void {
    this.sight.disconnect();
  }
}

import { Directive, EventEmitter, Input, type OnDestroy, type OnInit, Output } from '@angular/core';
import { debounceTime, Subject, type Subscription } from 'rxjs';

/** `debounceClick` comes once after a burst of clicks, so that an eager finger signs in once. */
@Directive({ selector: '[appClickDebounce]', host: { '(click)': 'clickEvent($event)' } })
export class ClickDebounceDirective implements OnInit, OnDestroy {
  /** In milliseconds; read once, when the element starts. */
  @Input() debounceTime = 500;
  @Output() readonly debounceClick = new EventEmitter<Event>();

  private readonly clicks = new Subject<Event>();
  private subscription?: Subscription;

  ngOnInit(): void {
    this.subscription = this.clicks
      .pipe(debounceTime(this.debounceTime))
      .subscribe((click) => this.debounceClick.emit(click));
  }

  ngOnDestroy(): void {
    this.subscription?.unsubscribe();
  }

  clickEvent(event: Event): void {
    event.preventDefault();
    event.stopPropagation();
    this.clicks.next(event);
  }
}

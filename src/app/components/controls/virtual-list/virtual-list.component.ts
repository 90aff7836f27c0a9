import { CdkVirtualScrollViewport, ScrollingModule } from '@angular/cdk/scrolling';
import { NgTemplateOutlet } from '@angular/common';
import {
  type AfterViewInit,
  Component,
  ContentChild,
  inject,
  Input,
  NgZone,
  type OnDestroy,
  TemplateRef,
  type TrackByFunction,
  ViewChild,
} from '@angular/core';
import { fromEvent, merge, type Subscription } from 'rxjs';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';

/**
 * A long list that draws only the rows in sight, all of one height:
 * `<app-virtual-list [items]="days" [rowHeight]="64"><ng-template let-day>…</ng-template></app-virtual-list>`.
 *
 * It fills its parent and scrolls itself. Over the event bus it tells a page whose header hides while one reads:
 * "virtualscroll:scrollStart" with `startY` when a scroll begins, "virtualscroll:scrolling" with `scrollTop`
 * while it goes on. Both come outside Angular's zone, many times a second: move things by their style. On
 * "virtualscroll:resize" it measures anew.
 */
@Component({
  selector: 'app-virtual-list',
  imports: [NgTemplateOutlet, ScrollingModule],
  templateUrl: './virtual-list.component.html',
  styleUrl: './virtual-list.component.scss',
})
export class VirtualListComponent<T = unknown> implements AfterViewInit, OnDestroy {
  @Input({ required: true }) items: readonly T[] = [];
  @Input({ required: true }) rowHeight = 44;
  @Input() trackBy: TrackByFunction<T> = (index) => index;

  @ContentChild(TemplateRef) protected readonly row!: TemplateRef<{ $implicit: T; index: number }>;
  @ViewChild(CdkVirtualScrollViewport, { static: true }) private readonly viewport!: CdkVirtualScrollViewport;
  private readonly events = inject(TempCustomEventService);
  private readonly zone = inject(NgZone);

  private subscription?: Subscription;
  private startY: number | null = null;
  private lastY = 0;

  ngAfterViewInit(): void {
    this.events.subscribe('virtualscroll:resize', this.measure);
    const element = this.viewport.elementRef.nativeElement;
    this.subscription = this.zone.runOutsideAngular(() =>
      merge(
        // A new touch is a new gesture, also while the list still runs on from the last one.
        fromEvent(element, 'touchstart', { passive: true }),
        fromEvent(element, 'scrollend'),
        fromEvent(element, 'scroll', { passive: true }),
      ).subscribe(({ type }) =>
        type === 'scroll' ? this.tellScroll(element.scrollTop) : (this.startY = null),
      ),
    );
  }

  ngOnDestroy(): void {
    this.events.unsubscribe('virtualscroll:resize', this.measure);
    this.subscription?.unsubscribe();
  }

  private readonly measure = (): void => this.viewport.checkViewportSize();

  private tellScroll(scrollTop: number): void {
    if (this.startY === null) {
      this.startY = this.lastY;
      this.events.publish('virtualscroll:scrollStart', { startY: this.startY });
    }
    this.lastY = scrollTop;
    this.events.publish('virtualscroll:scrolling', { scrollTop });
  }
}

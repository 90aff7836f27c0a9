/*
 * Offers the choice of which form records are listed and in how much detail, and a button for the
 * trackwork days between them. The choices themselves live in the injected `FormRecordsView`: the
 * template reads them from there and hands each pick back to it. This component only keeps the
 * list of filters on offer, which depends on whether the entry has a jockey. The select boxes find
 * the picked option by its index, so the lists they draw and the lists they look up must be the
 * same.
 */
import { Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { FormRecordsView } from '#app/providers/records/form-records-view/form-records-view';
import { DisplayChoices } from '#app/providers/settings/display-choices/display-choices';
import { FILTER_MODE, VIEW_MODE } from '#app/util/enums/index';

interface Option<T> {
  value: T;
  /** Translation key. */
  label: string;
}

/**
 * The order here is the order in the select box. Each value needs an entry, as `labelOf` expects
 * to find one.
 */
const FILTERS: readonly Option<FILTER_MODE>[] = [
  { value: FILTER_MODE.ALL, label: 'all' },
  { value: FILTER_MODE.IN_PLACE, label: 'inPlace' },
  { value: FILTER_MODE.SAME_DISTANCE, label: 'sameDistance' },
  { value: FILTER_MODE.SAME_JOCKEY, label: 'SAME_JOCKEY' },
  { value: FILTER_MODE.GOOD_FIRM_FAST, label: 'GOOD_FIRM_FAST' },
  { value: FILTER_MODE.YIELD_SOFT_SLOW, label: 'YIELD_SOFT_SLOW' },
];

/** The names of the two shorter views are older than the views: "summary" is the more detailed one. */
const VIEWS: readonly Option<VIEW_MODE>[] = [
  { value: VIEW_MODE.PROFESSION, label: 'profession' },
  { value: VIEW_MODE.SUMMARY, label: 'modeNormal' },
  { value: VIEW_MODE.DETAIL, label: 'summary' },
];

/** Which of a horse's form records are listed, and how; with the trackwork between them, or without it. */
@Component({
  selector: 'form-records-bar',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (shortcuts().IsDisplayHorseDetailsTrackwork) {
      <button
        type="button"
        [disabled]="view.filter !== ALL"
        [attr.aria-pressed]="view.hasOpenDays"
        (click)="view.toggleDays()"
      >
        <img src="assets/imgs/ico-bordered-calendar-{{ view.hasOpenDays ? 'shown' : 'hidden' }}.svg" alt="" />
        <span data-fits="always">{{ 'workBetweenRuns' | translate }}</span>
      </button>
    }
    <label class="ui-select" [attr.data-chosen]="view.filter !== ALL">
      <span data-fits="always">{{ labelOf(filters, view.filter) | translate }}</span>
      <app-icon name="down" />
      <select
        #filter
        [attr.aria-label]="'recordsShown' | translate"
        (change)="view.changeFilter(filters[filter.selectedIndex]!.value)"
      >
        @for (option of filters; track option.value) {
          <option [value]="option.value" [selected]="option.value === view.filter">
            {{ option.label | translate }}
          </option>
        }
      </select>
    </label>
    <label class="ui-select">
      <span data-fits="always">{{ labelOf(views, view.viewMode) | translate }}</span>
      <app-icon name="down" />
      <select
        #mode
        [attr.aria-label]="'raceCardView' | translate"
        (change)="view.changeViewMode(views[mode.selectedIndex]!.value)"
      >
        @for (option of views; track option.value) {
          <option [value]="option.value" [selected]="option.value === view.viewMode">
            {{ option.label | translate }}
          </option>
        }
      </select>
    </label>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      justify-content: end;
      gap: var(--space-2);
      padding: var(--space-1) var(--space-2);
      border-top: 1px solid var(--line);
      background: var(--card);
    }

    button {
      display: flex;
      align-items: center;
      gap: var(--space-1);
      flex: 1 1 7rem;
      max-width: max-content;
      margin-block: -4px;
      margin-inline-end: auto;
      min-height: var(--touch);
      padding: 0 var(--space-1);
      border: 0;
      background: none;
      color: inherit;
      font-size: var(--text-s);
      line-height: var(--lead-tight);
      text-align: start;

      &:active {
        opacity: 0.75;
      }

      &:disabled {
        opacity: 0.4;
      }
    }

    img {
      flex: none;
      width: 1.75rem;
      height: 1.75rem;
    }
  `,
})
export class FormRecordsBarComponent implements OnChanges {
  /** Entries often have none yet: then there are no races to find of the same one. */
  @Input({ required: true }) hasJockey!: boolean;

  /**
   * Holds the state that this bar shows and changes; the bar keeps no copy of the filter or the
   * view mode.
   */
  protected readonly view = inject(FormRecordsView);
  /**
   * A function, called in the template: the trackwork button is there only while
   * `IsDisplayHorseDetailsTrackwork` is set.
   */
  protected readonly shortcuts = inject(DisplayChoices).shortcuts;
  /**
   * The filters on offer, not the full list, and the template must index this one. Without a
   * jockey, index 3 is GOOD_FIRM_FAST here, but SAME_JOCKEY in FILTERS.
   */
  protected filters = FILTERS;
  protected readonly views = VIEWS;
  /**
   * Templates reach only members of the class, hence this copy of the enum value. Any other filter
   * disables the trackwork button and marks the select box as chosen.
   */
  protected readonly ALL = FILTER_MODE.ALL;

  constructor() {
    // Not awaited: the bar is drawn with whatever the view holds in the meantime.
    void this.view.load();
  }

  ngOnChanges(): void {
    const { hasJockey, view } = this;
    // Always starts from the full FILTERS, so that the jockey filter returns as soon as there is a
    // jockey.
    this.filters = FILTERS.filter(({ value }) => hasJockey || value !== FILTER_MODE.SAME_JOCKEY);
    // A filter that is no longer on offer must not stay selected: `labelOf` would find no option
    // for it and throw while the template is drawn. The filter then stays at ALL, even if a jockey
    // is named later, until another is picked.
    if (!hasJockey && view.filter === FILTER_MODE.SAME_JOCKEY) view.filter = FILTER_MODE.ALL;
  }

  /**
   * Gives the translation key, which the template still has to translate. `value` must be among
   * `options`, since a missing one throws. Both enums are numeric, so one signature serves filters
   * and views.
   */
  protected labelOf(options: readonly Option<number>[], value: number): string {
    return options.find((option) => option.value === value)!.label;
  }
}

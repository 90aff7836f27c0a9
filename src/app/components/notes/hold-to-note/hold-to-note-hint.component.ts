/*
 * Shows a one-line hint above a list as long as the used features lack the one for notes. The
 * close button writes the same entry that the template's condition reads, so a single store
 * decides whether the line is there. Where the main pointer can hover, the style sheet hides the
 * host, though the component still exists.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { UsedFeatures } from '#app/providers/notices/banners/used-features';
import { NOTES_FEATURE } from '#app/providers/notes/notes-opener/notes-opener';

/** Above a list of records: tells a finger how to write a note, until the user has opened one or closes the line. */
@Component({
  selector: 'hold-to-note-hint',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (!features.has(feature)) {
      <p data-fits-row>
        <app-icon name="pencil" />
        <span>{{ 'holdToNote' | translate }}</span>
        <button type="button" [attr.aria-label]="'close' | translate" (click)="features.note(feature)">
          <app-icon name="close" />
        </button>
      </p>
    }
  `,
  styles: `
    p {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      margin: 0;
      padding-inline-start: var(--space-3);
      border-bottom: 1px solid var(--line);
      background: var(--info-tint);
      font-size: var(--text-s);
      line-height: var(--lead-tight);
    }

    span {
      flex: 1;
    }

    button {
      min-width: var(--touch);
      min-height: var(--touch);
      border: 0;
      background: none;
      color: var(--ink-soft);
    }

    /* A mouse finds the pencil on every record. */
    @media (hover: hover) {
      :host {
        display: none;
      }
    }
  `,
})
export class HoldToNoteHintComponent {
  protected readonly features = inject(UsedFeatures);
  /**
   * A template cannot reach an imported constant, hence the field. `has` and `note` must get the
   * same key, or closing would leave the line standing.
   */
  protected readonly feature = NOTES_FEATURE;
}

import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { ShiftCounts } from './day-view';

/** Stands in the `summary` of a group that opens at a tap. */
@Component({
  selector: 'group-heading',
  template: `
    <span class="name">{{ name() }}</span>
    @if (counts(); as counts) {
      @if (counts.open) {
        <span class="open" title="Open shifts">
          {{ counts.open }}<span class="visually-hidden"> open</span>
        </span>
      }
      @if (counts.unpublished) {
        <span class="unpublished" title="Unpublished shifts">
          {{ counts.unpublished }}<span class="visually-hidden"> unpublished</span>
        </span>
      }
      <span class="published" title="Published shifts">
        {{ counts.published }}<span class="visually-hidden"> published</span>
      </span>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: 1;
      gap: var(--space-2);
      align-items: center;
    }
    .name {
      flex: 1;
    }
    .name ~ span {
      display: grid;
      place-content: center;
      min-width: 32px;
      height: 32px;
      font-variant-numeric: tabular-nums;
      border: 2px solid transparent;
      border-radius: 16px;
    }
    .open {
      color: var(--danger);
      background: var(--danger-soft);
    }
    .name ~ .unpublished {
      color: var(--ink-soft);
      border: 2px dashed var(--ink-soft);
    }
    .published {
      color: var(--accent-dark);
      background: var(--accent-soft);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GroupHeading {
  readonly name = input.required<string>();
  readonly counts = input<ShiftCounts>();
}

import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** How much of a task is done, as an arc that closes to a ring around "3/7". */
@Component({
  selector: 'progress-ring',
  template: `
    <svg viewBox="0 0 40 40" aria-hidden="true">
      <circle cx="20" cy="20" r="17.5" />
      @if (done()) {
        <circle class="arc" cx="20" cy="20" r="17.5" pathLength="100" [style]="arc()" />
      }
    </svg>
    <span>{{ done() }}/{{ all() }}</span>
  `,
  styleUrl: './progress-ring.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProgressRing {
  readonly done = input.required<number>();
  /** Null when nobody knows. */
  readonly all = input.required<number | null>();

  protected readonly arc = computed(() => {
    const part = this.done() / (this.all() || 1);
    return { 'stroke-dashoffset': 100 * (1 - Math.min(part, 1)) };
  });
}

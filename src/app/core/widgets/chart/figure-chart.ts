import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  type ElementRef,
  InjectionToken,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { NotLoaded } from '../not-loaded';
import { type ChartFigures, chartText } from './chart-figures';

type DrawChart = (canvas: HTMLCanvasElement, figures: ChartFigures) => () => void;

/** The library comes with the first chart. */
export const CHART_LIBRARY = new InjectionToken<() => Promise<DrawChart>>('chart library', {
  factory: () => () => import('./chart-library').then(({ drawChart }) => drawChart),
});

/**
 * Draws figures, and draws them anew whenever they change. A screen with a table of the same figures says so in `text`,
 * so that nobody has to hear them twice.
 *
 *     <figure-chart [figures]="wagesByDepartment()" text="Wages by department, as in the table below" />
 */
@Component({
  selector: 'figure-chart',
  imports: [NotLoaded],
  template: `
    @if (failed()) {
      <not-loaded what="The chart" (again)="load()" />
    } @else {
      <div><canvas #canvas role="img" [attr.aria-label]="spoken()"></canvas></div>
    }
  `,
  // The chart fills an element that belongs to it alone.
  styles: `
    :host {
      display: block;
    }
    div {
      position: relative;
      height: var(--chart-height, 260px);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FigureChart {
  readonly figures = input.required<ChartFigures>();
  /** What is said in place of all the figures. */
  readonly text = input<string>();

  private readonly library = inject(CHART_LIBRARY);
  private readonly canvas = viewChild<ElementRef<HTMLCanvasElement>>('canvas');
  private readonly draw = signal<DrawChart | null>(null);

  protected readonly failed = signal(false);
  protected readonly spoken = computed(() => this.text() ?? chartText(this.figures()));

  constructor() {
    void this.load();
    effect((onCleanup) => {
      const [canvas, draw] = [this.canvas()?.nativeElement, this.draw()];
      if (canvas && draw) onCleanup(draw(canvas, this.figures()));
    });
  }

  protected async load(): Promise<void> {
    this.failed.set(false);
    try {
      const draw = await this.library();
      this.draw.set(draw);
    } catch {
      this.failed.set(true);
    }
  }
}

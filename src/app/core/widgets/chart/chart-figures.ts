/** What a chart shows. */
export interface ChartFigures {
  /** Bars that stand beside each other, perhaps with lines; the slices of a pie; or bars that lie. */
  type: 'columns' | 'pie' | 'bars';
  title?: string;
  labels: readonly string[];
  /** A pie and lying bars have one. */
  series: readonly ChartSeries[];
  axisTitles?: { labels?: string; left?: string; right?: string };
}

export interface ChartSeries {
  name: string;
  /** One for each label. */
  values: readonly number[];
  /** A line in place of bars. */
  line?: boolean;
  /** Measured by an axis of its own on the right. */
  right?: boolean;
}

/** The figures as a screen reader says them. */
export function chartText({ title, labels, series }: ChartFigures): string {
  const rows = labels.map((label, index) => {
    const values = series.map(({ name, values }) => {
      const value = values[index].toLocaleString('en-US', { maximumFractionDigits: 2 });
      return series.length === 1 ? value : `${name} ${value}`;
    });
    return `${label}: ${values.join(', ')}`;
  });
  return [title, ...rows].filter(Boolean).join('. ');
}

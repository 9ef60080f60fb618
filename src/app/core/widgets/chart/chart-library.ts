/*
 * Turns `ChartFigures` into a Chart.js chart on a canvas. `drawChart` reads the theme from the
 * canvas's computed style, then `configuration` builds the datasets and `axes` the scales, both
 * coloured from that theme. The theme is read once for each drawing, so a later change of colours
 * needs a new drawing.
 */
import {
  ArcElement,
  BarController,
  BarElement,
  CategoryScale,
  Chart,
  type ChartConfiguration,
  type ChartDataset,
  Legend,
  LinearScale,
  LineController,
  LineElement,
  PieController,
  PointElement,
  type ScaleOptionsByType,
  Title,
  Tooltip,
} from 'chart.js';
import type { ChartFigures, ChartSeries } from './chart-figures';

// The rest of the library stays out of the app.
Chart.register(
  ...[ArcElement, BarElement, LineElement, PointElement],
  ...[BarController, LineController, PieController],
  ...[CategoryScale, LinearScale],
  ...[Legend, Title, Tooltip],
);

type Part = 'bar' | 'line' | 'pie';
type Scale = Partial<Pick<ScaleOptionsByType<'linear'>, 'position'>>;

/** Draws the figures in the colours and type of the theme; gives the way to remove them. */
export function drawChart(canvas: HTMLCanvasElement, figures: ChartFigures): () => void {
  // The canvas must already be in the page, since the computed style of a detached element yields
  // no theme values.
  const theme = themeAt(canvas);
  // These defaults belong to the library and not to one chart, so they are set anew before each
  // chart is made.
  Chart.defaults.color = theme.ink;
  Object.assign(Chart.defaults.font, { family: theme.font, size: 13 });
  const chart = new Chart(canvas, configuration(figures, theme));
  // The caller must run this before it draws on the same canvas again, because Chart.js refuses a
  // canvas that is still in use.
  return () => chart.destroy();
}

interface Theme {
  series: string[];
  ink: string;
  line: string;
  surface: string;
  font: string;
}

function themeAt(element: Element): Theme {
  const style = getComputedStyle(element);
  // The value of a custom property can keep the blanks around it, hence the trim.
  const token = (name: string) => style.getPropertyValue(name).trim();
  return {
    series: [1, 2, 3, 4, 5, 6, 7, 8].map((place) => token(`--chart-${place}`)),
    ink: token('--ink'),
    line: token('--line'),
    surface: token('--surface'),
    font: style.fontFamily,
  };
}

function configuration(figures: ChartFigures, theme: Theme): ChartConfiguration<Part> {
  const { type, title, labels, series } = figures;
  // Lying bars are of type 'bar' too; what turns them is `indexAxis` below.
  const isPie = type === 'pie';
  return {
    type: isPie ? 'pie' : 'bar',
    data: {
      labels: [...labels],
      datasets: series.map((one, place) =>
        isPie ? slices(one, theme) : barsOrLine(one, theme.series[place % theme.series.length]),
      ),
    },
    options: {
      animation: false,
      maintainAspectRatio: false,
      locale: 'en-US',
      layout: { padding: 8 },
      indexAxis: type === 'bars' ? 'y' : 'x',
      scales: isPie ? {} : axes(figures, theme),
      plugins: {
        title: { display: Boolean(title), text: title, font: { size: 15, weight: 600 } },
        legend: {
          display: isPie || series.length > 1,
          position: 'bottom',
          // A tap would hide a series and leave no trace of it.
          onClick: () => undefined,
          labels: { boxWidth: 14 },
        },
      },
    },
  };
}

function slices({ name, values }: ChartSeries, { series, surface }: Theme): ChartDataset<Part> {
  // One colour for each slice, starting over after the eighth: the ninth has place 8, and 8 % 8 is
  // 0, the first colour. Other charts take one colour for each series instead.
  const backgroundColor = values.map((_, place) => series[place % series.length]);
  return { label: name, data: [...values], backgroundColor, borderColor: surface };
}

/**
 * The axis id 'right' has to match the key of the scale that `axes` adds; without it the series
 * uses the default value axis.
 */
function barsOrLine({ name, values, line, right }: ChartSeries, color: string): ChartDataset<Part> {
  return {
    type: line ? 'line' : 'bar',
    label: name,
    data: [...values],
    backgroundColor: color,
    borderColor: color,
    yAxisID: right ? 'right' : undefined,
    // A line lies above the bars.
    order: line ? 0 : 1,
  };
}

function axes({ type, series, axisTitles = {} }: ChartFigures, theme: Theme) {
  // Builds an axis that measures values. It starts at zero so that the lengths of bars can be
  // compared, and shows its title only when there is a text.
  const values = (text: string | undefined, more: Scale = {}) => ({
    beginAtZero: true,
    ...more,
    title: { display: Boolean(text), text },
    ticks: { maxTicksLimit: 6 },
    grid: { color: theme.line },
  });
  const labels = {
    title: { display: Boolean(axisTitles.labels), text: axisTitles.labels },
    // Bars that lie have room for each of their labels.
    ticks: { autoSkip: type !== 'bars', maxRotation: 0 },
    grid: { display: false },
  };
  // With lying bars the values run along x and the labels along y, so the title called `left` ends
  // up on the horizontal axis.
  if (type === 'bars') return { x: values(axisTitles.left), y: labels };
  const left = values(axisTitles.left);
  // The second axis exists only when at least one series asks for it.
  if (!series.some(({ right }) => right)) return { x: labels, y: left };
  const right = values(axisTitles.right, { position: 'right' });
  // The right axis draws no grid, as its lines would run between those of the left one.
  return { x: labels, y: left, right: { ...right, grid: { display: false } } };
}

import type { Browser } from '@playwright/test';

/** A file named `*.bench.ts` exports one of these as its default. */
export type Bench = (browser: Browser) => Promise<Measure>;

export interface Measure {
  name: string;
  value: number;
  /** "×" for a ratio of two things measured side by side. */
  unit: '×' | 'kB';
  atMost: number;
}

/**
 * How many times longer the work takes than the one that it is measured against. The two take turns,
 * so that a busy moment of the machine meets both.
 */
export async function timesSlower(
  work: () => Promise<number>,
  yardstick: () => Promise<number>,
  turns: number,
): Promise<number> {
  const times: number[] = [];
  const yardstickTimes: number[] = [];
  for (let turn = 0; turn < turns; turn++) {
    yardstickTimes.push(await yardstick());
    times.push(await work());
  }
  return median(times) / median(yardstickTimes);
}

function median(values: number[]): number {
  const sorted = [...values].sort((a, b) => a - b);
  const middle = sorted.length >> 1;
  return sorted.length % 2 ? sorted[middle] : (sorted[middle - 1] + sorted[middle]) / 2;
}

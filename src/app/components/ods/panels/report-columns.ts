/*
 * Builds the columns of a report table from a heading and a function that reads the value out of a
 * row. The figure and percent columns share the formatters below, which other code can also call
 * directly.
 */
import { formatNumber } from '@angular/common';

/** A column of a panel's table. */
export interface ReportColumn<Row> {
  heading: string;
  isFigure: boolean;
  cell: (row: Row) => string;
}

type Figure = number | null | undefined;

export function text<Row>(
  heading: string,
  value: (row: Row) => string | null | undefined,
): ReportColumn<Row> {
  return { heading, isFigure: false, cell: (row) => value(row) ?? '' };
}

export function figure<Row>(
  heading: string,
  decimals: number,
  value: (row: Row) => Figure,
): ReportColumn<Row> {
  return { heading, isFigure: true, cell: (row) => figureText(value(row), decimals) };
}

export function percent<Row>(
  heading: string,
  decimals: number,
  value: (row: Row) => Figure,
): ReportColumn<Row> {
  return { heading, isFigure: true, cell: (row) => percentText(value(row), decimals) };
}

/** Nothing for what is missing or cannot be reckoned. */
export function figureText(value: Figure, decimals: number): string {
  // Covers null, undefined, NaN and both infinities, so callers may pass on a failed division.
  if (!Number.isFinite(value)) return '';
  return formatNumber(value!, 'en-US', `1.${decimals}-${decimals}`);
}

/**
 * Expects 11.11 for "11.11%"; fractions must be multiplied by 100 first. An empty figure gets no
 * percent sign.
 */
export function percentText(value: Figure, decimals: number): string {
  const text = figureText(value, decimals);
  return text && `${text}%`;
}

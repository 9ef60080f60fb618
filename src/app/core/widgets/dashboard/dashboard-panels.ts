import { InjectionToken, type Type } from '@angular/core';
import type {
  DashboardFormat,
  DashboardOptionValue,
  DashboardPanelDefinition,
  DashboardPanelEntry,
  DashboardSection,
} from '../../../../common/dashboard/dashboard-format.service';

/** What a panel's view gets as its input `panel`. */
export interface DashboardPanel {
  title: string;
  /** Option values by name. */
  options: Readonly<Record<string, DashboardOptionValue>>;
  panel: DashboardPanelDefinition;
}

/**
 * The views that a dashboard may show, by their path. A feature provides its own; the service only
 * chooses among them.
 */
export const DASHBOARD_PANELS = new InjectionToken<Record<string, () => Promise<Type<unknown>>>>(
  'dashboard panels',
  { factory: () => ({}) },
);

const COLUMNS: Readonly<Record<string, number>> = {
  THREE_COLUMN: 3,
  TWO_COLUMN: 2,
  TWO_ONE: 2,
  ONE_TWO: 2,
};

/** Every panel in the order in which it is shown: section by section, column by column. */
export function panelsInOrder(format: DashboardFormat, urlPrefix = ''): DashboardPanel[] {
  return format.sections.flatMap(panelsOfSection).map(({ title, panel, ...options }) => ({
    title,
    panel: { ...panel, url: urlPrefix + panel.url },
    options: optionMap(options),
  }));
}

function panelsOfSection({ type, panels, columns }: DashboardSection): DashboardPanelEntry[] {
  if (type === 'ROW') return panels ?? [];
  return (columns ?? []).slice(0, COLUMNS[type] ?? 0).flatMap((column) => column.panels ?? []);
}

function optionMap({
  defaultOptions,
  options,
}: Pick<DashboardPanelEntry, 'defaultOptions' | 'options'>): Record<string, DashboardOptionValue> {
  const saved = new Map(
    (options ?? []).map(({ dashboardPanelOptionId, value }) => [dashboardPanelOptionId, value]),
  );
  // Of two definitions with the same name the one with the larger id counts.
  const definitions = [...(defaultOptions ?? [])].sort((a, b) => Number(a.id) - Number(b.id));
  return Object.fromEntries(
    definitions.map(({ id, optionName, defaultValue }) => {
      const value = saved.has(id) ? saved.get(id)! : defaultValue;
      return [optionName, value === 'true' ? true : value === 'false' ? false : value];
    }),
  );
}

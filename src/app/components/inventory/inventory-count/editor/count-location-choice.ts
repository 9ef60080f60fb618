import type { StockTakes } from '../../../../domain/inventory/stock-takes.service';
import { inOrderOf } from '../../../../core/format/in-order-of';

/** An entry of the location choice, with how many of the count's lines lie there and how many are counted. */
export interface LocationWithStatus {
  id: string | typeof ALL_LOCATIONS;
  locationName: string;
  totalItems: number;
  countedItems: number;
}

/** Stands for every line of the count. */
export const ALL_LOCATIONS: StockTakes['allLocationsId'] = -1;
/** Stands for every counted product, with its quantities summed. */
export const OVERALL_TOTALS = '0';

/** The choice in its order: all locations, the locations by name, and the overall totals. */
export function locationChoice(locations: readonly LocationWithStatus[]): LocationWithStatus[] {
  const stored = locations.filter(({ id }) => id !== OVERALL_TOTALS);
  const sum = (figure: 'totalItems' | 'countedItems') =>
    stored.reduce((total, location) => total + location[figure], 0);
  return [
    {
      id: ALL_LOCATIONS,
      locationName: 'All Locations',
      totalItems: sum('totalItems'),
      countedItems: sum('countedItems'),
    },
    ...stored.sort(inOrderOf(({ locationName }) => locationName)),
    ...locations.filter(({ id }) => id === OVERALL_TOTALS),
  ];
}

/** Such as "Cellar [3/12]". */
export function labelOf({
  id,
  locationName,
  countedItems,
  totalItems,
}: LocationWithStatus): string {
  return id === OVERALL_TOTALS ? locationName : `${locationName} [${countedItems}/${totalItems}]`;
}

/** Counted to the last line. */
export function isComplete({ totalItems, countedItems }: LocationWithStatus): boolean {
  return totalItems > 0 && countedItems === totalItems;
}

/** A real location, to which products can be added. */
export function isStored(
  location: LocationWithStatus | null,
): location is LocationWithStatus & { id: string } {
  return !!location && location.id !== ALL_LOCATIONS && location.id !== OVERALL_TOTALS;
}

/*
 * Makes a count of any length by rule, so that equal lengths give equal data and the benchmarks
 * can be repeated.
 */
import type { ReceivedCount } from '../../src/app/domain/inventory/copy-count';

/**
 * Also the divisor that spreads the lines, so each line's location is one of those listed.
 */
const LOCATIONS = 12;

/** A new count of an outlet with many products, as the server sends it. */
export function largeCount(lines: number): ReceivedCount {
  // Neighbouring lines lie in different locations: of 5,000 lines, locations 0 to 7 get 417 each
  // and 8 to 11 get 416.
  return {
    header: {
      corporateId: '1',
      companyId: '2',
      typeId: '5',
      countDate: '03/25/2024',
      isNewCount: true,
    },
    locations: Array.from({ length: LOCATIONS }, (_, i) => ({
      id: `${i}`,
      companyId: '2',
      code: `L${i}`,
      name: `Location ${i}`,
    })),
    lines: Array.from({ length: lines }, (_, i) => ({
      locationId: `${i % LOCATIONS}`,
      locationName: `Location ${i % LOCATIONS}`,
      productId: `${i}`,
      productCategory: 'Beverages',
      productCode: `00${i}`,
      productDescription: `Sparkling water number ${i}`,
      itemOrder: i,
      caseDescription: 'Case of 12',
      caseCountSize: 12,
      packDescription: 'Pack',
      packCountSize: 6,
      unitDescription: 'Bottle',
      stockUnitId: '77',
      stockUnitSize: 1,
      productCostPrice: 3.75,
      edited: false,
    })),
  };
}

/*
 * Tests how a day's hours and shifts add up to day parts, departments and sections. The helpers
 * build a day whose shift costs are read as base with insurance, and DayFigures carries it into
 * the summaries. The expected numbers follow from a default shift of three hours and the few
 * fields that a test overrides.
 */
import type { WorkedShift } from '../../../common/sales/sales-day-records';
import { DayFigures } from './day-figures';
import { dayPartSummaries, departmentSummaries, sectionSummaries } from './labour-summaries';

const shift = (
  rosterSectionId: string,
  costBase: number,
  start: number,
  more: Partial<WorkedShift> = {},
): WorkedShift => ({
  personId: '7',
  rosterSectionId,
  costBase,
  netDuration: { decimal: 3 },
  startTime: { orderableTime: start, display12: '' },
  endTime: { orderableTime: start + 3, display12: '' },
  ...more,
});
/**
 * Part 2, which the day does not name, comes before Lunch. The last two hours belong to no part
 * and must not add their 9 to any sum.
 */
const figuresOf = (shifts: WorkedShift[]) =>
  new DayFigures({
    company: { id: '1', name: 'Quay' },
    date: '2026-03-05',
    defaultRosterDataType: 'BASE_WITH_NATIONAL_INSURANCE',
    shifts,
    dayParts: [{ id: '1', description: 'Lunch' }],
    hours: [
      { hour: 17, dayPartId: '2', sales: { netSales: 5 } },
      { hour: 12, dayPartId: '1', sales: { netSales: 0.1 }, shiftCount: 2, durationWorked: 1.5 },
      { hour: 13, dayPartId: '1', sales: { netSales: 0.2 }, shiftCount: 1, transactionCount: 4 },
      { hour: 3, sales: { netSales: 9 } },
      { hour: 4, dayPartId: '0', sales: { netSales: 9 } },
    ],
  });

afterEach(() => vi.restoreAllMocks());

it('sums the hours of each day part, in the order in which they come', () => {
  const summaries = dayPartSummaries(figuresOf([]));
  // Plain addition would give 0.30000000000000004 for Lunch, which toEqual tells from 0.3.
  expect(summaries.map(({ dayPart, sales }) => [dayPart?.description, sales])).toEqual([
    [undefined, 5],
    ['Lunch', 0.3],
  ]);
  expect(summaries[1]).toMatchObject({ shiftCount: 3, duration: 1.5, transactionCount: 4 });
});

describe('the labour of departments and sections', () => {
  const section = (id: string) => ({ id, description: `Section ${id}` });
  const departments = [
    { id: 'k', description: 'Kitchen', rosterSections: [section('1'), section('2')] },
    { id: 'f', description: 'Floor', rosterSections: [section('2'), section('3')] },
  ];
  const first = shift('1', 50, 10, { costNationalInsurance: 4 });
  const sameTime = shift('2', 20, 10);
  const hidden = shift('2', 40, 9, { hiddenShift: true, endTime: null });

  it('counts what hidden shifts cost, but not the shifts', () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    const figures = figuresOf([first, sameTime, hidden, shift('9', 99, 1)]);
    const [kitchen, floor] = departmentSummaries(figures, departments);
    // The cost is 54 + 20 + 40, the duration 3 × 3 hours. The hidden shift starts first, at 9, but
    // without an end it cannot be the latest; of the two that end at 13, the one listed first
    // stays.
    expect(kitchen.summary).toEqual({
      shiftCount: 2,
      cost: 114,
      duration: 9,
      earliestShift: hidden,
      latestShift: first,
    });
    expect(kitchen.rosterSections.map(({ summary }) => summary?.cost)).toEqual([54, 60]);
    expect(kitchen.rosterSections[1].summary?.shiftCount).toBe(1);
    // Section 2 is on this floor too, but its shifts count for the kitchen, which is listed first.
    expect([floor, ...floor.rosterSections].map(({ summary }) => summary)).toEqual(
      Array(3).fill(undefined),
    );
    expect(console.warn).toHaveBeenCalledOnce();
  });

  it('can be told by section alone, unknown ones too', () => {
    const summaries = sectionSummaries(figuresOf([sameTime, first, hidden, shift('9', 99, 1)]), [
      section('1'),
      section('2'),
    ]);
    // The order is that of the shifts, not of the sections passed in, and section 9 keeps its cost
    // without a description.
    expect(summaries.map(({ description, cost }) => [description, cost])).toEqual([
      ['Section 2', 60],
      ['Section 1', 54],
      [undefined, 99],
    ]);
  });
});

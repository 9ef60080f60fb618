/*
 * Runs each reading through limitDecision twice, once with the limits as a stored row and once as
 * the service's record, and expects the same decision both times. A second test covers bands whose
 * action is missing or refused by the caller's predicate.
 */
import type { TempLimit } from './haccp-tables';
import { limitDecision, type TemperatureLimit } from './limit-decision';

type Values = [low: number | string | null, mid: number | null, high: number | null];

/**
 * The ids are text here and numbers in the other builder, while one expected result serves both,
 * so the table also covers the conversion of ids to text.
 */
const row = ([low_limit, mid_limit, high_limit]: Values) =>
  ({
    id: '7',
    low_limit,
    mid_limit,
    high_limit,
    low_corrective_action: '1',
    mid_corrective_action: '2',
    high_corrective_action: '3',
    compliance_action: '4',
  }) as TempLimit;

const sent = ([lowLimit, midLimit, highLimit]: Values): TemperatureLimit => ({
  lowLimit,
  midLimit,
  highLimit,
  lowCorrectiveAction: 1,
  midCorrectiveAction: 2,
  highCorrectiveAction: 3,
  complianceAction: 4,
});

describe('a reading and its limit', () => {
  // Bands are tried low, high, mid: 38 has reached both 37.5 and 38 and must come out as high. In
  // the last row an empty low limit must not be read as 0, or -20 would be low.
  it.each<[number, Values, ReturnType<typeof limitDecision>]>([
    [34.9, [35, 37.5, 38], { band: 'low', limit: 35, actionId: '1' }],
    [35, [35, 37.5, 38], { band: 'low', limit: 35, actionId: '1' }],
    [37.4, [35, 37.5, 38], { band: null, limit: null, actionId: '4' }],
    [37.5, [35, 37.5, 38], { band: 'mid', limit: 37.5, actionId: '2' }],
    [38, [35, 37.5, 38], { band: 'high', limit: 38, actionId: '3' }],
    // 0 is a reading and a limit.
    [0, [5, null, null], { band: 'low', limit: 5, actionId: '1' }],
    [0, [null, null, -15], { band: 'high', limit: -15, actionId: '3' }],
    [-1, [0, null, 5], { band: 'low', limit: 0, actionId: '1' }],
    [1, [null, 0, 5], { band: 'mid', limit: 0, actionId: '2' }],
    // Limits in the wrong order, and none
    [4, [5, null, 3], { band: 'low', limit: 5, actionId: '1' }],
    [-20, ['', null, null], { band: null, limit: null, actionId: '4' }],
  ])('%d against low, mid and high %j', (reading, values, expected) => {
    expect(limitDecision(reading, row(values))).toEqual(expected);
    expect(limitDecision(reading, sent(values))).toEqual(expected);
  });

  it('keeps a band without its action, or passes over it where asked to', () => {
    const limit = sent([35, 37.5, 38]);
    const unnamed = { ...limit, highCorrectiveAction: null };
    expect(limitDecision(39, unnamed)).toEqual({ band: 'high', limit: 38, actionId: null });
    // The null action is not handed to the predicate, so even one that accepts everything lets 39
    // fall through to mid at 37.5.
    expect(limitDecision(39, unnamed, () => true).band).toBe('mid');
    expect(limitDecision(39, limit, (id) => id !== '3').band).toBe('mid');
    // The compliance action is returned without asking the predicate.
    expect(limitDecision(39, limit, () => false)).toEqual({
      band: null,
      limit: null,
      actionId: '4',
    });
  });
});

/*
 * Runs one line through the judgement with different limits and temperatures, and compares the
 * message and the record to be stored. Only a judged temperature carries the limit and the action.
 */
import type { TempLimit } from '../../domain/haccp/haccp-tables';
import { judgedTemperature } from './delivery-check';

/**
 * Limit 4 has no lower end, and its upper action 39 is not among the actions below.
 */
const limits = [
  {
    id: '3',
    low_limit: 0,
    low_corrective_action: '31',
    high_limit: 5,
    high_corrective_action: '32',
    compliance_action: '30',
  },
  { id: '4', high_limit: 5, high_corrective_action: '39', compliance_action: '33' },
] as Partial<TempLimit>[] as TempLimit[];
const actions = [
  { id: '30', description: 'Put it away' },
  { id: '31', description: 'Thaw it' },
  { id: '32', description: 'Send <it> back' },
  { id: '33', description: '' },
];
const taken = { company_ID: '2', check_Time_Date: 1000 };

// The ends themselves are outside: 4.9 complies with the range from 0 to 5, while 0 and 5 do not.
// Action 33 exists but has an empty description, so it counts as undefined.
it.each<[limitId: string | null, temperature: number, action: string | null, message: string]>([
  ['3', 4.9, '30', ''],
  ['3', 5, '32', 'Cod temperature non-compliant.\n\nSend <it> back'],
  ['3', 0, '31', 'Cod temperature non-compliant.\n\nThaw it'],
  ['3', -2, '31', 'Cod temperature non-compliant.\n\nThaw it'],
  ['4', 6, null, 'Corrective action is not defined'],
  ['4', 4, null, 'Corrective action is not defined'],
  ['7', 4, null, 'Product <b>Cod</b> does not have defined temperature limit!'],
  [null, 0, null, ''],
])('by limit %s, %d° asks for action %s: %s', (limitId, temperature, actionId, message) => {
  const line = { lineItemDescription: 'Cod', deliveryTemperatureLimitId: limitId };
  const judged = judgedTemperature(line, temperature, { limits, actions }, taken);
  expect(judged.message?.text ?? judged.message?.markup ?? '').toContain(message);
  // Every text contains the empty one, so this line is what proves that no message was given.
  expect(!judged.message).toBe(!message);
  expect(judged.check).toEqual(
    actionId
      ? {
          ...taken,
          tempLimit_ID: limitId,
          correctiveAction_ID: actionId,
          temperature,
          compliant: actionId === '30',
        }
      : { temperature },
  );
});

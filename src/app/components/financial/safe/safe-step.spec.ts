import type { SafeConfig } from '../../../../common/cash/safe-records';
import { type BookedAction, hasEntries, SafeEntries } from './safe-entries';
import { type SafeScreen, screenAfter } from './safe-step';

type Asked = Partial<SafeConfig>;

const lodgement = { id: '1' };
const all: Asked = {
  allFloats: [{ id: '1', name: 'Bar' }],
  showFloatBalance: true,
  lodgementsInSafe: [lodgement],
  showWaitingForBank: true,
  witnessUsers: [],
  showWitness: true,
};

/** The screens from the action to the summary. */
function way(action: BookedAction, asked: Asked): SafeScreen[] {
  const config = { allFloats: [], lodgementsInSafe: [], ...asked };
  const screens = [screenAfter('action', action, config)];
  const done = { ConfirmTillFloat: 'floats', ConfirmLodgement: 'lodgements' } as const;
  while (screens.at(-1)! in done) {
    screens.push(screenAfter(done[screens.at(-1) as keyof typeof done], action, config));
  }
  return screens.map((name) => name.replace('Confirm', '') as SafeScreen);
}

it.each<[BookedAction, Asked, string]>([
  ['SAFE_COUNT', all, 'TillFloat Lodgement Witness'],
  ['SAFE_PAYOUT', all, 'TillFloat Witness'],
  ['SAFE_PAYOUT', { ...all, allFloats: [] }, 'Lodgement Witness'],
  ['SAFE_COUNT', { ...all, showFloatBalance: false, showWitness: false }, 'Lodgement Summary'],
  ['SAFE_COUNT', { ...all, showWaitingForBank: null, witnessUsers: null }, 'TillFloat Summary'],
  ['SAFE_LODGEMENT', { ...all, allFloats: [], lodgementsInSafe: [] }, 'Witness'],
  ['SAFE_LODGEMENT', {}, 'Summary'],
])('%s is confirmed as the outlet wants it (%#)', (action, asked, expected) => {
  expect(way(action, asked).join(' ')).toBe(expected);
});

it.each<[string, (entries: SafeEntries) => void]>([
  ['notes and coins', ({ SAFE_PAYOUT }) => SAFE_PAYOUT.money.set({ '10': { looseCount: '2' } })],
  ['what is as good as cash', ({ SAFE_COUNT }) => SAFE_COUNT.equivalentCounted.set(50)],
  ['a deposit without its amount', ({ SAFE_LODGEMENT }) => SAFE_LODGEMENT.bagNumber.set('B1')],
])('is not left without a question once there is %s', (_, enter) => {
  const entries = new SafeEntries();
  expect(hasEntries(entries)).toBe(false);
  enter(entries);
  expect(hasEntries(entries)).toBe(true);
});

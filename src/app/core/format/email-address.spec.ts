import { isEmailAddress } from './email-address';

it.each([
  ['Ines.Duarte+rota@Staff.Harbour.TEST', true],
  ['ines@harbour', false],
  ['ines@harbour.t', false],
  ['ines@harbour.t3st', false],
  ['ines duarte@harbour.test', false],
  ['ines@@harbour.test', false],
  ['', false],
  [undefined, false],
])('"%s" as an address: %s', (text, isAddress) => {
  expect(isEmailAddress(text)).toBe(isAddress);
});

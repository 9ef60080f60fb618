import { outsideAddress } from './outside-address';

it.each([
  ['https://help.test/a?b=1', true],
  ['mailto:help@kitchen.test', true],
  ['tel:+44 20 7946 0000', true],
  [' JavaScript:alert(1)', false],
  ['java\nscript:alert(1)', false],
  ['file:///etc/hosts', false],
  ['intent://scan/#Intent;end', false],
  ['help.test', false],
])('hands %j to another program: %s', (address, handed) => {
  expect(outsideAddress(address) !== null).toBe(handed);
});

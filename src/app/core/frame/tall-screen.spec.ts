import { isTallIphone } from './tall-screen';

it.each([
  ['iPhone10,3', true],
  ['iPhone10,4', true],
  ['iPhone10,6', true],
  ['iPhone12,1', true],
  ['iPhone15,2', true],
  ['iPhone10,2', false],
  ['iPhone9,1', false],
  ['iPhone', false],
  ['iPad8,1', false],
  ['Pixel 12', false],
  [false, false],
] as const)('the model %s is a tall iPhone: %s', (model, tall) => {
  expect(isTallIphone(model)).toBe(tall);
});

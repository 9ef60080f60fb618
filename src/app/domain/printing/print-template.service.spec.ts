/*
 * Fills literal templates from a nested product object or from a lookup function and compares the
 * finished text.
 */
import { expect, it } from 'vitest';
import { PrintTemplateService } from './print-template.service';

const product = {
  name: 'Soup',
  quantity: 0,
  fresh: true,
  note: null,
  allergens: { first: 'celery' },
};

// Zero and false are printed while null leaves nothing. Names with a digit or a blank do not match
// the pattern and stay as typed.
it.each([
  ['^FD{name} ({allergens.first})^FS', '^FDSoup (celery)^FS'],
  ['{quantity} {fresh} "{note}"', '0 true ""'],
  ['{{name}} {name2} {na me}', '{Soup} {name2} {na me}'],
  ['{serialNumber} {}', '{serialNumber: undefined} {: undefined}'],
])('fills %j', (template, text) => {
  expect(new PrintTemplateService().substitutePlaceholders(template, product)).toBe(text);
});

it('shows what it could not look up, and never fails', () => {
  const fill = new PrintTemplateService().substitutePlaceholders;
  expect(fill('{supplier.name}', product)).toMatch(/^\{supplier\.name:\S.*\}$/);
  expect(fill('{note.name}', product)).toMatch(/^\{note\.name:\S.*\}$/);
});

it('asks a function for each value', () => {
  const fill = new PrintTemplateService().substitutePlaceholders;
  // The '{b}' that comes out is not filled again, because the template is replaced in a single
  // pass.
  const values = (name: string) => ({ a: '{b}', n: 5 })[name];
  expect(fill('{a}{n}{missing}', values)).toBe('{b}5');
});

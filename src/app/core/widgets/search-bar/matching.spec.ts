import { matching } from './matching';

const nora = { id: '1', name: 'Nora Keane', pin: '4711', age: 30, avatarURL: '/ava.jpg' };
const luis = {
  id: '2',
  name: 'Luis',
  note: null,
  serverNumber: '4711',
  outlets: [{ name: 'Café Nord' }],
};

it.each([
  ['', [nora, luis]],
  ['NOR', [nora, luis]],
  ['a k', [nora]],
  ['café ', [luis]],
  ['cafe nord', [luis]],
  ['30', [nora]],
  ['4711', []],
  ['null', []],
  ['ava', []],
])('a search for "%s" finds what holds it', (text, found) => {
  expect(matching([nora, luis], text)).toEqual(found);
});

it.each([
  ['zoe', 'Zoë'],
  ['Zoë', 'Zoe\u0308'],
  ["zoe o'neill ", ' Zoe  O’Neill'],
  ['o’neill', "O'Neill"],
  ['lukasz', 'Łukasz'],
  ['ipek', 'İPEK'],
  ['strasse', 'STRAßE'],
  ['boeuf', 'Bœuf'],
  ['filet', 'ﬁlet'],
  ['jean paul', 'Jean\u00a0Paul'],
  ['김치', '김치'.normalize('NFD')],
])('"%s" finds "%s"', (text, name) => {
  expect(matching([{ name }], text)).toHaveLength(1);
});

it.each([
  ['!nora', [luis]],
  ['! CAFÉ ', [nora]],
  ['!4711', [nora, luis]],
  ['!', []],
  ['nor!', []],
])('a list that excludes finds for "%s" what does not hold it', (text, found) => {
  expect(matching([nora, luis], text, { excludes: true })).toEqual(found);
  if (text.startsWith('!')) expect(matching([nora, luis], text)).toEqual([]);
});

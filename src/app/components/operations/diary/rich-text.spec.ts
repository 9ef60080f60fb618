import { MIXED, RichText } from './rich-text';

it.each([
  ['a picture', '<p>Leak <img src="https://harbour.test/leak.png" alt="Leak"> below</p>'],
  ['a table', '<table><tbody><tr><td>Friday</td><td>214</td></tr></tbody></table>'],
  ['a link', '<p><a href="mailto:maren@harbour.test">Ask Maren</a></p>'],
])('keeps %s that an entry was stored with', (_, html) => {
  const text = new RichText(document.createElement('div'), html, () => undefined);
  const before = new DOMParser().parseFromString(html, 'text/html').body;
  const after = new DOMParser().parseFromString(text.html(), 'text/html').body;
  const kept = (body: HTMLElement) =>
    [...body.querySelectorAll('img, td, a')].map((element) => [
      element.tagName,
      element.getAttribute('src') ?? element.getAttribute('href'),
      element.textContent,
    ]);
  expect(kept(after)).toEqual(kept(before));
  text.destroy();
});

it.each([
  '<ul><li><p>Order more</p></li></ul>',
  '<h2>Friday</h2>',
  '<table><tbody><tr><td><p>214</p></td></tr></tbody></table>',
])('is not changed by a tap into %s at its end', (html) => {
  const text = new RichText(document.createElement('div'), `<p>Busy</p>${html}`, () => undefined);
  const opened = text.html();
  text['editor'].commands.setTextSelection(1);
  expect(text.html()).toBe(opened);
  text.destroy();
});

it('tells what all of the selection has, and when its parts differ', () => {
  const text = new RichText(
    document.createElement('div'),
    '<p><span style="color: rgb(179, 38, 30)">Oil</span><span style="color: #b3261e"> on</span></p>' +
      '<p style="text-align: right"><span style="font-size: 18px">the stairs</span></p>',
    () => undefined,
  );
  const styles = () => [text.style('color'), text.style('fontSize'), text.alignment()];
  const select = (from: number, to: number) =>
    text['editor'].commands.setTextSelection({ from, to });
  select(1, 7);
  expect(styles()).toEqual(['#b3261e', '', 'left']);
  select(9, 12);
  expect(styles()).toEqual(['', '18px', 'right']);
  select(1, 12);
  expect(styles()).toEqual([MIXED, MIXED, MIXED]);
  text.destroy();
});

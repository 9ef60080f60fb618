import { RichText } from './rich-text';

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

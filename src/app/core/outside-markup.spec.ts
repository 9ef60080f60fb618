import { webAddress, withPlainLinks } from './outside-markup';

describe('markup from outside', () => {
  it.each([
    ['https://harbour.test/a', 'https://harbour.test/a'],
    ['HTTP://harbour.test', 'HTTP://harbour.test'],
    ['www.harbour.test/menu?x=http://y', 'http://www.harbour.test/menu?x=http://y'],
    ['harbour.test:8080/menu', 'http://harbour.test:8080/menu'],
    ['javascript:alert(1)', null],
    ['unsafe:javascript:alert("http://x")', null],
    ['mailto:maren@harbour.test', null],
    ['tel:5551234', null],
    [' ', null],
    [null, null],
  ])('opens for the link %s: %s', (href, address) => {
    expect(webAddress(href)).toBe(address);
  });

  it('reduces links to their text and the address that they open', () => {
    const html =
      '<b>See</b> <a href="harbour.test"><img src="x">our <i>menu</i></a> <a href="tel:1">us</a>';
    expect(withPlainLinks(html)).toBe(
      '<b>See</b> <a href="http://harbour.test">our menu</a> <a>us</a>',
    );
  });
});

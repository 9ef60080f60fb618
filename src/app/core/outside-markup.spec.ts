import { TestBed } from '@angular/core/testing';
import { SystemBrowser } from '../../platform/ports';
import { linkAddress, OutsideMarkup, withPlainLinks } from './outside-markup';

describe('markup from outside', () => {
  it.each([
    ['https://harbour.test/a', 'https://harbour.test/a'],
    ['HTTP://harbour.test', 'HTTP://harbour.test'],
    ['www.harbour.test/menu?x=http://y', 'http://www.harbour.test/menu?x=http://y'],
    ['harbour.test:8080/menu', 'http://harbour.test:8080/menu'],
    ['MailTo:maren@harbour.test?subject=Menu', 'MailTo:maren@harbour.test?subject=Menu'],
    ['javascript:alert(1)', null],
    ['unsafe:javascript:alert("http://x")', null],
    ['tel:5551234', null],
    [' ', null],
    [null, null],
  ])('opens for the link %s: %s', (href, address) => {
    expect(linkAddress(href)).toBe(address);
  });

  it('reduces links to their text and the address that they open', () => {
    const html =
      '<b>See</b> <a href="harbour.test"><img src="x">our <i>menu</i></a> <a href="tel:1">us</a>';
    expect(withPlainLinks(html)).toBe(
      '<b>See</b> <a href="http://harbour.test">our menu</a> <a>us</a>',
    );
  });

  describe('on screen', () => {
    const open = vi.fn();
    let page: HTMLElement;
    let show: (html: string) => Promise<void>;

    beforeEach(() => {
      open.mockClear();
      TestBed.configureTestingModule({
        providers: [{ provide: SystemBrowser, useValue: { open } }],
      });
      const fixture = TestBed.createComponent(OutsideMarkup);
      page = fixture.nativeElement as HTMLElement;
      show = async (html) => {
        fixture.componentRef.setInput('html', html);
        await fixture.whenStable();
      };
    });

    it('has colour, size and alignment of its own, and nothing that could reach beyond it', async () => {
      await show(
        '<p class="ion-page" style="color: red; position: fixed; inset: 0; text-align: right">' +
          '<span style="font-size: 20px; background: url(https://spy.test)">Late</span>' +
          '<b class="0" onclick="steal()">!</b></p><style>* { color: red }</style><script>1</script>',
      );
      const [text, size, mark] = page.querySelectorAll<HTMLElement>('*');
      expect(page.querySelectorAll('*')).toHaveLength(3);
      expect([text, size, mark].map(({ style }) => style.cssText)).toEqual([
        'color: red; text-align: right;',
        'font-size: 20px;',
        '',
      ]);
      expect(page.innerHTML).not.toMatch(/class|onclick|url/);

      await show('<p style="color: blue">Late!</p>');
      expect(page.querySelector('p')?.style.cssText).toBe('color: blue;');
    });

    it('opens links outside the app alone, also those of a picture', async () => {
      await show(
        '<a href="mailto:maren@harbour.test"><i>Maren</i></a><a href="javascript:alert(1)">x</a>' +
          '<map><area href="https://harbour.test"></map>',
      );
      for (const link of page.querySelectorAll<HTMLElement>('i, a:not(:has(i)), area')) {
        const tap = new MouseEvent('click', { bubbles: true, cancelable: true });
        link.dispatchEvent(tap);
        expect(tap.defaultPrevented).toBe(true);
      }
      expect(open.mock.calls).toEqual([['mailto:maren@harbour.test'], ['https://harbour.test']]);
    });
  });
});

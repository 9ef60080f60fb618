import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { screenReady } from '../../../testing/screen-ready';
import { SlideBox } from './slide-box';

const WIDTH = 390;

@Component({
  imports: [SlideBox],
  template: `
    <slide-box [(shown)]="step" [mayGoOn]="mayGoOn()">
      <section><button>one</button></section>
      <section>two</section>
      @if (hasThird()) {
        <section>three</section>
      }
    </slide-box>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Wizard {
  readonly step = signal(0);
  readonly mayGoOn = signal(true);
  readonly hasThird = signal(false);
}

describe('a box of slides', () => {
  /** The page has no layout: it scrolls as the test says. */
  async function open() {
    let turn = (): void => undefined;
    vi.stubGlobal(
      'ResizeObserver',
      class {
        observe = () => undefined;
        disconnect = () => undefined;
        constructor(turned: () => void) {
          turn = turned;
        }
      },
    );
    const fixture = TestBed.createComponent(Wizard);
    const page = fixture.nativeElement as HTMLElement;
    document.body.append(page);
    const box = page.querySelector('slide-box')!;
    const moves: ScrollToOptions[] = [];
    Object.defineProperty(box, 'clientWidth', { value: WIDTH, configurable: true });
    box.scrollTo = (to?: ScrollToOptions | number) => void moves.push(to as ScrollToOptions);
    const ready = () => screenReady(fixture);
    await ready();
    return {
      wizard: fixture.componentInstance,
      page,
      box,
      moves,
      ready,
      turn: () => turn(),
      scrollTo: async (...positions: number[]) => {
        for (const position of positions) {
          box.scrollLeft = position * WIDTH;
          box.dispatchEvent(new Event('scroll'));
        }
        await ready();
      },
      /** Which slides take the focus, and which can be swiped to. */
      slides: () =>
        [...box.children].map((slide) => [
          !slide.hasAttribute('inert'),
          !slide.classList.contains('out-of-reach'),
        ]),
    };
  }

  it('follows a swipe to its end, and lets no hidden slide take the focus', async () => {
    const { wizard, page, scrollTo, slides, moves } = await open();
    expect(slides()).toEqual([
      [true, true],
      [false, true],
    ]);
    page.querySelector('button')!.focus();
    await scrollTo(0.3, 0.6);
    expect(wizard.step()).toBe(0);
    await scrollTo(1);
    expect([wizard.step(), moves]).toEqual([1, []]);
    expect(slides()).toEqual([
      [false, true],
      [true, true],
    ]);
    expect(document.activeElement?.textContent).toBe('two');
  });

  it('moves to a slide, also one that comes later, and passes others by', async () => {
    const { wizard, ready, scrollTo, moves, turn } = await open();
    wizard.step.set(2);
    wizard.hasThird.set(true);
    await ready();
    expect(moves.at(-1)).toMatchObject({ left: 2 * WIDTH });
    await scrollTo(0.5, 1, 1.5);
    expect(wizard.step()).toBe(2);
    await scrollTo(2);
    // The tablet is turned, and its slides are somewhere else.
    await scrollTo(1.4);
    turn();
    expect(moves.at(-1)).toEqual({ left: 2 * WIDTH, behavior: 'instant' });
  });

  it('gives the box to a finger that takes it on its way', async () => {
    const { wizard, ready, scrollTo, box } = await open();
    wizard.step.set(1);
    await ready();
    box.dispatchEvent(new Event('touchstart'));
    await scrollTo(0);
    expect(wizard.step()).toBe(0);
  });

  it('can be swiped back alone while a step lacks something', async () => {
    const { wizard, ready, slides } = await open();
    wizard.hasThird.set(true);
    wizard.step.set(1);
    wizard.mayGoOn.set(false);
    await ready();
    expect(slides()).toEqual([
      [false, true],
      [true, true],
      [false, false],
    ]);
    wizard.mayGoOn.set(true);
    await ready();
    expect(slides()[2]).toEqual([false, true]);
  });
});

/*
 * Renders the keypad alone and records what it emits, to check that one press counts once and that
 * operators come only with a calculation.
 */
import { TestBed } from '@angular/core/testing';
import { NumberKeypad } from './number-keypad';

describe('the numeric keypad', () => {
  async function open(calculation: string | null = null) {
    const fixture = TestBed.createComponent(NumberKeypad);
    fixture.componentRef.setInput('calculation', calculation);
    await fixture.whenStable();
    const pressed: string[] = [];
    fixture.componentInstance.pressed.subscribe((key) => pressed.push(key));
    const page = fixture.nativeElement as HTMLElement;
    // Looks for the aria-label first and for the text where there is none; a key that is not shown
    // gives undefined.
    const key = (name: string) =>
      [...page.querySelectorAll('button')].find(
        (button) => (button.ariaLabel ?? button.textContent?.trim()) === name,
      )!;
    return { page, pressed, key };
  }

  it('takes a touch once, and a click that comes without one', async () => {
    const { pressed, key } = await open();
    // The touch emits '7' at once; the click after it has detail 1 and is ignored. `click()` from
    // code has detail 0, as from a screen reader, and counts.
    key('7').dispatchEvent(new PointerEvent('pointerdown', { button: 0 }));
    key('7').dispatchEvent(new MouseEvent('click', { detail: 1 }));
    key('Delete').click();
    expect(pressed).toEqual(['7', 'erase']);
  });

  it('has operators only for a calculation, which it shows with the signs of its keys', async () => {
    expect((await open()).key('Plus')).toBeUndefined();
    const { page, pressed, key } = await open('6*2/3');
    key('Divided by').click();
    expect(pressed).toEqual(['/']);
    expect(page.querySelector('output')?.textContent?.trim()).toBe('6x2÷3');
  });
});

/*
 * Renders the pad, operates it by button and by keyboard, and compares what it emits with an
 * expected list. The pad keeps no digits itself: the passcode comes in as an input, and taps and
 * keys merely go out as events. Which keys count depends on the inputs, on modifier keys and on
 * the element that has the event.
 */
import { TestBed } from '@angular/core/testing';
import { PinPad } from './pin-pad';

describe('the PIN pad', () => {
  async function open(inputs: { passcode?: string; submits?: boolean; takesText?: boolean } = {}) {
    const fixture = TestBed.createComponent(PinPad);
    const { componentRef, componentInstance: pad, nativeElement } = fixture;
    componentRef.setInput('heading', 'Enter PIN');
    componentRef.setInput('passcode', inputs.passcode ?? '');
    componentRef.setInput('submits', inputs.submits ?? false);
    componentRef.setInput('takesText', inputs.takesText ?? false);
    await fixture.whenStable();
    // One list for all four outputs, so their order can be checked as well: digits go in as their
    // value, the others by name.
    const told: string[] = [];
    pad.digit.subscribe((digit) => told.push(digit));
    for (const key of ['erase', 'back', 'enter'] as const) {
      pad[key].subscribe(() => told.push(key));
    }
    const page = nativeElement as HTMLElement;
    const buttons = [...page.querySelectorAll('button')];
    return {
      told,
      page,
      // Looks a button up by its label, or else by its text; a name that matches none is passed
      // over silently.
      tap: (name: string) =>
        buttons.find((b) => (b.ariaLabel ?? b.textContent?.trim()) === name)?.click(),
      // The pad listens on the document, so the event has to bubble up from its target.
      press: (key: string, target: Element = document.body, more = {}) =>
        target.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, ...more })),
    };
  }

  it('takes taps and keys alike, and never shows the digits', async () => {
    const { told, page, tap, press } = await open({ passcode: '12' });
    ['1', '0', 'Delete digit', 'Back', 'Continue'].forEach(tap);
    ['7', 'Backspace', 'a', 'Enter'].forEach((key) => press(key));
    // The last Enter is ignored because submits is off, and the letter a matches no branch.
    expect(told).toEqual(['1', '0', 'erase', 'back', '7', 'erase']);
    expect(page.querySelector('input')?.value).toBe('●●');
  });

  it('leaves the keys to a popup above it, and to shortcuts', async () => {
    const { told, press } = await open();
    // The tag name is enough: the pad ignores keys whose target lies within an ion-modal.
    const popup = document.body.appendChild(document.createElement('ion-modal'));
    press('1', popup);
    press('1', document.body, { ctrlKey: true });
    popup.remove();
    expect(told).toEqual([]);
  });

  it('submits where that is asked for, once something is typed', async () => {
    const empty = await open({ submits: true });
    empty.tap('Continue');
    empty.press('Enter');
    expect(empty.told).toEqual([]);

    // Both pads now hear keys on the document, but each reports to its own list.
    const typed = await open({ submits: true, passcode: '1' });
    typed.tap('Continue');
    typed.press('Enter');
    expect(typed.told).toEqual(['enter', 'enter']);
  });

  it('leaves the keys to a field that can be typed into, but for Enter', async () => {
    const { told, page, press } = await open({ submits: true, takesText: true, passcode: '1' });
    // Keys pressed in the field reach the document listener only while the page is attached to the
    // document.
    document.body.append(page);
    for (const key of ['7', 'Backspace', 'Enter']) press(key, page.querySelector('input')!);
    // Pressed outside the field, the same digit is emitted.
    press('7');
    page.remove();
    expect(told).toEqual(['enter', '7']);
  });
});

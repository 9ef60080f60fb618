/*
 * Tests the small helpers for inputs: what counts as numeric, the check of a repeated password,
 * and the two attributes that blank a zero and answer Enter. The attributes are tried on a real
 * input in a host component, because they depend on focus and key events.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { IsNumeric } from '../format/is-numeric';
import { NgEnter } from './enter-key.directive';
import { HideZero } from './hide-zero.directive';
import { pwCheck } from './password-check.directive';

// Each row is a list of inputs with one answer. Blank text is not numeric, although JavaScript's
// `Number('')` is 0.
it.each([
  [['12', '12.5', ' 12 ', '12.', '.5', '-3', '1e3', '0x1f', 7, 0], true],
  [['', '   ', '.', '-', 'abc', '12a', '5.2.', null, undefined, NaN], false],
])('tells what is numeric: %j', (inputs, expected) => {
  expect(inputs.map(IsNumeric)).toEqual(inputs.map(() => expected));
});

it('compares the second password with the first when it is typed', () => {
  const pw = new FormControl('abc');
  const again = new FormControl('ab', pwCheck);
  // The validator finds the first password through the group, which did not exist when `again` was
  // made; setting 'ab' once more runs it again.
  new FormGroup({ pw, again });
  again.setValue('ab');
  expect(again.errors).toEqual({ noMatch: true });
  again.setValue('abc');
  expect(again.errors).toBeNull();
});

@Component({
  imports: [HideZero, NgEnter],
  template: `<input hideZero [value]="quantity()" (ngEnter)="searches.push(quantity())" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Fields {
  readonly quantity = signal('0');
  readonly searches: string[] = [];
}

describe('input attributes', () => {
  async function field(quantity: string) {
    const fixture = TestBed.createComponent(Fields);
    fixture.componentInstance.quantity.set(quantity);
    await fixture.whenStable();
    const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
    // An element can take the focus only while it is in the document.
    document.body.append(fixture.nativeElement);
    return { input, screen: fixture.componentInstance };
  }

  // Only the exact text '0' is blanked, so '0.0' stays.
  it.each([
    ['0', '', '0'],
    ['0.0', '0.0', '0.0'],
    ['5', '5', '5'],
  ])('shows %s as "%s" while it has the focus', async (quantity, focused, left) => {
    const { input } = await field(quantity);
    input.focus();
    expect(input.value).toBe(focused);
    input.blur();
    expect(input.value).toBe(left);
  });

  it('leaves a field empty that was emptied by hand', async () => {
    const { input } = await field('0');
    input.focus();
    // Plays typing that ends with an empty field: the event clears `hidden`, so leaving does not
    // bring the '0' back.
    input.dispatchEvent(new Event('input', { bubbles: true }));
    input.blur();
    expect(input.value).toBe('');
  });

  it('answers Enter alone, and in place of the key’s own effect', async () => {
    const { input, screen } = await field('5');
    const press = (key: string) => {
      // Without `cancelable`, `defaultPrevented` would stay false even for Enter.
      const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true });
      input.dispatchEvent(event);
      return event.defaultPrevented;
    };
    expect([press('a'), press('Enter')]).toEqual([false, true]);
    expect(screen.searches).toEqual(['5']);
  });
});

/*
 * Drives the form fields of this folder through Ionic's own elements: a fault message, a day, a
 * choice from a list and an amount. Each block declares a small host component whose signals feed
 * the field and whose handlers take what it hands back, so a test sees both directions. `open`
 * renders the host and returns `ready`, which has to be awaited after a change before the page is
 * read. Where a handler is a property and not a method, a test replaces it to play a host that
 * refuses or alters a value.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type Provider,
  signal,
  type Type,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonInput } from '@ionic/angular/ion-input';
import { provideIonicAngular } from '@ionic/angular/provide';
import { screenReady } from '../../../../testing/screen-ready';
import { CurrencyLoadService } from '../../format/currency-load.service';
import { AmountField } from './amount-field';
import { ChoiceField } from './choice-field';
import { DateField } from './date-field';
import { Fault } from './fault';
import { holdBackHalfTypedDays } from './half-typed-days';

async function open<T>(screen: Type<T>, providers: Provider[] = []) {
  TestBed.configureTestingModule({
    providers: [provideIonicAngular({ animated: false }), ...providers],
  });
  const fixture = TestBed.createComponent(screen);
  const page = fixture.nativeElement as HTMLElement;
  // Listeners on the document hear events only from elements that are in it, and the test of
  // half-typed days relies on such listeners.
  document.body.append(page);
  const ready = () => screenReady(fixture);
  await ready();
  return { screen: fixture.componentInstance, page, ready };
}

/** As Ionic's fields tell it; they have taken the text by then. */
async function type(field: HTMLIonInputElement, text: string): Promise<void> {
  const input = await field.getInputElement();
  input.value = text;
  // Setting `value` from code fires no event, so the field would not learn of the text without
  // this one.
  input.dispatchEvent(new Event('input', { bubbles: true }));
}

describe('a field with a fault', () => {
  @Component({
    imports: [Fault, IonInput],
    template: `<ion-input
      label="Name"
      [fault]="!name() && 'Required'"
      [value]="name()"
      (ionInput)="name.set($event.detail.value ?? '')"
    />`,
    changeDetection: ChangeDetectionStrategy.OnPush,
  })
  class Form {
    /**
     * Starts filled, so the fault expression gives false; an empty name turns it into 'Required'.
     */
    readonly name = signal('Bar');
  }

  it('is marked, and says it, until it is mended', async () => {
    const { page, ready } = await open(Form);
    const field = page.querySelector('ion-input')!;
    const input = await field.getInputElement();
    // Finds the fault as a screen reader does: by the input's invalid mark and the element that
    // describes it.
    const heard = async () => {
      // Ionic sets its own classes in the frame after a key, and then draws.
      await new Promise((drawn) => setTimeout(drawn, 100));
      await ready();
      // Without a description the selector becomes "#null", which matches nothing here, so the
      // text is undefined.
      const text = page.querySelector(`#${input.getAttribute('aria-describedby')}`);
      return [input.ariaInvalid, text?.textContent];
    };
    expect(await heard()).toEqual([null, undefined]);
    await type(field, '');
    expect(await heard()).toEqual(['true', 'Required']);
    await type(field, 'T');
    expect(await heard()).toEqual([null, undefined]);
  });
});

describe('a day', () => {
  @Component({
    imports: [DateField],
    template: `<date-field label="Date" [value]="day()" (changed)="take($event)" />`,
    changeDetection: ChangeDetectionStrategy.OnPush,
  })
  class Form {
    readonly day = signal('2026-11-30');
    readonly taken: string[] = [];
    /**
     * Writes the day back as a real screen would, and records it, so that a day handed on too
     * early would show in `taken`.
     */
    take(day: string): void {
      this.taken.push(day);
      this.day.set(day);
    }
  }

  it('is handed on once its year is typed, and is none when the field is left before', async () => {
    // These listeners sit on the document in the capture phase, so they can stop an event before
    // it reaches the field's own handlers.
    holdBackHalfTypedDays();
    const { screen, page, ready } = await open(Form);
    const field = page.querySelector('ion-input')!;
    // What a date input holds while 2026 is typed digit by digit, then with a digit too many, then
    // with a new year begun. Only 2026 has four digits that start with 19 or with 20 to 99: 0202
    // starts with 02, and 20266 has a digit where the hyphen must stand.
    for (const day of [
      '0002-12-15',
      '0020-12-15',
      '0202-12-15',
      '2026-12-15',
      '20266-12-15',
      '0026-12-15',
    ]) {
      await type(field, day);
      await ready();
    }
    expect(screen.taken).toEqual(['2026-12-15']);
    const input = await field.getInputElement();
    // Holding a day back leaves the input alone, or the next digit could not complete the year.
    expect(input.value).toBe('0026-12-15');
    // The capturing listener hears blur although it does not bubble. It empties the input and
    // sends input and change again; these pass, because an empty value no longer counts as half
    // typed.
    input.dispatchEvent(new Event('blur'));
    await ready();
    expect([screen.taken.at(-1), input.value]).toEqual(['', '']);
  });
});

describe('a choice', () => {
  @Component({
    imports: [ChoiceField],
    template: `<choice-field
      label="Duty"
      [options]="jobs()"
      text="name"
      [value]="jobId()"
      (chosen)="choose($event)"
    />`,
    changeDetection: ChangeDetectionStrategy.OnPush,
  })
  class Form {
    /**
     * Null stands for a list that has not arrived yet.
     */
    readonly jobs = signal<{ id: string; name: string }[] | null>(null);
    readonly jobId = signal<string | null>('7');
    /**
     * A property, so that the test can put in a host that refuses the choice.
     */
    choose = (id: string) => this.jobId.set(id);
  }

  async function openForm() {
    const { screen, page, ready } = await open(Form);
    const select = page.querySelector('ion-select')!;
    return {
      screen,
      ready,
      select,
      shown: async () => {
        await ready();
        return [select.value, select.selectedText, select.disabled];
      },
      // The select already holds the new id when the event goes out, so after a refusal there is
      // something to put back.
      take: async (id: string) => {
        // Ionic's own way to take an option of its list.
        select.value = id;
        select.dispatchEvent(new CustomEvent('ionChange', { detail: { value: id } }));
        await ready();
      },
    };
  }

  it('shows what holds, whatever comes first, changes or is refused', async () => {
    const { screen, shown, take } = await openForm();
    // The value is there before its list: it is kept, but has no text yet, and the field is
    // disabled.
    expect(await shown()).toEqual(['7', undefined, true]);
    // The cast lets a numeric id past the types, as data at run time may have one; the value '7'
    // must still find 'Chef'.
    screen.jobs.set([
      { id: 7 as unknown as string, name: 'Chef' },
      { id: '8', name: 'Baker' },
    ]);
    expect(await shown()).toEqual(['7', 'Chef', false]);
    await take('8');
    expect([screen.jobId(), ...(await shown())]).toEqual(['8', '8', 'Baker', false]);
    // Only the names change here, so the text must follow the options even when the value stays
    // the same.
    screen.jobs.update((jobs) => jobs!.map((job) => ({ ...job, name: `${job.name}s` })));
    expect(await shown()).toEqual(['8', 'Bakers', false]);

    // `jobId` stays '8', so the binding has no change to pass down, and the field itself must take
    // the select back from '7'.
    screen.choose = () => undefined;
    await take('7');
    expect(await shown()).toEqual(['8', 'Bakers', false]);
    // An id that no option has is kept as the value, without a text.
    screen.jobId.set('9');
    expect(await shown()).toEqual(['9', undefined, false]);
  });
});

describe('a choice among many', () => {
  @Component({
    imports: [ChoiceField],
    template: `<choice-field
      label="Duty *"
      [options]="jobs"
      text="name"
      [disabled]="isFixed()"
      [value]="jobId()"
      (chosen)="said.push($event)"
      (left)="said.push('left')"
    />`,
    changeDetection: ChangeDetectionStrategy.OnPush,
  })
  class Form {
    /**
     * The id is the position: 'All' is '0', 'Waiter' is '1' and 'Chef 0' is '2', 62 jobs in all.
     */
    readonly jobs = ['All', 'Waiter', ...Array.from({ length: 60 }, (_, n) => `Chef ${n}`)].map(
      (name, index) => ({ id: String(index), name }),
    );
    readonly isFixed = signal(true);
    readonly jobId = signal('1');
    /**
     * Chosen ids and 'left' share one list, so that their order can be checked.
     */
    readonly said: string[] = [];
  }

  it('keeps their order, marks the one that holds, and tells what is taken, then that it was left', async () => {
    const { screen, page, ready } = await open(Form);
    // Searches the whole document and not `page`, since Ionic places an overlay outside the
    // component that opens it.
    const options = () => [...document.querySelectorAll('ion-modal ion-radio')];
    const select = page.querySelector('ion-select')!;
    select.click();
    await ready();
    // A click on the disabled field opens nothing.
    expect(options()).toEqual([]);

    screen.isFixed.set(false);
    await ready();
    select.click();
    await vi.waitFor(() => expect(options().length).toBeGreaterThan(10));
    // The star of the label 'Duty *' is not part of the title.
    expect(document.querySelector('ion-modal ion-title')?.textContent).toBe('Select Duty');
    const texts = options().map((option) => option.textContent?.trim());
    // Sorted by name, 'Chef 0' would come before 'Waiter'.
    expect(texts.slice(0, 3)).toEqual(['All', 'Waiter', 'Chef 0']);
    const group = document.querySelector<HTMLIonRadioGroupElement>('ion-modal ion-radio-group')!;
    // The radios' values are read from the page, so the test does not depend on how they relate to
    // the ids.
    const [all, waiter] = options().map((option) => (option as HTMLIonRadioElement).value);
    expect(group.value).toBe(waiter);

    group.dispatchEvent(new CustomEvent('ionChange', { detail: { value: all } }));
    (options()[0] as HTMLElement).click();
    await vi.waitFor(() => expect(screen.said).toContain('left'));
    // A set, because the test leaves open how often the id is told; the next line still demands
    // that 'left' comes last.
    expect(new Set(screen.said)).toEqual(new Set(['0', 'left']));
    expect(screen.said.at(-1)).toBe('left');
  });
});

describe('an amount', () => {
  @Component({
    imports: [AmountField],
    template: `<amount-field
      label="Total"
      [allowNegative]="mayBeNegative()"
      [amount]="total()"
      (entered)="enter($event)"
    />`,
    changeDetection: ChangeDetectionStrategy.OnPush,
  })
  class Form {
    readonly mayBeNegative = signal(true);
    readonly total = signal<number | null>(12.5);
    enter = (amount: number | null) => this.total.set(amount);
  }

  async function openForm() {
    // Stands in for the real service with the currency's symbol alone.
    const euros = { provide: CurrencyLoadService, useValue: { symbol: signal('€') } };
    const { screen, page, ready } = await open(Form, [euros]);
    const field = page.querySelector('ion-input')!;
    return {
      screen,
      page,
      text: async () => {
        await ready();
        return field.value;
      },
      // Inside, `type` is still the function at the top, as a property's name is not a variable.
      // The result is the amount held, the text shown and the fault.
      type: async (text: string) => {
        await type(field, text);
        await ready();
        return [screen.total(), field.value, field.getAttribute('error-text')];
      },
      leave: () => field.dispatchEvent(new CustomEvent('ionBlur')),
      sign: () => page.querySelector('ion-button'),
    };
  }

  it.each([
    ['', null, null],
    ['12,', 12, null],
    [' 12,50 ', 12.5, null],
    ['1.006', 1.006, null],
    ['-3', -3, null],
    ['\u22123', -3, null],
    ['1,006', NaN, 'Is it 1006 or 1.006?'],
    ['1,234.50', NaN, 'Not an amount'],
    ['1e3', NaN, 'Not an amount'],
    ['12 a', NaN, 'Not an amount'],
  ])('typed as "%s" is %d', async (text, amount, fault) => {
    const { type } = await openForm();
    expect(await type(text)).toEqual([amount, text, fault]);
  });

  it('below 0 is none where it cannot be', async () => {
    const { screen, text, type, sign } = await openForm();
    screen.mayBeNegative.set(false);
    // Lets the field learn that it may not be negative before anything is typed.
    await text();
    expect(await type('-3')).toEqual([NaN, '-3', 'Must not be below 0']);
    expect(sign()).toBeNull();
  });

  it('stays as typed until another one comes, also where nothing is held for what is none', async () => {
    const { screen, type, text } = await openForm();
    expect(await text()).toBe('12.5');
    // The same amount as 12.5, so the total does not change. The sum that follows is
    // 0.30000000000000004 in floating point and must show as '0.3'.
    await type('12.50');
    screen.total.set(0.1 + 0.2);
    expect(await text()).toBe('0.3');
    // This host keeps null for NaN. The null that comes back for '7x' must not wipe the text,
    // while the null set after 5 empties the field.
    screen.enter = (amount) => screen.total.set(Number.isNaN(amount) ? null : amount);
    expect(await type('7')).toEqual([7, '7', null]);
    expect(await type('7x')).toEqual([null, '7x', 'Not an amount']);
    screen.total.set(5);
    expect(await text()).toBe('5');
    screen.total.set(null);
    expect(await text()).toBe('');
  });

  it('gets its sign by a button, also before its digits', async () => {
    const { screen, type, text, sign, leave } = await openForm();
    sign()!.click();
    // The text is awaited first, so the total is read after the page has settled.
    expect([await text(), screen.total()]).toEqual(['-12.5', -12.5]);
    sign()!.click();
    expect([await text(), screen.total()]).toEqual(['12.5', 12.5]);
    await type('');
    sign()!.click();
    // A sign without digits is no amount yet: the field shows '-', the total stays null, and
    // leaving the field clears it.
    expect([await text(), screen.total()]).toEqual(['-', null]);
    leave();
    expect(await text()).toBe('');
  });
});

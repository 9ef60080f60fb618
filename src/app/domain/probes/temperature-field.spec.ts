import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { settled } from '../../../testing/fake-server';
import { phoneWithThermometers } from '../../../testing/thermometers';
import { LocalProbesSqlService } from './local-probes-sql.service';
import { ProbePicker } from './probe-picker';
import { ProbeService } from './probe.service';
import { TemperatureField } from './temperature-field';

@Component({
  imports: [ProbePicker, TemperatureField],
  template: `
    <probe-picker (temperature)="reading.set($event)" (capture)="saved.push(reading())" />
    <temperature-field
      label="Temperature*"
      required
      autofocus
      [(temperature)]="reading"
      (entered)="saved.push(reading())"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Check {
  readonly reading = signal<number | null>(null);
  readonly saved: (number | null)[] = [];
}

describe('temperature field', () => {
  let phone: ReturnType<typeof phoneWithThermometers>;

  beforeEach(() => {
    phone = phoneWithThermometers();
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        ...phone.providers,
        { provide: LocalProbesSqlService, useValue: { getAllDevices: async () => [] } },
      ],
    });
  });

  async function open() {
    const fixture = TestBed.createComponent(Check);
    document.body.append(fixture.nativeElement);
    await fixture.whenStable();
    const page: HTMLElement = fixture.nativeElement;
    const input = await vi.waitFor(() => {
      const found = page.querySelector('input');
      expect(found).not.toBeNull();
      return found!;
    });
    const sign = page.querySelector<HTMLElement>('temperature-field ion-button')!;
    const type = async (text: string) => {
      input.focus();
      input.value = text;
      input.dispatchEvent(new Event('input', { bubbles: true }));
      await fixture.whenStable();
    };
    return { fixture, screen: fixture.componentInstance, page, input, sign, type };
  }

  it('needs no tap: it opens with the focus, and Enter closes the keyboard', async () => {
    const { screen, input } = await open();
    await vi.waitFor(() => expect(document.activeElement).toBe(input));
    const enter = async (text: string) => {
      input.value = text;
      input.dispatchEvent(new Event('input', { bubbles: true }));
      input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
      await settled();
    };
    await enter('-');
    await vi.waitFor(() => expect(document.activeElement).toBe(input));
    await enter('-18');
    expect(document.activeElement).not.toBe(input);
    expect(screen.saved).toEqual([null, -18]);
  });

  it('takes what phones and people type for a number', async () => {
    const { screen, input, type } = await open();
    for (const [typed, shown, degrees] of [
      ['-18', '-18', -18],
      ['\u22122,5', '-2.5', -2.5],
      ['3,', '3.', 3],
      ['0', '0', 0],
      ['12abc', '12', 12],
      ['-', '-', null],
      ['abc', '', null],
      ['', '', null],
    ] as const) {
      await type(typed);
      expect([typed, input.value, screen.reading()]).toEqual([typed, shown, degrees]);
    }
  });

  it('sets the sign before or after the number', async () => {
    const { fixture, screen, input, sign, type } = await open();
    sign.click();
    await fixture.whenStable();
    expect([input.value, screen.reading()]).toEqual(['-', null]);
    await type(`${input.value}18`);
    expect(screen.reading()).toBe(-18);
    sign.click();
    await fixture.whenStable();
    expect([input.value, screen.reading()]).toEqual(['18', 18]);
  });

  it('marks a required temperature once it has been left empty, until there is one', async () => {
    const { fixture, screen, page, input, type } = await open();
    const isMarked = async () => {
      await fixture.whenStable();
      return page.querySelector('[aria-label="Required"]') !== null;
    };
    await type('-');
    expect(await isMarked()).toBe(false);
    input.blur();
    expect(await isMarked()).toBe(true);
    expect(input.value).toBe('');
    screen.reading.set(0);
    expect(await isMarked()).toBe(false);
    expect(input.value).toBe('0');
  });

  it('keeps what is typed from the next reading, until it is left empty or the button is pressed', async () => {
    const { wand } = phone.thermometers;
    await TestBed.inject(ProbeService).connect({ ...wand, title: wand.name, measure_unit: 0 });
    const { fixture, screen, input, type } = await open();
    const heard = async () => {
      await Promise.resolve();
      await fixture.whenStable();
    };
    const measure = async (temperature: number) => {
      wand.temperature = temperature;
      await heard();
    };
    await measure(4);
    expect(input.value).toBe('4');

    await type('7');
    await measure(5);
    expect([input.value, screen.reading()]).toEqual(['7', 7]);
    wand.pressButton();
    await heard();
    expect([input.value, screen.saved]).toEqual(['5', [5]]);

    await type('');
    await measure(6);
    expect(input.value).toBe('');
    input.blur();
    await fixture.whenStable();
    expect(input.value).toBe('6');
  });

  it('says that a reading is the last one once its thermometer is gone', async () => {
    const { wand } = phone.thermometers;
    const connect = async () => {
      wand.comeBack();
      await TestBed.inject(ProbeService).connect({ ...wand, title: wand.name, measure_unit: 0 });
      await settled();
    };
    const { fixture, screen, page, input, type } = await open();
    const shown = async () => {
      await settled();
      await fixture.whenStable();
      return [input.value, page.querySelector('temperature-field [role=alert]') !== null];
    };
    // An earlier check's.
    await connect();
    screen.reading.set(8);
    expect(await shown()).toEqual(['8', false]);
    wand.vanish();
    expect(await shown()).toEqual(['8', false]);

    await connect();
    wand.temperature = 4;
    expect(await shown()).toEqual(['4', false]);
    wand.vanish();
    expect(await shown()).toEqual(['4', true]);
    await type('7');
    expect(await shown()).toEqual(['7', false]);

    await connect();
    await type('');
    input.blur();
    wand.temperature = 5;
    expect(await shown()).toEqual(['5', false]);
    // A phone that was asleep tells of both at once.
    wand.temperature = 6;
    await Promise.resolve();
    wand.vanish();
    expect(await shown()).toEqual(['6', true]);
    await connect();
    expect(await shown()).toEqual(['6', false]);
  });
});

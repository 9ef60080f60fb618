import { TestBed } from '@angular/core/testing';
import { SettingsStore } from '../../../platform/ports';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../testing/fake-server';
import { TemperatureMeasureUnitService } from './temperature-measure-unit.service';

const SETTING = (outlet: string) => `GET settings/${outlet}/TEMPERATURE_MEASUREMENT_UNIT`;

describe("the outlet's temperature unit", () => {
  const unreachable = () => status(503);

  it.each([
    { answer: { value: 'FAHRENHEIT' }, stored: '0', expected: '°F' },
    { answer: { value: 'CELSIUS' }, stored: '1', expected: '°C' },
    { answer: { value: 'celsius' }, stored: '0', expected: '°F' },
    { answer: { value: null }, stored: '1', expected: '°C' },
    { answer: null, stored: '1', expected: '°C' },
    { answer: unreachable, stored: '1', expected: '°F' },
    { answer: unreachable, stored: '', expected: '°C' },
    { answer: unreachable, stored: undefined, expected: '°C' },
  ])('answer $answer, remembered $stored: $expected', async ({ answer, stored, expected }) => {
    const settings: Record<string, string> = stored === undefined ? {} : { measureUnit: stored };
    const server = new FakeServer().on(SETTING('7'), answer);
    TestBed.configureTestingModule({ providers: [server.provider, ...fakePlatform({ settings })] });
    const unit = await TestBed.inject(TemperatureMeasureUnitService).getMeasureUnit('7');
    expect(unit.shortName).toBe(expected);
    expect(TestBed.inject(SettingsStore).get('measureUnit')).toBe(expected === '°F' ? '1' : '0');
  });

  it('remembers the unit of the outlet asked for last, whichever answers last', async () => {
    const slow = later<unknown>();
    const server = new FakeServer()
      .on(SETTING('7'), slow.promise)
      .on(SETTING('8'), { value: 'FAHRENHEIT' });
    TestBed.configureTestingModule({ providers: [server.provider, ...fakePlatform()] });
    const units = TestBed.inject(TemperatureMeasureUnitService);
    const first = units.getMeasureUnit('7');
    await units.getMeasureUnit('8');
    slow.resolve({ value: 'CELSIUS' });
    expect((await first).code).toBe('CELSIUS');
    expect(units.inUse().code).toBe('FAHRENHEIT');
  });

  it('puts to use at once what it last read for the outlet, then what the service says', async () => {
    const answers = { 7: 'FAHRENHEIT', 8: 'CELSIUS' };
    const server = new FakeServer()
      .on(SETTING('7'), () => ({ value: answers[7] }))
      .on(SETTING('8'), () => ({ value: answers[8] }));
    TestBed.configureTestingModule({ providers: [server.provider, ...fakePlatform()] });
    const units = TestBed.inject(TemperatureMeasureUnitService);
    await units.getMeasureUnit('7');
    await units.getMeasureUnit('8');

    const offline = later<unknown>();
    server.on(SETTING('7'), offline.promise);
    const first = units.getMeasureUnit('7');
    expect(units.inUse().code).toBe('FAHRENHEIT');
    offline.resolve(status(503));
    expect((await first).code).toBe('FAHRENHEIT');

    answers[8] = 'FAHRENHEIT';
    const second = units.getMeasureUnit('8');
    expect(units.inUse().code).toBe('CELSIUS');
    await second;
    expect(units.inUse().code).toBe('FAHRENHEIT');
  });
});

/*
 * Checks that of two overlapping connection attempts the later choice wins, even though the
 * earlier one finishes last.
 */
import { TestBed } from '@angular/core/testing';
import { phoneWithThermometers } from '../../../testing/thermometers';
import { TestDialogs } from '../../../testing/test-dialogs';
import { Dialogs } from '../../core/dialogs/dialogs';
import { LocalProbesSqlService } from './local-probes-sql.service';
import { ProbeConnection } from './probe-connection';
import { ProbeService } from './probe.service';

it('links the probe that was chosen last, also when the one before answers late', async () => {
  const { bluetooth, thermometers, providers } = phoneWithThermometers();
  TestBed.configureTestingModule({
    providers: [
      ...providers,
      { provide: Dialogs, useClass: TestDialogs },
      { provide: LocalProbesSqlService, useValue: {} },
    ],
  });
  const connection = TestBed.inject(ProbeConnection);
  const choose = ({ id, name }: { id: string; name: string }) =>
    connection.connect({ id, name, title: name, measure_unit: 0 });
  const { wand, blue2 } = thermometers;
  // Bound before the spy is set, so the delayed call still reaches the real method.
  const connect = bluetooth.connect.bind(bluetooth);
  // Delays only the first call, by 20 ms; the second goes straight through.
  vi.spyOn(bluetooth, 'connect').mockImplementationOnce(async (...probe) => {
    await new Promise((resolve) => setTimeout(resolve, 20));
    return connect(...probe);
  });
  // Both start without waiting, so the second choice is made while the first is still connecting.
  await Promise.all([choose(wand), choose(blue2)]);
  // The late link must be undone too, not merely left unselected.
  expect([wand.linked, blue2.linked]).toEqual([false, true]);
  const selected = TestBed.inject(ProbeService).getSelectedDevice();
  expect(selected?.getDeviceObject()?.id).toBe(blue2.id);
});

/*
 * Checks which rows the setup screen shows for each answer about the right to stock locations, and
 * that a tap on the printers passes the current company on.
 */
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { status } from '../../../../../testing/fake-server';
import { TestScreen } from '../../../../../testing/test-screen';
import { SetupCtrl } from './setup.ctrl';

// A failed request (503) counts like a refusal.
it.each([
  [{ success: true }, ['Inventory Locations', 'Label Printers', 'Probes']],
  [{ success: false }, ['Label Printers', 'Probes']],
  [status(503), ['Label Printers', 'Probes']],
])('the answer %o to the right to stock locations shows %j', async (answer, entries) => {
  const screen = new TestScreen();
  screen.server.on('GET security/isAllowed', answer);
  await screen.open(SetupCtrl);
  const rows = [...screen.page.querySelectorAll('ion-item')];
  expect(rows.map((row) => row.textContent.trim())).toEqual(entries);
  // Set after the screen has opened, because the company is read at the tap.
  TestBed.inject(LocalStorageService).set('currentCompanyId', '8');
  await screen.tap('Label Printers');
  expect(screen.go).toHaveBeenCalledWith('tab.labelPrintersSetup', { companyId: '8' });
});

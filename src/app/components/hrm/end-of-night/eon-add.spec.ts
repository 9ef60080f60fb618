import { status } from '../../../../testing/fake-server';
import { TestScreen } from '../../../../testing/test-screen';
import { EONAddController } from './eon-add.ctrl';

it('proposes the day to which the outlet’s night belongs, until somebody has chosen one', async () => {
  const screen = new TestScreen();
  screen.server
    .on('GET companyDates/currentBusinessDate/7', '2027-03-05')
    .on('GET companyDates/currentBusinessDate/8', '2027-03-06')
    .on('GET hrm/rosterEditor/departmentSectionMap/7', [])
    .on('GET hrm/rosterEditor/departmentSectionMap/8', []);
  await screen.open(EONAddController);
  const date = () => screen.page.querySelector('ion-input')!.value;
  expect(date()).toBe('2027-03-05');
  const [outlet] = screen.page.querySelectorAll('ion-select');
  await screen.choose(outlet.label!, '8');
  expect(date()).toBe('2027-03-06');
  screen.server.on('GET companyDates/currentBusinessDate/7', () => status(503));
  await screen.choose(outlet.label!, '7');
  expect(date()).toBe('');
  expect(screen.text).toContain('The business date could not be loaded');
  screen.server.on('GET companyDates/currentBusinessDate/7', '2027-03-05');
  await screen.type('Date', '');
  await screen.tap('Try Again');
  expect(date()).toBe('2027-03-05');
  expect(screen.text).not.toContain('could not be loaded');
  await screen.choose(outlet.label!, '8');
  await screen.type('Date', '2027-03-04');
  await screen.choose(outlet.label!, '7');
  expect(date()).toBe('2027-03-04');
});

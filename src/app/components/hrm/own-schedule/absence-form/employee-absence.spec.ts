/*
 * Fills in the absence form against a fake server, sends it, and checks that exactly one request
 * goes out and that the screen is left once.
 */
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { TestScreen } from '../../../../../testing/test-screen';
import { EmployeeAbsenceCtrl } from './employee-absence.ctrl';

it('somebody asks for an absence, with its type in the form in which it came', async () => {
  // The id is a number here though the choice below is made by the text '9'; the request must
  // carry the number again.
  const type = { id: 9, description: 'Holiday', validHourly: true, validSalaried: true };
  const screen = new TestScreen();
  TestBed.inject(LocalStorageService).set('currentPersonId', '5');
  screen.server
    .on('GET hrm/employees/5', { id: 5 })
    .on('GET hrm/absences/type/company/7', [type])
    .on('GET hrm/absences/personRequests/5/upcoming', [])
    .on('GET hrm/absences/personRequests/5/past', [])
    .on('POST hrm/absences/personRequests/5', null);
  await screen.open(EmployeeAbsenceCtrl);
  await screen.choose('Absence Type', '9');
  for (const label of ['Start Date', 'End Date']) {
    const field = [...screen.page.querySelectorAll('ion-input')].find((one) => one.label === label);
    // The date arrives in the detail of the event. Both fields get the same day, so an absence of
    // a single day has to be accepted.
    field!.dispatchEvent(new CustomEvent('ionChange', { detail: { value: '2027-03-02' } }));
  }
  await screen.ready();
  await screen.tap('Create', 2);
  const sent = screen.server.requests.filter(({ method }) => method === 'POST');
  // The message was never touched, so its reason is sent as an empty string.
  expect(sent.map(({ body }) => body)).toEqual([
    { startDate: '2027-03-02', endDate: '2027-03-02', reason: '', absenceTypeId: 9 },
  ]);
  expect(screen.goBack).toHaveBeenCalledOnce();
});

/*
 * Checks the list of absence requests and the form that adds one, both against a scripted server.
 * The first test runs once with a person's id and once with an empty one, so each row reaches a
 * different address. The second fills in the form, first with days in the wrong order, and then
 * reads what was posted.
 */
import type { SentRequest } from '../../../../../testing/fake-server';
import { StaffScreen } from '../../../../../testing/staff-screen';
import { AddRequestsCtrl } from './add-requests.ctrl';
import { StaffRequestsCtrl } from './staff-requests.ctrl';

const request = (id: number, reason: string) => ({
  id,
  reason,
  startDate: '2027-03-01',
  endDate: '2027-03-02',
  employee: { firstName: 'Ines', lastName: 'Duarte' },
});

it.each([
  ['5', 'Moving'],
  ['', 'Wedding'],
])(
  'the list for the id "%s" shows the requests of the person, or of the outlet',
  async (id, reason) => {
    const screen = new StaffScreen({ id });
    // The outlet's handler gives its request only for company 7, so a wrong or missing outlet
    // yields an empty list and the check of the text fails.
    screen.server
      .on('GET hrm/absences/personRequests/5', [request(1, 'Moving')])
      .on('GET hrm/absences/companyAbsenceRequests', ({ query }: SentRequest) =>
        query['companyId'] === '7' ? [request(2, 'Wedding')] : [],
      );
    await screen.open(StaffRequestsCtrl);
    expect(screen.text).toContain(`Ines Duarte${reason}2027-03-01 to 2027-03-02`);
    await screen.tap('Add');
    expect(screen.go).toHaveBeenCalledWith('tab.addRequests', { personId: id });
  },
);

it('an absence for part of a day is one day, and its time stands before the message', async () => {
  const screen = new StaffScreen({ personId: '5' });
  const type = { id: 9, description: 'Holiday', validHourly: true, validSalaried: true };
  screen.server
    .on('GET HRMServicesManager/outlet/staff/', [
      { personId: 6, firstName: 'Owen', lastName: 'Pugh' },
      { personId: 5, firstName: 'Ines', lastName: 'Duarte' },
    ])
    .on('GET hrm/employees/5', { id: 5 })
    .on('GET hrm/absences/type/company/7', [type])
    .on('GET hrm/absences/personRequests/5/upcoming', [])
    .on('GET hrm/absences/personRequests/5/past', [])
    .on('POST hrm/absences/personRequests/5', null);
  await screen.open(AddRequestsCtrl);
  await screen.type('Start', '2027-03-02');
  // The end lies one day before the start, so the first Save must send nothing and the last call
  // is no POST.
  await screen.type('End', '2027-03-01');
  await screen.choose('Absence Type', '9');
  await screen.tap('Save');
  expect(screen.server.calls.at(-1)).not.toMatch('POST');

  const length = screen.page.querySelector('ion-segment')!;
  length.dispatchEvent(new CustomEvent('ionChange', { detail: { value: 'partDay' } }));
  await screen.type('Message', 'Dentist');
  await screen.type('Time', '14:30');
  // Two taps in a row must still leave a single POST, as the list of one body below shows.
  await screen.tap('Save', 2);
  const sent = screen.server.requests.filter(({ method }) => method === 'POST');
  const day = '2027-03-02';
  // The end typed above was 1 March, yet part of a day takes the start, 2 March, for both dates.
  // The time '14:30' is put in front of 'Dentist'.
  expect(sent.map(({ body }) => body)).toEqual([
    { startDate: day, endDate: day, reason: '14:30 Dentist', absenceTypeId: 9 },
  ]);
  expect(sent[0].headers).toMatchObject({ userId: '31', access_token: 'nora' });
  expect(screen.goBack).toHaveBeenCalledWith({ name: 'tab.staffRequests', params: { id: '5' } });
});

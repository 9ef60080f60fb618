/*
 * Tests the screen of a disciplinary record against a fake server: one that is loaded and edited,
 * and a new one whose first save loses its answer. Both compare the bodies that were posted, in
 * which a day has become the instant of its local midnight.
 */
import { type SentRequest, status } from '../../../../../testing/fake-server';
import { StaffScreen } from '../../../../../testing/staff-screen';
import { StaffDisciplinaryDetailCtrl } from './staff-disciplinary-detail.ctrl';

const SAVE = 'POST HRMServicesManager/disciplinary/event';
/**
 * Text without a zone is read as local time: one hour ahead of UTC, 2027-03-02 becomes
 * 2027-03-01T23:00:00.000Z.
 */
const midnight = (day: string) => new Date(`${day}T00:00`).toISOString();
const sent = ({ server }: StaffScreen) =>
  server.requests.filter(({ method }) => method === 'POST').map(({ body }) => body);

function detail(params: object): StaffScreen {
  const screen = new StaffScreen({ id: '', personId: '', ...params });
  const types = [{ id: 4, description: 'Warning' }];
  // The types come for the id 7 alone; asked with another one, the screen would have nothing to
  // choose from.
  screen.server.on('GET HRMServicesManager/disciplinary/event/types', ({ query }: SentRequest) =>
    query['eventId'] === '7' ? types : [],
  );
  return screen;
}

it('a record keeps what the form does not know, and can’t be saved before it is there', async () => {
  // The three dates come in three forms: an instant as text, milliseconds, and a plain day. Saving
  // turns them all into ISO text.
  const stored = {
    id: 9,
    personId: 5,
    event: 4,
    issueDate: midnight('2027-03-01'),
    releaseDate: new Date(2027, 2, 3).getTime(),
    followUpDate: '2027-04-01',
    hobby: 'Sailing',
  };
  const screen = detail({ id: '9' });
  await screen.open(StaffDisciplinaryDetailCtrl);
  expect(screen.text).toContain('The record could not be loaded');
  await screen.tap('Save');
  expect(sent(screen)).toEqual([]);

  screen.server.on('GET HRMServicesManager/disciplinary/event', stored).on(SAVE, null);
  await screen.tap('Try Again');
  expect(screen.page.querySelector('ion-select')!.value).toBe('4');
  expect(screen.page.querySelector('ion-input')!.value).toBe('2027-03-01');
  await screen.type('Date', '2027-03-02');
  await screen.type('Notes', 'Late');
  await screen.tap('Save');
  expect(sent(screen)).toEqual([
    {
      ...stored,
      issueDate: midnight('2027-03-02'),
      releaseDate: midnight('2027-03-03'),
      followUpDate: midnight('2027-04-01'),
      notes: 'Late',
    },
  ]);
});

it('a new record names its person, and is changed when only the answer to it was lost', async () => {
  // An older record with the same notes, which must not be taken for the new one.
  const stored: object[] = [{ id: 8, notes: 'Late' }];
  const screen = detail({ personId: '5' });
  screen.server
    .on('GET HRMServicesManager/disciplinary/events', () => stored)
    .on(SAVE, ({ body }: SentRequest) => {
      // The record is stored before the answer fails, with an id and a field that the form never
      // sent.
      stored.push({ id: 9, ...body, letterSent: false });
      return status(504);
    });
  await screen.open(StaffDisciplinaryDetailCtrl);
  await screen.type('Date', '2027-03-02');
  await screen.type('Notes', 'Late');
  await screen.tap('Save', 2);
  const record = { personId: '5', notes: 'Late', issueDate: midnight('2027-03-02') };
  expect(sent(screen)).toEqual([record]);

  screen.server.on(SAVE, null);
  await screen.type('Notes', 'Late again');
  await screen.tap('Save');
  // The id 9 is found although the notes have changed since the first try.
  expect(sent(screen)[1]).toMatchObject({ ...record, id: 9, notes: 'Late again' });
});

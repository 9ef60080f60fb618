import { TestBed } from '@angular/core/testing';
import type { DiaryEntry } from '../../../common/operations/diary-records';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { type SentRequest, status } from '../../../testing/fake-server';
import { StaffScreen } from '../../../testing/staff-screen';
import { Clock } from '../../core/clock';
import { EventBus } from '../../core/event-bus';
import { diaryRows } from './diary/diary-rows';
import { ManagerDiaryDataService } from './diary/manager-diary-data.service';
import { ManagerDiaryEntryCtrl } from './diary/manager-diary-entry.ctrl';
import { ManagerDiaryCtrl } from './diary/manager-diary.ctrl';
import type { EntryHandOver } from './entry-hand-over';
import { IncidentLogDataService } from './incidents/incident-log-data.service';
import { IncidentLogCtrl } from './incidents/incident-log.ctrl';
import { IncidentLogEntryCtrl } from './incidents/incident-log-entry.ctrl';
import { RequestTrackerController } from './tracker/request-tracker.ctrl';
import { TrackerDataService } from './tracker/tracker-data.service';

const DIARY = 'GET operations/diary';
const INCIDENTS = 'GET operations/incidents';
const CASES = 'GET operations/cases';

describe('a log', () => {
  let screen: StaffScreen;
  const asked = () => screen.server.requests.at(-1)!.query;
  const search = async (text: string) => {
    await screen.tap('Search');
    const bar = screen.page.querySelector('ion-searchbar')!;
    bar.dispatchEvent(new CustomEvent('ionInput', { detail: { value: text } }));
    bar.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    await screen.ready();
  };
  const setDay = async (label: string, day: string) => {
    const field = [...screen.page.querySelectorAll('ion-input')].find(
      (one) => one.label === label,
    )!;
    field.value = day;
    field.dispatchEvent(new CustomEvent('ionBlur'));
    await screen.ready();
  };

  beforeEach(() => {
    screen = new StaffScreen();
    const clock = TestBed.inject(Clock);
    vi.spyOn(clock, 'now').mockReturnValue(new Date(2027, 2, 9, 12).getTime());
    screen.server.on(DIARY, []).on(INCIDENTS, []);
  });

  it('of a diary is searched in its period or in all days, and says which had nothing', async () => {
    await screen.open(ManagerDiaryCtrl);
    expect(asked()).toEqual({ companyId: '7', date: '2027-03-02', toDate: '2027-03-09' });
    expect(screen.text).toContain('No diary entries for selected period');
    await search('fish');
    expect(asked()).toEqual({ companyId: '7', toDate: '2027-03-09', text: 'fish' });
    expect(screen.text).toContain('No diaries found for searched term');

    screen.server.on(DIARY, () => status(503));
    await setDay('From', '2027-03-09');
    expect(asked()).toMatchObject({ date: '2027-03-09', toDate: '2027-03-09', text: 'fish' });
    expect(screen.text).toContain('The diary could not be loaded');
    expect(screen.text).not.toContain('No diar');
  });

  it('of incidents knows no period while it is searched for a text', async () => {
    await screen.open(IncidentLogCtrl);
    expect(asked()).toEqual({
      companyList: '7',
      incidentDate: '2027-03-02',
      toDate: '2027-03-09',
    });
    expect(screen.text).not.toContain('No incident entries');
    await search('oil');
    expect(asked()).toEqual({ companyList: '7', text: 'oil' });
    expect(screen.text).toContain('No incident entries found for searched term');
    await screen.tap('End search');
    expect(asked()).toMatchObject({ incidentDate: '2027-03-02' });
  });

  it('refuses a period that ends before it begins, and drops an earlier outlet’s rows', async () => {
    const incident = { id: 1, details: 'Oil', incidentDate: '2027-03-09', time: '9', deleted: 0 };
    screen.server.on(INCIDENTS, [incident, { ...incident, id: 2, details: 'Gone', deleted: 1 }]);
    await screen.open(IncidentLogCtrl);
    expect(screen.text).toContain('Oil');
    expect(screen.text).not.toContain('Gone');
    const calls = screen.server.calls.length;
    await setDay('To', '2027-03-01');
    expect(screen.dialogs.shown.at(-1)?.text).toContain('Selected period of time is not valid');
    expect(screen.server.calls).toHaveLength(calls);

    screen.server.on(INCIDENTS, () => status(503));
    TestBed.inject(EventBus).emit('companyChanged', '8');
    await screen.ready();
    expect(screen.text).not.toContain('Oil');
    expect(asked()).toMatchObject({ companyList: '8', toDate: '2027-03-09' });
  });

  it('of incidents is asked for the same again, though another text stands in the search', async () => {
    await screen.open(IncidentLogCtrl);
    await search('oil');
    screen.server.on(INCIDENTS, () => status(503));
    TestBed.inject(EventBus).emit('companyChanged', '8');
    await screen.ready();
    const failed = asked();
    await screen.tap('Try Again');
    expect(asked()).toEqual(failed);
    expect(asked()).toMatchObject({ companyList: '8', incidentDate: '2027-03-02' });
  });

  it.each([
    ['diary', DIARY, ManagerDiaryCtrl, { entryHtml: 'Oil', entryDate: '2027-03-09' }, null, true],
    ['incidents', INCIDENTS, IncidentLogCtrl, { details: 'Oil' }, 0, 1],
  ])('of %s loses what was deleted, also when the answer was lost', async (...row) => {
    const [, list, log, entry, live, gone] = row;
    const record = { ...entry, id: 5, deleted: live as unknown };
    const deletion = `${list.replace('GET', 'DELETE')}/5`;
    screen.server.on(list, () => [{ ...record }]).on(deletion, () => status(503));
    screen.dialogs.answers['Warning'] = ['OK', 'OK'];
    await screen.open(log);
    await screen.tap('Delete');
    expect(screen.dialogs.shown.at(-1)?.text).toContain('could not be deleted');
    expect(screen.text).toContain('Oil');
    screen.server.on(deletion, () => {
      record.deleted = gone;
      return status(504);
    });
    await screen.tap('Delete');
    expect(screen.dialogs.shown.at(-1)?.title).toBe('Warning');
    expect(screen.text).not.toContain('Oil');
  });

  it.each([
    ['cases', CASES, RequestTrackerController, TrackerDataService, {}],
    [
      'incidents',
      INCIDENTS,
      IncidentLogCtrl,
      IncidentLogDataService,
      { companyList: '7', incidentDate: '2027-03-05', toDate: '2027-03-09' },
    ],
    [
      'a diary',
      DIARY,
      ManagerDiaryCtrl,
      ManagerDiaryDataService,
      { companyId: '7', date: '2027-03-05', toDate: '2027-03-09' },
    ],
  ] as const)('of %s opens an entry as somebody else has left it', async (...row) => {
    const [, list, log, service, query] = row;
    const entry = (text: string) => ({
      ...{ id: 5, companyId: 7, type: 'ISSUE', incidentDate: '2027-03-05' },
      ...{ entryDate: '2027-03-05', subject: text, details: text, entryHtml: text },
    });
    screen.server
      .on(list, [entry('Oil')])
      .on(`${CASES}/persons`, [])
      .on('GET settings/7/REQUEST_TRACKER_TYPES', null);
    await screen.open(log);
    const opened = async () => {
      await screen.tap('Edit');
      expect(asked()).toEqual(query);
      expect(screen.text).toContain('Oil');
      return TestBed.inject<EntryHandOver<object>>(service).getEntry();
    };
    screen.server.on(list, [{ ...entry('Water'), entryDate: '2027-03-09' }]);
    expect(await opened()).toMatchObject({ id: '5', subject: 'Water', entryHtml: 'Water' });
    // The list has nothing better to offer.
    for (const answer of [[], () => status(503)]) {
      screen.server.on(list, answer);
      expect(await opened()).toMatchObject({ id: '5', subject: 'Oil', entryHtml: 'Oil' });
    }
  });
});

it.each([
  ['is there', 0, 'PUT operations/incidents/9'],
  ['has been deleted since', 1, 'POST operations/incidents'],
])(
  'an incident whose answer was lost and that %s is saved by the next try',
  async (_, deleted, call) => {
    const screen = new StaffScreen();
    const stored: object[] = [];
    screen.server
      .on(INCIDENTS, () => [...stored])
      .on('POST operations/incidents', ({ body }: SentRequest) => {
        stored.push({ ...(body as object), id: 9, deleted });
        return status(504);
      })
      .on('PUT operations/incidents/9', null);
    await screen.open(IncidentLogEntryCtrl);
    await screen.type('Incident Description', 'Oil on the floor');
    await screen.tap('Save');
    await screen.type('Incident Description', 'Oil on the stairs');
    await screen.tap('Save');
    expect(screen.server.calls.at(-1)).toBe(call);
    expect(screen.server.requests.at(-1)!.body).toMatchObject({ details: 'Oil on the stairs' });
  },
);

it('a diary entry keeps its links when it is saved, and nothing that could run', async () => {
  const screen = new StaffScreen();
  const entryHtml =
    '<p><a href="mailto:maren@harbour.test">Maren</a> <a href="tel:5551234">Door</a> ' +
    '<a href="harbour.test">Menu</a> <a href="javascript:steal()">Prize</a></p><img src="x" onerror="steal()">';
  TestBed.inject(ManagerDiaryDataService).setEntry({ id: '5', entryHtml });
  screen.server.on('PUT operations/diary/5', null);
  await screen.open(ManagerDiaryEntryCtrl);
  await screen.tap('Save');
  const { entryHtml: sent } = screen.server.requests.at(-1)!.body as { entryHtml: string };
  const { body } = new DOMParser().parseFromString(sent, 'text/html');
  expect([...body.querySelectorAll('a')].map((link) => link.getAttribute('href'))).toEqual([
    'mailto:maren@harbour.test',
    'tel:5551234',
    'http://harbour.test',
  ]);
  expect(sent).not.toContain('steal');
});

it('a diary entry without an answer does not stand for the same words of somebody else', async () => {
  const stored: object[] = [];
  const screen = new StaffScreen();
  screen.server
    .on(DIARY, () => [...stored])
    .on('POST operations/diary', ({ body }: SentRequest) => {
      stored.push({ ...(body as object), id: String(stored.length + 1) });
      return status(504);
    });
  for (const personId of ['31', '32']) {
    TestBed.inject(LocalStorageService).set('currentPersonId', personId);
    TestBed.inject(ManagerDiaryDataService).setEntry({ id: '', entryHtml: '<p>All quiet</p>' });
    await screen.open(ManagerDiaryEntryCtrl);
    await screen.tap('Save');
  }
  expect(stored).toHaveLength(2);
});

describe('the rows of a diary', () => {
  const entry = (id: string, more: Partial<DiaryEntry> = {}): DiaryEntry => ({
    id,
    entryDate: '2027-03-02',
    createTime: new Date(2027, 2, 2, 9).getTime(),
    ...more,
  });

  it('come newest first, without deleted ones, with the time of the last change', () => {
    const rows = diaryRows([
      entry('1'),
      entry('2', { createTime: new Date(2027, 2, 2, 10).getTime() }),
      entry('3', {
        entryDate: '2027-03-04',
        lastModifiedTime: new Date(2027, 2, 4, 15, 5).getTime(),
      }),
      entry('4', { deleted: false }),
    ]);
    expect(rows.map(({ id }) => id)).toEqual(['3', '2', '1']);
    expect(rows[0].formattedDate()).toBe('March 4, 2027 3:05 PM');
  });

  it.each([
    [`<p>${'a'.repeat(50)}</p>`, 'a'.repeat(50)],
    [`<p>${'a'.repeat(51)}</p>`, `${'a'.repeat(50)}...`],
    ['Fish &amp; chips <b', 'Fish & chips '],
    [null, ''],
  ])('begin with the text of %s', (entryHtml, shortHtml) => {
    expect(diaryRows([entry('1', { entryHtml })])[0].shortHtml()).toBe(shortHtml);
  });
});

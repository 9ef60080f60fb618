/*
 * Drives the list and the entry screen of the tracker against a fake server, and checks the body
 * that caseBody builds. The first group shares a screen and answers set up before each test, and
 * single tests replace an answer to bring about a failure. The test of the lost answer stands
 * apart because it needs a server that remembers what was posted and a reply that is held back.
 * The last group calls caseBody directly, with a fixed time and person.
 */
import { type SentRequest, status } from '../../../../testing/fake-server';
import { TestBed } from '@angular/core/testing';
import type { TrackedCase } from '../../../../common/operations/case-records';
import { StaffScreen } from '../../../../testing/staff-screen';
import { caseBody } from './case-body';
import { RequestTrackerEntryController } from './request-tracker-entry.ctrl';
import { RequestTrackerController } from './request-tracker.ctrl';
import { TrackerDataService } from './tracker-data.service';

const CASES = 'GET operations/cases';
const PERSONS = 'GET operations/cases/persons';

/**
 * The extra fields are spread last, so they replace the defaults.
 */
const one = (id: number, companyId: number, more: object = {}) => ({
  id,
  companyId,
  type: 'ISSUE',
  status: 'New',
  subject: `Case ${id}`,
  dateReported: '2027-03-01',
  ...more,
});

describe('the request tracker', () => {
  let screen: StaffScreen;

  beforeEach(() => {
    screen = new StaffScreen();
    // Outlet 7 has two cases and outlet 8 has one. The persons' answer puts the requested outlet
    // into the first name, which lets a test see for which outlet they were asked.
    screen.server
      .on(CASES, [one(1, 7), one(2, 7), one(3, 8)])
      .on(PERSONS, ({ query }: SentRequest) => [
        { id: 31, firstName: `Ann of ${query['companyId']}` },
      ])
      .on('GET settings/7/REQUEST_TRACKER_TYPES', { value: 'ISSUE, REQUEST' });
  });

  it('hands over who can be assigned in the outlet shown', async () => {
    await screen.open(RequestTrackerController);
    expect(screen.text).toContain('Case 2');
    await screen.choose('Outlet', '8');
    expect(screen.text).toContain('Case 3');
    expect(screen.text).not.toContain('Case 2');
    await screen.tap('New case');
    const handOver = TestBed.inject(TrackerDataService);
    // 'Ann of 8' shows that the persons were read again after the outlet changed from 7 to 8,
    // before the hand-over.
    expect(handOver.getPersons()).toMatchObject([{ firstName: 'Ann of 8' }]);
    expect(screen.go).toHaveBeenCalledWith('tab.requestTrackerEntry', {});
  });

  it('keeps a case that could not be deleted, and says so; figures stay after a deletion', async () => {
    await screen.open(RequestTrackerController);
    // One answer for each of the two deletions below.
    screen.dialogs.answers['Warning'] = ['OK', 'OK'];
    screen.server.on('DELETE operations/cases/1', () => status(500, { message: 'In use' }));
    await screen.tap('Delete');
    expect(screen.dialogs.shown.at(-1)?.text).toBe('In use');
    expect(screen.text).toContain('Case 1');
    // Only the answer was lost.
    screen.server.on('DELETE operations/cases/1', () => status(504)).on(CASES, [one(2, 7)]);
    await screen.tap('Delete');
    expect(screen.text).not.toContain('Case 1');
    // Label and figure adjoin in the page's text. The list has one case left, yet the figure is
    // still the 2 counted when the screen was loaded.
    expect(screen.text).toContain('Pending Today2');
  });

  it('does not pass for empty when it could not be loaded', async () => {
    screen.server.on(CASES, () => status(503));
    await screen.open(RequestTrackerController);
    expect(screen.text).toContain('The cases could not be loaded');
    // A failed load and an empty list must look different, or somebody would take a failure for
    // having no cases.
    expect(screen.text).not.toContain('There are no cases');
    screen.server.on(CASES, [one(1, 7)]);
    await screen.tap('Try Again');
    expect(screen.text).toContain('Case 1');
  });

  it('opens the section of what is missing, and sends nothing until it is there', async () => {
    screen.server.on(CASES, []).on('PUT operations/case/9', null);
    const handOver = TestBed.inject(TrackerDataService);
    // This entry has no description, priority or status, so Save has something to complain about.
    handOver.setEntry({ id: '9', subject: 'Leak', reporter: 'Ann', type: 'ISSUE' });
    handOver.setPersons([{ id: '31' }]);
    await screen.open(RequestTrackerEntryController);
    const opened = () =>
      [...screen.page.querySelectorAll('details[open] summary')].map((one) => one.textContent);
    // No section is open at first, so the one found open after Save was opened by it.
    expect(opened()).toEqual([]);
    // The test's page has no layout.
    Element.prototype.scrollIntoView ??= () => undefined;
    await screen.tap('Save');
    expect(opened()).toEqual(['Basic Details']);
    expect(screen.server.calls).toEqual([]);
  });
});

it('a case whose answer was lost is stored once, keeps its number, and is in the list', async () => {
  const screen = new StaffScreen();
  const stored: object[] = [];
  // A placeholder until the PUT arrives. Its handler then puts the promise's resolver here, which
  // lets the test decide when the server replies.
  let answer = (_: unknown) => undefined as void;
  screen.server
    .on(CASES, () => [...stored])
    .on(PERSONS, [])
    .on('GET settings/7/REQUEST_TRACKER_TYPES', null)
    .on('POST operations/case', ({ body }: SentRequest) => {
      // The case is stored before the 504 is returned, so the screen sees a failure although the
      // server has the record. Since the list answers from the same array, the case can be found
      // there afterwards.
      stored.push({ ...(body as object), id: 9, caseNumber: 12 });
      return status(504);
    })
    .on('PUT operations/case/9', () => new Promise((resolve) => (answer = resolve)));
  const filled = { subject: 'Leak', description: 'Bar', priority: 'LOW', status: 'New' };
  TestBed.inject(TrackerDataService).setEntry({ ...filled, reporter: 'Ann' });
  await screen.open(RequestTrackerEntryController);
  await screen.tap('Save');
  expect(screen.dialogs.shown.at(-1)?.text).toContain('could not be saved');
  // Not awaited, because this save cannot end before answer is called further down.
  void screen.tap('Save');
  await vi.waitFor(() => expect(screen.server.calls.at(-1)).toBe('PUT operations/case/9'));
  // The second save has turned into a PUT on the stored case with its number 12. A second POST
  // would have stored it twice.
  expect(screen.server.requests.at(-1)!.body).toMatchObject({ caseNumber: 12, caseOrder: 12 });

  // Left by the phone's back button: the list waits for what is still being saved.
  screen.leave();
  const calls = screen.server.calls.length;
  const opened = screen.open(RequestTrackerController);
  // Gives the list one turn of the event loop in which it could send a request. An unchanged count
  // then shows that it is waiting for the save.
  await new Promise((resolve) => setTimeout(resolve));
  expect(screen.server.calls).toHaveLength(calls);
  // Ends the held PUT, after which the list can load and show the case.
  answer(null);
  await opened;
  await vi.waitFor(() => expect(screen.text).toContain('Leak'));
});

describe('a case as it is sent', () => {
  // Built from local parts, and months count from 0, so 6 is July. The expected '3:05:09 pm'
  // therefore holds in whatever time zone the test runs.
  const at = new Date(2020, 6, 28, 15, 5, 9).getTime();
  // Going through JSON drops the fields that are undefined, so the comparison sees what would
  // really be sent.
  const json = (entry: TrackedCase) => JSON.parse(JSON.stringify(caseBody(entry, '31', at)));

  it('leaves out what was never filled in, but for what has a stand-in', () => {
    // With no creator or modifier in the entry, person '31' is filled in for both. The given
    // dateModified is kept and not replaced by the time passed in.
    expect(json({ companyId: '7', dateModified: '2020-07-28T14:05:09.000Z' })).toEqual({
      companyId: '7',
      createdByUserId: '31',
      modifiedUsedId: '31',
      workLog: '',
      caseNumber: null,
      deleted: false,
      hidden: false,
      dateReported: '',
      dateDue: '',
      dateEntered: '',
      dateClosed: '',
      dateModified: '2020-07-28T14:05:09.000Z',
      timestampString: 'Tue, July, 28th, 2020, 3:05:09 pm',
    });
  });

  it('keeps who made and changed it, and its days', () => {
    const stored = { createdByUserId: '5', modifiedUsedId: '6', caseNumber: 0, resolution: null };
    // The number 0 is sent as null, while the order keeps the 0. A day without a time is read as
    // local midnight: two hours ahead of UTC, '2020-07-01' is sent as 2020-06-30T22:00:00.000Z.
    expect(json({ ...stored, dateDue: '2020-08-01', dateModified: '2020-07-01' })).toMatchObject({
      ...stored,
      caseNumber: null,
      caseOrder: 0,
      dateDue: '2020-08-01',
      dateModified: new Date(2020, 6, 1).toISOString(),
    });
  });
});

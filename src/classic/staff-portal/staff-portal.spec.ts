/*
 * Tests screens of the staff portal against a fake server: messages, calendar, completed training
 * and the tiles of the launch pad. `portalScreen` prepares the router state and the person for
 * each test. A call without a registered answer fails, and several tests use this: they open a
 * screen first, expect its failure notice, then register the answer and try again.
 */
import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { MultipleViewsManager } from '../../app/core/widgets/multiple-views/multiple-views-manager';
import { DefaultHeaders } from '../../common/http/default-headers';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import { later, type SentRequest, status } from '../../testing/fake-server';
import { shift } from '../../testing/roster';
import { TestScreen } from '../../testing/test-screen';
import { launchList } from './launch-list';
import { MessageListCtrl } from './messages/message-list.ctrl';
import { ViewMessageCtrl } from './messages/view-message.ctrl';
import { ScheduleCtrl } from './schedule/schedule.ctrl';
import { ScheduleDay } from './schedule/schedule-day';
import { ScheduleService } from './schedule/schedule.service';
import { StaffCtrl } from './staff.ctrl';

/** A screen of the portal that shows the named areas. */
function portalScreen(params = {}, ...areas: string[]): TestScreen {
  const screen = new TestScreen(params);
  // With "message-list" and "view-message" the areas become { 'message-list': 1, 'view-message': 1
  // }; without names the object is empty.
  const current = { name: 'here', areas: Object.fromEntries(areas.map((area) => [area, 1])) };
  Object.assign(TestBed.inject(StateService), { current });
  TestBed.inject(LocalStorageService).set('currentPersonId', '31');
  return screen;
}

describe('the messages', () => {
  const PERSON = 'GET MessagingWebService/messages/person';
  const MESSAGE = 'GET MessagingWebService/messages/message';
  const items = [
    { id: 1, subject: 'Fridge', fromPersonName: 'Marek', message: '<p>Too</p><p>warm</p>' },
    { id: 2, subject: 'Count', fromPersonName: 'Nora', sendDate: '2027-01-05T14:30:00' },
  ];

  it('are listed from all pages, and open one by one', async () => {
    const screen = portalScreen();
    // Item 1 is on both pages and item 3 is deleted, yet two rows are expected, so the repeat and
    // the deleted message have to drop out. A page beyond these is answered with an empty list.
    const pages = [[items[0]], [items[0], items[1], { id: 3, deleted: true }]];
    screen.server.on(PERSON, ({ query }: SentRequest) => ({ items: pages[+query['page']] ?? [] }));
    await screen.open(MessageListCtrl);
    const rows = [...screen.page.querySelectorAll('ion-item')].map((row) => row.textContent.trim());
    // The list puts a space where one paragraph ends and the next begins, so
    // "<p>Too</p><p>warm</p>" reads "Too warm". The first item has no `sendDate`, and its row
    // begins with the sender.
    expect(rows).toEqual(['MarekFridge - Too warm', expect.stringMatching(/2:30 PM\s*NoraCount$/)]);
    screen.page.querySelectorAll('ion-item')[1].click();
    await screen.ready();
    expect(screen.go).toHaveBeenCalledWith('staffportal.viewMessage', { messageId: '2' });
  });

  it('are read beside the list, the one tapped last alone', async () => {
    const screen = portalScreen({}, 'message-list', 'view-message');
    const views = TestBed.inject(MultipleViewsManager);
    // Held back until message 2 has been chosen; the late answer for message 1 must not take its
    // place.
    const first = later<unknown>();
    screen.server.on(MESSAGE, ({ query }: SentRequest) =>
      query['messageId'] === '1' ? first.promise : items[1],
    );
    // The id "0" stands for no message: the screen must show its hint and send no request.
    views.updateView('view-message', { messageId: '0' });
    await screen.open(ViewMessageCtrl);
    expect([screen.text, screen.server.calls]).toEqual(['Choose a message', []]);
    for (const messageId of ['1', '2']) views.updateView('view-message', { messageId });
    first.resolve(items[0]);
    await screen.ready();
    expect(screen.text).toContain('Count');
  });

  it('tell when one cannot be loaded', async () => {
    const screen = portalScreen({ messageId: '1' });
    await screen.open(ViewMessageCtrl);
    expect(screen.text).toContain('The message could not be loaded');
    screen.server.on(MESSAGE, items[0]);
    await screen.tap('Try Again');
    // In the opened message the paragraphs stay separate elements, so their text runs together as
    // "Toowarm", unlike in the list.
    expect(screen.text).toMatch(/^Fridge.*Marek.*Toowarm$/);
  });
});

describe('the calendar', () => {
  const SHIFTS = 'GET hrm/rosterEditor/shifts/myShifts';

  beforeEach(() => {
    // Ionic's calendar waits until it can be seen.
    const observer = { observe: () => undefined, disconnect: () => undefined };
    // Has to be a `function`, as an arrow function cannot be called with `new`. The object that it
    // returns takes the place of the new instance.
    vi.stubGlobal('IntersectionObserver', function () {
      return observer;
    });
  });
  afterEach(() => void vi.unstubAllGlobals());

  it('shows the months that it could load later, and lets go of a shift with its person', async () => {
    const screen = portalScreen();
    // The Swedish locale writes a date as "2027-01-05", the form of `shiftDate`, and in local
    // time; an ISO string would give the day in UTC, which can differ around midnight.
    const today = new Date().toLocaleDateString('sv');
    const own = shift('5', '9:00-17:00', { shiftDate: today, rosterSectionId: '11' });
    const hidden = { ...own, id: '6', hiddenShift: true };
    const older = { id: '7', rosterSectionId: '11', startTime: null };
    const sections = [{ id: '11', description: 'Bar' }];
    screen.server.on('GET hrm/rosterEditor/departmentSectionMap/7', [{ rosterSections: sections }]);
    await screen.open(ScheduleCtrl);
    await vi.waitFor(() => expect(screen.text).toContain('Your shifts could not be loaded'));
    // A failed month leaves `shifts` undefined, and this must not read like a day off.
    expect(screen.text).not.toContain('no shift');

    screen.server.on(SHIFTS, ({ query }: SentRequest) => {
      // Text of the form "yyyy-MM-dd" sorts by time, so it can be compared directly. The calendar
      // may ask for several months, and only the one around today gets the shifts.
      const isInside = query['start'] <= today && today <= query['end'];
      return { employees: [{ shifts: isInside ? { [today]: [own, hidden, older] } : {} }] };
    });
    await screen.tap('Try Again');
    const rows = screen.page.querySelectorAll('shift-row');
    expect(rows.length).toBe(2);
    for (const row of rows) expect(row.textContent).toContain('Bar');
    (rows[0] as HTMLElement).click();
    const schedule = TestBed.inject(ScheduleService);
    expect(schedule.getCurrentEvent()).toMatchObject({ id: '5', title: 'Bar', date: today });

    // Another login token stands for another person: the callback that ScheduleService handed to
    // `forgetWithPerson` must then clear the tapped shift.
    TestBed.inject(DefaultHeaders).set('velmic-login-token', 'another');
    await screen.open(ScheduleDay);
    expect(screen.text).toContain('No shift is chosen');
  });
});

it('reads the completed training again after each change of a sample item', async () => {
  const screen = portalScreen();
  const { server, dialogs } = screen;
  await screen.open(StaffCtrl);
  const courses = screen.moments as StaffCtrl;
  // Takes the dialogs out of the list while reading them, so each expectation sees only those
  // shown since the one before.
  const said = () => dialogs.shown.splice(0).map(({ text }) => text);
  expect(said()).toEqual(['GET failed!']);

  server.on('GET HRMServicesManager/training/completed/31', [{ trainerRemarks: 'Sound' }]);
  const typed = { description: 'Soup', price: '6' };
  courses.form.set(typed);
  courses.newdescription.set('Stew');
  const changes = async () => {
    // Emptied first, so that the returned list holds the requests of this round alone.
    server.requests.length = 0;
    await courses.addData();
    await courses.updateData('4');
    await courses.deleteData('4');
    return server.requests.map(({ method, query, body }) => [method, query['action'], body]);
  };
  await changes();
  expect(said()).toEqual(['POST(add) failed!', 'PUT(update) failed!', 'DELETE failed!']);
  // A failed addition must leave what was typed in the form, ready for another try.
  expect(courses.form()).toEqual(typed);

  const ITEMS = 'RestWebServiceManager/items';
  for (const call of ['POST $/add', 'PUT $/update', 'DELETE $/4']) {
    // "POST $/add" becomes "POST RestWebServiceManager/items/add".
    server.on(call.replace('$', ITEMS), status(200));
  }
  const read = ['GET', 'get', undefined];
  // One read follows each change that succeeds. The update carries "Stew" from `newdescription`,
  // with an empty price.
  expect(await changes()).toEqual([
    ['POST', 'post', typed],
    read,
    ['PUT', 'put', { id: '4', description: 'Stew', price: '' }],
    read,
    ['DELETE', 'delete', { id: '4' }],
    read,
  ]);
  expect(courses.form()).toEqual({ description: '', price: '' });
  await screen.ready();
  expect(screen.text).toContain('Sound');
});

it('keeps the tiles of the launch pad as they were at its start', () => {
  portalScreen();
  const storage = TestBed.inject(LocalStorageService);
  const tiles = launchList(storage);
  // The tiles were built for person 31, so the last one must still lead to "requests/31" after the
  // stored id has changed.
  storage.set('currentPersonId', '32');
  expect(tiles.map(({ url }) => url)).toEqual([
    'dashboard',
    'profile',
    'schedule',
    'training',
    'payroll',
    'requests/31',
  ]);
});

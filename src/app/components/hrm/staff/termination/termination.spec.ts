import { TestBed } from '@angular/core/testing';
import type { PersonRecord } from '../../../../../common/employees/employee-records';
import { parseRecords } from '../../../../../common/record-json';
import { status } from '../../../../../testing/fake-server';
import { StaffScreen } from '../../../../../testing/staff-screen';
import { StaffTerminateCtrl } from './staff-terminate.ctrl';
import { UnfinishedTerminations } from './unfinished-terminations';

const ines = parseRecords<PersonRecord>(
  '{ "id": 5, "firstName": "Ines", "lastName": "Duarte", "companyId": 7 }',
);
const PERSON = 'GET hrm/employees/person';
const TERMINATE = 'POST hrm/employees/5/termination';
const REMOVE = 'DELETE hrm/employees/5';

describe('a termination', () => {
  let screen: StaffScreen;
  const changes = () => screen.server.calls.filter((call) => [TERMINATE, REMOVE].includes(call));
  const save = async (taps = 1) => {
    screen.dialogs.answers['Terminate Employee'] = ['Terminate'];
    await screen.tap('Save', taps);
  };
  const said = () => screen.dialogs.shown.at(-1)?.text;

  beforeEach(() => {
    screen = new StaffScreen();
    screen.server
      .on(TERMINATE, null)
      .on(REMOVE, null)
      .on('GET settings/group/7/STAFF_MANAGEMENT', {
        settings: { LEAVER_REASON_FOR_LEAVING_LIST: { value: 'Retired,Moved, Dismissed' } },
      });
  });

  it('after a failure sends only what is not done', async () => {
    await screen.open(StaffTerminateCtrl, ines);
    await screen.type('End Date', '2027-03-02');
    await screen.choose('Reason for Leaving', ' Dismissed');
    screen.server.on(REMOVE, () => status(500));
    expect(await screen.asksBeforeLeaving()).toBe(true);
    await save(2);
    expect(said()).toContain('The termination is saved, but');
    expect(await screen.asksBeforeLeaving()).toBe(false);
    const { body } = screen.server.requests.find(({ method }) => method === 'POST')!;
    expect(body).toEqual({
      employeeId: 5,
      endDate: '2027-03-02',
      reasonForLeaving: ' Dismissed',
      managersComments: '',
    });

    screen.server.on(PERSON, { ...ines, ...body });
    await save();
    expect(changes()).toEqual([TERMINATE, REMOVE, REMOVE]);
    // Another reason is another termination.
    await screen.choose('Reason for Leaving', 'Moved');
    await save();
    expect(changes().slice(3)).toEqual([TERMINATE, REMOVE]);
    expect(screen.go).not.toHaveBeenCalled();

    screen.server.on(PERSON, () => status(500));
    await save();
    expect(said()).toContain('could not tell how far');
    screen.server.on(PERSON, () => status(404));
    await save();
    expect(changes()).toHaveLength(5);
    expect(screen.go).toHaveBeenCalledWith('tab.staffList', {}, { location: 'replace' });
  });

  it('is finished at a later visit as it was begun', async () => {
    screen.server.on(REMOVE, () => status(500));
    await screen.open(StaffTerminateCtrl, ines);
    await screen.choose('Reason for Leaving', 'Moved');
    await save();
    screen.leave();

    const { body } = screen.server.requests.find(({ method }) => method === 'POST')!;
    const stored = { ...ines, ...body };
    screen.server.on(PERSON, stored).on(REMOVE, null);
    await screen.open(StaffTerminateCtrl, stored);
    await save();
    expect(changes()).toEqual([TERMINATE, REMOVE, REMOVE]);
    expect(TestBed.inject(UnfinishedTerminations).has('5')).toBe(false);
  });

  it('needs neither date nor reason, and removes nobody whose termination failed', async () => {
    screen.server.on(TERMINATE, () => status(500));
    await screen.open(StaffTerminateCtrl, ines);
    await screen.tap('Save');
    expect(said()).toMatch(/^The employment of Ines Duarte ends on .*\d/);
    expect(changes()).toEqual([]);
    await save();
    expect([changes(), said()]).toEqual([
      [TERMINATE],
      'The termination could not be saved. Please try again.',
    ]);
    expect(TestBed.inject(UnfinishedTerminations).has('5')).toBe(false);
    const { body } = screen.server.requests.find(({ method }) => method === 'POST')!;
    expect(body).toMatchObject({
      endDate: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
      reasonForLeaving: '',
    });
  });
});

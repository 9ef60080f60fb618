/*
 * Checks how assessments and objectives are matched, edited, saved and deleted, partly on plain
 * functions and the Objectives class, partly on whole screens that talk to a fake server. A screen
 * test sets an answer for a route, opens a controller, acts through labels and button texts, and
 * then looks at the requests that were sent. A later answer for the same route takes the place of
 * the earlier one, so that a load or a save can fail first and succeed on the next try.
 */
import type {
  Appraisal,
  AppraisalObjective,
} from '../../../../../common/employees/appraisal-records';
import type { PersonRecord } from '../../../../../common/employees/employee-records';
import { parseRecords } from '../../../../../common/record-json';
import { status } from '../../../../../testing/fake-server';
import { StaffScreen } from '../../../../../testing/staff-screen';
import { AppraisalSettingsCtrl } from './appraisal-settings.ctrl';
import { withStoredIds } from './appraisal-saving';
import { assessmentsFor } from './assessments';
import { Objectives } from './objectives';
import { StaffAddEditAppraisalCtrl } from './staff-add-edit-appraisal.ctrl';

const SAVE = 'POST hrm/appraisals';
const items = [
  { id: 1, title: 'Punctuality' },
  { id: 2, title: 'Teamwork' },
];

it('an assessment meets its item in any order; a new item gets a blank one, and none is lost', () => {
  const assessment = (appraisalItemId: string) => ({
    appraisalItemId,
    appraisalLevel: 3,
    note: appraisalItemId,
  });
  const asked = ['1', '2', '3'].map((id) => ({ id, title: id }));
  // Item 1 finds its assessment in third place, item 2 gets a blank one, and item 3 takes the
  // first of its two. What is left, 9 and the second 3, follows in its old order. That second 3
  // equals the first in content but is another object, and it stays because the leftovers are told
  // apart by identity.
  expect(assessmentsFor(asked, ['9', '3', '1', '3'].map(assessment))).toEqual([
    assessment('1'),
    { appraisalItemId: '2', appraisalLevel: null, note: '' },
    ...['3', '9', '3'].map(assessment),
  ]);
});

describe('the form of an objective', () => {
  const till: AppraisalObjective = { id: '1', dueDate: '2018-04-19', details: 'Till', results: '' };
  const wine: AppraisalObjective = { id: '2', dueDate: '', details: 'Wine', results: '' };
  let objectives: Objectives;
  const details = () => objectives.list().map((one) => one.details);

  // Both objectives are put in the list as the very objects the tests hold, since edit and delete
  // find their row by identity.
  beforeEach(() => {
    objectives = new Objectives('2027-03-02');
    objectives.list.set([till, wine]);
  });

  it('adds nothing without details, and starts with today but once', () => {
    // With blank details this call opens the form, and the date in it is the one given to the
    // constructor.
    objectives.addEditObjective();
    expect([objectives.isOpen(), objectives.form().dueDate]).toEqual([true, '2027-03-02']);
    // Still without details, so the form stays open and the list as it was.
    objectives.addEditObjective();
    expect(details()).toEqual(['Till', 'Wine']);
    objectives.change({ details: 'Juggling' });
    objectives.addEditObjective();
    const added = { dueDate: '2027-03-02', details: 'Juggling', results: '' };
    expect(objectives.list()[2]).toEqual(added);
    // After adding, the form is emptied to a blank date and not to today: the constructor's date
    // serves the first objective alone.
    expect([objectives.isOpen(), objectives.form().dueDate]).toEqual([false, '']);
  });

  it('confirms an edit that was closed, on its own row, unless that is deleted', () => {
    objectives.edit(wine);
    objectives.change({ details: 'Red wine' });
    objectives.close();
    // Closing keeps both the entries and the row they belong to, and deleting another row must not
    // disturb them; hence the caption still offers to save.
    objectives.deleteObjective(till);
    expect([details(), objectives.caption()]).toEqual([['Wine'], 'Save Objective']);
    // The form is closed here, but it holds details, so this call takes them into the row of the
    // wine instead of opening the form.
    objectives.addEditObjective();
    expect(objectives.list()).toEqual([{ ...wine, details: 'Red wine' }]);

    // The row is read from the list again, because saving replaced it by a new object; the
    // constant from above would no longer match any row.
    objectives.edit(objectives.list()[0]);
    objectives.close();
    objectives.deleteObjective(objectives.list()[0]);
    expect([objectives.caption(), objectives.form().details]).toEqual(['Add objective', '']);
  });
});

describe('an appraisal', () => {
  const appraisal = {
    id: 42,
    personId: 5,
    companyId: 7,
    appraisalDate: '2027-01-04',
    mood: 'Good',
  };
  // Null stands for a new appraisal. There is no answer for a single appraisal among these, so a
  // test that edits one starts with a load that fails.
  const form = (appraisalId: string | null) => {
    const screen = new StaffScreen({ personId: '5', companyId: '7', appraisalId });
    screen.server
      .on('GET hrm/appraisals/items/7', items)
      .on('GET hrm/appraisals/levels', [{ id: 3, description: 'Good' }])
      .on('GET hrm/appraisals/person/5', [])
      .on(SAVE, null);
    return screen;
  };
  const sent = ({ server }: StaffScreen) =>
    server.requests.filter(({ method }) => method === 'POST').map(({ body }) => body);

  it('is new, and saved once its items are there; a lost answer leaves one', async () => {
    const screen = form(null);
    // Without the items it is unknown which assessments belong in the body, so the tap on Save
    // below must send nothing.
    screen.server.on('GET hrm/appraisals/items/7', () => status(500));
    // The company id is a number here and text in the screen's parameters. The body below must
    // have it as the number 7, as the service sent it, while the person id stays the text of the
    // parameter.
    const ines = parseRecords<PersonRecord>('{ "id": 5, "firstName": "Ines", "companyId": 7 }');
    await screen.open(StaffAddEditAppraisalCtrl, ines);
    await screen.type('Next Appraisal Date', '2027-09-01');
    await screen.tap('Save');
    expect(sent(screen)).toEqual([]);

    screen.server.on('GET hrm/appraisals/items/7', items).on(SAVE, () => status(504));
    await screen.tap('Try Again');
    await screen.choose('Result', '3');
    await screen.tap('Save', 2);
    const [body] = sent(screen);
    expect(body).toEqual({
      appraisal: {
        personId: '5',
        companyId: 7,
        appraisalScore: null,
        appraisalDate: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
        nextAppraisalDate: '2027-09-01',
      },
      appraisalAssessments: [
        { appraisalItemId: 1, appraisalLevel: 3, note: '' },
        { appraisalItemId: 2, appraisalLevel: null, note: '' },
      ],
      apprisalObjectives: [],
    });

    // The service did store the first save although its answer was a 504: the appraisal is there
    // as 43, and the assessment of item 1 as 8.
    const stored = { ...body.appraisal, id: 43, appraisor: 'Nora Keane' };
    const appraisalAssessmentsExtended = [{ ...body.appraisalAssessments[0], id: 8 }];
    screen.server
      .on('GET hrm/appraisals/person/5', [stored])
      .on('GET hrm/appraisals/43', { appraisal: stored, appraisalAssessmentsExtended })
      .on(SAVE, null);
    await screen.tap('Save');
    // The second save takes over these ids, and so changes what is stored instead of adding a
    // second appraisal.
    expect(sent(screen)[1]).toMatchObject({
      appraisal: { id: 43 },
      appraisalAssessments: [{ id: 8, appraisalLevel: 3 }, { appraisalItemId: 2 }],
    });
    expect(screen.goBack).toHaveBeenCalledOnce();
  });

  it('is edited once it is there, and keeps what the form does not know', async () => {
    const screen = form('42');
    await screen.open(StaffAddEditAppraisalCtrl);
    expect(screen.text).toContain('The appraisal could not be loaded');
    await screen.tap('Save');
    expect(sent(screen)).toEqual([]);

    // The one stored assessment belongs to the second item, so a blank one for item 1 has to come
    // before it. The hobby, like the mood of the appraisal, is a field without an entry in the
    // form, and must come back unchanged.
    const assessment = {
      id: 1,
      appraisalItemId: 2,
      appraisalLevel: 3,
      note: 'Helps',
      hobby: 'Sailing',
    };
    screen.server.on('GET hrm/appraisals/42', {
      appraisal,
      appraisalAssessmentsExtended: [assessment],
    });
    await screen.tap('Try Again');
    await screen.tap('Save');
    expect(sent(screen)).toEqual([
      {
        appraisal,
        appraisalAssessments: [{ appraisalItemId: 1, appraisalLevel: null, note: '' }, assessment],
        apprisalObjectives: [],
      },
    ]);
  });
});

it('an appraisal is deleted only when that is meant', async () => {
  const screen = new StaffScreen({ personId: '5', companyId: '7' });
  const kept = { id: 42, appraisalDate: '2027-01-04' };
  screen.server.on('GET hrm/appraisals/person/5', [kept]).on('DELETE hrm/appraisals/42', null);
  await screen.open(AppraisalSettingsCtrl);
  const isDeleted = () => screen.server.calls.some((call) => call.startsWith('DELETE'));
  // No answer to the dialog is prepared yet, so the question is shown and nothing may be deleted.
  await screen.tap('Delete');
  expect(screen.dialogs.shown[0].text).toContain('the appraisal "2027-01-04"?');
  expect(isDeleted()).toBe(false);
  screen.dialogs.answers['Delete Appraisal'] = ['Delete'];
  await screen.tap('Delete');
  expect(isDeleted()).toBe(true);
});

it('what an earlier try has left at the service is saved under its ids', () => {
  const objective = (details: string, id?: string) => ({ id, details, dueDate: '', results: null });
  const { apprisalObjectives } = withStoredIds(
    {
      appraisal: { id: '42' } as Appraisal,
      appraisalAssessments: [],
      apprisalObjectives: [
        objective('Till', '1'),
        objective('Wine'),
        objective('Wine'),
        objective('Tea'),
      ],
    },
    {
      apprisalObjectives: [objective('Till', '1'), objective('Wine', '2'), objective('Till', '3')],
    },
  );
  // Till has its id already, and the first Wine takes the stored id 2. That id is then used up, so
  // the second Wine stays without one, as does Tea, which has no counterpart. The stored Till with
  // id 3 is given to nobody.
  expect(apprisalObjectives.map(({ id }) => id)).toEqual(['1', '2', undefined, undefined]);
});

/*
 * Drives the shift form against a fake server, with three employees who may work in different
 * sections and jobs. A test opens the form for Ann's shift, chooses values through the select
 * fields and calls save() directly. It then compares the requests, the dialogs and the saved
 * event. A save is a PUT for the change and, for a new person, a POST after it, so the order and
 * number of writes show how far it came.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { ApiService } from '../../../../../common/api.service';
import type { Shift } from '../../../../../common/hrm/roster-records';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../../../testing/fake-server';
import { onScreen } from '../../../../../testing/on-screen';
import { employee, MONDAY, roster, shift } from '../../../../../testing/roster';
import { TestDialogs } from '../../../../../testing/test-dialogs';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { RosterWeek } from '../../roster-week';
import { ShiftForm } from './shift-form';

const PUT = 'PUT hrm/rosterEditor/shift/1';
const REASSIGN = 'POST hrm/rosterEditor/shift/reassign';
/**
 * The first ending belongs to a refusal such as 409, the second to a failure such as 504 that
 * leaves open whether the request took effect.
 */
const [NOT_GIVEN, PERHAPS_GIVEN] = [
  'but it was not given to Bob.',
  'but it is not certain that Bob has got it.',
].map((person) => `POST(update) failed!\n\nThe times and place of the shift are saved, ${person}`);

describe('the editor of a shift', () => {
  let server: FakeServer;
  let dialogs: TestDialogs;
  let form: ComponentFixture<ShiftForm>;
  const saved = vi.fn();

  // Can be called again within a test to replace the lists of a person, as long as that comes
  // before the form loads them.
  const mayWork = (personId: string, sections: string[], jobs: string[]) => {
    const listed = (ids: string[]) => ids.map((id) => ({ id, description: `No ${id}` }));
    server
      .on(`GET hrm/rosterEditor/workableSections/${personId}`, listed(sections))
      .on(`GET hrm/rosterEditor/workableJobs/${personId}`, listed(jobs));
  };

  beforeEach(() => {
    saved.mockReset();
    server = new FakeServer().on(PUT, null).on(REASSIGN, null);
    // Ann may work everywhere, Bob only in section 11 with job 6, Cy only in section 12 with job
    // 5. The expected sections and jobs below follow from this.
    mayWork('31', ['11', '12'], ['5', '6']);
    mayWork('32', ['11'], ['6']);
    mayWork('33', ['12'], ['5']);
    TestBed.configureTestingModule({
      providers: [
        onScreen,
        provideIonicAngular({ animated: false }),
        server.provider,
        fakePlatform(),
        { provide: Dialogs, useClass: TestDialogs },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    const people = [employee('31', 'Ann', []), employee('32', 'Bob', []), employee('33', 'Cy', [])];
    // The form takes its employees from RosterWeek, so they are set there and not answered by the
    // server. Their ids match those of the lists above.
    TestBed.inject(RosterWeek).roster.set(roster(people));
  });

  // The shift is Ann's, in section 11 and without a job unless one is passed.
  async function open(more: Partial<Shift> = {}) {
    form = TestBed.createComponent(ShiftForm);
    form.componentRef.setInput('shift', shift('1', '22:00-2:00', more));
    form.componentRef.setInput('title', 'Edit Shift');
    form.componentRef.setInput('dutyLabel', 'Duty');
    form.componentInstance.saved.subscribe(saved);
    await form.whenStable();
  }
  const choose = async (label: string, value: string) => {
    const fields = [...(form.nativeElement as HTMLElement).querySelectorAll('ion-select')];
    // Compares only the start of the label, so it may go on after the given words.
    const field = fields.find((one) => one.label?.startsWith(label))!;
    field.dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));
    await form.whenStable();
  };
  // What the popover at the button offers.
  const save = () => (form.componentInstance as unknown as { save(): Promise<void> }).save();
  const text = () => (form.nativeElement as HTMLElement).textContent;
  const writes = () => server.calls.filter((call) => !call.startsWith('GET'));

  it('saves a shift past midnight as it is, without a job where it has none', async () => {
    await open();
    // Both times are taken as of the same day, so 2:00 lies before 22:00 and there is no length.
    // The save goes through all the same.
    expect(text()).toContain('Invalid Duration');
    await save();
    expect(writes()).toEqual([PUT]);
    expect(server.requests.at(-1)!.query).toEqual({
      shiftText: '22:00-2:00',
      rosterSectionId: '11',
    });
    expect(saved).toHaveBeenCalledOnce();
  });

  it('saves the change first, then gives the shift to the new person', async () => {
    await open({ jobId: '5' });
    await choose('Employee', '32');
    await save();
    // The PUT has to come first: the form reassigns only a shift whose change is stored.
    expect(writes()).toEqual([PUT, REASSIGN]);
    // Bob may not do job 5.
    expect(server.requests.at(-1)!.body).toEqual({
      shiftId: '1',
      personId: '32',
      shiftText: '22:00-2:00',
      shiftDate: MONDAY,
      rosterSectionId: '11',
    });
  });

  it('gives nobody a section that they may not work, also when the lists are late', async () => {
    const late = later<unknown>();
    server.on('GET hrm/rosterEditor/workableSections/33', late.promise);
    await open();
    await choose('Employee', '33');
    // Not awaited yet: save() has to wait for Cy's sections, which arrive only with the next line.
    // Without that wait section 11 would still count and be sent.
    const saving = save();
    late.resolve([{ id: '12', description: 'Bar' }]);
    await saving;
    await form.whenStable();
    expect(text()).toContain('Selected employee not allowed to work in this section!');
    expect(writes()).toEqual([]);
    await choose('Location', '12');
    await save();
    expect(server.requests.at(-1)!.body).toMatchObject({ rosterSectionId: '12' });
  });

  // Each row has the sections Cy may work in and the one that is sent. After both choices the
  // wanted sections start with 11, the shift's own, followed by the chosen 12.
  it.each([
    ['its section again', ['11'], '11'],
    ['the chosen one, where they may work there alone', ['12'], '12'],
    ['none, where they may work in neither', ['13'], undefined],
  ])('gives a new person %s after another section was chosen', async (_, sections, sent) => {
    mayWork('33', sections, []);
    await open();
    await choose('Location', '12');
    await choose('Employee', '33');
    await save();
    // In the last row no PUT is sent at all, so there is no request to read from.
    expect(server.requests.find(({ method }) => method === 'PUT')?.query['rosterSectionId']).toBe(
      sent,
    );
  });

  it('keeps a duty that the person may no longer do until another one or somebody else is chosen', async () => {
    mayWork('31', ['11'], ['6']);
    await open({ jobId: '5' });
    // Until Ann's list is there any wanted job stays, and the test would prove nothing. With the
    // list, job 5 stays only because it is the shift's own.
    await vi.waitFor(() => expect(text()).toContain('No 6'));
    await save();
    expect(server.requests.at(-1)!.query['jobId']).toBe('5');
    await choose('Duty', '6');
    await save();
    expect(server.requests.at(-1)!.query['jobId']).toBe('6');
    // For Bob the shift's job 5 is tried first again, but he may do only 6, which was chosen
    // before.
    await choose('Employee', '32');
    await save();
    expect(server.requests.at(-1)!.body['jobId']).toBe('6');
  });

  // Ann stays the person here. For somebody new the save would stop without the lists.
  it('keeps section and job when the lists cannot be loaded', async () => {
    server
      .on('GET hrm/rosterEditor/workableSections/31', () => status(503))
      .on('GET hrm/rosterEditor/workableJobs/31', () => status(503));
    await open({ jobId: '5' });
    await save();
    expect(server.requests.at(-1)!.query).toMatchObject({ rosterSectionId: '11', jobId: '5' });
  });

  // Each row has the failing call, its status, the message, the writes that were sent and how
  // often saved is emitted. A failed PUT keeps the form open and sends no POST; a failed POST
  // still closes it, as the change is stored.
  it.each([
    [PUT, 409, 'PUT(update) failed!', [PUT], 0],
    [REASSIGN, 409, NOT_GIVEN, [PUT, REASSIGN], 1],
    [REASSIGN, 504, PERHAPS_GIVEN, [PUT, REASSIGN], 1],
  ])(
    'says what is saved when %s fails with %i, and closes if the change is',
    async (...failing) => {
      const [call, code, message, sent, closings] = failing;
      server.on(call, () => status(code));
      await open();
      await choose('Employee', '32');
      await save();
      expect(dialogs.shown).toMatchObject([{ text: message }]);
      expect(writes()).toEqual(sent);
      expect(saved).toHaveBeenCalledTimes(closings);
      // The loading sign has to go after a failure too.
      expect(dialogs.loading()).toBe(false);
    },
  );
});

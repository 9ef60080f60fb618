import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import { givePageHeight } from '../../../../testing/editor-test';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../../testing/fake-server';
import { memoryDatabase } from '../../../../testing/memory-database';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { screenReady } from '../../../../testing/screen-ready';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { EventBus } from '../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { ChecklistSubtasksController } from './task-items.ctrl';
import { TappedTask } from './tapped-task';
import { ASKED_TEMPERATURE } from './temperature-popup';
import { WizardChecks } from './wizard-checks';

const [QUAY, MILL] = ['7', '8'];
const READ = 'GET checklists/tasks/1/subtasks';

describe('the items of a food safety task', () => {
  let server: FakeServer;
  let page: HTMLElement;
  let ready: () => Promise<void>;
  const none = { wizard: null, wizardArguments: null };
  const soap = { id: 5, name: 'Fill up the soap', show: true, result: null, ...none };
  const fridge = {
    ...soap,
    id: 6,
    name: 'Fridge',
    wizard: { id: 3, appLink: 'tab.haccpTaskList-items' },
    wizardArguments: { tempType: 'EQUIP', itemId: 41 },
  };
  const task = (...subTasks: object[]) => ({ id: 1, name: 'Hygiene', subTasks });

  beforeEach(() => {
    givePageHeight();
    server = new FakeServer()
      .on(`GET companyDates/currentBusinessDate/${QUAY}`, '2027-03-05')
      .on(READ, task(soap, fridge));
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        server.provider,
        memoryDatabase(),
        fakePlatform({ settings: { currentCompanyId: MILL, currentPersonId: '31' } }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: {} },
        {
          provide: CURRENT_SCREEN,
          useValue: { params: { taskId: '1', selectedCompanyId: QUAY }, shown: signal(true) },
        },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  });

  async function open() {
    const fixture = TestBed.createComponent(ChecklistSubtasksController);
    page = fixture.nativeElement as HTMLElement;
    ready = async () => {
      await screenReady(fixture);
    };
    await ready();
  }
  const tap = async (button: string) => {
    page.querySelector<HTMLElement>(button)!.click();
    await ready();
  };
  const done = () => page.querySelectorAll('[name="checkmark-circle"]').length;

  it('are those of the outlet and its business day, whoever comes without having tapped the task', async () => {
    // Another outlet's, tapped before.
    const other = { companyId: MILL, personId: '31', date: '2027-03-04' };
    TestBed.inject(TappedTask).handOver({ ...other, task: { id: '1', name: 'Old' } });
    server.on(READ, () => status(500));
    await open();
    expect((TestBed.inject(Dialogs) as TestDialogs).shown[0].text).toBe('GET failed!');
    expect(page.textContent).toContain('The task could not be loaded');
    server.on(READ, task(soap));
    await tap('not-loaded ion-button');
    expect(page.querySelector('h1')!.textContent).toBe('Hygiene');
    const query = { companyId: QUAY, personId: '31', date: '2027-03-05' };
    expect(server.requests.at(-1)).toMatchObject({ query });
  });

  it('are those of the day on which the device wakes', async () => {
    await open();
    server
      .on(`GET companyDates/currentBusinessDate/${QUAY}`, '2027-03-06')
      .on(READ, task(soap))
      .on('POST checklists/results', { id: 91, subTaskId: 5, completed: true });
    TestBed.inject(EventBus).emit('app-resume-event', 'resume');
    await ready();
    await tap('ion-button.marker');
    const saved = server.requests.find(({ body }) => body);
    expect(saved).toMatchObject({ body: { taskDate: '2027-03-06' } });
  });

  it('keep what is ticked while the answer about a measured one is on its way', async () => {
    await open();
    const checks = TestBed.inject(WizardChecks);
    vi.spyOn(checks, 'judge').mockResolvedValue({ band: null } as never);
    vi.spyOn(checks, 'upload').mockResolvedValue();
    vi.spyOn(checks, 'complete').mockResolvedValue({ id: '90', completed: true });
    const dialogs = TestBed.inject(Dialogs) as TestDialogs;
    dialogs.answers['Fridge'] = ['Save'];
    vi.spyOn(dialogs, 'open').mockImplementation((options) => {
      // Typed by hand.
      const asked = options.injector!.get(ASKED_TEMPERATURE);
      asked.temperature.set(3);
      options.buttons!.at(-1)!.tapped!();
      return { options, closed: Promise.resolve(), close: () => undefined };
    });
    const measured = { ...fridge, result: { id: 90, completed: true } };
    const slow = later<unknown>();
    server.on(READ, slow.promise);
    await tap('.actions ion-button');
    await vi.waitFor(() => expect(done()).toBe(1));

    const ticked = { id: 91, subTaskId: 5, taskDate: '2027-03-05', completed: true };
    server.on('POST checklists/results', ticked);
    await tap('ion-button.marker');
    await vi.waitFor(() => expect(done()).toBe(2));
    server.on(READ, task({ ...soap, result: ticked }, measured));
    slow.resolve(task(soap, measured));
    await ready();
    expect(done()).toBe(2);
  });
});

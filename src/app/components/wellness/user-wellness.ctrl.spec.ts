/*
 * Runs the questionnaire screen against a fake server, a fake thermometer and recorded dialogs,
 * with the real data and submission services in between. The setup loads the questions and sets
 * the person before a test opens the screen, since the screen takes both from WellnessDataService.
 * The tests then answer by events on the page or readings of the thermometer, and look at the
 * page, the requests and the stored data. Navigation is a mock, so a successful save is seen as a
 * call of go.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService, TransitionService } from '@uirouter/core';
import { ApiService } from '../../../common/api.service';
import { DefaultHeaders } from '../../../common/http/default-headers';
import type { WellnessCheck } from '../../../common/wellness/wellness-records';
import { FakeServer, settled, status } from '../../../testing/fake-server';
import { TestDialogs } from '../../../testing/test-dialogs';
import { phoneWithThermometers } from '../../../testing/thermometers';
import { Dialogs } from '../../core/dialogs/dialogs';
import { NotePopup } from '../../core/dialogs/note-popup';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { LocalProbesSqlService } from '../../domain/probes/local-probes-sql.service';
import { ProbeService } from '../../domain/probes/probe.service';
import { UserWellnessController } from './user-wellness.ctrl';
import { WellnessDataService } from './wellness-data.service';

/**
 * Serves both to program the fake server and to count the calls it received, so the two have to
 * match to the letter.
 */
const SEND = 'POST wellness/check/validate-answers';

describe('a wellness questionnaire', () => {
  const go = vi.fn();
  // Keeps the hooks that are registered for finished transitions, so that the last test can run
  // one by hand.
  const onSuccess =
    vi.fn<(criteria: { to(state: { name: string }): boolean }, left: () => void) => void>();
  let phone: ReturnType<typeof phoneWithThermometers>;
  let server: FakeServer;
  let dialogs: TestDialogs;
  let data: WellnessDataService;
  let page: HTMLElement;
  let form: { changes: { exist(): boolean } };
  let ready: () => Promise<void>;

  beforeEach(async () => {
    // The mocks are made once for the whole group, so calls of an earlier test would otherwise be
    // counted again.
    go.mockClear();
    onSuccess.mockClear();
    phone = phoneWithThermometers({ settings: { currentCompanyId: '7', currentPersonId: '2' } });
    server = new FakeServer()
      .on('GET wellness/check/lastActive/company/7', {
        id: 40,
        version: 3,
        wellnessCheckItems: [
          {
            id: 41,
            name: 'Any symptoms?',
            fieldType: 'radio',
            itemOptionRequests: [
              { id: 1, optionText: 'Yes' },
              { id: 2, optionText: 'No', weight: 5 },
            ],
          },
          { id: 42, name: 'Temperature', fieldType: 'temperature', value: null },
        ],
      })
      .on(SEND, { checkPassed: true, reason: 'Have a good shift.' });
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        ...phone.providers,
        server.provider,
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: { go } },
        { provide: TransitionService, useValue: { onSuccess, onBefore: () => () => undefined } },
        { provide: CURRENT_SCREEN, useValue: { state: {}, shown: signal(true) } },
        { provide: LocalProbesSqlService, useValue: { getAllDevices: async () => [] } },
      ],
    });
    // Has to come before the questions are loaded, which is the first request.
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    data = TestBed.inject(WellnessDataService);
    await data.loadQuestions('7');
    const person = { id: '31', displayName: 'Ann Lee' };
    data.set({ name: 'Ann Lee', badge: 1, passed: 1, hasClockedIn: true, person });
  });

  async function open() {
    const fixture = TestBed.createComponent(UserWellnessController);
    // Reaches a private field of the component, to ask whether it holds unsaved changes.
    form = fixture.componentInstance as unknown as typeof form;
    page = fixture.nativeElement as HTMLElement;
    ready = async () => {
      await settled();
      await fixture.whenStable();
    };
    await ready();
  }
  // The id is a string, though the fake server states numbers: withChoice compares with ===, and
  // the body sent later is expected to carry numbers again.
  const choose = async (optionId: string) => {
    page
      .querySelector('ion-radio-group')!
      .dispatchEvent(new CustomEvent('ionChange', { detail: { value: optionId } }));
    await ready();
  };
  // Sets what the thermometer shows, either a figure or 'low', which stands for a reading without
  // one.
  const measure = async (degrees: number | 'low') => {
    phone.thermometers.wand.temperature = degrees;
    await ready();
  };
  const press = async () => {
    phone.thermometers.wand.pressButton();
    await ready();
  };
  const count = () => page.querySelector('header p')!.textContent;
  const figure = () => page.querySelector<HTMLIonInputElement>('temperature-field ion-input')!;
  const save = () => page.querySelector<HTMLIonButtonElement>('ion-button[expand]')!;

  it('goes back whole once every question is answered, and stays after a refusal', async () => {
    const { wand } = phone.thermometers;
    await TestBed.inject(ProbeService).connect({ ...wand, title: wand.name, measure_unit: 0 });
    await open();
    await measure(36.5);
    // The second choice has to replace the first: the body below has option 1 as false and option
    // 2 as 'true'.
    await choose('1');
    await choose('2');
    expect([count(), save().disabled]).toEqual(['2 of 2 Questions Completed', false]);

    // A refusal with its own words is shown in them. The 503 that follows brings none, so the
    // general text appears.
    server.on(SEND, () => status(400, { errors: 'Closed', message: 'Ask your manager.' }));
    save().click();
    await ready();
    server.on(SEND, () => status(503));
    save().click();
    await ready();
    expect(dialogs.shown).toMatchObject([
      { subtitle: 'Closed', text: 'Ask your manager.' },
      { text: 'Error submitting results! Please try again later.' },
    ]);
    // After two failures the person is still on the screen, and the answers still count as
    // unsaved.
    expect([go.mock.calls, form.changes.exist()]).toEqual([[], true]);

    server.on(SEND, { checkPassed: true });
    save().click();
    await vi.waitFor(() => expect(go).toHaveBeenCalledExactlyOnceWith('tab.user-wellness-result'));
    // Settled by the successful save; otherwise leaving would raise the question about unsaved
    // changes.
    expect(form.changes.exist()).toBe(false);
    // Notes are null although the server sent none, because opening the questionnaire fills them
    // in.
    expect(server.requests.at(-1)!.body).toEqual({
      id: 40,
      version: 3,
      companyId: '7',
      checkedByUser: '2',
      personId: '31',
      wellnessCheckItems: [
        {
          id: 41,
          name: 'Any symptoms?',
          fieldType: 'radio',
          notes: null,
          itemOptionRequests: [
            { id: 1, optionText: 'Yes', selected: false },
            { id: 2, optionText: 'No', weight: 5, selected: 'true' },
          ],
        },
        { id: 42, name: 'Temperature', fieldType: 'temperature', value: 36.5, notes: null },
      ],
    });

    // A second screen over the same stored questions: the choice is cleared and the temperature
    // stays, which makes one answer of two.
    await open();
    expect([count(), figure().value]).toEqual(['1 of 2 Questions Completed', '36.5']);
  });

  const [passed, failed] = [{ checkPassed: true }, { checkPassed: false }];
  // Each row gives the stored results that the server reports after the lost reply, the second
  // choice, the expected reason and the number of submissions. The person starts with a badge of
  // 1, so two stored results mean that the first attempt arrived, and one means that it did not.
  // Same answers that arrived are not sent again, and the reason is then not the 'Fit.' of a new
  // reply.
  it.each([
    ['are not sent again', [passed, failed], '2', 'Please speak to your manager.', 1],
    ['are sent when they are other ones', [passed, failed], '1', 'Fit.', 2],
    ['are sent again when the service never had them', [passed], '2', 'Fit.', 2],
  ])('is stored once when no reply came: the answers %s', async (...expected) => {
    const [, wellnessCheckResultList, option, reason, sent] = expected;
    server
      .on('GET hrm/clocking/companyClockWellnessStatus/today/7', {
        personClockStatus: [{ person: data.get()!.person, wellnessCheckResultList }],
      })
      .on(SEND, () => status(504));
    // Leaves the radio question alone, so that one choice completes the questionnaire.
    const [choice] = data.getQuestions()!.wellnessCheckItems;
    data.setQuestions({ wellnessCheckItems: [choice] });
    await open();
    await choose('2');
    save().click();
    await ready();
    // From here on the service replies, so a second submission would succeed with 'Fit.'.
    server.on(SEND, { checkPassed: true, reason: 'Fit.' });
    await choose(option);
    save().click();
    await vi.waitFor(() => expect(go).toHaveBeenCalled());
    expect(data.getResult()!.reason).toBe(reason);
    // The attempt that ended in 504 is counted too, so 1 means that nothing was sent after it.
    expect(server.calls.filter((call) => call === SEND)).toHaveLength(sent);
  });

  // The first press comes while there is no figure, so nothing is held and 36.5 gets through. The
  // second press holds it, and 20 is ignored. The third lets readings through again, and 36.9
  // arrives.
  it('holds a figure from one press to the next, but not an empty field', async () => {
    const { wand } = phone.thermometers;
    await TestBed.inject(ProbeService).connect({ ...wand, title: wand.name, measure_unit: 0 });
    await open();
    await measure('low');
    await press();
    await measure(36.5);
    await press();
    await measure(20);
    expect(figure().value).toBe('36.5');
    await press();
    await measure(36.9);
    expect(figure().value).toBe('36.9');
  });

  it('keeps a note that is written while the thermometer measures', async () => {
    const { wand } = phone.thermometers;
    await TestBed.inject(ProbeService).connect({ ...wand, title: wand.name, measure_unit: 0 });
    await open();
    // The reading of 37 comes while the note is being written. Had the note been put into a copy
    // of the question taken before that, the temperature would be lost.
    vi.spyOn(TestBed.inject(NotePopup), 'edit').mockImplementation(async () => {
      await measure(37);
      return 'After a run';
    });
    page.querySelectorAll<HTMLElement>('.question ion-button')[1].click();
    await vi.waitFor(() =>
      expect(data.getQuestions()!.wellnessCheckItems[1]).toMatchObject({
        value: 37,
        notes: 'After a run',
      }),
    );
  });

  // The question has a value, but isAnswered knows radio and temperature alone, so it stays open
  // and blocks the save button.
  it('cannot be saved with a question that the app has no answer to', async () => {
    const check = data.getQuestions()!;
    const wellnessCheckItems = [{ name: 'Sign here', fieldType: 'signature', value: 'x' }];
    data.setQuestions({ ...check, wellnessCheckItems } as WellnessCheck);
    await open();
    expect([count(), save().disabled]).toEqual(['0 of 1 Questions Completed', true]);
  });

  it('is known to nobody who comes later, in another screen or with another login', async () => {
    // No screen is opened in this test, so the first hook was registered during the setup. Its
    // criteria tell which target screens make the data be forgotten.
    const [{ to }, leave] = onSuccess.mock.calls[0];
    const screens = ['tab.user-wellness-result', 'tab.home'];
    // Going on to the result must keep the data, because that screen still has to read it.
    expect(screens.map((name) => to({ name }))).toEqual([false, true]);
    const known = () => [data.get(), data.getQuestions(), data.getResult()];
    const person = { id: '31', displayName: 'Ann Lee' };
    // Two ways to forget: running the hook by hand, and setting another login token.
    const leaving = [leave, () => TestBed.inject(DefaultHeaders).set('velmic-login-token', 'next')];
    for (const forget of leaving) {
      await data.loadQuestions('7');
      data.set({ name: 'Ann Lee', badge: 1, passed: 0, hasClockedIn: true, person });
      data.setResult({ checkPassed: false });
      // Makes sure that there is something to forget in each of the three places before the check
      // below.
      expect(known()).not.toContain(null);
      forget();
      // As an answer does that comes late.
      data.update({
        name: 'Ann Lee',
        badge: 2,
        passed: 0,
        hasClockedIn: true,
        person,
      });
      // The late update must not bring the person back after the data has been cleared.
      expect(known()).toEqual([null, null, null]);
    }
  });
});

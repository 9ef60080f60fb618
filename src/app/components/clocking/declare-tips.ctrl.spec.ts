/*
 * Drives the tips screen against a scripted server and scripted dialogs, and checks three things:
 * which requests went out and in what order, what was said, and where the tablet went next. A
 * single number, the charged tips, decides whether the server calls an amount under-declared.
 * Settings and failures have to be scripted before the step that triggers the request.
 */
import { TestBed } from '@angular/core/testing';
import { later, type SentRequest, status } from '../../../testing/fake-server';
import { SharedTablet } from '../../../testing/shared-tablet';
import { AS_THEMSELVES } from '../../core/session/hand-back';
import { SignoffService } from '../../domain/sign-off/signoff.service';
import { DeclareTipsController } from './declare-tips.ctrl';

/**
 * Method and path together, used both to script the server's answers and to compare the recorded
 * calls.
 */
const CHECK = 'POST tips/declare/check';
const POLL = 'GET payments/poll/7/synchronous';
const DECLARE = 'POST tips/declare';
const MANAGERS = 'GET hrm/employees/7/managementUsers';
const UNDER = 'Tip Under-Declaration';
const CANCEL = 'Cancel Tip Declaration';

describe('the tips of a day', () => {
  const ana = { id: '2', firstName: 'Ana', lastName: 'Ruiz' };
  let tablet: SharedTablet;
  let charged: number;
  const sign = vi.fn<SignoffService['sign']>();

  beforeEach(() => {
    // With nothing charged no amount from zero up is under-declared, so a test that wants the
    // manager raises this first. The handler reads the variable at each request.
    charged = 0;
    tablet = new SharedTablet();
    tablet.server
      .on('GET hrm/employees/1', { id: '1', firstName: 'Ben', lastName: 'Okoro' })
      .on(MANAGERS, [ana])
      .on(CHECK, ({ body }: SentRequest) => ({ underdeclared: body.amount < charged }))
      .on(POLL, null)
      .on(DECLARE, null);
    // The mock is shared by all tests, so its calls are wiped each time; by default the manager
    // signs.
    sign.mockReset().mockResolvedValue(ana);
    vi.spyOn(TestBed.inject(SignoffService), 'sign').mockImplementation(sign);
  });

  const setting = (key: string, value: string) =>
    tablet.server.on(`GET settings/7/${key}`, { value });
  const open = (src = 'CLOCK') =>
    tablet.open(DeclareTipsController, { src, clockedSection: 'Ovens' });
  type Screen = Awaited<ReturnType<typeof open>>;
  const declare = async (screen: Screen, amount: string) => {
    await screen.enter(amount);
    await screen.tap('Declare Tips');
  };
  const errors = ({ page }: Screen) =>
    [...page.querySelectorAll('.error')].map((error) => error.textContent);
  // The pattern respects case, so reads of settings such as TIP_DECLARATION_MAX_ATTEMPTS do not
  // count, nor do those of employees.
  const tipCalls = () => tablet.server.calls.filter((call) => /tips|payments/.test(call));
  // The exact path leaves out the checks, whose path goes on after it.
  const declared = () =>
    tablet.server.requests
      .filter(({ path }) => path === 'tips/declare')
      .map(({ body }) => body as unknown);

  it.each([
    ['CLOCK', ['lockScreen']],
    ['HOME', ['tab.home', {}, AS_THEMSELVES]],
  ])('are declared once checked; from %s it goes on to %s', async (src, next) => {
    const screen = await open(src);
    expect(screen.page.textContent).toMatch(/Ben Okoro.*Ovens/s);
    await declare(screen, '12,5');
    expect(tipCalls()).toEqual([CHECK, DECLARE]);
    expect(declared()).toEqual([
      { employeeId: '1', amount: 12.5, authorisedBy: null, previousAttempts: [] },
    ]);
    expect(tablet.go.mock.calls).toEqual([next]);
  });

  // With 50 charged and three attempts, 10 is checked, the payments are polled and 10 is checked
  // again, which leaves 2. Then 15 costs one check and leaves 1. With 20 none is left, so the
  // manager signs and confirms.
  it('below the charged ones need a manager once the attempts are used up', async () => {
    charged = 50;
    setting('TIP_DECLARATION_MAX_ATTEMPTS', '3');
    const screen = await open();
    await declare(screen, '10');
    expect(tipCalls()).toEqual([CHECK, POLL, CHECK]);
    await declare(screen, '15');
    expect(tablet.dialogs.shown.map(({ markup }) => markup)).toEqual([
      expect.stringContaining('have 2 attempts'),
      expect.stringContaining('have 1 attempts'),
    ]);
    expect(sign).not.toHaveBeenCalled();
    await declare(screen, '20');
    expect(sign.mock.calls[0][0]).toMatchObject({
      message: 'Ben Okoro is declaring total take-home tips of 20',
      employees: [ana],
    });
    expect(tablet.dialogs.shown.at(-1)!.text).toBe('Please confirm the declared tips');
    expect(tipCalls()).toEqual([CHECK, POLL, CHECK, CHECK, CHECK, DECLARE]);
    // The second 20 is the figure that the manager confirmed; it is added to the three refused
    // attempts.
    expect(declared()).toEqual([
      { employeeId: '1', amount: 20, authorisedBy: '2', previousAttempts: [10, 15, 20, 20] },
    ]);
  });

  it('can be signed off early, also when the managers could not be read at first', async () => {
    charged = 50;
    // Each request takes the next entry: the one made on opening fails, and the one made at
    // sign-off succeeds.
    const managers = [status(500), [ana]];
    tablet.server.on(MANAGERS, () => managers.shift());
    const screen = await open();
    tablet.dialogs.answers[UNDER] = ['Manager Signoff'];
    await declare(screen, '10');
    expect(tablet.dialogs.shown[0].markup).toBeUndefined();
    expect(declared()).toMatchObject([{ amount: 10, authorisedBy: '2' }]);
  });

  it('stay on the screen when the service cannot take them', async () => {
    charged = 50;
    tablet.server.on(POLL, status(500));
    const screen = await open();
    await declare(screen, '10');
    // A failed poll ends the attempt with an error and without a dialog.
    expect(errors(screen)).toEqual(['Error repolling payments']);
    await screen.tap('Declare Tips');
    // The poll is not repeated after its failure, so the second tap adds a single check.
    expect(tipCalls()).toEqual([CHECK, POLL, CHECK]);
    tablet.server.on(DECLARE, status(500));
    // 60 is above the charged 50 and passes the check, so the failure comes from the declaration
    // itself, and the tablet stays where it is.
    await declare(screen, '60');
    expect([errors(screen), tablet.go.mock.calls]).toEqual([['Error declaring tips'], []]);
    await declare(screen, '-1');
    expect(errors(screen)).toEqual(['Invalid tip amount']);
  });

  it('are no under-declaration while they could be either of two amounts', async () => {
    charged = 50;
    const screen = await open();
    await declare(screen, '1,500');
    expect(errors(screen)).toEqual(['Is it 1500 or 1.500?']);
    // The figure is stopped before any request, so it does not use up an attempt either.
    expect([tipCalls(), tablet.dialogs.shown]).toEqual([[], []]);
  });

  it.each<[string, () => void, string[], number]>([
    ['declares none', () => undefined, [CHECK, DECLARE], 1],
    [
      'needs no service where nothing is checked',
      () => setting('TIP_DECLARATION_CHECK_CHARGED_TIPS', 'false'),
      [],
      1,
    ],
    ['says so without a network', () => tablet.server.on(CHECK, status(502)), [CHECK], 2],
  ])('can be left out, which %s, and frees the tablet', async (_, prepare, calls, popups) => {
    // Comes before opening, because the screen reads its settings as soon as it is created.
    prepare();
    const screen = await open();
    // The first Cancel is answered with No and must change nothing; the second goes through.
    tablet.dialogs.answers[CANCEL] = ['No', 'Yes'];
    await screen.tap('Cancel');
    expect(tablet.go).not.toHaveBeenCalled();
    await screen.tap('Cancel');
    await vi.waitFor(() => expect(tablet.go.mock.calls).toEqual([['lockScreen']]));
    // popups counts the dialogs from the second Cancel on, and the one added is the question
    // answered with No. Without a network an error follows the question, which makes 2.
    expect([tipCalls(), tablet.dialogs.shown.length]).toEqual([calls, popups + 1]);
  });

  it('ask nothing of the next person when an answer comes late', async () => {
    const answer = later<unknown>();
    tablet.server.on(CHECK, answer.promise);
    const screen = await open();
    await declare(screen, '10');
    // The person leaves while the check is still open. The late answer says under-declared, yet it
    // may neither open a dialog nor move the tablet, which may be somebody else's by then.
    screen.leave();
    answer.resolve({ underdeclared: true });
    await screen.ready();
    expect([tablet.dialogs.shown, tablet.go.mock.calls]).toEqual([[], []]);
  });
});

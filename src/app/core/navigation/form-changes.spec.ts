/*
 * Runs a small form inside the real navigation and counts how often its user is asked about
 * unsaved entries. A test goes to a form state, enters a record that counts as opened, changes it,
 * and then tries a way out: another screen, sign-in, another outlet or a reload. The variable form
 * points at the form entered last, and the test dialogs give the prepared answer and keep what was
 * shown. The order matters, because the opened text is taken by an effect that must run before the
 * record is changed.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { StateService, type TransitionOptions } from '@uirouter/core';
import { DeviceFacts } from '../../../platform/ports';
import { fakePlatform } from '../../../testing/fake-platform';
import { screenReady } from '../../../testing/screen-ready';
import { TestDialogs } from '../../../testing/test-dialogs';
import { Dialogs } from '../dialogs/dialogs';
import { ScreenWork } from '../dialogs/screen-work';
import { EventBus, listen } from '../event-bus';
import { askAboutChanges } from './form-changes';
import { OutletForms } from './leave-question';
import { provideNavigation, watchNavigation } from './navigation';
import { ScreenArea } from './screen-area';
import type { ScreenState } from './screen-state';

/**
 * Compared as text without blanks, so note and isOn drop out here, and 5 equals "5". The empty
 * second line of days still holds its place.
 */
const OPENED = { name: 'Ana', age: 5, note: null, isOn: undefined, days: [{ id: 1 }, {}] };

/** The one on show. */
let form: Form;

@Component({
  selector: 'changed-form',
  template: 'form',
  providers: [ScreenWork],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Form {
  /**
   * Provided by the component itself, so that askAboutChanges finds this instance and settles the
   * form once a change is stored.
   */
  readonly work = inject(ScreenWork);
  readonly record = signal<object | null>(null);
  readonly changes = askAboutChanges(() => this.record(), {
    endsWithOutlet: true,
    goesAlong: (to) => to === 'tab.part',
  });

  constructor() {
    listen('companyChanged', () => this.record.set({ name: 'Somebody of the new outlet' }));
  }
  beforeEnter(): void {
    // eslint-disable-next-line @typescript-eslint/no-this-alias -- the test changes what is on show
    form = this;
  }
}

@Component({
  selector: 'other-screen',
  template: 'other',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Other {}

@Component({
  selector: 'form-frame',
  imports: [ScreenArea],
  template: '<screen-area />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Frame {}

const other = async () => Other;
/**
 * The two form states differ in keep and address only, so the same test can run with and without a
 * kept screen. The name signin lies outside "tab.", where the question has its own rule.
 */
const states: ScreenState[] = [
  { name: 'signin', url: '/login', screen: other },
  { name: 'tab', url: '/tab', abstract: true, keep: false, screen: async () => Frame },
  { name: 'tab.home', url: '/home', screen: other },
  { name: 'tab.part', url: '/part', screen: other },
  { name: 'tab.form', url: '/form', keep: false, screen: async () => Form },
  { name: 'tab.keptForm', url: '/kept', screen: async () => Form },
];

let page: ComponentFixture<Frame>;
let dialogs: TestDialogs;
/**
 * Empties the list as it counts, so a result covers only the time since the last call. In [await
 * go(way), asked()] the way is finished before the count.
 */
const asked = () => dialogs.shown.splice(0).length;
const answer = (text: 'Cancel' | 'Discard') => (dialogs.answers['Discard Changes'] = [text]);

/** Where the way leads in the end. */
async function go(name: string, options: TransitionOptions = {}): Promise<string> {
  const states = TestBed.inject(StateService);
  // A refused way rejects, which is an expected result here; the name read afterwards tells where
  // it ended.
  await states.go(name, {}, options).catch(() => undefined);
  await screenReady(page);
  return states.current.name!;
}

/**
 * Waits after setting the record, so that the first one is taken as the opened text before a test
 * changes it.
 */
async function enter(record: object): Promise<void> {
  form.record.set(record);
  await screenReady(page);
}

beforeEach(async () => {
  location.hash = '';
  TestBed.configureTestingModule({
    providers: [
      provideNavigation(states),
      ...fakePlatform({ secrets: { accessToken: 'token-7' } }),
      { provide: Dialogs, useClass: TestDialogs },
    ],
  });
  TestBed.runInInjectionContext(watchNavigation);
  dialogs = TestBed.inject(Dialogs) as TestDialogs;
  page = TestBed.createComponent(Frame);
  await screenReady(page);
});

// Lines that change places count as a change, since an empty line leaves a gap: [{ id: 1 }, {}]
// becomes [{"id":"1"},null], the other order [null,{"id":"1"}]. An empty record gives the text '',
// which is not null and so counts as opened.
it.each([
  ['still on its way', null, null, 0],
  ['that nobody touched', OPENED, OPENED, 0],
  [
    'that looks as it did',
    OPENED,
    { days: [{ id: '1' }, {}], isOn: false, age: '5', note: '', name: 'Ana' },
    0,
  ],
  ['whose text was changed', OPENED, { ...OPENED, note: 'x' }, 1],
  ['whose field was emptied', OPENED, { ...OPENED, name: '' }, 1],
  ['whose amount is none', OPENED, { ...OPENED, age: NaN }, 1],
  ['whose lines changed places', OPENED, { ...OPENED, days: [{}, { id: 1 }] }, 1],
  ['that was empty', {}, { name: 'Bo' }, 1],
])('whoever leaves a form %s is asked so many times', async (_, opened, entered, times) => {
  await go('tab.form');
  if (opened) await enter(opened);
  if (entered) form.record.set(entered);
  await go('tab.home');
  expect(asked()).toBe(times);
});

it.each(['tab.form', 'tab.keptForm'])(
  '%s asks at each visit and way, until it is stored',
  async (name) => {
    for (const visit of ['first', 'second']) {
      await go(name);
      await enter({ visit });
      form.changes.settle();
      // settle() only clears the opened text. Without this wait the effect would first run after
      // the next line and take the typed entry as opened, and nobody would be asked.
      await screenReady(page);
      form.record.set({ visit, typed: 'x' });
      // Home comes twice because a cancelled way agrees to nothing for the next one. The way to
      // tab.part passes unasked through goesAlong.
      for (const way of ['tab.home', 'tab.home', 'tab.part']) {
        answer('Cancel');
        expect([await go(way), asked()]).toEqual(way === 'tab.part' ? ['tab.part', 0] : [name, 1]);
      }
      await go(name);
      await enter({ visit });
      // Says that an empty record is stored, so visit alone now counts as unsaved although nothing
      // more was typed.
      form.changes.settle({});
      answer('Discard');
      expect([await go('tab.home'), asked()]).toEqual(['tab.home', 1]);
    }
    await go(name);
    await enter({});
    form.changes.settle();
    await screenReady(page);
    await enter({ typed: 'x' });
    const failure = { text: 'Not saved' };
    await form.work.change(
      () => Promise.reject(new Error()),
      failure,
      () => go('tab.home'),
    );
    expect(dialogs.shown.splice(0)).toMatchObject([failure]);
    answer('Cancel');
    expect([await go('tab.home'), asked()]).toEqual([name, 1]);
    // The same way home passes now: a stored change settles the form before it leads on, whereas
    // the failed one above left the entries unsaved.
    await form.work.change(
      async () => undefined,
      failure,
      () => go('tab.home'),
    );
    expect([TestBed.inject(StateService).current.name, asked()]).toEqual(['tab.home', 0]);
  },
);

it('whoever signs out is not asked, but the browser’s back button to sign-in is', async () => {
  await go('tab.form');
  await enter({});
  await enter({ typed: 'x' });
  answer('Cancel');
  // Only the source 'url' brings sign-in under the question. Cancelling keeps the form there for
  // the plain sign-out that follows.
  expect([await go('signin', { source: 'url' }), asked()]).toEqual(['tab.form', 1]);
  expect([await go('signin'), asked()]).toEqual(['signin', 0]);
});

it('asks before another outlet takes the place of what is entered, and not about what it brings', async () => {
  const outlets = TestBed.inject(OutletForms);
  const changeOutlet = async () => {
    const mayEnd = await outlets.mayEnd();
    // Two listeners answer this: one settles the form, the other sets the new outlet's record. The
    // effect then takes that record as opened, so leaving afterwards asks nothing.
    if (mayEnd) TestBed.inject(EventBus).emit('companyChanged', '8');
    await screenReady(page);
    return mayEnd;
  };
  await go('tab.form');
  await enter({});
  expect([await changeOutlet(), asked()]).toEqual([true, 0]);
  await enter({ typed: 'x' });
  answer('Cancel');
  expect([await changeOutlet(), asked(), form.record()]).toEqual([false, 1, { typed: 'x' }]);
  answer('Discard');
  expect([await changeOutlet(), asked()]).toEqual([true, 1]);
  expect([await go('tab.home'), asked()]).toEqual(['tab.home', 0]);
  expect([await changeOutlet(), asked()]).toEqual([true, 0]);
});

it('asks before something on the screen itself replaces the entries, but not for a dialog that goes with its screen', async () => {
  await go('tab.form');
  await enter({});
  await enter({ typed: 'x' });
  answer('Cancel');
  expect([await form.changes.mayReplace(), asked()]).toEqual([false, 1]);
  const { changes } = form;
  await go('signin');
  // The entries still differ from the opened text; it is shown() being false that spares the
  // question.
  expect([await changes.mayReplace(), asked()]).toEqual([true, 0]);
});

it.each([
  ['a browser', false],
  ['a phone', true],
])('in %s, a reload loses what is entered without a question: %s', async (_, isSilent) => {
  // Must come before the form is built, as it reads hasDevice once, when it decides whether to
  // listen for beforeunload.
  Object.assign(TestBed.inject(DeviceFacts), { hasDevice: isSilent });
  // dispatchEvent returns false when a listener has called preventDefault, so true means that the
  // page may go without a question.
  const mayUnload = () => window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  await go('tab.keptForm');
  await enter({});
  expect(mayUnload()).toBe(true);
  await enter({ typed: 'x' });
  expect(mayUnload()).toBe(isSilent);
  answer('Discard');
  await go('tab.home');
  // Discarding does not settle the kept form, but while it is not shown it no longer holds up a
  // reload.
  expect(mayUnload()).toBe(true);
});

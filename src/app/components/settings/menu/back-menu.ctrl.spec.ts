/*
 * Tests the settings page and the help page against a faked server. Answers are registered by
 * method and path and can be replaced during a test, which is how a lost right or another outlet
 * is played. Answers made with `later` are held back until the test resolves them, so it decides
 * what arrives first. The results are read from the page, the dialogs shown and the local storage.
 */
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { later, status } from '../../../../testing/fake-server';
import { TestScreen } from '../../../../testing/test-screen';
import { timeUntilEnd } from '../../../../testing/time-limits';
import { SqliteService } from '../../../core/database/sqlite.service';
import { createStatement } from '../../../core/database/tables';
import { EventBus } from '../../../core/event-bus';
import { makeCheckValue } from '../../../core/session/check-value';
import { BackMenuController } from './back-menu.ctrl';
import { SupportController } from './support.ctrl';

const MAY_SET_UP = 'GET security/isAllowed';
const BACKGROUND = 'GET settings/7/LOCK_SCREEN_BG';
const HELP_TEXT = 'GET settings/7/SUPPORT_HTML_ELEMENT';

describe('the settings page', () => {
  let screen: TestScreen;
  const entries = () =>
    [...screen.page.querySelectorAll('ion-label')].map((label) => label.textContent.trim());
  const titles = () => screen.dialogs.shown.map(({ title }) => title);
  const storage = () => TestBed.inject(LocalStorageService);

  // The right to set up is granted by default; a test that needs another answer registers its own
  // over it.
  beforeEach(() => {
    screen = new TestScreen();
    screen.server.on(MAY_SET_UP, { success: true });
  });

  // Puts one unfinished count of corporate 1 and outlet 7 into the local database. The table is
  // created first, as the insert would fail without it.
  async function countInProgress(): Promise<void> {
    const database = TestBed.inject(SqliteService);
    await database.executeSql(createStatement('stock_take'));
    await database.executeSql(
      `INSERT INTO stock_take (id, corporateId, companyId, typeId, countDate, isNewCount)
       VALUES ('1', '1', '7', '5', '', 'true')`,
    );
  }

  it('lists what the person may do', async () => {
    await screen.open(BackMenuController);
    const others = [
      'Log Report',
      'Clear App Data',
      'App Version',
      'Help & Support',
      'Developer Mode',
      'Change Password',
    ];
    expect(entries()).toEqual(['Setup', ...others]);
    // A right that cannot be found out counts as not given: after the reload 'Setup' is gone and
    // the other entries stay.
    screen.server.on(MAY_SET_UP, status(500));
    TestBed.inject(EventBus).emit('companyChanged', '8');
    await screen.ready();
    expect(entries()).toEqual(others);
  });

  it('waits five seconds at most for a connection that hangs', async () => {
    // This promise is not resolved at all, so only the time limit can end the wait.
    screen.server.on(MAY_SET_UP, later().promise);
    vi.useFakeTimers();
    // Not awaited yet, because the opening cannot finish before the faked clock has been moved on.
    const opening = screen.open(BackMenuController);
    // At 4900 ms the limit of 5000 has not passed, so there is no list yet. Another 200 make 5100,
    // and the list appears without the missing answer.
    await vi.advanceTimersByTimeAsync(4900);
    expect([entries(), screen.dialogs.loading()]).toEqual([[], true]);
    await vi.advanceTimersByTimeAsync(200);
    expect(entries()).toContain('Clear App Data');
    expect(screen.dialogs.loading()).toBe(false);
    await timeUntilEnd(opening);
    vi.useRealTimers();
  });

  it('asks one question at a double tap', async () => {
    await screen.open(BackMenuController);
    await screen.tap('Clear App Data', 2);
    expect(titles()).toEqual(['Clear Data']);
  });

  it('warns of work in progress, also after a sign-in that needed no password', async () => {
    await countInProgress();
    await screen.open(BackMenuController);
    // One answer is used per question. 'No' ends the first tap, 'Yes' leads the second on to
    // 'Clear Data', and the last 'Yes' belongs to the third tap, after a password is stored.
    screen.dialogs.answers['Local Count'] = ['No', 'Yes', 'Yes'];
    await screen.tap('Clear App Data');
    await screen.tap('Clear App Data');
    expect(titles()).toEqual(['Local Count', 'Local Count', 'Clear Data']);
    // With a check value stored, the question after the warning is for the password instead of
    // 'Clear Data'.
    storage().set('password', makeCheckValue('harbour'));
    screen.dialogs.answers['Enter Password'] = ['Cancel'];
    await screen.tap('Clear App Data');
    expect(titles().slice(3)).toEqual(['Local Count', 'Enter Password']);
  });

  it('keeps the background of the latest outlet, and none once it has been left', async () => {
    // The first answer is held back for outlet 7, the second for outlet 8 after the page has been
    // left.
    const late = [later<object>(), later<object>()];
    screen.server.on(BACKGROUND, () => late[0].promise);
    await screen.open(BackMenuController);
    storage().set('currentCompanyId', '8');
    screen.server.on('GET settings/8/LOCK_SCREEN_BG', { value: '/mill.png' });
    TestBed.inject(EventBus).emit('companyChanged', '8');
    await screen.ready();
    // Outlet 7 answers only after outlet 8 has been stored, and must not overwrite '/mill.png'.
    late[0].resolve({ value: '/quay.png' });
    await screen.ready();
    expect(storage().get('lockScreenBG')).toBe('/mill.png');

    screen.server.on('GET settings/8/LOCK_SCREEN_BG', () => late[1].promise);
    TestBed.inject(EventBus).emit('companyChanged', '8');
    screen.leave();
    // Removed after leaving but before the answer arrives, so a late write would show up as a
    // value other than null.
    storage().remove('lockScreenBG');
    late[1].resolve({ value: '/late.png' });
    await late[1].promise;
    await screen.ready();
    expect(storage().get('lockScreenBG')).toBeNull();
  });
});

describe('the help page', () => {
  // In plain quotes the placeholder stays literal text, which the page has to replace by the
  // address of the help desk.
  const text =
    'Mail <a href="mailto:help@quay.test">us</a>, or <a href="${FRESHDESK_URL}">here</a>';
  const desk = 'https://help.test';
  const corporates = [{ corporate: { id: 1, code: 'QUAY' } }];
  // The configuration is JSON held in a string. One case below cuts it off in the middle to make
  // it unreadable.
  const configured = { additionalConfiguration: JSON.stringify({ freshdeskURL: desk }) };

  // The last column lists the links after the mail link. Whoever may write gets the one in the
  // text and one more, others just the one in the text; null stands for a link that has no
  // address.
  it.each([
    ['whoever may write there', {}, [`${desk}`, `${desk}`]],
    ['anybody else', { [MAY_SET_UP]: { success: false } }, [desk]],
    ['a person whose right is unknown', { [MAY_SET_UP]: status(500) }, [null]],
    ['a corporate without one', { 'GET server/sso': { additionalConfiguration: '{"a"' } }, [null]],
    ['a corporate without a code', { 'GET security/my-corporates': [] }, [null]],
  ])('names the help desk to %s', async (_who, answers, links) => {
    const screen = new TestScreen();
    const all = {
      'GET security/my-corporates': corporates,
      'GET server/sso': configured,
      [MAY_SET_UP]: { success: true },
      [HELP_TEXT]: { value: text },
      ...answers,
    };
    // The answers of the case were spread last and so replace the defaults. They are registered
    // before opening, as the page loads at once.
    for (const [call, answer] of Object.entries(all)) screen.server.on(call, answer);
    await screen.open(SupportController);
    const found = [...screen.page.querySelectorAll('a')].map((link) => link.getAttribute('href'));
    expect(found[0]).toBe('mailto:help@quay.test');
    // A missing href and an empty one both count as null.
    expect(found.slice(1).map((href) => href || null)).toEqual(links);
  });

  it('says that a text could not be loaded, and tries again', async () => {
    const screen = new TestScreen();
    // No answer is registered for the help text, so the first load fails.
    await screen.open(SupportController);
    expect(screen.text).toContain('The help text could not be loaded');
    // An answer without a value is a success with nothing to show, which has a message of its own.
    screen.server.on(HELP_TEXT, {});
    await screen.tap('Try Again');
    expect(screen.text).toMatch(/No help is available here yet\.$/);
  });
});

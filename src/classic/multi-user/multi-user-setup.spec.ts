import { TestBed } from '@angular/core/testing';
import { TestScreen } from '../../testing/test-screen';
import { testDeployment } from '../../testing/fake-platform';
import { type PasswordRequest, PasswordPopup } from '../../app/components/settings/password-popup';
import { DEPLOYMENT } from '../../app/core/server/deployment-settings';
import { makeCheckValue } from '../../app/core/session/check-value';
import { KioskMode } from '../../app/core/session/kiosk-mode';
import { KioskModeService } from '../../app/core/session/kiosk-mode.service';
import { MultiUserSetupCtrl } from './multi-user-setup.ctrl';

const MASTER = 'lighthousekeeper';

describe('the set-up of a shared tablet', () => {
  let screen: TestScreen;
  let asked: string[];
  /** What is typed, time after time, until it is taken. */
  let typed: string[][];
  let faults: (string | null)[];

  beforeEach(() => {
    screen = new TestScreen();
    [asked, typed, faults] = [[], [], []];
    // Has to happen before a test opens the screen, which copies this value into a field when it
    // is built.
    TestBed.inject(DEPLOYMENT).masterPassPhrase = makeCheckValue(MASTER);
    const ask = async ({ title, faultOf }: PasswordRequest) => {
      asked.push(title);
      // Taking all entries out of the queue at once means that leftovers cannot answer a later
      // popup. When none is accepted, the popup ends as if cancelled.
      for (const entry of typed.splice(0)) {
        faults.push(faultOf(...entry));
        if (faults.at(-1) === null) return true;
      }
      return false;
    };
    vi.spyOn(TestBed.inject(PasswordPopup), 'ask').mockImplementation(ask);
  });
  // The deployment object is shared through its import, so a phrase left on it would outlast the
  // test.
  afterEach(() => delete testDeployment.masterPassPhrase);

  const table = () => TestBed.inject(KioskModeService);
  const hold = (kioskMode: boolean, kioskModePassword: string) =>
    table().replaceKioskMode({ kioskMode, showClockScreen: false, kioskModePassword });
  const choose = async (mode: boolean) => {
    const choice = screen.page.querySelector('ion-radio-group')!;
    // Sends the event that the radio group itself would send, with the mode as its value.
    choice.dispatchEvent(new CustomEvent('ionChange', { detail: { value: mode } }));
    await screen.ready();
  };
  const save = async (...entries: string[][]) => {
    typed = entries;
    await screen.tap('Save', 2);
  };

  it('leads home, where no back button leads away from', async () => {
    await screen.open(MultiUserSetupCtrl);
    screen.moments.afterEnter!();
    expect(screen.go.mock.calls).toEqual([['tab.home', {}, { location: 'replace' }]]);
  });

  it('sets a password where there is none, whatever the mode', async () => {
    await hold(true, '');
    await screen.open(MultiUserSetupCtrl);
    // Three tries in one popup: two that differ, two that are equal but empty, and a matching
    // pair. Only the last is accepted.
    await save(['kitchen', 'kitchn'], ['', ''], ['kitchen', 'kitchen']);
    expect(asked).toEqual(['Set Password']);
    expect(faults).toEqual(['Passwords do not match.', 'Please enter a password.', null]);
    const [row, ...others] = await table().getKioskModeSetting();
    expect(others).toEqual([]);
    expect(row).toMatchObject({ kioskMode: 'true', showClockScreen: 'false' });
    const { kioskModePassword } = row;
    // Asks KioskMode rather than comparing texts, so the test does not depend on the form in which
    // the password is kept.
    expect(TestBed.inject(KioskMode).isValidKioskModePassword('kitchen', kioskModePassword)).toBe(
      true,
    );
    expect(screen.go).toHaveBeenCalledWith('tab.menu');
  });

  it('changes only for who knows the password', async () => {
    await hold(true, 'kitchen');
    await screen.open(MultiUserSetupCtrl);
    await choose(false);
    await save(['wrong']);
    // The master pass phrase is accepted, hence the null among the faults, yet the mode stays true
    // because nothing is written.
    await save([MASTER]);
    expect((await table().readFlags()).kioskMode).toBe(true);
    await save(['kitchen']);
    expect((await table().readFlags()).kioskMode).toBe(false);
    expect(asked).toEqual(['Enter Password', 'Enter Password', 'Enter Password']);
    expect(faults).toEqual(['Incorrect password.', null, null]);
    // Three saves but one navigation: only the save with the device password gets as far as
    // writing.
    expect(screen.go).toHaveBeenCalledTimes(1);
  });

  it('saves nothing while what is stored cannot be read, and says what could not be stored', async () => {
    await hold(true, 'kitchen');
    await screen.open(MultiUserSetupCtrl);
    // With the read failing, the save must stop before the popup, so asked stays empty although
    // entries are waiting.
    const read = vi.spyOn(table(), 'getKioskModeSetting').mockRejectedValue(new Error('locked'));
    await save(['new', 'new']);
    // Reading works again from here, so the next save reaches the write, which is the step made to
    // fail now.
    read.mockRestore();
    expect(asked).toEqual([]);
    vi.spyOn(table(), 'replaceKioskMode').mockRejectedValue(new Error('full'));
    await save(['kitchen']);
    expect(screen.dialogs.shown.map(({ title }) => title)).toEqual(['Error', 'Error']);
    expect(screen.go).not.toHaveBeenCalled();
  });
});

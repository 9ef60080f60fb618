/*
 * Drives the confirmation step on its real model against a fake server, from the entered figures
 * to the requests and dialogs that follow. Saving first sends the body as a PUT for the variance,
 * may ask for a note, and then sends a POST that stores the sheet. Each test sets the server's
 * answers, opens the screen on a prepared cash-up and taps buttons by their text. What was sent,
 * asked and shown is then read from the fakes.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../../common/api.service';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, status } from '../../../../../testing/fake-server';
import { screenReady } from '../../../../../testing/screen-ready';
import { TestDialogs } from '../../../../../testing/test-dialogs';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { NotePopup, type NoteRequest } from '../../../../core/dialogs/note-popup';
import { OsdManagerModel } from '../osd-manager-model';
import { OsdConfirmationEntryController } from './osd-confirmation-entry.ctrl';

const SETTINGS = 'GET settings/group/7/OSD_SETTINGS';
const ALLOWANCE = 'GET settings/7/CASHSHEET_VARIANCE_WARNING_AMOUNT';
const VARIANCE = 'PUT OSDCashManager/7/2027-01-01/variance';
const POST = 'POST OSDCashManager/7/2027-01-01/v2';
const on = { value: 'true' };
const GREEN = 'var(--success)';
const RED = 'var(--danger)';

describe('the confirmation of a cash-up', () => {
  let server: FakeServer;
  let cashUp: OsdManagerModel;
  let dialogs: TestDialogs;
  let asked: NoteRequest[];
  let note: string | null;
  const go = vi.fn();

  beforeEach(() => {
    // Replaced by one that does nothing, so that no test depends on the DOM being able to scroll.
    Element.prototype.scrollIntoView = () => undefined;
    asked = [];
    note = 'A float was short';
    go.mockClear();
    // Answers for a plain run: variance is shown, the day has no sheet yet, and the POST succeeds.
    // A test overrides single answers with on(), also between two taps.
    server = new FakeServer()
      .on(SETTINGS, { settings: { OSD_SHOW_VARIANCE: on } })
      .on(ALLOWANCE, { value: '10' })
      .on('GET cash/cashsheets', [])
      .on(POST, { variance: { variance: -3.5 } });
    // Reads the note when it is called, so a test can still set it to null after this setup.
    const ask = async (request: NoteRequest) => {
      asked.push(request);
      return note;
    };
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        server.provider,
        ...fakePlatform(),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: NotePopup, useValue: { ask } },
        { provide: StateService, useValue: { go } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    cashUp = TestBed.inject(OsdManagerModel);
  });

  async function open() {
    // Puts the model where the earlier steps would have left it: an outlet, a day and the lists
    // gathered so far. It has to be done before the component is created.
    cashUp.reset('7');
    cashUp.businessDate.set('2027-01-01');
    cashUp.osdObj = { payoutItems: [] };
    cashUp.isUnderWay = true;
    const fixture = TestBed.createComponent(OsdConfirmationEntryController);
    const page = fixture.nativeElement as HTMLElement;
    await screenReady(fixture);
    // Looks the button up at each tap, as the page may have been rendered anew since the last one.
    const button = (text: string) =>
      [...page.querySelectorAll('ion-button')].find((one) => one.textContent.trim() === text)!;
    return {
      fields: () =>
        [...page.querySelectorAll('amount-field ion-input')].map(
          (field) => (field as HTMLIonInputElement).label,
        ),
      tap: async (text: string) => {
        button(text).click();
        await screenReady(fixture);
      },
    };
  }

  // Enough for a complete confirmation as long as the tax is not switched on.
  const enter = () => {
    cashUp.entries.confirmation.enter('sales', 1250);
    cashUp.entries.confirmation.closingTime.set('21:05');
  };
  const sent = (method: string) =>
    server.requests.filter((request) => request.method === method).map(({ body }) => body);

  // The columns are the case, the answer to the PUT, the variance shown when a note is asked for,
  // or null for no question, and the colour. A variance of -10 within the allowance needs no note,
  // but 0 does when the answer does not say it is allowed. An unknown variance or a failed request
  // asks nothing, and the sheet is still saved.
  it.each<[string, unknown, string | null, string]>([
    ['within the allowance', { variance: { variance: -10 }, withinAllowance: true }, null, GREEN],
    ['that is large', { variance: { variance: 10.01 }, withinAllowance: false }, '10.01', RED],
    ['nobody allows', { variance: { variance: 0 } }, '0', GREEN],
    ['the service does not know', { variance: { variance: null } }, null, ''],
    ['that cannot be asked for', status(500), null, ''],
  ])(
    'asks for a note only about a variance that is to be explained: %s',
    async (_, answer, shown, colour) => {
      server.on(VARIANCE, answer);
      const screen = await open();
      enter();
      await screen.tap('Save Cash Sheet');
      expect(asked.map(({ markup }) => markup)).toEqual(
        shown === null ? [] : [`Variance: <b style="color: ${colour}">${shown}</b>`],
      );
      const body = {
        companyId: '7',
        date: '2027-01-01',
        payoutItems: [],
        sales: 1250,
        tax: null,
        covers: null,
        includedTips: null,
        serviceCharge: null,
        vouchersSold: null,
        vouchersUsed: null,
        closingTime: '21:05',
      };
      // The list from the earlier step and the figures go out together, with null for each figure
      // whose setting is off.
      expect(sent('PUT')).toEqual([body]);
      // The same body again; the key "note" is there only if a note was asked for.
      expect(sent('POST')).toEqual([shown === null ? body : { ...body, note }]);
      // The -3.5 is from the answer to the POST, while the colour is the one of the first answer:
      // red in the case of 10.01, and none where that variance is unknown.
      expect(dialogs.shown).toMatchObject([
        { title: 'Cash Sheet Saved', markup: `Variance: <b style="color: ${colour}">-3.5</b>` },
      ]);
      expect(go).toHaveBeenCalledWith('tab.financial');
    },
  );

  it('sends nothing to a day that has a sheet, nor after the screen was left', async () => {
    server.on(VARIANCE, { variance: { variance: 50 } });
    // The popup gives no note, so the first save ends after the question.
    note = null;
    const screen = await open();
    enter();
    await screen.tap('Save Cash Sheet');
    server.on('GET cash/cashsheets', [{ id: 9, salesTotal: 1250, managerName: 'Ann' }]);
    await screen.tap('Save Cash Sheet');
    // Still one question after two taps: the second save finds Ann's sheet and stops before it
    // asks. Nothing was posted, so the entries still count as unsaved.
    expect(asked).toHaveLength(1);
    expect(sent('POST')).toEqual([]);
    expect(dialogs.shown.map(({ text }) => text)).toEqual([expect.stringContaining('by Ann')]);
    expect(cashUp.hasUnsaved()).toBe(true);
  });

  it('wants the tax also when the settings come at another try', async () => {
    server.on(SETTINGS, status(500));
    const screen = await open();
    expect(screen.fields()).toEqual(['Sales']);
    // Covers has a setting without a value, which leaves it off; only Tax joins Sales.
    server.on(SETTINGS, { settings: { OSD_CREATE_POS_READ: on, OSD_SHOW_COVERS: {} } });
    await screen.tap('Try Again');
    expect(screen.fields()).toEqual(['Sales', 'Tax']);
    enter();
    await screen.tap('Save Cash Sheet');
    // The missing tax stops the save before the variance is even asked for.
    expect(sent('PUT')).toEqual([]);
    // 0 is a value, so the required tax is now there.
    cashUp.entries.confirmation.enter('tax', 0);
    await screen.tap('Save Cash Sheet');
    expect(sent('POST')).toMatchObject([{ tax: 0 }]);
    // These settings do not hold OSD_SHOW_VARIANCE, and the dialog comes without a variance.
    expect(dialogs.shown.at(-1)).toMatchObject({ title: 'Cash Sheet Saved', markup: undefined });
  });
});

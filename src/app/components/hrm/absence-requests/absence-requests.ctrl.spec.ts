/*
 * Runs the whole screen of absence requests against a fake server and reads the result from the
 * page. Outlet '7' is chosen and loaded before each test, and '8' is there to switch to. The tests
 * cover how the requests are grouped, ordered and named, and what remains on the page when the
 * next outlet fails to load.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { ApiService } from '../../../../common/api.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, status } from '../../../../testing/fake-server';
import { onScreen } from '../../../../testing/on-screen';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { EventBus } from '../../../core/event-bus';
import { OutletAbsences } from '../outlet-absences';
import { SchedulingOutlet } from '../scheduling-outlet';
import { AbsenceRequestsCtrl } from './absence-requests.ctrl';

describe('the absence requests of an outlet', () => {
  let server: FakeServer;
  let fixture: ComponentFixture<AbsenceRequestsCtrl>;
  let page: HTMLElement;

  // A pending request of type '5' unless `more` says otherwise. Its fields are spread last, so
  // they replace the defaults.
  const request = (id: string, knownAs: string, startDate: string, more = {}) => ({
    id,
    employee: { id: '31', knownAs },
    startDate,
    endDate: '2027-03-09',
    absenceTypeId: '5',
    status: 'PENDING',
    cancelledByEmployee: false,
    ...more,
  });
  // First waits until the loading indicator is gone, then until the page is rendered. Checking
  // after only one of the two could still meet the old page.
  const answered = async () => {
    await vi.waitFor(() => expect(TestBed.inject(Dialogs).loading()).toBe(false));
    await fixture.whenStable();
  };
  // Gives each row of a group as 'name: type', read from the heading and the span right after it.
  // A row without a type name ends in ': '.
  const rows = (group: string) =>
    [...page.querySelectorAll(`.${group} ion-item`)].map((row) =>
      ['h3', 'h3 + span'].map((part) => row.querySelector(part)!.textContent).join(': '),
    );

  beforeEach(async () => {
    server = new FakeServer();
    for (const outlet of ['7', '8']) {
      server
        .on(`GET hrm/absences/type/company/${outlet}`, [{ id: '5', description: 'Holiday' }])
        .on(`GET hrm/absences/companyAbsenceRequests/${outlet}/past`, []);
    }
    // Type '6' is missing from the outlet's types on purpose, and Cleo has the earliest date but
    // withdrew. The requests are not in order of date, so the sorting shows.
    server.on('GET hrm/absences/companyAbsenceRequests/7/upcoming', [
      request('1', 'Ann', '2027-03-05'),
      request('2', 'Ben', '2027-03-02', { absenceTypeId: '6' }),
      request('3', 'Cleo', '2027-03-01', { cancelledByEmployee: true }),
      request('4', 'Dan', '2027-03-03', { status: 'APPROVED', absenceTypeId: '6' }),
    ]);
    const allowedCompanies = [
      { id: 7, companyName: 'Quay' },
      { id: 8, companyName: 'Mill' },
    ];
    TestBed.configureTestingModule({
      providers: [
        onScreen,
        provideIonicAngular({ animated: false }),
        server.provider,
        fakePlatform({ secrets: { userInfo: JSON.stringify({ allowedCompanies }) } }),
        { provide: Dialogs, useClass: TestDialogs },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    TestBed.inject(SchedulingOutlet).choose('7');
    fixture = TestBed.createComponent(AbsenceRequestsCtrl);
    page = fixture.nativeElement as HTMLElement;
    await answered();
  });

  it('are listed by their answers, without those that were withdrawn', () => {
    // Ben starts on 2 March and Ann on 5 March, so Ben comes first although the server sent Ann
    // first. His unknown type reads 'Undefined' because he is still waiting; Dan's is left blank
    // because he has his answer.
    expect(rows('PENDING')).toEqual(['Ben: Undefined', 'Ann: Holiday']);
    expect(rows('APPROVED')).toEqual(['Dan: ']);
    // Ann and Ben are the two who are pending and have not withdrawn.
    expect(TestBed.inject(OutletAbsences).rosterEditorNumberOfAbsences()).toBe(2);
  });

  it('leave the screen with their outlet, also when the next one’s cannot be loaded', async () => {
    const UPCOMING = 'GET hrm/absences/companyAbsenceRequests/8/upcoming';
    server.on(UPCOMING, () => status(503));
    // Outlet '8' has its types and past requests ready, so only the upcoming list fails.
    TestBed.inject(EventBus).emit('companyChanged', '8');
    await answered();
    expect(page.textContent).toContain('could not be loaded');
    // Staff of the former outlet must not stay on the page under the new one, even with nothing to
    // show instead.
    expect(page.textContent).not.toContain('Ann');

    // The reply is changed before the button is tapped, so the second attempt succeeds with an
    // empty list.
    server.on(UPCOMING, []);
    [...page.querySelectorAll('ion-button')]
      .find((button) => button.textContent.includes('Try Again'))!
      .click();
    await answered();
    expect(page.textContent).toContain('There are no current absence requests.');
  });
});

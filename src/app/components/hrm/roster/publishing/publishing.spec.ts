/*
 * Runs Publishing against a fake server and scripted dialogs, from the two questions put to the
 * server to the request that publishes. The week holds one shift that counts as unpublished, so
 * its list shows afterwards whether the shifts were marked as published. Dialog answers are keyed
 * by the title of the question, which also proves which of the two questions was asked.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../../../common/api.service';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, status } from '../../../../../testing/fake-server';
import { employee, roster, shift } from '../../../../../testing/roster';
import { TestDialogs } from '../../../../../testing/test-dialogs';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { RosterWeek } from '../../roster-week';
import { Publishing } from './publishing';

describe('publishing a roster', () => {
  const PUBLISH = 'POST hrm/rosterEditor/roster/publish/74';
  const STAFF = 'GET HRMServicesManager/outlet/staff/';
  let server: FakeServer;
  let dialogs: TestDialogs;
  let week: RosterWeek;
  // Stands for whether the screen is still in view. It is created once for the whole suite, so a
  // test that sets it to false has to set it back.
  const shown = signal(true);

  beforeEach(() => {
    server = new FakeServer()
      .on(STAFF, [
        { id: 1, firstName: 'Ann', lastName: 'Lee', email: null },
        { id: 2, firstName: 'Bob', lastName: '<i>Ray</i>', email: null },
        { id: 3, firstName: 'Cy', lastName: 'Fox', email: 'cy@fox.test' },
      ])
      .on(PUBLISH, null);
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        fakePlatform(),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: CURRENT_SCREEN, useValue: { shown } },
        Publishing,
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    week = TestBed.inject(RosterWeek);
    week.roster.set(
      roster([employee('31', 'Ann', [shift('1', '9:00-17:00', { lastModified: 200 })])]),
    );
    // No outlet is chosen.
    server.on('GET hrm/rosterEditor/roster//isPublished', { success: false });
  });

  it('sends everything the first time, and names those whom it does not reach', async () => {
    dialogs.answers['Publish Shifts'] = ['Publish'];
    await TestBed.inject(Publishing).publishShifts();
    // Only staff whose email is null are named, so Cy Fox is left out. Tags within a name arrive
    // escaped, because the popup takes markup.
    expect(dialogs.shown[0].markup).toContain('(Ann Lee,Bob &lt;i&gt;Ray&lt;/i&gt;</b>');
    // The flag travels twice, as text in the query and as a boolean in the body.
    expect(server.requests.at(-1)).toMatchObject({
      query: { changesOnly: 'false' },
      body: { changesOnly: false },
    });
    expect(week.unpublishedShifts()).toEqual([]);
  });

  it('sends the changes alone later, and keeps them when that fails', async () => {
    // These answers take the place of those from the setup: the roster now counts as published,
    // and publishing itself fails.
    server
      .on('GET hrm/rosterEditor/roster//isPublished', { success: true })
      .on(PUBLISH, () => status(503));
    dialogs.answers['Updates Only'] = ['Publish'];
    await TestBed.inject(Publishing).publishShifts();
    expect(server.requests.at(-1)!.query).toEqual({ changesOnly: 'true' });
    expect(dialogs.shown.at(-1)!.text).toBe('PUT(update) failed!');
    // The shift is still listed, so the manager can try again.
    expect(week.unpublishedShifts()).toHaveLength(1);
  });

  it('asks nobody who came to the tablet meanwhile', async () => {
    // The screen goes out of view while the question to the server is under way, before any dialog
    // could open.
    server.on('GET hrm/rosterEditor/roster//isPublished', () => {
      shown.set(false);
      return { success: true };
    });
    await TestBed.inject(Publishing).publishShifts();
    shown.set(true);
    expect(dialogs.shown).toEqual([]);
  });

  it('says when it cannot begin', async () => {
    // One failed request of the two is enough: the error is the only dialog, and no question
    // follows it.
    server.on(STAFF, () => status(503));
    await TestBed.inject(Publishing).publishShifts();
    expect(dialogs.shown.map(({ title }) => title)).toEqual(['Error']);
  });
});

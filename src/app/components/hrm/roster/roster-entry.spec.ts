/*
 * Checks, for each way of coming to "Roster", which screen follows and which outlet is chosen
 * afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { fakePlatform } from '../../../../testing/fake-platform';
import { SchedulingOutlet } from '../scheduling-outlet';
import { RosterEntry } from './roster-entry';

const [QUAY, MILL] = [
  { id: 7, companyName: 'Quay' },
  { id: 8, companyName: 'Mill' },
];

// The columns are the case's name, the outlets allowed to the user, the outlet chosen before, the
// screen come from, the screen expected and the outlet name expected. The last two rows differ
// only in the screen come from: that alone decides between the same roster and a new choice.
it.each([
  ['the only outlet', [QUAY], '', 'tab.home', 'tab.outletSchedule', 'Quay'],
  ['a choice of several', [QUAY, MILL], '', 'tab.home', 'tab.selectSchedulingOutlet', ''],
  ['a choice that says that there is none', [], '', 'tab.home', 'tab.selectSchedulingOutlet', ''],
  ['back to the same roster', [QUAY, MILL], '8', 'tab.addNewShift', 'tab.outletSchedule', 'Mill'],
  ['a new choice', [QUAY, MILL], '8', 'tab.outletSchedule', 'tab.selectSchedulingOutlet', 'Mill'],
])('"Roster" leads to %s', (_, allowedCompanies, chosen, from, screen, outletName) => {
  TestBed.configureTestingModule({
    providers: fakePlatform({ secrets: { userInfo: JSON.stringify({ allowedCompanies }) } }),
  });
  const outlet = TestBed.inject(SchedulingOutlet);
  outlet.choose(chosen);
  // Has to run before the name is read, because with a single allowed outlet this call is what
  // chooses it.
  expect(TestBed.inject(RosterEntry).screenAfter(from)).toBe(screen);
  expect(outlet.outletName()).toBe(outletName);
});

import type { ClockedPerson } from '../../../common/clocking/clock-records';
import type { PersonWellness } from '../../../common/wellness/wellness-records';
import { fullName } from '../../core/format/full-name';
import { inOrderOf } from '../../core/format/in-order-of';

/** A member of staff as the dashboard and its chooser list them. */
export interface StaffWellness {
  /** First and last name. */
  name: string;
  /** Checks of today. */
  badge: number;
  passed: number;
  hasClockedIn: boolean;
  person: ClockedPerson;
}

export function staffFrom(statuses: readonly PersonWellness[]): StaffWellness[] {
  return statuses
    .filter(({ person }) => person)
    .map(({ person, lastClockEvent, wellnessCheckResultList }) => {
      const name = fullName(person);
      const results = wellnessCheckResultList ?? [];
      return {
        name,
        badge: results.length,
        passed: results.filter(({ checkPassed }) => checkPassed === true).length,
        hasClockedIn: !!lastClockEvent,
        person: {
          ...person,
          displayName: person.displayName || name,
          // Whoever searches for a name must not find PINs, nor the parts of an address.
          pin: undefined,
          serverNumber: undefined,
          avatarURL: undefined,
        },
      };
    })
    .sort(inOrderOf(({ person }) => person.displayName));
}

/** Somebody who was checked twice counts twice. */
export function countsOf(staff: readonly StaffWellness[]) {
  const completed = sum(staff.map(({ badge }) => badge));
  const passed = sum(staff.map((member) => member.passed));
  return { completed, passed, failed: completed - passed };
}

function sum(figures: number[]): number {
  return figures.reduce((total, figure) => total + figure, 0);
}

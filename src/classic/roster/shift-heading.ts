/*
 * Shows the day, department, position and start of a shift, finding the names through the section
 * id in the given schedule. A section that the schedule does not know leaves department and
 * position blank.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { OpenShift } from '../../common/hrm/roster-records';
import type { Schedule } from './schedule';

/** When and where a shift is. */
@Component({
  selector: 'shift-heading',
  template: `
    @let it = shift();
    <p class="date">
      {{ schedule().getDayShortName(it.shiftDate) }}
      {{ schedule().getDayOfMonth(it.shiftDate) }}
      {{ schedule().getMonthShort(it.shiftDate) }}
    </p>
    <p>
      Department:
      {{ schedule().getDepartmentByRosterSectionId(it.rosterSectionId)?.description }}
    </p>
    <p>Position: {{ schedule().getRosterSection(it.rosterSectionId)?.description }}</p>
    <p>Shift Start: {{ start() }}</p>
  `,
  styleUrl: './shift.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShiftHeading {
  readonly schedule = input.required<Schedule>();
  readonly shift = input.required<OpenShift>();
  /**
   * Comes as finished text, so the parent decides on its format and the shift's own start is not
   * read here.
   */
  readonly start = input.required<string>();
}

import { computed, inject, Injectable } from '@angular/core';
import { RosterEditorV2Service } from '../../../../../common/hrm/roster-editor-v2.service';
import type { Department, RosterSection } from '../../../../../common/hrm/roster-records';
import { LoadedList } from '../../../../core/async/loaded-list';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { inOrderOf } from '../../../../core/format/in-order-of';

/** The sections of the current outlet, for each of which somebody can have a pay rate. Departments may share some. */
@Injectable()
export class OutletSections {
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly departments = new LoadedList<Department>();
  private readonly all = computed<readonly RosterSection[]>(() =>
    (this.departments.entries() ?? []).flatMap((one) => one.rosterSections),
  );

  readonly outletId = inject(OutletChoice).current() ?? '';
  readonly failed = this.departments.failed;
  /** Each once, as it is described first. */
  readonly choices = computed(() => {
    const sections = this.all();
    return sections
      .filter(({ id }, index) => sections.findIndex((other) => other.id === id) === index)
      .toSorted(inOrderOf(({ description }) => description));
  });

  load(): Promise<boolean> {
    return this.departments.load(this.outletId, () =>
      this.rosters.getDepartmentSectionMap(this.outletId),
    );
  }

  /** As a section is described last; the id of one that the outlet does not have. */
  nameOf(id: string): string {
    return this.all().findLast((section) => section.id === id)?.description ?? id;
  }
}

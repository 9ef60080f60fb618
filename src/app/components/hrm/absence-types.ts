import { inject, Injectable } from '@angular/core';
import { EmployeesService } from '../../../common/employees/employees.service';
import type { AbsenceType } from '../../../common/hrm/absence-records';
import { AbsenceService } from '../../../common/hrm/absence.service';
import { inOrderOf } from '../../core/format/in-order-of';

/** The types of absence that somebody may take. */
@Injectable({ providedIn: 'root' })
export class AbsenceTypes {
  private readonly employees = inject(EmployeesService);
  private readonly absences = inject(AbsenceService);

  /** By name. Rejects when the person or the outlet's types cannot be read. */
  async choicesFor(personId: string, outletId: string): Promise<AbsenceType[]> {
    const [{ payType }, types] = await Promise.all([
      this.employees.getEmployee(outletId, personId),
      this.absences.getCompanyAbsenceTypes(outletId),
    ]);
    return allowedTypes(types, payType?.code);
  }
}

/** What a pay type allows. Without one, only what is open to everybody. */
export function allowedTypes(types: readonly AbsenceType[], payType?: string): AbsenceType[] {
  const isAllowed = ({ validHourly, validSalaried }: AbsenceType) => {
    if (payType === SALARIED) return validSalaried;
    if (payType === HOURLY) return validHourly;
    return validHourly && validSalaried;
  };
  return types.filter(isAllowed).sort(inOrderOf(({ description }) => description));
}

const SALARIED = '1003001';
const HOURLY = '1003002';

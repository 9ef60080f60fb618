import { inject, Injectable } from '@angular/core';
import type { EmployeeRecord } from '../../../common/employees/employee-records';
import { EmployeesService } from '../../../common/employees/employees.service';
import type { LabelPrinter } from '../../../common/printing/label-printer';
import type { LabelTemplate } from '../../../common/printing/label-template';
import { PrintingService } from '../../../common/printing/printing.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { DeviceFacts } from '../../../platform/ports';
import { CompanySettings } from '../../core/server/company-settings.service';

/** What labels are made from. Every reading fails as its request does. */
@Injectable({ providedIn: 'root' })
export class LabelSources {
  private readonly printing = inject(PrintingService);
  private readonly employees = inject(EmployeesService);
  private readonly settings = inject(CompanySettings);
  private readonly storage = inject(LocalStorageService);
  private readonly facts = inject(DeviceFacts);

  /** Null when the answer is empty. */
  async printers(companyId: string): Promise<readonly LabelPrinter[] | null> {
    const platform = this.facts.hasDevice ? this.facts.platform : null;
    return (await this.printing.getAllPrintersByCompany({ companyId }, platform)).data;
  }

  async templates(): Promise<readonly LabelTemplate[]> {
    return (await this.printing.getAllTemplates()).data ?? [];
  }

  /** The person at work, without what nobody may read on a label: both numbers can be the person's PIN. */
  async employee(): Promise<EmployeeRecord> {
    const personId = this.storage.get('currentPersonId') ?? '';
    const employee = { ...(await this.employees.getEmployee(null, personId)) };
    delete employee['pin'];
    delete employee['serverNumber'];
    return employee;
  }

  /** Whether the outlet's labels expire at the midnight before. */
  async roundsExpiry(outletId: string): Promise<boolean> {
    const setting = await this.settings.getSettingPromise(
      outletId,
      'Label_Expire_Roundup',
      'SIMPLE',
    );
    if (!setting) throw new Error('The answer is empty');
    return setting.value === 'true';
  }
}

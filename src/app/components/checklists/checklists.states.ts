import { type Injector, type Signal, signal } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { inTime } from '../../core/async/in-time';
import type { ScreenState } from '../../core/navigation/screen-state';
import { CompanySettings } from '../../core/server/company-settings.service';
import { BusinessDates } from '../../domain/outlets/business-dates';

/** When the business day is and ends at the current outlet. */
export interface BusinessDay {
  /** "yyyy-MM-dd"; null when the service does not tell in time. */
  currentBusinessDate: string | null;
  /** "HH:mm" as its `value`. It may come later than the screen. */
  dayCutOffTime: Signal<{ value?: unknown } | null>;
}

async function businessDay(injector: Injector): Promise<BusinessDay> {
  const outletId = injector.get(LocalStorageService).get('currentCompanyId') ?? '';
  const dayCutOffTime = signal<{ value?: unknown } | null>(null);
  const cutOffRead = injector
    .get(CompanySettings)
    .getSettingPromise(outletId, 'DAY_CUT_OFF_TIME', 'SIMPLE', true)
    .then((setting) => dayCutOffTime.set(setting))
    .catch(() => undefined);
  const [currentBusinessDate] = await Promise.all([
    injector.get(BusinessDates).told(outletId),
    inTime(cutOffRead),
  ]);
  return { currentBusinessDate, dayCutOffTime };
}

export const checklistStates: ScreenState[] = [
  {
    name: 'tab.checklist',
    url: '/checklist/:companyId?',
    title: 'Checklists',
    root: true,
    keep: false,
    // The menu names no outlet, and the address must lead back here without one. The list changes it itself.
    params: { companyId: { squash: true, dynamic: true } },
    screen: () => import('./list/checklist.ctrl').then((m) => m.ChecklistController),
  },
  {
    name: 'tab.checklist-subtasks',
    url: '/checklist-tasks/:companyId/:taskId?appliesTo',
    keep: false,
    load: businessDay,
    screen: () => import('./tasks/checklist-subtasks.ctrl').then((m) => m.CheckListSubTasksCtrl),
  },
  {
    name: 'tab.editItem',
    url: '/checklist-tasks/:companyId/:taskId/:itemId?appliesTo',
    keep: false,
    screen: () => import('./set-up/item-edit.ctrl').then((m) => m.ItemEditCtrl),
  },
  {
    name: 'tab.filterItem',
    url: '/filter-task/:companyId/:taskId/:itemId?appliesTo',
    title: 'Checklists Details',
    keep: false,
    screen: () => import('./set-up/task-filter.ctrl').then((m) => m.TaskFilterCtrl),
  },
];

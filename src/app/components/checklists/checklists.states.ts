import type { Injector } from '@angular/core';
import { CompanyDatesService } from '../../../common/company-dates/company-dates.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { ScreenState } from '../../core/navigation/screen-state';
import { CompanySettings } from '../../core/server/company-settings.service';

/** When the business day is and ends at the current outlet. */
export interface BusinessDay {
  /** "yyyy-MM-dd" */
  currentBusinessDate: string | null;
  /** "HH:mm" as its `value`. */
  dayCutOffTime: { value?: unknown } | null;
}

async function businessDay(injector: Injector): Promise<BusinessDay> {
  const outletId = injector.get(LocalStorageService).get('currentCompanyId') ?? '';
  const [currentBusinessDate, dayCutOffTime] = await Promise.all([
    injector.get(CompanyDatesService).getCurrentBusinessDate(outletId),
    injector.get(CompanySettings).getSettingPromise(outletId, 'DAY_CUT_OFF_TIME', 'SIMPLE', true),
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

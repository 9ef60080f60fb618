/*
 * Declares the workflow's two screens; the code of each is loaded when its `screen` is called.
 */
import type { ScreenState } from '../../app/core/navigation/screen-state';

export const workflowStates: ScreenState[] = [
  {
    name: 'tab.checklist-items',
    url: '/checklist-items/:taskId/:selectedCompanyId/:selectedDate',
    keep: false,
    // The three names in the URL are the keys that a tapped task row passes to `go`.
    screen: () =>
      import('../../app/components/haccp/checklists/task-items.ctrl').then(
        (m) => m.ChecklistSubtasksController,
      ),
  },
  {
    name: 'tab.workflow',
    url: '/workflow',
    keep: false,
    params: { type: 'WORKFLOW' },
    area: 'tab-home',
    screen: () => import('./workflow.ctrl').then((m) => m.WorkflowController),
  },
];

/*
 * Leads from an object's type and id to its attachments screen, whose code is loaded on demand.
 */
import type { ScreenState } from '../../app/core/navigation/screen-state';

export const attachmentStates: ScreenState[] = [
  {
    name: 'tab.objectattachments',
    url: '/attachments/:objectType/:objectId',
    keep: false,
    area: 'tab-inventory',
    screen: () => import('./attachments.ctrl').then((m) => m.AttachmentsCtrl),
  },
];

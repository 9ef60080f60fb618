/*
 * Reads and changes the four kinds of permission that a role holds: views, actions, objects of the
 * user interface and alerts. Beside them it serves the lists from which these are chosen. Each
 * route first passes administeredCorporate or administeredRole, so somebody who does not look
 * after the corporate gets no list either. What is added has to be in its list, and it lands in an
 * array of the role itself, which the reading and deleting routes use too.
 */
import {
  actionGroups,
  actions,
  alertCategories,
  alertMessageTypes,
  listViewers,
  objectViews,
  serviceViews,
  uiObjectTypes,
} from '../../sample/permission-objects';
import type { ActionPermission, UiPermission } from '../../sample/roles';
import { Refusal, type Call, type Service } from '../../service';
import { administeredCorporate } from './administered';
import { administeredRole } from './roles';

const CORPORATE = 'permission/corporates/:corporateId';
const ROLE = `${CORPORATE}/roles/:roleId`;

/** What a role may do, and what it can be given. The service stores what is sent twice as two permissions. */
export function rolePermissionRoutes(service: Service): void {
  // administeredCorporate returns a corporate or throws, so the && merely puts the check before
  // the records.
  const list = (path: string, records: (call: Call) => unknown) =>
    service.get(`${CORPORATE}/${path}`, (call) => administeredCorporate(call) && records(call));

  list('views', () => serviceViews);
  service.get(`${ROLE}/views`, (call) => administeredRole(call).views);
  service.post(`${ROLE}/views`, (call) => {
    // The record of the list itself is pushed, with no id of its own. Deleting therefore goes by
    // the id of the view, and takes away one entry at a time if the view is there twice.
    administeredRole(call).views.push(known(serviceViews, call.id('id')));
  });
  service.delete(`${ROLE}/views/:id`, (call) => remove(call, administeredRole(call).views));

  list('actionGroups', () => actionGroups);
  list('actions', () => actions.map(({ id, name }) => ({ id, name })));
  service.get(`${ROLE}/actions`, (call) => administeredRole(call).actions.map(actionAnswer));
  service.post(`${ROLE}/actions`, (call) => {
    const role = ownRole(call);
    const { actionId, actionGroupId } = call.body;
    // An action wins when both are sent, and with neither the search among the groups refuses. One
    // of the two ids is stored, and actionAnswer tells by it which list to search.
    const about = actionId
      ? { actionId: known(actions, actionId).id }
      : { actionGroupId: known(actionGroups, actionGroupId).id };
    role.actions.push({ id: call.world.newId(), ...about, allowed: call.choice('allowed') });
  });
  service.delete(`${ROLE}/actions/:id`, (call) => remove(call, administeredRole(call).actions));

  list('uiObjectTypes', () => uiObjectTypes);
  list('uiViews', () => objectViews.map(({ id, description }) => ({ id, description })));
  list('uiViews/:viewId/pages', (call) =>
    known(objectViews, call.param('viewId')).pages.map(({ id, name }) => ({ id, name })),
  );
  // The page is searched among those of its view, so a page of another view is refused.
  list('uiViews/:viewId/pages/:pageId/displayElements', (call) => {
    const { pages } = known(objectViews, call.param('viewId'));
    return known(pages, call.param('pageId')).elements;
  });
  list('listViewers', () => listViewers.map(({ id, title }) => ({ id, title })));
  list('listViewers/:viewerId/pages', (call) => known(listViewers, call.param('viewerId')).pages);
  service.get(`${ROLE}/uiPermissions`, (call) =>
    administeredRole(call).uiPermissions.map(uiAnswer),
  );
  service.post(`${ROLE}/uiPermissions`, (call) => {
    const role = ownRole(call);
    // A number becomes text here: 3 and '3' are the same type, as the keys in uiObjects are text.
    const typeCode = String(call.body['uiObjectTypeID'] ?? '');
    // The object is searched among those of its type, so the id of a page does not pass for a view
    // unless a view has it too.
    const { id: objectId } = known(uiObjects(typeCode).objects, call.id('objectId'));
    const isAllowed = call.choice('isAllowed');
    role.uiPermissions.push({ id: call.world.newId(), typeCode, objectId, isAllowed });
  });
  service.delete(`${ROLE}/uiPermissions/:id`, (call) =>
    remove(call, administeredRole(call).uiPermissions),
  );

  service.get(`${ROLE}/alertCategories`, (call) => administeredRole(call) && alertCategories);
  service.get(`${ROLE}/alertMessageTypes`, (call) => administeredRole(call) && alertMessageTypes);
  service.get(`${ROLE}/alerts`, (call) => administeredRole(call).alerts);
  service.post(`${ROLE}/alerts`, (call) => {
    const role = ownRole(call);
    const { velmicMessageTypeId: type, velmicMessageTypeCategoryId: category } = call.body;
    // Both sides are true when neither is sent and false when both are, so equality means that
    // there is not exactly one.
    if (!type === !category) throw new Refusal(400, 'An alert has a category or a message type.');
    if (type) known(alertMessageTypes, type);
    else known(alertCategories, category);
    const flags = ['sendEmail', 'sendSMS', 'createTask', 'urgent', 'important'];
    // The flags become fields of the alert beside the two ids, of which one stays without a value.
    role.alerts.push({
      id: call.world.newId(),
      velmicMessageTypeId: type,
      velmicMessageTypeCategoryId: category,
      ...Object.fromEntries(flags.map((flag) => [flag, call.choice(flag)])),
    });
  });
  service.delete(`${ROLE}/alerts/:id`, (call) => remove(call, administeredRole(call).alerts));
}

/** The role of the path, which the body has to name too. */
function ownRole(call: Call) {
  const role = administeredRole(call);
  if (call.id('roleId') !== role.id) throw new Refusal(400, 'This is for another role.');
  return role;
}

/**
 * Finds a record by its id or refuses with 400. The comparison is strict and ids are text, so a
 * number finds nothing.
 */
function known<T extends { id: string }>(records: readonly T[], id: unknown): T {
  const record = records.find((one) => one.id === id);
  if (!record) throw new Refusal(400, 'This is nothing that a role can be given.');
  return record;
}

/**
 * Changes the array in place, so it has to get the role's own array and not a copy. Without the
 * check, an index of -1 would make splice remove the last permission.
 */
function remove(call: Call, records: { id: string }[]): void {
  const index = records.findIndex(({ id }) => id === call.param('id'));
  if (index < 0) throw new Refusal(404, 'The role has no such permission.');
  records.splice(index, 1);
}

/**
 * Fills one of group and action and leaves the other null. A permission with id '9', actionId '4'
 * and allowed true gives group null, action with id '4' and its description, and permission { id:
 * '9', allowed: true }.
 */
function actionAnswer({ id, actionId, actionGroupId, allowed }: ActionPermission) {
  const records = actionId ? actions : actionGroups;
  const { id: aboutId, description } = known(records, actionId ?? actionGroupId);
  const about = { id: aboutId, description };
  return {
    group: actionId ? null : about,
    action: actionId ? about : null,
    permission: { id, allowed },
  };
}

/**
 * The name of the field depends on the type: with typeCode '3' the page comes under viewPageBean,
 * next to permissionBean.
 */
function uiAnswer({ id, typeCode, objectId, isAllowed }: UiPermission) {
  const { field, objects } = uiObjects(typeCode);
  return { [field]: known(objects, objectId), permissionBean: { id, isAllowed } };
}

/** All objects of a type, and the field in which a permission names one. */
function uiObjects(typeCode: string): { field: string; objects: readonly { id: string }[] } {
  // Pages go out without their elements, and views and viewers below without their pages, so an
  // answer holds the one object and not all that is under it.
  const pages = objectViews.flatMap((view) => view.pages.map(({ id, name }) => ({ id, name })));
  const elements = objectViews.flatMap((view) => view.pages.flatMap((page) => page.elements));
  const [views, viewers] = [objectViews, listViewers].map((list) =>
    list.map(({ pages: _, ...record }) => record),
  );
  const listPages = listViewers.flatMap((viewer) => viewer.pages);
  const types: Record<string, ReturnType<typeof uiObjects>> = {
    '1': { field: 'objectView', objects: views },
    '2': { field: 'listViewBean', objects: viewers },
    '3': { field: 'viewPageBean', objects: pages },
    '4': { field: 'listPageBean', objects: listPages },
    '5': { field: 'displayElementBean', objects: elements },
  };
  if (!types[typeCode]) throw new Refusal(400, 'There is no such type of object.');
  return types[typeCode];
}

/*
 * Runs the permission logic of a role against a fake server, without rendering a screen. Each test
 * opens a fresh set of services, registers answers by method and path, and then compares titles,
 * staged entries, requests and dialogs. The longer tests replace an answer halfway, so the order
 * of their steps matters: what an earlier save or removal left behind is the starting point of the
 * next one.
 */
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { later, type SentRequest, settled, status } from '../../../../../testing/fake-server';
import { TestScreen } from '../../../../../testing/test-screen';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { AlertPermissions } from './kinds/alert-permissions';
import { stagedFrom } from './kinds/permission-kind';
import { UiObjectSteps } from './kinds/ui-object-steps';
import { rolePermissionProviders, RolePermissions } from './role-permissions';

const CORPORATE = 'permission/corporates/1';
const ROLE = `${CORPORATE}/roles/5`;
/**
 * The ids of the kinds. RolePermissions starts with the first of its kinds, '1'.
 */
const [VIEWS, GROUPS, ACTIONS, UI, ALERTS] = ['1', '2', '3', '4', '5'];

/**
 * A record as the actions resource returns it. The permission has an id of its own, apart from
 * that of the action, and removal needs the former.
 */
const denied = (id: number, action: number) => ({
  action: { id: action, description: `Action ${action}` },
  permission: { id, allowed: false },
});

/**
 * Builds the providers in an injector of their own, with the ScreenWork they depend on, so no test
 * sees what another has staged. `titles()` is undefined as long as no list is loaded, which
 * differs from an empty array.
 */
function open() {
  const screen = new TestScreen({ corporateId: '1', roleId: '5' });
  const injector = Injector.create({
    parent: TestBed.inject(Injector),
    providers: [
      { provide: ScreenWork },
      ...rolePermissionProviders.map((provide) => ({ provide })),
    ],
  });
  const permissions = injector.get(RolePermissions);
  const titles = () => permissions.assigned.entries()?.map(({ title }) => title);
  const staged = () => permissions.staged().map(({ title }) => title);
  return { screen, injector, permissions, titles, staged };
}

describe('the permissions of a role', () => {
  it('are told apart by kind, and each is removed by the id of its own', async () => {
    const { screen, permissions, titles } = open();
    const group = { id: 7, description: 'Stock' };
    // The answers are made to collide. Groups and actions share one resource, and the record with
    // permission 90 names neither, so it appears under no kind. The interface record has two
    // objects set, of which the list page wins. Category 4 and message type 4 have the same
    // number, and category 99 has no name, which leaves an empty title.
    screen.server
      .on(`GET ${ROLE}/views`, [{ id: 3, loader: 'LedgerView' }])
      .on(`GET ${ROLE}/actions`, [
        { group, action: null, permission: { id: 70, allowed: true } },
        denied(80, 8),
        { permission: { id: 90, allowed: true } },
      ])
      .on(`GET ${ROLE}/uiPermissions`, [
        {
          objectView: { id: 1, description: 'Till' },
          listPageBean: { id: 2, title: 'Models' },
          permissionBean: { id: 60, isAllowed: false },
        },
      ])
      .on(`GET ${ROLE}/alertCategories`, [{ id: 4, name: 'Staff', parentCategoryId: 0 }])
      .on(`GET ${ROLE}/alertMessageTypes`, [{ id: 4, name: 'Contract ends', categoryId: 4 }])
      .on(`GET ${ROLE}/alerts`, [
        { id: 50, velmicMessageTypeCategoryId: 4, velmicMessageTypeId: 9 },
        { id: 51, velmicMessageTypeCategoryId: 0, velmicMessageTypeId: 4 },
        { id: 52, velmicMessageTypeCategoryId: 99 },
      ]);
    await permissions.load();
    const shown: Record<string, [titles: string[], path: string]> = {
      [VIEWS]: [['LedgerView'], 'views/3'],
      [GROUPS]: [['Allowed - Stock'], 'actions/70'],
      [ACTIONS]: [['Not Allowed - Action 8'], 'actions/80'],
      [UI]: [['List Page - Models - Not Allowed'], 'uiPermissions/60'],
      [ALERTS]: [['Staff', 'Contract ends', ''], 'alerts/50'],
    };
    // Keys that look like integers are iterated in ascending order, so '1' comes first. Choosing
    // it changes nothing, as it is already the current kind, and its list is there from `load()`
    // above.
    for (const [kind, [expected, path]] of Object.entries(shown)) {
      await permissions.choose(kind);
      expect(titles()).toEqual(expected);
      screen.server.on(`DELETE ${ROLE}/${path}`, null);
      await permissions.remove(permissions.assigned.entries()![0]);
      expect(screen.server.calls).toContain(`DELETE ${ROLE}/${path}`);
    }
    expect(screen.dialogs.shown).toEqual([]);
  });

  it('of another kind leave the screen at the change, with what was staged', async () => {
    const { screen, permissions, titles, staged } = open();
    screen.server.on(`GET ${ROLE}/views`, [{ id: 3, loader: 'LedgerView' }]);
    await permissions.load();
    permissions.stage({ title: 'Other', body: {} });
    // Runs pending effects between the two stagings. After Cancel both entries must still be
    // there.
    TestBed.tick();
    permissions.stage({ title: 'Third', body: {} });
    // Used up in order: the first change of kind is cancelled, the second one goes through.
    screen.dialogs.answers['Discard Changes'] = ['Cancel', 'Discard'];
    await permissions.choose(ALERTS);
    expect([titles(), staged()]).toEqual([['LedgerView'], ['Other', 'Third']]);
    // The answer is held back, so that the state between clearing the old list and getting the new
    // one can be checked.
    const answer = later();
    screen.server.on(`GET ${ROLE}/alerts`, answer.promise);
    const choosing = permissions.choose(ALERTS);
    await settled();
    // Undefined, not the old titles: a view must never stand under another kind while that one is
    // loading.
    expect([titles(), staged()]).toEqual([undefined, []]);
    answer.resolve(status(500));
    await choosing;
    // After the failed read the list stays unloaded and is marked as failed, rather than looking
    // like a role without alerts.
    expect([titles(), permissions.assigned.failed()]).toEqual([undefined, true]);
  });

  it('are sent until the service has each of them once', async () => {
    const { screen, permissions, titles, staged } = open();
    // Both the GET and the POST answers use this one array, so what a POST adds is seen by the
    // next read.
    const stored = [denied(80, 8)];
    screen.server
      .on(`GET ${ROLE}/views`, [])
      .on(`GET ${ROLE}/actions`, () => stored)
      .on(
        `GET ${CORPORATE}/actions`,
        [11, 12, 13].map((id) => ({ id, name: `Action ${id}` })),
      );
    await permissions.choose(ACTIONS);
    for (const candidate of await permissions.kind().offer()) {
      permissions.stage(stagedFrom(candidate, false));
    }
    const posted = () => screen.server.requests.filter(({ method }) => method === 'POST');

    let isDown = false;
    // Three fates in one save: 11 is stored and confirmed, 12 is refused and not stored, 13 is
    // stored but its answer is lost.
    screen.server.on(`POST ${ROLE}/actions`, ({ body }: SentRequest) => {
      if (body.actionId === 12) return status(403);
      stored.push(denied(100 + body.actionId, body.actionId));
      if (body.actionId === 11) return null;
      isDown = true; // stored, and neither the answer nor anything later arrives
      return Promise.reject(new Error());
    });
    // Takes the place of the earlier answer for this path. Once 13 is stored, the read that ends
    // the save fails too, so nothing can yet show that 13 arrived.
    screen.server.on(`GET ${ROLE}/actions`, () => (isDown ? Promise.reject(new Error()) : stored));
    await permissions.save();
    expect(posted()[0].body).toEqual({
      actionId: 11,
      allowed: false,
      roleId: '5',
      readonly: false,
    });
    // Both stay, but for different reasons: 12 as refused, 13 with the ids the role had before,
    // here only 80.
    expect(staged()).toEqual(['Action 12 - Not allowed', 'Action 13 - Not allowed']);
    expect(screen.dialogs.shown).toHaveLength(1);

    // Because 13 is unanswered, this save has to read the list first. That read fails, so it ends
    // before any POST and the count stays at three.
    await permissions.save();
    expect(posted()).toHaveLength(3); // nothing is sent before it is known what the role has
    isDown = false;
    screen.server.on(`POST ${ROLE}/actions`, ({ body }: SentRequest) => {
      stored.push(denied(100 + body.actionId, body.actionId));
      return null;
    });
    await permissions.save();
    // The read now finds permission 113, which is not among the earlier ids, and takes 13 off the
    // staged list. Only 12 is sent again.
    expect(posted().map(({ body }) => body.actionId)).toEqual([11, 12, 13, 12]);
    expect(staged()).toEqual([]);
    // The four are 80 from the start, 111 and 113 from the first save, and 112 from the last.
    expect(titles()).toHaveLength(4);
  });

  it('keep what is staged after a removal that fails, and send one removal at a time', async () => {
    const { screen, permissions, titles, staged } = open();
    screen.server
      .on(`GET ${ROLE}/views`, [{ id: 3, loader: 'LedgerView' }])
      .on(`DELETE ${ROLE}/views/3`, status(500));
    await permissions.load();
    permissions.stage({ title: 'Other', body: {} });
    const [view] = permissions.assigned.entries()!;
    // Both calls start before either has finished. The second one finds `isRemoving` set and
    // returns without a request or a dialog.
    await Promise.all([permissions.remove(view), permissions.remove(view)]);
    expect(screen.server.calls.filter((call) => call.startsWith('DELETE'))).toHaveLength(1);
    expect(screen.dialogs.shown).toHaveLength(1);
    // The failed removal leaves the list and the staged entry as they were.
    expect([titles(), staged()]).toEqual([['LedgerView'], ['Other']]);
    // Only the answer is lost.
    screen.server.on(`GET ${ROLE}/views`, []).on(`DELETE ${ROLE}/views/3`, status(504));
    await permissions.remove(view);
    // The list no longer has view 3, so the removal counts as done in spite of the 504. The one
    // dialog is still that of the first attempt.
    expect([titles(), screen.dialogs.shown.length]).toEqual([[], 1]);
  });
});

describe('the way to a part of the user interface', () => {
  it('reads first lists once, and stays as it was left', async () => {
    const { screen, injector, permissions } = open();
    const steps = injector.get(UiObjectSteps);
    const candidates = () => steps.candidates()?.map(({ title }) => title);
    const shown = () => steps.shown().map(({ title }) => title);
    // The type codes come both as numbers and as a string, '3'. The steps have to find the type in
    // either form.
    screen.server
      .on(`GET ${ROLE}/views`, [])
      .on(`GET ${ROLE}/uiPermissions`, [])
      .on(`POST ${ROLE}/uiPermissions`, null)
      .on(`GET ${CORPORATE}/uiObjectTypes`, [
        { code: 1, name: 'Object View' },
        { code: '3', name: 'View Page' },
        { code: 5, name: 'Display Element' },
      ])
      .on(`GET ${CORPORATE}/uiViews`, [{ id: 21, description: 'Till' }])
      .on(`GET ${CORPORATE}/uiViews/21/pages`, [{ id: 22, name: 'Drawer' }])
      .on(`GET ${CORPORATE}/uiViews/21/pages/22/displayElements`, [{ id: 23, fieldName: 'float' }]);
    await permissions.choose(UI);
    await permissions.kind().offer();

    // Type 3 takes two steps, views and then pages. Only the first is shown as a step; the last
    // one supplies the candidates.
    steps.chooseType('3');
    await settled();
    steps.choose(0, '21');
    await settled();
    expect([shown(), candidates()]).toEqual([['Object view'], ['Drawer']]);
    steps.chooseType('5');
    // A new type drops the earlier choices at once. Type 5 has two steps before its objects, so
    // there are no candidates yet.
    expect([shown(), candidates()]).toEqual([['Object view'], undefined]);
    await settled();
    steps.choose(0, '21');
    await settled();
    expect(shown()).toEqual(['Object view', 'View page']);
    steps.choose(1, '22');
    await settled();
    // Offering again, as after a return to this kind, reloads the types but keeps the type and
    // both choices.
    await permissions.kind().offer();
    expect(candidates()).toEqual(['float']);
    // Types 3 and 5 begin with the same step object, under which the views were remembered. The
    // second choice of a type therefore needs no new request.
    expect(screen.server.calls.filter((call) => call.endsWith('uiViews'))).toHaveLength(1);

    const [float] = steps.candidates()!;
    // The same object is staged twice with opposite values. Both are sent, in the order of
    // staging.
    for (const allowed of [true, false]) permissions.stage(stagedFrom(float, allowed));
    await permissions.save();
    const sent = screen.server.requests.filter(({ method }) => method === 'POST');
    // The object id goes back as the number 23, the form in which the server gave it, although ids
    // are chosen as strings.
    const body = { uiObjectTypeID: 5, objectId: 23, roleId: '5' };
    expect(sent.map((request) => request.body)).toEqual([
      { ...body, isAllowed: true },
      { ...body, isAllowed: false },
    ]);
  });
});

it('an alert names a category or a message type, as chosen', () => {
  const { injector } = open();
  const alerts = injector.get(AlertPermissions);
  const options = {
    sendEmail: true,
    sendSMS: false,
    createTask: false,
    urgent: false,
    important: false,
  };
  // The type has to be set before `staged()` is called, since it decides which of the two fields
  // gets the id. The other one is null.
  const about = (type: 'category' | 'message type') => {
    alerts.type.set(type);
    return alerts.staged({ id: '4', name: 'Staff' }, options).body;
  };
  const body = { corporateId: '1', roleId: '5', ...options };
  expect(about('category')).toEqual({
    ...body,
    velmicMessageTypeId: null,
    velmicMessageTypeCategoryId: '4',
  });
  expect(about('message type')).toMatchObject({
    velmicMessageTypeId: '4',
    velmicMessageTypeCategoryId: null,
  });
});

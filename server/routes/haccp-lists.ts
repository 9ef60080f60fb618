/*
 * Answers read requests about food safety: the foods, areas and equipment to check, and the
 * actions and limits that apply. The rules hang on the corporate of the signed-in person's home,
 * whereas foods and areas are narrowed to the outlet in the path. Equipment has no outlet check of
 * its own here and is reached through its area.
 */
import type { HaccpRules } from '../sample/haccp';
import { foodProcesses } from '../sample/haccp-sites';
import { Refusal, type Call, type Service } from '../service';

/** What is checked, against which limits, and what to do outside them. */
export function haccpListRoutes(service: Service): void {
  service.get('haccp/v1/food/processes', () => foodProcesses.map(({ id, name }) => ({ id, name })));
  service.get('haccp/v1/actions', (call) => rulesOf(call).actions);
  service.get('haccp/v2/limits', (call) => rulesOf(call).limits);
  service.get('haccp/v2/limits/body/:who', (call) => {
    const who = call.param('who');
    if (who !== 'staff' && who !== 'customer') throw new Refusal(404, 'There is no such limit.');
    // For a corporate without rules of its own this is undefined, since noRules has empty
    // bodyLimits.
    return rulesOf(call).bodyLimits[who];
  });

  service.get('haccp/v1/food/:outletId', (call) => ofOutlet(call, call.world.haccp.foods));
  service.get('haccp/v1/area/:outletId', (call) => ofOutlet(call, call.world.haccp.areas));
  service.get('haccp/v1/area/:outletId/withEquipment', (call) => {
    const { areas, equipment } = call.world.haccp;
    // Areas to which no equipment points are left out.
    return ofOutlet(call, areas).filter(({ id }) => equipment.some((it) => it.haccpAreaId === id));
  });
  service.get('haccp/v1/equipment/:outletId/:areaId', (call) => {
    const { areas, equipment } = call.world.haccp;
    // The search covers this outlet's areas alone, so the id of an area elsewhere ends in the same
    // 404 as an unknown one.
    const area = ofOutlet(call, areas).find(({ id }) => id === call.param('areaId'));
    if (!area) throw new Refusal(404, 'There is no such area in this outlet.');
    return equipment.filter(({ haccpAreaId }) => haccpAreaId === area.id);
  });
}

/** Of the signed-in person's corporate. */
export function rulesOf({ world, person }: Call): HaccpRules {
  return world.haccp.rules[world.homeOf(person).corporateId] ?? noRules;
}

/** A new customer's. */
const noRules: HaccpRules = { actions: [], limits: [], bodyLimits: {} };

function ofOutlet<T extends { companyId: string }>(call: Call, records: T[]): T[] {
  const outlet = call.outlet(call.param('outletId'));
  return records.filter(({ companyId }) => companyId === outlet.id);
}

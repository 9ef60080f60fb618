/*
 * Answers reads of roster sections, one by its id or all those of an outlet, both shaped by
 * `sectionAnswer`.
 */
import { Refusal, type Service } from '../../service';
import { sectionAnswer } from './rosters';

/** The sections by themselves; the roster has them in their departments. */
export function rosterSectionRoutes(service: Service): void {
  service.get('hrm/sections/:sectionId', (call) => {
    const section = call.world.rosterSections.find(({ id }) => id === call.param('sectionId'));
    if (!section) throw new Refusal(404, 'There is no such section.');
    // The outlet is known only once the section is found, so this follows the lookup; its result
    // is not needed.
    call.outlet(section.companyId);
    return sectionAnswer(section);
  });

  service.get('hrm/sections/company/:outletId', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    return call.world.rosterSections
      .filter(({ companyId }) => companyId === outlet.id)
      .map(sectionAnswer);
  });
}

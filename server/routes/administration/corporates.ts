/*
 * Lists, shows and changes the corporates that a person looks after. The list is filtered by the
 * person's own ids and is empty for somebody without any. The routes for one corporate go through
 * administeredCorporate, which answers 404 or 403 before anything is read or written.
 */
import { Refusal, type Service } from '../../service';
import { administeredCorporate } from './administered';

const CORPORATES = 'permission/corporates';

/** The corporates that somebody looks after. */
export function administeredCorporateRoutes(service: Service): void {
  service.get(CORPORATES, ({ world, person }) =>
    world.corporates
      .filter(({ id }) => person.administers?.includes(id))
      .map(({ id, name }) => ({
        id,
        description: name,
        numberOfOutlets: world.outletsOf(id).length,
      })),
  );

  service.get(`${CORPORATES}/:corporateId`, (call) => {
    const { id, name, code, locale, stockHOSetting = false } = administeredCorporate(call);
    return { id, description: name, code, stockHOSetting, locale };
  });

  service.put(`${CORPORATES}/:corporateId`, (call) => {
    const corporate = administeredCorporate(call);
    if (call.id('corporate_id') !== corporate.id) {
      throw new Refusal(400, 'The record is that of another corporate.');
    }
    // What is sent is read before Object.assign, so a refusal while reading leaves the corporate
    // as it was. The locale is not among the changes.
    const stockHOSetting = call.choice('hoStockSetting');
    const changes = { name: call.text('corporate_name'), code: call.text('corporate_code') };
    Object.assign(corporate, changes, { stockHOSetting });
  });
}

import { OUTLET_TYPE } from '../../sample/corporates';
import { Refusal, type Service } from '../../service';
import { administeredCorporate } from './administered';

const CORPORATES = 'permission/corporates';

/** The corporates that somebody looks after. */
export function administeredCorporateRoutes(service: Service): void {
  service.get(CORPORATES, ({ world, person }) =>
    world.corporates
      .filter(({ id }) => person.administers?.includes(id))
      .map(({ id, name }) => {
        const isOutlet = ({ corporateId, typeId }: (typeof world.outlets)[number]) =>
          corporateId === id && typeId !== OUTLET_TYPE.headOffice;
        return { id, description: name, numberOfOutlets: world.outlets.filter(isOutlet).length };
      }),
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
    const { hoStockSetting } = call.body;
    if (typeof hoStockSetting !== 'boolean') throw new Refusal(400, '"hoStockSetting" is missing.');
    const changes = { name: call.text('corporate_name'), code: call.text('corporate_code') };
    Object.assign(corporate, changes, { stockHOSetting: hoStockSetting });
  });
}

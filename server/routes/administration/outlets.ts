/*
 * Lists, creates, shows and replaces the outlets of a corporate, and gives the currencies and
 * company types to choose from. An outlet is kept in two places: its id, name, code and type in
 * world.outlets, and the rest in world.outletDetails under the same id. sentDetails checks and
 * splits off that rest on the way in, and record joins the two again on the way out.
 */
import {
  makeOutlet,
  OUTLET_TYPE,
  type Corporate,
  type OutletRecord,
} from '../../sample/corporates';
import { companyTypes, currencies, type OutletDetails } from '../../sample/outlet-details';
import { sampleSettings } from '../../sample/settings';
import { countries } from '../../sample/staff/options';
import { Refusal, type Call, type Service } from '../../service';
import { checkEmail, knownCode, knownId } from '../staff/sent-values';
import { administeredCorporate, administeredOutlet } from './administered';

/** The outlets of the corporates that somebody looks after. */
export function outletAdministrationRoutes(service: Service): void {
  service.get('permission/corporates/:corporateId/companies', (call) => {
    const corporate = administeredCorporate(call);
    return call.world.outletsOf(corporate.id).map(({ id, name, typeId }) => ({
      id,
      name,
      companyTypeName: companyTypes.find((type) => type.typeId === typeId)?.name ?? null,
      corporateCode: corporate.code,
    }));
  });

  // One that comes twice is stored twice.
  service.post('permission/corporates/:corporateId/companies', (call) => {
    const { world } = call;
    const corporate = administeredCorporate(call);
    // The details and the type are checked before the outlet is made, so a refused one leaves
    // nothing behind in the world.
    const details = sentDetails(call);
    const typeCode = knownCode(call.body['companyType'], companyTypes, 'company type');
    const type = companyTypes.find(({ code }) => code === typeCode)?.typeId ?? OUTLET_TYPE.outlet;
    const owner = { headOffice: corporate.id };
    const outlet = makeOutlet(world.newId(), owner, call.text('name'), call.text('code'), type);
    world.outlets.push(outlet);
    world.outletDetails[outlet.id] = details;
    // The setting routes look up world.settings by outlet id and read keys from what they find, so
    // a new outlet needs its entry at once.
    Object.assign(world.settings, sampleSettings([outlet]));
    for (const person of world.people) {
      // People with a list of administered corporates whose home is in this corporate get the new
      // outlet among theirs. They get a new array, so whoever holds the old one sees no change.
      const isMine = person.administers && world.homeOf(person).corporateId === corporate.id;
      if (isMine) person.outletIds = [...person.outletIds, outlet.id];
    }
    return record(call, corporate, outlet);
  });

  service.get('permission/corporates/:corporateId/companies/:companyId', (call) =>
    record(call, administeredCorporate(call), administeredOutlet(call)),
  );

  // The whole record comes back: what it no longer holds is deleted.
  service.put('permission/corporates/:corporateId/companies/:companyId', (call) => {
    const outlet = administeredOutlet(call);
    if (call.id('id') !== outlet.id) throw new Refusal(400, 'Which outlet is this?');
    // Everything that can refuse comes before the first write: details and outlet change together
    // or not at all.
    const details = sentDetails(call);
    const [name, code] = [call.text('name'), call.text('code')];
    // Name and code are each held under two names, which have to stay equal.
    Object.assign(outlet, { name, companyName: name, code, companyCode: code });
    call.world.outletDetails[outlet.id] = details;
  });

  service.get('utility/currencies', () =>
    currencies.map(({ id, abbreviation }) => ({ id, abbreviation })),
  );
  service.get('utility/companyTypes', () => companyTypes.map(({ code, name }) => ({ code, name })));
}

/**
 * The details are spread first, so that the id, name, code and corporate of the stored records win
 * over fields of the same name. An outlet without details still gives these five.
 */
function record({ world }: Call, corporate: Corporate, { id, name, code }: OutletRecord) {
  return {
    ...world.outletDetails[id],
    id,
    name,
    code,
    corporateId: corporate.id,
    corporateCode: corporate.code,
  };
}

/**
 * Takes the fields that live on the outlet or its corporate out of the body and returns the rest,
 * after checking it. The corporate's id and code have to match those of the path's corporate.
 */
function sentDetails(call: Call): OutletDetails {
  const { id: _, name: _name, code: _code, corporateId, corporateCode, ...details } = call.body;
  const corporate = administeredCorporate(call);
  if (corporateId !== corporate.id || corporateCode !== corporate.code) {
    throw new Refusal(400, 'This outlet belongs to another corporate.');
  }
  checkEmail(call.text('email'));
  knownId(details['currencyId'], currencies, 'currency');
  knownId(details['country']?.id, countries, 'country');
  return details as OutletDetails;
}

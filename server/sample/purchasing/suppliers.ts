import { HARBOUR, OUTLET_TYPE, type OutletRecord } from '../corporates';
import type { Stock } from '../stock';

/** A supplier has an id for each outlet that it delivers to. */
export interface SupplierRecord {
  id: string;
  /** The outlet that it delivers to. */
  companyId: string;
  corporateId: string;
  /** The same for all outlets. */
  masterCompanyId: string;
  code: string;
  name: string;
  /** Upper-case English names; none means that it delivers on any day. */
  deliveryDays: readonly string[];
  /** An outlet of the same corporate that cooks for the others. */
  outletId?: string;
  /** Takes orders from the service; others have to be called. */
  reachable: boolean;
  contact: SupplierContact;
  /** Delivers no more. */
  discontinued?: boolean;
}

export interface SupplierContact {
  email?: string;
  phone?: string;
  contactName?: string;
  web?: string;
  address1?: string;
  address2?: string;
  address3?: string;
  address4?: string;
  address5?: string;
}

const [monday, tuesday, wednesday, thursday, friday, saturday] = [
  ...['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY'],
];
const deliveryDays: Record<string, readonly string[]> = {
  'Northgate Fish Market': [tuesday, wednesday, thursday, friday, saturday],
  'Hartley & Sons Butchers': [monday, wednesday, friday],
  'Mill Lane Dairy': [monday, tuesday, wednesday, thursday, friday, saturday],
  'Coldstream Foods': [tuesday, friday],
  'Dockside Wholesale': [monday, thursday],
  'Lantern Street Roasters': [wednesday],
  'Breakwater Drinks': [tuesday, friday],
  'Old Custom House Wines': [thursday],
  'Central Kitchen': [monday, wednesday, friday],
};
const CENTRAL_KITCHEN = 'Central Kitchen';
const unreachable = 'Brightwater Supplies';
/** Rents out cloths and aprons: there are no products to order. */
const withoutProducts = 'Tidewater Linen';

export function sampleSuppliers(outlets: OutletRecord[], stock: Stock): SupplierRecord[] {
  const products = [...stock.products.values()];
  const names = [...new Set(products.map(({ supplier }) => supplier)), withoutProducts];
  return outlets
    .filter(({ typeId }) => Number(typeId) === OUTLET_TYPE.outlet)
    .flatMap(({ id: companyId, corporateId }) =>
      names
        .map((name, index) => ({
          companyId,
          corporateId,
          masterCompanyId: String(70001 + index),
          code: name.replace(/[^A-Z]/g, ''),
          name,
          deliveryDays: deliveryDays[name] ?? [],
          outletId: name === CENTRAL_KITCHEN ? HARBOUR.bakery : undefined,
          reachable: name !== unreachable,
          contact: contactOf(name, index),
        }))
        .filter(({ name, outletId }) => outletId !== companyId && sellsTo(corporateId, name)),
    )
    .map((supplier, index) => ({ id: String(71001 + index), ...supplier }));

  function sellsTo(corporateId: string, name: string): boolean {
    return (
      name === withoutProducts ||
      products.some((product) => product.corporateId === corporateId && product.supplier === name)
    );
  }
}

function contactOf(name: string, index: number): SupplierContact {
  const site = `${name.toLowerCase().replace(/[^a-z]+/g, '-')}.test`;
  return {
    email: name === unreachable ? '' : `orders@${site}`,
    phone: `01632 960${String(101 + index)}`,
    contactName: ['Ines Carvalho', 'Gordon Blythe', 'Amira Haddad'][index % 3],
    web: `www.${site}`,
    address1: `${index + 3} Market Row`,
    address2: 'Old Harbour',
    address3: 'Northgate',
    address4: '',
    address5: '',
  };
}

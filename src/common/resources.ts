import type { Outlet } from './outlet';
import { restResource } from './rest-resource';

/** A record of the service; fields that the app does not know go back as they came. */
export interface ServiceRecord {
  /** Null for a new record of some kinds. */
  id?: string | null;
  [field: string]: unknown;
}

export const employeeService = restResource<ServiceRecord>('hrm/employees/:id', 'id');
export const attachmentService = restResource<ServiceRecord>(
  'RestWebServiceManager/object/attachments/:type/:id',
  'type',
  'id',
);
export const transactionService = restResource<ServiceRecord>(
  'TransactionServiceManager/transaction',
  'id',
);
/** Sends the PIN in the query too: the service reads it there. */
export const pinService = restResource<{ personId: string; pin: string }>(
  'security/updatePIN/:personId',
  'personId',
  'pin',
);
export const locationService = restResource<ServiceRecord>('InventoryWebService/locations');
export const ProductLocationsProductsService = restResource<ServiceRecord>(
  'inventory/productLocations/:locationId/products/:id',
  'locationId',
  'id',
);
export const addInventoryService = restResource<ServiceRecord>(
  'inventory/productLocations/:locationId/products',
  'locationId',
);
export const AllowedCompanies = restResource<Outlet>('permission/allowedCompaniesOfType/:id');

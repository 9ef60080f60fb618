import type { Outlet } from './outlet';

/** The signed-in user, kept under the settings key `userInfo`. */
export interface UserInfo {
  userId: string;
  accessToken: string;
  /** How many roles the user has; 0 opens the staff portal in place of home. */
  userRoles: number;
  corporateId?: string;
  /** The outlets that the user may work in. */
  allowedCompanies: Outlet[];
  allAllowedCompanies?: Outlet[];
}

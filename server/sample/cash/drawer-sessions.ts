import dayjs, { type Dayjs } from 'dayjs';
import { HARBOUR, PRAIRIE } from '../corporates';

/** Somebody's turn at a till. */
export interface DrawerSession {
  id: string;
  companyId: string;
  /** The till, by its `internalId`; null when all were taken. */
  till: string | null;
  /** Null when a witness opened it. */
  personId: string | null;
  witnessId: string | null;
  /** "yyyy-MM-dd" */
  businessDate: string;
  /** Epoch milliseconds. */
  openTime: number;
  openBalance: number;
  previousCloseBalance: number;
  openingVarianceNote: string;
  closed: boolean;
  closeTime: number | null;
  closeBalance: number | null;
}

/** Of the running business day. */
export function sampleDrawerSessions(businessDate: string, now: Dayjs): DrawerSession[] {
  // Whoever starts the server early finds them open all the same.
  const at = (hour: number) => Math.min(dayjs(businessDate).hour(hour).valueOf(), now.valueOf());
  const session = (more: Partial<DrawerSession>) => ({
    till: '01',
    personId: null,
    witnessId: null,
    businessDate,
    openTime: at(8),
    openBalance: 150,
    previousCloseBalance: 150,
    openingVarianceNote: '',
    closed: false,
    closeTime: null,
    closeBalance: null,
    ...more,
  });
  return [
    session({ companyId: HARBOUR.quayside, personId: '3103' }),
    session({
      companyId: HARBOUR.quayside,
      till: '02',
      witnessId: '3104',
      openBalance: 145.5,
      openingVarianceNote: 'A roll of coins was short',
    }),
    session({
      companyId: HARBOUR.quayside,
      till: '03',
      personId: '3107',
      closed: true,
      closeTime: at(12),
      closeBalance: 212.35,
    }),
    session({ companyId: PRAIRIE.downtown, personId: '4102', openBalance: 200 }),
  ].map((its, index) => ({ ...its, id: String(86_101 + index) }) as DrawerSession);
}

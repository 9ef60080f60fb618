import type { CountDocument } from '../../../../../common/inventory/count-records';
import type { ReceivedCount } from '../../../../domain/inventory/copy-count';
import { type CountPeriod, countedTime, dayOf, storedDay } from '../count-period';

/** What the device adds to a count of the service, or puts in the place of its values. */
export interface CopyDetails {
  isNewCount: boolean;
  /** The day of a count that has none. */
  today: string;
  chosen?: Partial<CountPeriod>;
  description?: string;
  wasteEntry?: boolean;
  locationsComplete?: number | null;
}

/** A count of the service in the form of the local tables. */
export function receivedCount(document: CountDocument, details: CopyDetails): ReceivedCount {
  const { companyId } = document;
  const { chosen = {} } = details;
  const day = chosen.day ?? (dayOf(document) || details.today);
  const chosenTime = countedTime({ day, time: chosen.time ?? '' });
  return {
    header: {
      id: document.id,
      corporateId: document.corporateId ?? '',
      companyId,
      typeId: document.typeId,
      countDate: storedDay(day),
      description: details.description ?? document.description,
      status: document.status,
      userId: document.userId,
      counterName: document.counterName,
      beforeTrading: chosen.beforeTrading ?? document.beforeTrading,
      forceFullCount: document.forceFullCount,
      note: document.note,
      isNewCount: details.isNewCount,
      locationsComplete: details.locationsComplete,
      wasteEntry: details.wasteEntry ?? document.wasteEntry,
      countedDateTime: document.countedDateTime ?? chosenTime.instant,
      countedDateTimeString: document.countedDateTimeString || chosenTime.text,
    },
    locations: document.locations.map((location) => ({ companyId, ...location })),
    lines: document.countLines,
  };
}

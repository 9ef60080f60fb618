/** A calendar day as some records of the service carry it: year, month (1 to 12), day. */
export type DayList = readonly (number | string)[];

/** Midnight of that day where the device is. */
export function localDay([year, month, day]: DayList): Date {
  return new Date(Number(year), Number(month) - 1, Number(day));
}

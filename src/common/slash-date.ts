/** A "yyyy-MM-dd" day as some requests want it: "dd/MM/yyyy". */
export function slashDate(day: string): string {
  return day.split('-').reverse().join('/');
}

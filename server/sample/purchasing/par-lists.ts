import { HARBOUR, PRAIRIE } from '../corporates';

export interface ParListRecord {
  id: string;
  companyId: string;
  name: string;
  /** How much of an ordinary day's stock it asks for. */
  share: number;
}

/** Other outlets order without. */
export function sampleParLists(): ParListRecord[] {
  return [HARBOUR.quayside, HARBOUR.bakery, PRAIRIE.downtown].flatMap((companyId, index) => [
    { id: String(91001 + 2 * index), companyId, name: 'Weekend', share: 2 },
    { id: String(91002 + 2 * index), companyId, name: 'Weekdays', share: 1 },
  ]);
}

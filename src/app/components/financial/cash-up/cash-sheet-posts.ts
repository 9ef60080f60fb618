import { inject, Injectable } from '@angular/core';
import type {
  CashDeclaration,
  CashSheet,
  CashSheetBody,
} from '../../../../common/cash/cash-sheet-records';
import { OSDManagerService } from '../../../../common/cash/osd-manager.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import type { PopupOptions } from '../../../core/dialogs/dialogs';
import { digestOf } from '../../../core/server/digest';
import { SendOnce, type SendOutcome, type TypedRecord } from '../../../core/server/send-once';

export interface SheetOutcome extends SendOutcome {
  /** The service has it from an earlier post: as it was entered then. */
  isEarlier?: boolean;
  /** The day has this one, from somebody else, and gets no second. */
  other?: CashSheet;
  /** Of the sheet, where the service tells it. */
  variance?: number | null;
}

export function dayHasSheet({ managerName }: CashSheet): PopupOptions {
  const by = managerName ? ` by ${managerName}` : '';
  const text = `This day has been cashed up already${by}. Nothing was saved.`;
  return { icon: 'alert', title: 'Already Cashed Up', text };
}

export const HAS_EARLIER =
  'It was saved the first time, as it was then. What you have changed since is not part of it.';

interface SheetMark {
  entries: string;
  sales?: number;
}

/**
 * Posts what an outlet has taken on a day so that the day has one cash sheet. Rejects when that is not certain. `form` is
 * the same object as long as the sheet is being filled in: in the next one, the sheet of the day may be a colleague's.
 */
@Injectable({ providedIn: 'root' })
export class CashSheetPosts {
  private readonly client = inject(OSDManagerService);
  private readonly sendOnce = inject(SendOnce);
  private readonly storage = inject(LocalStorageService);
  private latest: Promise<unknown> = Promise.resolve();

  async isCashedUp(companyId: string, date: string): Promise<boolean> {
    return (await this.client.getCashSummary(companyId, date)).length > 0;
  }

  post(sheet: CashSheetBody, form: object): Promise<SheetOutcome> {
    const { companyId, date, sales, note: _, ...entries } = sheet;
    const content = { ...entries, sales, personId: this.storage.get('currentPersonId') };
    const record = { kind: `cash sheet ${companyId} ${date}`, form, content };
    const mark = { sales, entries: digestOf(content) };
    return this.postOnce(record, companyId, date, mark, async () => {
      const { variance } = await this.client.postNewOsd(companyId, date, sheet);
      return variance?.variance;
    });
  }

  declare(declaration: CashDeclaration, form: object): Promise<SheetOutcome> {
    const { companyId, businessDate } = declaration;
    const kind = `cash close ${companyId} ${businessDate}`;
    const record = { kind, form, content: declaration };
    const mark = { entries: digestOf(declaration) };
    return this.postOnce(record, companyId, businessDate, mark, async () => {
      await this.client.declareCash(declaration);
    });
  }

  /** Only the end of a post that is under way tells whether the day has a sheet: its screen may have been left. */
  private postOnce(...sheet: Parameters<CashSheetPosts['postNext']>): Promise<SheetOutcome> {
    const next = () => this.postNext(...sheet);
    const posting = this.latest.then(next, next);
    this.latest = posting;
    return posting;
  }

  private async postNext(
    record: TypedRecord,
    companyId: string,
    date: string,
    mark: SheetMark,
    post: () => Promise<number | null | undefined | void>,
  ): Promise<SheetOutcome> {
    const sheets = await this.client.getCashSummary(companyId, date);
    return this.sendOnce.send(record, {
      mark,
      find: async ({ sales, entries }: SheetMark) => {
        const posted = sheets.find(({ salesTotal }) => isSame(salesTotal, sales));
        return posted ? { id: posted.id, isEarlier: entries !== mark.entries } : null;
      },
      post: async (stored): Promise<SheetOutcome> => {
        if (stored) return { isSaved: true, isEarlier: stored.isEarlier };
        if (sheets.length) return { isSaved: false, other: sheets[0] };
        return { isSaved: true, variance: (await post()) ?? null };
      },
    });
  }
}

/** The short form posts no sales: then any sheet of the day is it. */
function isSame(salesTotal: number | null | undefined, sales: number | undefined): boolean {
  return sales === undefined || Math.abs((salesTotal ?? 0) - sales) < 0.005;
}

import { computed, type Signal } from '@angular/core';
import type { DiaryEntry } from '../../../../common/operations/diary-records';
import { momentFormat } from '../../../core/format/locale-dates';

const PREVIEW = 50;

/** Its texts are made when it is shown: thousands would keep the list waiting. */
export interface DiaryRow extends DiaryEntry {
  /** Of the last change, in English everywhere. */
  formattedDate: Signal<string>;
  /** The beginning of the text. */
  shortHtml: Signal<string>;
}

/** The newest first. Deleted entries are left out. */
export function diaryRows(entries: readonly DiaryEntry[]): DiaryRow[] {
  return entries
    .filter((entry) => !isDeleted(entry))
    .sort((a, b) => (b.entryDate ?? '').localeCompare(a.entryDate ?? '') || instant(b) - instant(a))
    .map((entry) => ({
      ...entry,
      formattedDate: computed(() =>
        momentFormat(entry.lastModifiedTime ?? entry.createTime, 'MMMM D, YYYY h:mm A'),
      ),
      shortHtml: computed(() => preview(entry.entryHtml ?? '')),
    }));
}

export function isDeleted({ deleted }: DiaryEntry): boolean {
  return deleted !== null && deleted !== undefined;
}

function instant({ createTime }: DiaryEntry): number {
  return createTime ? new Date(createTime).getTime() : 0;
}

function preview(html: string): string {
  const withoutTags = html.replace(/<[^>]*(>|$)/g, '');
  // Only characters written as "&amp;" are left to be read.
  const text = new DOMParser().parseFromString(withoutTags, 'text/html').body.textContent;
  return text.length > PREVIEW ? `${text.slice(0, PREVIEW)}...` : text;
}

import { Injectable, signal } from '@angular/core';

export interface QuickLinkAction {
  appCommand?: string | null;
  clientIcon?: string | null;
  icon?: string | null;
  [field: string]: unknown;
}

const ROW_LENGTH = 3;

/** The quick links of one person, in rows of three; at least one row, which may be empty. */
export class QuickLinkRecord {
  readonly userId: string;
  readonly quickLinkRows: readonly (readonly QuickLinkAction[])[];

  /** Anything without `quickLinkActions`, such as a bare list, holds no quick links. */
  constructor(personId: string, permission: unknown) {
    this.userId = personId;
    const { quickLinkActions } = (permission ?? {}) as {
      quickLinkActions?: QuickLinkAction[] | null;
    };
    this.quickLinkRows = inRows(
      (quickLinkActions ?? []).filter(opensSomething).map(withClientIcon),
    );
  }
}

/** The record of the person whose quick links were read last; null when it must be read again. */
@Injectable({ providedIn: 'root' })
export class QuickLinkRecords {
  readonly current = signal<QuickLinkRecord | null>(null);
}

function opensSomething(action: QuickLinkAction): boolean {
  return action.appCommand !== null && action.appCommand !== undefined;
}

function withClientIcon(action: QuickLinkAction): QuickLinkAction {
  return { ...action, icon: action.clientIcon ?? action.icon };
}

function inRows(actions: QuickLinkAction[]): QuickLinkAction[][] {
  const rows = [actions.slice(0, ROW_LENGTH)];
  for (let start = ROW_LENGTH; start < actions.length; start += ROW_LENGTH) {
    rows.push(actions.slice(start, start + ROW_LENGTH));
  }
  return rows;
}

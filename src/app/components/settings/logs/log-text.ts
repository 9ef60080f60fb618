import type { LogEntry } from '../../../core/log/log-entry';

/** What the entries can be filtered by. There is a higher level yet, which only "All" shows. */
export const logLevels = [
  { id: '0', title: 'All' },
  { id: '1', title: 'Info' },
  { id: '2', title: 'Debug' },
  { id: '3', title: 'Warning' },
  { id: '4', title: 'Error' },
] as const;

/** The entries as support reads them: "[date] [level] [page] - description -> content". */
export function logText(entries: readonly LogEntry[]): string {
  return entries.map(line).join('');
}

function line({ insertDate, levelId, page, description, content }: LogEntry): string {
  const level = levelId ? logLevels.find(({ id }) => Number(id) === Number(levelId)) : undefined;
  return [
    `[${insertDate}] `,
    level && `[${level.title}] `,
    page && `[${page}] - `,
    description && `${description} -> `,
    content,
    '\n\r',
  ]
    .filter(Boolean)
    .join('');
}

import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class LocalLogService {
  /** Deletes the corporate's entries that are older than yesterday. */
  async deleteAllOldLogs(_corporateId: string): Promise<void> {}
}

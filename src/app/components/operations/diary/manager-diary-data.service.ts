import { Injectable } from '@angular/core';
import type { DiaryEntry } from '../../../../common/operations/diary-records';
import { EntryHandOver } from '../entry-hand-over';

@Injectable({ providedIn: 'root' })
export class ManagerDiaryDataService extends EntryHandOver<DiaryEntry> {}

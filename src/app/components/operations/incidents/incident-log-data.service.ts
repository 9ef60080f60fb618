import { Injectable } from '@angular/core';
import type { Incident } from '../../../../common/operations/incident-records';
import { EntryHandOver } from '../entry-hand-over';

@Injectable({ providedIn: 'root' })
export class IncidentLogDataService extends EntryHandOver<Incident> {}

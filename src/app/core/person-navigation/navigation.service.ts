import { Injectable, signal } from '@angular/core';

export interface NavigationAction {
  id?: number | string;
  code?: string;
  name?: string | null;
  appLink?: string | null;
  appIcon?: string | null;
  sortOrder?: number | null;
  children?: NavigationAction[];
  [field: string]: unknown;
}

export interface ActionGroup {
  code: string;
  display?: string;
  iconClass?: string;
  sortOrder?: number | null;
  actions?: NavigationAction[];
  [field: string]: unknown;
}

/** What the server lets a person reach: menu groups and home tiles. */
export interface PersonNavigation {
  actionGroups?: ActionGroup[];
  quickLinks?: NavigationAction[];
  /** The person for whom it was loaded. */
  personId?: string;
  [field: string]: unknown;
}

/** Rows of three cells; a cell without an action is empty. */
export type ActionRows = (NavigationAction | undefined)[][];

@Injectable({ providedIn: 'root' })
export class NavigationService {
  readonly navigation = signal<PersonNavigation | null>(null);
  readonly quickLinks = signal<ActionRows | null>(null);
  readonly stockNav = signal<ActionRows | null>(null);
  readonly hrmNav = signal<ActionRows | null>(null);
  readonly financialNav = signal<ActionRows | null>(null);
  readonly haccpNav = signal<ActionRows | null>(null);

  loadNavigation(_force = false): void {
    throw new Error('to be built');
  }
  navigationPromise(_personId: string): Promise<true> {
    throw new Error('to be built');
  }
  clearNav(): void {
    throw new Error('to be built');
  }
  clearIfNotMine(): void {
    throw new Error('to be built');
  }
}

import { computed, inject, Injectable, signal } from '@angular/core';
import type { Outlet } from '../../../common/outlet';
import { OutletChoice } from '../../domain/outlets/outlet-choice';

/** The outlet whose roster a manager works on, for this run of the app. The app's current outlet may be another one. */
@Injectable({ providedIn: 'root' })
export class SchedulingOutlet {
  private readonly outlets = inject(OutletChoice);
  private readonly chosen = signal<Outlet | null>(null);

  readonly selectedCompanyId = computed(() => this.chosen()?.id ?? '');
  readonly outletName = computed(() => this.chosen()?.companyName ?? '');

  /** The roster's screens also choose the outlet that the frame changes to while they show. */
  choose(outletId: string): void {
    this.chosen.set(this.allowed(outletId) ?? null);
  }

  /** False after a reload, and for the next person at this device who may not work there. */
  isChosen(): boolean {
    return !!this.allowed(this.selectedCompanyId());
  }

  private allowed(outletId: string): Outlet | undefined {
    return this.outlets.allowed().find(({ id }) => id === outletId);
  }
}

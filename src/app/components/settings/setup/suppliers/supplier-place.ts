import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';

/** The outlet and the supplier that a screen is about. */
@Injectable()
export class SupplierPlace {
  private readonly states = inject(StateService);
  readonly params = inject(CURRENT_SCREEN).params as Readonly<Record<string, string>>;
  readonly companyId = this.params['companyId'];
  readonly supplierId = this.params['supplierId'];
  readonly supplierTitle = this.params['supplierTitle'];

  open(state: string, params: Record<string, string> = {}): void {
    void this.states.go(state, { ...this.shared, ...params });
  }

  /** In place of the form that has done its work. */
  openSuppliers(): Promise<unknown> {
    return this.states.go('tab.supplierSetup', {}, { location: 'replace' });
  }

  /** In place of the form that has done its work. */
  openProducts(): Promise<unknown> {
    return this.states.go('tab.supplierProductSetup', this.shared, { location: 'replace' });
  }

  private get shared(): Record<string, string> {
    const { companyId, supplierId, supplierTitle } = this;
    return { companyId, supplierId, supplierTitle };
  }
}

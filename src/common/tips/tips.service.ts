import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { CLOCKING_PATIENCE } from '../clocking/clocking.service';
import { ServerHttp } from '../http/server-http';

export interface TipDeclaration {
  employeeId: string;
  amount: number;
  /** The manager who signed an amount below the charged tips. */
  authorisedBy: string | null;
  /** The amounts declared before it that were below the charged tips. */
  previousAttempts: (number | null)[];
}

/** Milliseconds. The service asks the payment terminals of the whole outlet. */
const PATIENCE_WITH_PAYMENTS = 60_000;

/** The tips that staff declare after work. */
@Injectable({ providedIn: 'root' })
export class TipsService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Whether the amount is below the tips that were charged to the person. */
  async isUnderDeclared(employeeId: string, amount: number | null): Promise<boolean> {
    const { data } = await this.http.post<{ underdeclared?: boolean } | null>(
      this.api.getUrl('tips/declare/check'),
      { employeeId, amount },
      { timeout: CLOCKING_PATIENCE },
    );
    return data?.underdeclared === true;
  }

  /** Has the service read an outlet's latest payments; resolves when it knows them. */
  pollPayments(companyId: string): Promise<unknown> {
    const path = `payments/poll/${encodeURIComponent(companyId)}/synchronous`;
    return this.http.get(this.api.getUrl(path), { timeout: PATIENCE_WITH_PAYMENTS });
  }

  declare(declaration: TipDeclaration): Promise<unknown> {
    return this.http.post(this.api.getUrl('tips/declare'), declaration, {
      timeout: CLOCKING_PATIENCE,
    });
  }
}

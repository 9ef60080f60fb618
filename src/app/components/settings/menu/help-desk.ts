import { inject, Injectable } from '@angular/core';
import { CompanySettings } from '../../../core/server/company-settings.service';
import { UserContextService } from '../../../core/server/user-context.service';
import { UserPermission } from '../../../core/server/user-permission.service';

export interface HelpDesk {
  /** Empty when the corporate has none. */
  address: string;
  /** The person may write to it. */
  isOpen: boolean;
}

export const NO_HELP_DESK: HelpDesk = { address: '', isOpen: false };

/** Whom the people of a corporate can ask for help. */
@Injectable({ providedIn: 'root' })
export class HelpDeskService {
  private readonly context = inject(UserContextService);
  private readonly permission = inject(UserPermission);
  private readonly settings = inject(CompanySettings);

  /** Never rejects: whatever is missing leaves the help desk out. */
  async find(): Promise<HelpDesk> {
    try {
      const corporate = await this.context.getCorporateInfo();
      if (!corporate?.code) return NO_HELP_DESK;
      const [configuration, permission] = await Promise.all([
        this.context.checkCorporateCode(corporate.code),
        this.permission.isAllowedPromise('CAN_VIEW_FRESHDESK_SUPPORT_LINK'),
      ]);
      const address = helpDeskAddress(configuration.additionalConfiguration);
      return { address, isOpen: !!address && permission?.success === true };
    } catch {
      return NO_HELP_DESK;
    }
  }

  /** Markup; empty when the outlet has none. */
  async helpText(outletId: string): Promise<string> {
    const setting = await this.settings.getSettingPromise(outletId, 'SUPPORT_HTML_ELEMENT');
    return typeof setting?.value === 'string' ? setting.value : '';
  }
}

/** Takes JSON text; empty when it names none. */
export function helpDeskAddress(configuration: string | undefined): string {
  try {
    const { freshdeskURL } = JSON.parse(configuration ?? '') as { freshdeskURL?: unknown };
    return typeof freshdeskURL === 'string' ? freshdeskURL : '';
  } catch {
    return '';
  }
}

/** Only the first place takes the address. */
export function withHelpDesk(markup: string, address: string): string {
  return markup.replace('${FRESHDESK_URL}', () => address);
}

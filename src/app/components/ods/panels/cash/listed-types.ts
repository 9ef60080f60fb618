import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';

/** The payment types of an option such as "CASH, VOUCHER". */
export function listedTypes({ options }: DashboardPanel, option: string): string[] {
  const types = String(options[option] ?? '').split(',');
  return types.map((type) => type.trim()).filter(Boolean);
}

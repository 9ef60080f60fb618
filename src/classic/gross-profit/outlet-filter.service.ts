import { computed, inject, Injectable, linkedSignal, signal } from '@angular/core';
import { LoadedList } from '../../app/core/async/loaded-list';
import type { Outlet } from '../../common/outlet';
import { AllowedCompanies } from '../../common/resources';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import type { UserInfo } from '../../common/user-info';

/** The service's type of those that sell. */
const OUTLET_TYPE = 1;

export interface OutletCategory {
  id: string;
  description: string;
  /** Ids of its outlets. */
  members: readonly string[];
}

/** All outlets, those of a category, or one. */
export interface FilterOption {
  /** '' for all of them. */
  id: string;
  display: string;
  isAll?: boolean;
  category?: OutletCategory;
}

/** Narrows figures down to some outlets. A screen provides it for itself and its parts. */
@Injectable()
export class OutletFilterService {
  private readonly outlets = inject(AllowedCompanies);
  private readonly companies = new LoadedList<Outlet>();
  private userId?: string;

  readonly allowedCompanies = computed(() => this.companies.entries() ?? []);
  /** Nothing loads them yet. */
  readonly allowedCategories = signal<readonly OutletCategory[]>([]);
  /** None until the outlets are known. */
  readonly filterOptions = computed((): FilterOption[] => {
    if (!this.companies.entries()) return [];
    return [
      { id: '', display: 'ALL Allowed', isAll: true },
      ...this.allowedCategories().map((category) => {
        const { id, description: display } = category;
        return { id, display, category };
      }),
      ...this.allowedCompanies().map(({ id, name = '' }) => ({ id, display: name })),
    ];
  });
  readonly selectedFilterOption = linkedSignal((): FilterOption | undefined =>
    this.filterOptions().at(0),
  );

  constructor() {
    const user = inject(LocalStorageService).getObject<Partial<UserInfo> | null>('userInfo');
    if (user?.userId) void this.loadCompanies(user.userId);
  }

  /** One user's once; after a failure they can be asked for again. */
  async loadCompanies(userId: string): Promise<void> {
    if (userId === this.userId) {
      console.log('not loading companies as already loaded');
      return;
    }
    this.userId = userId;
    const isLoaded = await this.companies.load(userId, () =>
      this.outlets.query({ typeId: OUTLET_TYPE, userId }),
    );
    if (!isLoaded) this.userId = undefined;
  }

  isCompanyAllowed(companyId: string): boolean {
    const option = this.selectedFilterOption();
    if (!option || option.isAll) return true;
    return option.category?.members.includes(companyId) ?? option.id === companyId;
  }

  getAllowedCompanyIds(ids: readonly string[]): string[] {
    return ids.filter((id) => this.isCompanyAllowed(id));
  }

  getAllowedCompanies(companies: readonly Outlet[]): Outlet[] {
    return companies.filter(({ id }) => this.isCompanyAllowed(id));
  }
}

import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  inject,
  input,
  type OnInit,
  signal,
  type Type,
} from '@angular/core';
import {
  type DashboardFormatQuery,
  DashboardFormatService,
} from '../../../../common/dashboard/dashboard-format.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../../common/user-info';
import { LoadingImage } from '../loading/loading-image';
import { NotLoaded } from '../not-loaded';
import { DASHBOARD_PANELS, type DashboardPanel, panelsInOrder } from './dashboard-panels';

export interface DashboardParams extends DashboardFormatQuery {
  /** Stands in front of every panel's view path. */
  urlPrefix?: string;
}

/** A page that the service lays out, of panels in `DASHBOARD_PANELS`. It loads once; later changes of `params` don't count. */
@Component({
  selector: 'dashboard-format',
  imports: [LoadingImage, NgComponentOutlet, NotLoaded],
  template: `
    @if (loading()) {
      <loading-image />
    } @else if (failed()) {
      <not-loaded what="The report" (again)="show()" />
    }
    @for (shown of panels(); track shown) {
      <ng-container *ngComponentOutlet="shown.view; inputs: { panel: shown.panel }" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DashboardFormat implements OnInit {
  readonly params = input.required<DashboardParams>();

  private readonly formats = inject(DashboardFormatService);
  private readonly storage = inject(LocalStorageService);
  private readonly views = inject(DASHBOARD_PANELS);

  protected readonly loading = signal(true);
  protected readonly failed = signal(false);
  protected readonly panels = signal<{ view: Type<unknown>; panel: DashboardPanel }[]>([]);

  ngOnInit(): void {
    void this.show();
  }

  protected async show(): Promise<void> {
    this.loading.set(true);
    const panels = await this.load().catch(() => null);
    this.panels.set(panels ?? []);
    this.failed.set(!panels);
    this.loading.set(false);
  }

  private async load(): Promise<{ view: Type<unknown>; panel: DashboardPanel }[]> {
    const { urlPrefix, ...query } = this.params();
    const { data } = await this.formats.getFormat({
      params: {
        ...query,
        personId: query.personId ?? this.storage.getObject<UserInfo>('userInfo').userId,
        companyId: query.companyId ?? this.storage.get('currentCompanyId') ?? undefined,
        corporateId: query.corporateId ?? this.storage.get('currentCorporateId') ?? undefined,
      },
    });
    const known = panelsInOrder(data, urlPrefix).filter(({ panel }) =>
      Object.hasOwn(this.views, panel.url),
    );
    return Promise.all(
      known.map(async (panel) => ({ view: await this.views[panel.panel.url](), panel })),
    );
  }
}

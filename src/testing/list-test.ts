import { ApplicationRef, type Provider, type Type } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { Dialogs } from '../app/core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../app/core/navigation/current-screen';
import { ServerService } from '../app/core/server/server.service';
import { SupplierMgmtService } from '../app/domain/transactions/supplier-mgmt.service';
import { ApiService } from '../common/api.service';
import type { Outlet } from '../common/outlet';
import type { TransactionHeader } from '../common/transactions/transaction-records';
import { textOf } from './editor-test';
import { fakePlatform } from './fake-platform';
import { FakeServer, type SentRequest } from './fake-server';
import { memoryDatabase } from './memory-database';
import { screenReady } from './screen-ready';
import { TestDialogs } from './test-dialogs';

const outlets: Outlet[] = [
  { id: '1', corporateId: '1', code: 'GROUP', companyName: 'Group' },
  { id: '2', corporateId: '1', code: 'QUAY', companyName: 'Quay' },
  { id: '3', corporateId: '1', code: 'MILL', companyName: 'Mill' },
];

/** A list of orders or supplier documents, first of the outlet 2, with the real tables. */
export abstract class ListTest<List extends { beforeEnter(): void }> {
  /** What the service has, of every outlet. */
  documents: TransactionHeader[] = [];
  isConnected = true;
  readonly wentTo: unknown[] = [];
  readonly documentsOf = ({ query }: SentRequest) =>
    this.documents.filter(({ outletId }) => outletId === query['companyId']);
  readonly server = new FakeServer()
    .on('GET security/isAllowed', { success: true, message: 'Allowed' })
    .on('GET InventoryWebService/partners/suppliers', [
      { id: '71', name: 'Fish' },
      { id: '72', name: 'Beef' },
    ]);
  protected screen?: ComponentFixture<List>;

  constructor(
    private readonly list: Type<List>,
    provider: Provider,
  ) {
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        this.server.provider,
        memoryDatabase(),
        ...fakePlatform({
          settings: { currentCompanyId: '2', currentPersonId: '31' },
          secrets: { userInfo: JSON.stringify({ corporateId: '1', allowedCompanies: outlets }) },
        }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: CURRENT_SCREEN, useValue: { shown: () => true } },
        {
          provide: ServerService,
          useValue: {
            getServerURL: () => FakeServer.baseUrl,
            checkConnection: async () => ({ connected: this.isConnected }),
          },
        },
        {
          provide: StateService,
          useValue: { go: async (_state: string, to: object) => this.wentTo.push(to) },
        },
        provider,
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  }

  get dialogs(): TestDialogs {
    return TestBed.inject(Dialogs) as TestDialogs;
  }
  get titles(): (string | undefined)[] {
    return this.dialogs.shown.map(({ title }) => title);
  }
  get store(): SupplierMgmtService {
    return TestBed.inject(SupplierMgmtService);
  }

  async open(): Promise<void> {
    this.screen?.destroy();
    this.screen = TestBed.createComponent(this.list);
    this.screen.componentInstance.beforeEnter();
    await this.ready();
  }

  async ready(): Promise<void> {
    await screenReady(TestBed.inject(ApplicationRef));
  }

  private get page(): HTMLElement {
    return this.screen!.nativeElement as HTMLElement;
  }

  /** The documents on show, each with its badges. */
  get rows(): string[] {
    const headings = [...this.page.querySelectorAll('ion-item h2')];
    return headings.map((heading) => [...heading.children].map(textOf).join(' ').trim());
  }

  get canDelete(): boolean {
    return !!this.page.querySelector('ion-item-option [aria-label=Delete]');
  }

  get text(): string {
    return textOf(this.page);
  }

  showTab(value: string): Promise<void> {
    return this.choose('ion-segment', value);
  }

  /** Taps this action of the first row. */
  tap(action: string): Promise<void> {
    return this.click(`ion-item-option [aria-label=${action}]`);
  }

  tryAgain(): Promise<void> {
    return this.click('not-loaded ion-button');
  }

  protected async click(selector: string): Promise<void> {
    this.page.querySelector<HTMLElement>(selector)!.click();
    await this.ready();
  }

  protected async choose(selector: string, value: string): Promise<void> {
    const detail = { value };
    this.page.querySelector(selector)!.dispatchEvent(new CustomEvent('ionChange', { detail }));
    await this.ready();
  }
}

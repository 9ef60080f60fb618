import dayjs from 'dayjs';
import { Sessions } from '../sessions';
import { sampleBanking } from './banking';
import { sampleBanners } from './banners';
import { sampleCategories } from './category-trees';
import {
  HARBOUR,
  OUTLET_TYPE,
  sampleCorporates,
  sampleOutlets,
  type Corporate,
  type OutletRecord,
} from './corporates';
import { CashBook } from './cash/cash-book';
import { sampleSafes } from './cash/safes';
import { sampleCash } from './cash/tills';
import { dayStart, sampleClocking } from './clocking';
import { sampleCounts, sampleCountTypes } from './counts';
import type { DeviceRecord } from './devices';
import { sampleDishes } from './dishes';
import type { StoredDocument } from './documents';
import { sampleHaccp } from './haccp';
import { sampleClockTimes } from './hrm/clock-times';
import { sampleHrm } from './hrm/hrm';
import { sampleLabels } from './labels';
import { sampleMessages } from './messages';
import { currencies, sampleOutletDetails } from './outlet-details';
import { sampleOrders } from './purchasing/orders';
import { sampleLogbooks } from './operations/logbooks';
import { sampleParLists } from './purchasing/par-lists';
import { samplePeople, type Person } from './people';
import { samplePrinters } from './printers';
import { samplePlans } from './production-plans';
import { sampleFinalPictures, sampleRecipes } from './recipes';
import { sampleSaleInvoices } from './sale-invoices';
import { SalesBook } from './sales/sales-book';
import { sampleSettings } from './settings';
import { sampleStaff } from './staff/staff';
import { sampleStock } from './stock';
import { sampleAdjustments } from './waste-adjustments';
import { sampleDocuments } from './purchasing/supplier-documents';
import { sampleSupplierProducts } from './purchasing/supplier-products';
import { sampleSuppliers } from './purchasing/suppliers';
import { sampleDepartments, sampleJobs, sampleRosterSections } from './task-groups';
import { businessDate, sampleTasks } from './tasks';
import { sampleWellness } from './wellness';

/**
 * Everything that one service knows while it runs: plain lists and records that the routes read
 * and change. It is made anew at each start, with dates relative to that day. A new domain adds
 * its data here as one more field.
 */
export class World {
  private readonly now = dayjs();

  readonly corporates: Corporate[];
  readonly outlets = sampleOutlets();
  // Copies, since records share constants of the samples.
  readonly people = structuredClone(samplePeople());
  readonly settings = sampleSettings(this.outlets);
  readonly outletDetails = sampleOutletDetails(this.outlets);
  readonly banners = sampleBanners();
  readonly messages = sampleMessages(this.people, this.now);
  readonly devices: DeviceRecord[] = [];
  readonly printers = samplePrinters();
  readonly labels = sampleLabels();
  readonly dishes = sampleDishes();
  readonly sessions = new Sessions();
  readonly cash = sampleCash();
  readonly banking = sampleBanking(this.now);
  readonly sales = new SalesBook(this.people, this.now);
  readonly safes = sampleSafes();
  readonly cashBook = new CashBook(
    this,
    businessDate(this.settings[HARBOUR.quayside], this.now),
    this.now,
  );
  readonly stock = sampleStock(this.outlets);
  readonly categories = sampleCategories(this.outlets, this.stock);
  readonly countTypes = sampleCountTypes();
  readonly counts = sampleCounts(this.stock, this.countTypes, this.now);
  readonly haccp = sampleHaccp(this.now);
  readonly jobs = sampleJobs(this.people, (person) => this.homeOf(person).corporateId);
  readonly departments = sampleDepartments();
  readonly rosterSections = sampleRosterSections();
  readonly tasks = sampleTasks(
    this.haccp,
    businessDate(this.settings[HARBOUR.quayside], this.now),
    this.now,
  );
  readonly suppliers = sampleSuppliers(this.outlets, this.stock);
  readonly supplierProducts = sampleSupplierProducts(this.suppliers, this.stock);
  readonly parLists = sampleParLists();
  readonly recipes = sampleRecipes([...this.labels.products, ...this.dishes], this.stock);
  readonly documents: StoredDocument[] = sampleFinalPictures(this.recipes, this.now);
  /** Orders, deliveries and other movements of stock, and what kitchens plan to make. */
  readonly transactions = [
    ...sampleOrders(this.stock, this.suppliers, this.outlets, this.now),
    ...sampleDocuments(this.stock, this.suppliers, this.outlets, this.now),
    ...samplePlans(
      { ...this.labels, recipes: this.recipes, stock: this.stock },
      this.outlets,
      this.now,
    ),
    ...sampleSaleInvoices(this.cash, this.now),
    ...sampleAdjustments(this.stock, this.cash, this.now),
  ];
  /** The shifts of the staff, and what they ask for. */
  readonly hrm = sampleHrm(this, this.now);
  readonly clocking = sampleClocking(
    this,
    this.now,
    dayStart(this.settings[HARBOUR.bakery], this.now),
  );
  readonly wellness = sampleWellness(this.now, dayStart(this.settings[HARBOUR.bakery], this.now));
  /** What managers keep about their staff. */
  readonly staffRecords = sampleStaff(this.people, this.rosterSections, this.now);
  readonly logbooks = sampleLogbooks(this.now);
  readonly sampleItems: { id: string; description: string; price: string }[] = [
    { id: '86001', description: 'Soup of the day', price: '6.50' },
    { id: '86002', description: 'Bread and butter', price: '2.00' },
  ];
  private lastId = 900_000_000;

  /** `place` is added to the corporates' names where an address other than "/rest/" serves them. */
  constructor(place = '') {
    this.corporates = structuredClone(sampleCorporates(place));
    for (const person of this.people) {
      const { roles } = this.corporateOf(this.homeOf(person));
      person.roles = person.roles.map(({ id }) => roles.find((role) => role.id === id)!);
    }
    this.clocking.events.push(...sampleClockTimes(this.hrm, this.now));
  }

  /** For a record made while the service runs. */
  newId(): string {
    return String(++this.lastId);
  }

  person(id: string): Person | undefined {
    return this.people.find((person) => person.id === id);
  }

  /** Everybody who works here; those whose records were deleted, and shared tablets, are among `people` alone. */
  get staff(): Person[] {
    return this.people.filter(({ gone, isTablet }) => !gone && !isTablet);
  }

  outlet(id: string): OutletRecord | undefined {
    return this.outlets.find((outlet) => outlet.id === id);
  }

  /** Without the head office, which stands for the corporate itself. */
  outletsOf(corporateId: string): OutletRecord[] {
    return this.outlets.filter(
      (outlet) => outlet.corporateId === corporateId && outlet.typeId !== OUTLET_TYPE.headOffice,
    );
  }

  /** The outlet that the person belongs to. */
  homeOf(person: Person): OutletRecord {
    return this.outlet(person.employee.companyId)!;
  }

  corporateOf(outlet: OutletRecord): Corporate {
    return this.corporates.find((corporate) => corporate.id === outlet.corporateId)!;
  }

  /** The corporate's, unless the outlet has its own. */
  currencyOf(outlet: OutletRecord): Corporate['currency'] {
    const currencyId = this.outletDetails[outlet.id]?.currencyId;
    const own = currencies.find(({ id }) => id === currencyId);
    if (own) return { symbol: own.symbol, code: own.abbreviation };
    return this.corporateOf(outlet).currency;
  }
}

import { ApplicationRef } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService, type Transition, TransitionService } from '@uirouter/core';
import { ApiService } from '../../../../../common/api.service';
import type {
  PlanHeader,
  ProductionPlan,
} from '../../../../../common/transactions/production-plan-records';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, settled, status } from '../../../../../testing/fake-server';
import { TestDialogs } from '../../../../../testing/test-dialogs';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { AppLinks } from '../../../../core/navigation/app-link';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { type NumberAnswer, NumberPopup } from '../../number-popup';
import { ProductionDataService } from '../production-data.service';
import { productionPlanStates } from '../production-plans.states';
import { PlanInHand } from './plan-in-hand';
import { PlanningController } from './planning.ctrl';

const COMPONENTS = 'GET productionPlanning/product/pie/components';
const SUGGESTED = 'POST productionPlanning/suggestedLines';
const SAVE = 'POST TransactionServiceManager/transaction';
const CLEANUP = 'POST productionPlanning/plan/7/cleanup';
const LIST = 'tab.productionPlanningList';

/** Four pies, for which two kilos of cod are taken. */
const plan = {
  transactionHeader: { id: '7', outletId: '2', partnerCompanyId: '2', delivered: false },
  transactionLines: [
    { productId: 'pie', lineItemDescription: 'Pie', quantityIn: 4, quantityOut: 0 },
    {
      productId: 'cod',
      lineItemDescription: 'Cod',
      transactionUnitDescription: 'kg',
      quantityOut: 2,
      relatedProductId: 'pie',
    },
  ],
} as unknown as ProductionPlan;

describe('the editor of a production plan', () => {
  let server: FakeServer;
  let dialogs: TestDialogs;
  let wentTo: string[];
  let screen: ComponentFixture<PlanningController>;
  /** What somebody answers to the question for a quantity, and with what each question begins. */
  let quantities: NumberAnswer[];
  let offered: number[];

  const ready = async () => {
    for (let i = 0; i < 5; i++) {
      await settled();
      await TestBed.inject(ApplicationRef).whenStable();
    }
  };
  const text = () => (screen.nativeElement as HTMLElement).textContent.replace(/\s+/g, ' ');
  const tap = async (button: string) => {
    const all = (screen.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('ion-button');
    [...all].find((one) => one.textContent.trim() === button)!.click();
    await ready();
  };
  const planQuantity = async (quantity: number) => {
    quantities = [{ answer: 'Save', number: quantity }];
    (screen.nativeElement as HTMLElement)
      .querySelector<HTMLElement>('[name=pencil-outline]')!
      .click();
    await ready();
  };
  const open = async () => {
    screen = TestBed.createComponent(PlanningController);
    screen.componentInstance.beforeEnter();
    await ready();
  };
  /** Comes to the editor from another screen, as the address of the editor has it. */
  const arriveFrom = (name: string) => {
    const redirect = productionPlanStates[1].redirectTo as (transition: Transition) => unknown;
    const injector = () => ({ get: () => TestBed.inject(ProductionDataService) });
    return redirect({ from: () => ({ name }), injector } as unknown as Transition);
  };

  beforeEach(async () => {
    wentTo = [];
    quantities = [];
    offered = [];
    server = new FakeServer()
      .on('GET productionPlanning/plan/7', () => structuredClone(plan))
      .on(COMPONENTS, [
        { componentProduct: { id: 'cod' }, quantity: 0.5, unitOfMeasure: { id: 'kg' } },
      ])
      .on(SUGGESTED, [{ ...plan.transactionLines[1], relatedProductId: null, quantity: 0.5 }])
      .on(SAVE, { result: 'SUCCESS', payload: '7' })
      .on(CLEANUP, null);
    const ask = async ({ before }: { before: number }) => {
      offered.push(before);
      return quantities.shift() ?? null;
    };
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        server.provider,
        ...fakePlatform({ settings: { currentPersonId: '77' } }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: { go: async (to: string) => wentTo.push(to) } },
        { provide: CURRENT_SCREEN, useValue: { state: {}, shown: () => true } },
        {
          provide: TransitionService,
          useValue: { onBefore: () => () => undefined, onSuccess: () => () => undefined },
        },
        { provide: AppLinks, useValue: { open: (to: string) => wentTo.push(to) } },
        { provide: NumberPopup, useValue: { ask } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    TestBed.inject(ProductionDataService).setPlan(plan.transactionHeader as PlanHeader);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    await open();
  });

  it.each([COMPONENTS, SUGGESTED])(
    'changes quantity and ingredients together or not at all, when %s fails',
    async (request) => {
      server.on(request, status(500));
      await planQuantity(6);
      expect(dialogs.shown.at(-1)?.text).toContain('stays as it was');
      expect(offered).toEqual([4, 6]);
      expect(text()).toContain('2 x kg');
      await tap('Save');
      expect(server.requests.at(-1)?.body.transactionLines).toMatchObject([
        { productId: 'pie', quantityIn: 4 },
        { productId: 'cod', quantityOut: 2 },
      ]);
    },
  );

  it('is saved once by a double tap', async () => {
    const buttons = (screen.nativeElement as HTMLElement).querySelectorAll('ion-footer ion-button');
    const save = [...buttons].at(-1) as HTMLElement;
    save.click();
    save.click();
    await ready();
    expect(server.calls.filter((call) => call === SAVE)).toHaveLength(1);
  });

  it('shows what else a product is made of when a component lacks its name or unit', async () => {
    server
      .on('GET recipes/product/pie/books', [{ recipeBook: { id: '5', status: 'Current' } }])
      .on('GET recipes/book/5/components', [
        { componentProduct: null, quantity: 2, unitOfMeasure: null },
        { componentProduct: { description: 'Leek' }, quantity: 3, unitOfMeasure: null },
      ]);
    (screen.nativeElement as HTMLElement).querySelector<HTMLElement>('.product')!.click();
    await ready();
    expect(text()).toContain('Leek');
    expect(text()).toContain('See Method');
  });

  it('keeps a plan open whose sign-off was refused, and tidies up after one that was accepted', async () => {
    dialogs.answers['Warning'] = ['Yes', 'Yes', 'Yes'];
    for (const [answer, reason] of [
      [{ result: 'FAIL', payload: 'Nobody has made the pie.' }, 'Nobody has made the pie.'],
      [{ result: 'true' }, ''],
    ]) {
      server.on(SAVE, answer);
      await tap('Sign Off Production');
      expect(dialogs.shown.at(-1)).toMatchObject({
        subtitle: 'Production plan not saved!',
        text: reason,
      });
    }
    expect(server.calls).not.toContain(CLEANUP);

    server.on(SAVE, { result: 'SUCCESS', payload: '7' });
    await tap('Sign Off Production');
    expect(server.requests.findLast(({ query }) => query['productionPlanning'])).toMatchObject({
      query: { typeIdForChecking: '0', productionPlanning: 'true', deleteExistingLines: 'true' },
      body: { transactionHeader: { delivered: true, userId: '77' } },
    });
    expect(server.calls.at(-1)).toBe(CLEANUP);
    expect(wentTo).toEqual([LIST]);
  });

  it('leaves a plan signed off when only what follows has failed', async () => {
    server.on(CLEANUP, status(500));
    dialogs.answers['Warning'] = ['Yes'];
    await tap('Sign Off Production');
    expect(dialogs.shown.at(-1)).toMatchObject({ subtitle: 'Production plan not saved!' });
    expect(wentTo).toEqual([]);
    expect(text()).not.toContain('Sign Off');
  });

  it('has the plan as it was left after a look at a method, and only then', async () => {
    server
      .on('GET recipes/product/pie/books', [])
      .on('GET inventory/v2/products/pie', { id: 'pie', description: 'Pie' });
    await planQuantity(6);
    const seeMethod = async () => {
      const { inHand } = screen.componentInstance as unknown as { inHand: PlanInHand };
      if (!inHand.production()[0].visibility) await inHand.toggleVisibility(inHand.production()[0]);
      await ready();
      await tap('See Method');
      screen.destroy();
    };
    await seeMethod();
    expect(wentTo).toEqual(['tab.recipe-method']);
    expect(arriveFrom('tab.recipe-method')).toBeUndefined();
    await open();
    expect(text()).toContain('6 x Pie');
    expect(text()).toContain('3 x kg');

    await seeMethod();
    arriveFrom(LIST);
    await open();
    expect(text()).toContain('4 x Pie');
  });
});

import type { ProductComponent } from '../recipes/inventory-component.service';
import type { Transaction, TransactionHeader, TransactionLine } from './transaction-records';

/** A plan as the list of an outlet's plans has it. */
export interface PlanHeader extends TransactionHeader {
  id: string;
  /** Who made the plan. */
  userFirstName?: string | null;
  userLastName?: string | null;
}

/** What is to be made has a `quantityOut` of exactly 0; what goes into it, one above 0. */
export interface PlanLine extends TransactionLine {
  /** Of an ingredient that the service proposes: how much of it one unit of the product takes. */
  quantity?: number | null;
  /** The product whose planned quantity brought this ingredient in. */
  relatedProductId?: string | null;
  /** In hours. */
  shelfLife?: number | null;
  batchRequired?: boolean | null;
  /** What the product is made of, and whether that shows. */
  componentProducts?: ProductComponent[];
  visibility?: boolean;
}

/** What an outlet wants to make on a day. */
export interface ProductionPlan extends Transaction {
  transactionLines: PlanLine[];
}

/** Asks for lines of products, either to make them or to use them. */
export interface SuggestedLinesRequest {
  companyId: string;
  partnerCompanyId: string;
  products: {
    productId?: string;
    unitOfMeasureId?: string;
    /** Of a product to make. */
    quantityOrdered?: number;
    /** Of an ingredient. */
    quantity?: number;
  }[];
}

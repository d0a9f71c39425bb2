import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import type { Ids } from '../ids';
import { worldPart } from '../world';

export interface InvoiceHeader {
  /** 1 a company's, 2 a person's. */
  headerType: number;
  headerName: string;
  taxNumber: string;
  email: string;
}

export interface Invoice extends InvoiceHeader {
  id: string;
  orderNumber: string;
  personId: string;
  /** The codes that the app knows: 1 asked for, 2 issued, 3 failed, 4 revoked. */
  state: 1 | 2 | 3 | 4;
  appliedAt: number;
  issuedAt: number | null;
  /** How the shop has written it. */
  fileKind: 'picture' | 'pdf';
}

/** One for each order at most; a new application takes the place of one that came to nothing. */
export class Invoices {
  private readonly all = new Map<string, Invoice>();

  constructor(private readonly ids: Ids) {}

  ofOrder(orderNumber: string): Invoice | null {
    return this.all.get(orderNumber) ?? null;
  }

  find(personId: string, id: string): Invoice {
    const invoice = [...this.all.values()].find(
      (invoice) => invoice.id === id && invoice.personId === personId,
    );
    if (!invoice) throw new BusinessError('404', '发票信息不存在');
    return invoice;
  }

  waiting(): readonly Invoice[] {
    return [...this.all.values()].filter(({ state }) => state === 1);
  }

  apply(personId: string, orderNumber: string, header: InvoiceHeader): Invoice {
    const before = this.ofOrder(orderNumber);
    if (before?.state === 2) throw new BusinessError('409', '发票已经开具，不能修改');
    checkHeader(header);
    const invoice: Invoice = {
      ...header,
      headerName: header.headerName.trim() || '个人',
      id: before?.id ?? this.ids.next(),
      orderNumber,
      personId,
      state: 1,
      appliedAt: clock.now(),
      issuedAt: null,
      fileKind: 'picture',
    };
    this.all.set(orderNumber, invoice);
    return invoice;
  }
}

/** A person may leave the name out, a company may not. */
export function checkHeader({ headerName, headerType, taxNumber }: InvoiceHeader): void {
  const isComplete = headerName.trim() && taxNumber.trim();
  if (headerType === 1 && !isComplete) throw new BusinessError('400', '请填写单位名称和税号');
}

export const invoices = worldPart('invoices', ({ ids }) => new Invoices(ids));

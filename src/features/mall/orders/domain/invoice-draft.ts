/** The form of an invoice, and where one that has been asked for stands. */
import { pick } from '@/core/l10n/pick';
import type { MallOrderInvoiceInfoDto } from '@/core/network/api/mall/mall-order-invoice-info-dto';
import {
  type InvoiceState,
  isTaxNumber,
  type MallOrderAfterSaleInvoiceDraft,
} from '../../shop/domain/invoice';

export type InvoiceDraft = Omit<MallOrderAfterSaleInvoiceDraft, 'orderInvoiceId'>;

const states: Readonly<Record<number, InvoiceState>> = {
  1: 'applying',
  2: 'issued',
  3: 'failed',
  4: 'revoked',
};

export const invoiceStateOf = ({ invoiceState }: MallOrderInvoiceInfoDto): InvoiceState =>
  states[invoiceState] ?? 'unknown';

/** As it was asked for last, or an empty one. */
export const draftOf = (orderNumber: string, invoice: MallOrderInvoiceInfoDto | null): InvoiceDraft => ({
  orderNumber,
  header: invoice?.headerType === 1 ? 'company' : 'person',
  headerName: invoice?.headerName ?? '',
  taxNumber: invoice?.invoiceTaxNumber ?? '',
  email: invoice?.email ?? '',
});

export const isEmail = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text);

/** What is wrong with a draft, in words for the user; null when nothing is. */
export function faultOf({ header, headerName, taxNumber, email }: InvoiceDraft): string | null {
  const tax = taxNumber.trim();
  if (!headerName.trim()) return pick('请填写发票抬头', 'Please enter the invoice header');
  if (header === 'company' && !tax) return pick('请填写纳税人识别号', 'Please enter the tax ID');
  if (header === 'company' && !isTaxNumber(tax))
    return pick('纳税人识别号格式不正确', 'Invalid tax ID format');
  if (email.trim() && !isEmail(email.trim()))
    return pick('请输入正确的邮箱地址', 'Please enter a valid email address');
  return null;
}

/** It ends in .pdf, whatever is asked of it. */
export const isPdfUrl = (url: string) => /\.pdf$/i.test(url.trim().replace(/\?.*$/, ''));

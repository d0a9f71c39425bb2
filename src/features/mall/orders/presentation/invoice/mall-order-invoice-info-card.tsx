/*
 * Lists an invoice draft as rows of label and value, for both the confirm page and the detail
 * page. The rows form one table whose third entry says whether a row is shown, and the markup only
 * goes through it. The confirm page passes just draft and amount, so times and email stay out
 * there.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { mvText } from '@/uikit/foundation/theme/mv-theme';
import cards from '../../../shop/presentation/mall-card.module.css';
import { MallTextInfoRow } from '../../../shop/presentation/mall-price-rows';
import type { InvoiceDraft } from '../../domain/invoice-draft';

export interface MallOrderInvoiceInfoCardProps {
  readonly draft: InvoiceDraft;
  /** In yuan. */
  readonly amount: number;
  /** Those that are known: an invoice that was only just written has none. */
  readonly appliedAt?: string;
  /**
   * Left out or '', its row isn't shown.
   */
  readonly issuedAt?: string;
  readonly showEmail?: boolean;
}

/** 2024.05.01 10:00:00 */
const formatMallOrderInvoiceDisplayTime = (time: string) => time.trim().replaceAll('-', '.');

/** What stands on an invoice. */
export function MallOrderInvoiceInfoCard({
  draft,
  amount,
  appliedAt = '',
  issuedAt = '',
  showEmail = false,
}: MallOrderInvoiceInfoCardProps) {
  // Also hides the tax number of a person, which the draft may still carry from an earlier choice
  // of company.
  const isCompany = draft.header === 'company';
  // A missing third entry counts as shown. On the confirm page a person gets five rows and a
  // company six, with the tax number. A shown but empty email reads "-". The labels double as
  // React keys, so no two may be alike.
  const rows: readonly (readonly [label: string, value: ReactNode, isShown?: boolean])[] = [
    [pick('开票金额', 'Invoice Amount'), <MvPrice key="amount" price={amount} style={AMOUNT} />],
    [pick('发票类型', 'Invoice Type'), generalType()],
    [pick('发票内容', 'Invoice Content'), pick('明细', 'Details')],
    [pick('抬头类型', 'Header Type'), isCompany ? pick('企业', 'Enterprise') : pick('个人', 'Personal')],
    [pick('发票抬头', 'Invoice Header'), draft.headerName],
    [pick('税号', 'Tax ID'), draft.taxNumber, isCompany],
    [pick('邮箱', 'Email'), draft.email || '-', showEmail],
    [pick('申请时间', 'Applied at'), formatMallOrderInvoiceDisplayTime(appliedAt), appliedAt !== ''],
    [pick('开票时间', 'Issued at'), formatMallOrderInvoiceDisplayTime(issuedAt), issuedAt !== ''],
  ];
  return (
    <section className={cards.card}>
      {rows.map(
        ([label, value, isShown = true]) =>
          isShown && <MallTextInfoRow key={label} label={label} value={value} />,
      )}
    </section>
  );
}

/**
 * Shared with the form, so that both name the type alike. A function, because the language is
 * looked up on each call.
 */
export const generalType = () => pick('电子发票（普通发票）', 'E-invoice (General)');

const AMOUNT = { ...mvText.bodyMedium, color: 'inherit' };

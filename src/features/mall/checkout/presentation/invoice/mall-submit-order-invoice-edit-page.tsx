/*
 * Lets the buyer decline an invoice or enter whom it is for, and hands the result back by closing
 * the page. What is typed lives in text controllers made once, while the radio choices and faults
 * are React state. `submit` reads them all, and closes the page only when nothing is at fault.
 * Changing a radio choice takes the shown faults away but leaves the texts.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvRadioGroup } from '@/uikit/common/radio/mv-radio-group';
import { MvDivider } from '@/uikit/data-display/divider/mv-divider';
import { MvInput } from '@/uikit/form/input/mv-input';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { isTaxNumber, type MallOrderInvoiceDraft } from '../../../shop/domain/invoice';
import styles from './mall-submit-order-invoice-edit-page.module.css';

type Header = MallOrderInvoiceDraft['header'];
/**
 * Null is a decision against an invoice. An `extra` of undefined means that nothing was decided
 * yet.
 */
type Draft = MallOrderInvoiceDraft | null;

/**
 * A key that is missing or null has no fault; a string is the message to show.
 */
type Faults = Partial<Record<'company' | 'taxNumber', string | null>>;

/** What was typed for the one isn't lost when the other is looked at. */
const textsOf = (draft: Draft) => {
  // The draft has a single name, which goes to the field of its own header; the other starts
  // empty, so a company's name never turns up as a person's.
  const of = (header: Header) => (draft?.header === header ? draft.headerName : '');
  return {
    person: new TextEditingController(of('person')),
    company: new TextEditingController(of('company')),
    taxNumber: new TextEditingController(draft?.taxNumber),
  };
};

/** Closes with what was chosen; null is no invoice. */
export function MallSubmitOrderInvoiceEditPage({ extra }: Pick<PageProps<unknown, Draft>, 'extra'>) {
  const screen = useScreen();
  // Undefined is not null, so without a draft the page opens with an invoice wanted, for a person.
  const [isWanted, setWanted] = useState(extra !== null);
  const [header, setHeader] = useState<Header>(extra?.header ?? 'person');
  // The function form makes the controllers on the first render alone. New ones at each render
  // would lose what was typed.
  const [texts] = useState(() => textsOf(extra ?? null));
  const [faults, setFaults] = useState<Faults>({});

  const submit = () => {
    // Declining skips the checks, so a half-filled company form can't hold the buyer up.
    if (!isWanted) return screen.close(null);
    const isCompany = header === 'company';
    // The header's value is also the key of its controller: 'person' or 'company'.
    const headerName = texts[header].text.trim();
    // A tax number typed before switching to a person stays in its controller but doesn't go out
    // with the draft.
    const taxNumber = isCompany ? texts.taxNumber.text.trim() : '';
    // A person has nothing that must be filled in; an empty name goes out as an empty string.
    const found: Faults = isCompany
      ? {
          company: headerName ? null : pick('请填写单位名称', 'Enter company name'),
          taxNumber: faultIn(taxNumber),
        }
      : {};
    // Set before the return below, and also when empty, so faults mended since the last try
    // disappear.
    setFaults(found);
    // Passed fields are in `found` with null, so the values are looked at and not the number of
    // keys.
    if (Object.values(found).some(Boolean)) return;
    screen.close({ header, headerName, taxNumber, invoiceContent: 1 } satisfies MallOrderInvoiceDraft);
  };
  return (
    <MvAppScaffold
      title={pick('开具发票', 'Invoice')}
      bottomBar={<MainActBar label={pick('提交', 'Submit')} onPressed={submit} />}
      body={
        <MvScrollView className={styles.page}>
          <section className={styles.card}>
            <h2>{pick('发票类型', 'Invoice type')}</h2>
            <MvRadioGroup
              options={[
                { value: true, label: pick('普通电子发票', 'Electronic invoice') },
                { value: false, label: pick('不开具发票', 'No invoice') },
              ]}
              value={isWanted}
              activeColor={mvAccent}
              onChanged={({ value }) => {
                setWanted(value);
                // Otherwise old faults would be back on show when the invoice is wanted again,
                // before another submit.
                setFaults({});
              }}
            />
            {isWanted && (
              <>
                <MvDivider thickness={1} space={1} />
                <h2>{pick('发票抬头', 'Invoice title')}</h2>
                <MvRadioGroup
                  options={[
                    { value: 'person', label: pick('个人', 'Individual') },
                    { value: 'company', label: pick('单位', 'Company') },
                  ]}
                  value={header}
                  activeColor={mvAccent}
                  onChanged={({ value }) => {
                    // The cast is sound as long as the options above are exactly the two headers.
                    setHeader(value as Header);
                    // The faults belong to the company fields; coming back to them starts without
                    // red marks, with the texts still there.
                    setFaults({});
                  }}
                />
                {header === 'company' ? (
                  <>
                    <Field
                      label={pick('单位名称', 'Company name')}
                      hint={pick('请输入单位名称', 'Enter company name')}
                      controller={texts.company}
                      fault={faults.company}
                      isNeeded
                    />
                    <Field
                      label={pick('纳税人识别号', 'Tax ID')}
                      hint={pick('请输入纳税人识别号', 'Enter tax ID')}
                      controller={texts.taxNumber}
                      fault={faults.taxNumber}
                      maxLength={20}
                      isNeeded
                    />
                  </>
                ) : (
                  <Field
                    label={pick('个人名称', 'Name')}
                    hint={pick('请输入「个人」或个人姓名', 'Enter “Individual” or your name')}
                    controller={texts.person}
                  />
                )}
                <MvDivider thickness={1} space={1} />
                <p className={styles.content}>
                  {pick('发票内容: 商品明细', 'Invoice content: Product details')}
                </p>
              </>
            )}
          </section>
          <Notice />
        </MvScrollView>
      }
    />
  );
}

/**
 * Expects trimmed text. Empty is told apart from malformed, so the buyer reads what is missing and
 * not that the format is wrong.
 */
function faultIn(taxNumber: string): string | null {
  if (!taxNumber) return pick('请填写纳税人识别号', 'Enter tax ID');
  return isTaxNumber(taxNumber) ? null : pick('纳税人识别号格式不正确', 'Invalid tax ID format');
}

interface FieldProps {
  readonly label: string;
  readonly hint: string;
  readonly controller: TextEditingController;
  /**
   * Undefined before the first submit, null once the field has passed; both show no message.
   */
  readonly fault?: string | null | undefined;
  readonly maxLength?: number;
  /**
   * Adds the star and nothing more; what is really required is decided in `submit`.
   */
  readonly isNeeded?: boolean;
}

/**
 * The input is keyed by its label, so another label gets a fresh input and not one tied to the
 * former controller. A fault marks the input and is also written below it as an alert.
 */
function Field({ label, hint, controller, fault, maxLength, isNeeded }: FieldProps) {
  return (
    <div className={styles.field}>
      <span>
        {label}
        {isNeeded && <span className={styles.needed}> *</span>}
      </span>
      <MvInput
        key={label}
        controller={controller}
        placeholder={hint}
        maxLength={maxLength}
        counterText=""
        hasError={Boolean(fault)}
      />
      {fault && (
        <p role="alert" className={styles.fault}>
          {fault}
        </p>
      )}
    </div>
  );
}

/**
 * Fixed text, shown whether or not an invoice is wanted.
 */
function Notice() {
  return (
    <section className={styles.card}>
      <h2>{pick('发票须知：', 'Invoice notice:')}</h2>
      <ol className={styles.notice}>
        <li>
          {pick(
            '根据税务局最新规定，发票内容需与真实交易一致，显示为明细。',
            'Per the latest tax rules, invoice content must match the actual transaction and is shown as line items.',
          )}
        </li>
        <li>
          {pick(
            '电子发票与纸质发票具有同等法律效力，均可作为报销凭证。',
            'Electronic and paper invoices have the same legal effect and can both be used for reimbursement.',
          )}
        </li>
        <li>
          {pick(
            '发票金额按实际付款金额开具（不含优惠券、积分、红包抵扣部分）。',
            'The invoice amount is based on the amount actually paid (excluding coupons, points, and red-packet deductions).',
          )}
        </li>
        <li>
          {pick(
            '开票成功后，可在「我的 - 发票管理」中查看、下载或发送邮箱。',
            'After issuance, view, download, or email the invoice in Me - Invoice management.',
          )}
        </li>
      </ol>
    </section>
  );
}

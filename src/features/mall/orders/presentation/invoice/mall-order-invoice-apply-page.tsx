/*
 * Shows the form for an invoice, filled in from the one on record if there is one, and passes a
 * checked draft to the confirm page. `InvoiceFrame` loads order and invoice before `Form` mounts,
 * so `Form` can take its starting values just once. Typed text lives in controllers and the chosen
 * header in state; `next` joins them with the known draft. Nothing is sent from here.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { MallOrderInvoiceConfirmRoute } from '@/shared/routes/mall-routes';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { AppEditableTextField } from '@/shared/text-field/app-editable-text-field';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { allowCharacters } from '@/uikit/form/input/input-formatters';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { mvColor, mvText } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import cards from '../../../shop/presentation/mall-card.module.css';
import { MallTextInfoRow } from '../../../shop/presentation/mall-price-rows';
import type { OrderInvoice } from '../../data/order-invoice-provider';
import { draftOf, faultOf, type InvoiceDraft, isEmail } from '../../domain/invoice-draft';
import styles from './invoice.module.css';
import { InvoiceFrame } from './invoice-frame';
import { generalType } from './mall-order-invoice-info-card';

/**
 * The labels are functions, so the language is looked up when they are drawn and not when the
 * module loads. `as const` keeps the values narrow enough for `setHeader`.
 */
const headers = [
  ['person', () => pick('个人', 'Personal')],
  ['company', () => pick('企业', 'Enterprise')],
] as const;
/**
 * Digits and Latin letters only: a space or a dash doesn't match.
 */
const taxLetters = [allowCharacters(/[0-9A-Za-z]/)];

/** The first of two steps to an invoice, or to another one: whose name goes on it. */
export function MallOrderInvoiceApplyPage({ params }: PageProps<{ orderId: string }>) {
  return <InvoiceApplication orderNumber={params.orderId} />;
}

/**
 * Separate from the page because the confirm page shows it when it has no draft, and the detail
 * page when the order has no invoice.
 */
export function InvoiceApplication({ orderNumber }: { orderNumber: string }) {
  return (
    <InvoiceFrame orderNumber={orderNumber} title={pick('申请开票', 'Apply for Invoice')}>
      {(known) => <Form {...known} />}
    </InvoiceFrame>
  );
}

function Form({ order, invoice }: OrderInvoice) {
  const screen = useScreen();
  // Worked out on the first render only, so an order that loads again doesn't overwrite what the
  // user has typed. It also carries the fields of the draft that this form doesn't show.
  const [known] = useState(() => draftOf(order.orderNumber, invoice));
  const [header, setHeader] = useState(known.header);
  // State keeps one controller through all renders; a new one each time would lose the text.
  const [name] = useState(() => new TextEditingController(known.headerName));
  const [tax] = useState(() => new TextEditingController(known.taxNumber));
  // Made even when its field is hidden, so that `next` can read it either way; unseen, it gives
  // back the known address. Whether the field shows depends on that known address, not on the
  // typed one, so it doesn't vanish while it is being mended. A blank address doesn't bring it up.
  const [email] = useState(() => new TextEditingController(known.email));
  // Only an address that can't be used has to be mended here.
  const asksForEmail = known.email.trim() !== '' && !isEmail(known.email.trim());
  // Choosing a person hides the tax field but keeps its text. Switching back brings it up again,
  // and the draft carries it in both cases.
  const isCompany = header === 'company';

  const next = () => {
    // The known draft is spread first, so that the values from the form win. Ends are trimmed: "
    // Tea Ltd " goes on as "Tea Ltd".
    const draft: InvoiceDraft = {
      ...known,
      header,
      headerName: name.text.trim(),
      taxNumber: tax.text.trim(),
      email: email.text.trim(),
    };
    // The fault is itself the text of the toast. Only a draft without one goes on, and it is
    // pushed, not put in this page's place, because the confirm page goes back to the form by
    // closing.
    const fault = faultOf(draft);
    if (fault) MvToast.show(screen, fault);
    else void screen.push(MallOrderInvoiceConfirmRoute.to({ orderId: order.orderNumber }, draft));
  };

  return (
    <>
      <MvScrollView>
        <section className={cards.card}>
          <MallTextInfoRow label={pick('订单编号', 'Order No.')} value={order.orderNumber} />
          <MallTextInfoRow
            label={pick('开票金额', 'Invoice Amount')}
            value={<MvPrice price={order.actualTotal} style={AMOUNT} />}
          />
        </section>
        <section className={cards.card}>
          <MallTextInfoRow label={pick('发票类型', 'Invoice Type')} value={generalType()} />
          <MallTextInfoRow label={pick('发票内容', 'Invoice Content')} value={pick('明细', 'Details')} />
          <div className={styles.row} role="radiogroup" aria-label={pick('抬头类型', 'Header Type')}>
            <span className={styles.label}>{pick('抬头类型', 'Header Type')}</span>
            <i />
            {headers.map(([value, label]) => (
              <MvTapSurface
                key={value}
                className={styles.option}
                role="radio"
                aria-checked={header === value}
                onTap={() => setHeader(value)}
              >
                <MvSvg icon={header === value ? MvSvgIcon.agreedTrueRed : MvSvgIcon.agreedFalse} size={16} />
                {label()}
              </MvTapSurface>
            ))}
          </div>
          <Field
            label={pick('发票抬头', 'Invoice Header')}
            field={name}
            hint={pick(
              '填写需要开具发票的企业名称',
              isCompany ? 'Enter the company name for the invoice' : 'Enter the invoice header name',
            )}
          />
          {isCompany && (
            <Field
              label={pick('税号', 'Tax ID')}
              field={tax}
              hint={pick('填写纳税人识别号', 'Enter taxpayer identification number')}
              maxLength={20}
              inputFormatters={taxLetters}
            />
          )}
          {asksForEmail && <Field label={pick('邮箱', 'Email')} field={email} hint="name@example.com" />}
        </section>
      </MvScrollView>
      <MainActBar label={pick('下一步', 'Next')} onPressed={next} />
    </>
  );
}

/**
 * The two optional limits go to the text field as they are; left out, they set none.
 */
interface FieldProps {
  readonly label: string;
  readonly field: TextEditingController;
  readonly hint: string;
  readonly maxLength?: number;
  readonly inputFormatters?: typeof taxLetters;
}

/**
 * One row of the form. `limits` takes whatever isn't named here, so another optional setting of
 * the text field only has to be added to the props.
 */
function Field({ label, field, hint, ...limits }: FieldProps) {
  return (
    <div className={styles.row}>
      <span className={styles.label}>{label}</span>
      <AppEditableTextField
        controller={field}
        hintText={hint}
        hintStyle={HINT}
        textAlign="right"
        cursorColor="#ff0c71"
        {...limits}
      />
      <MvSvg icon={AppSvgIcon.right} size={14} color="#cccccc" />
    </div>
  );
}

/**
 * Both styles stand outside the components, so each render passes the same object. They are read
 * only while drawing, when the module has long been loaded.
 */
const HINT = { color: mvColor.textTertiary };
/**
 * The colour comes after the spread and so replaces that of the theme's text style.
 */
const AMOUNT = { ...mvText.bodyMedium, color: 'inherit' };

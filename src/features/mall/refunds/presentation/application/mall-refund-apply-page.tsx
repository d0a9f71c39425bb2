/*
 * Collects the amount, reason, phone, note and photos for a refund and sends them as one
 * application. The page starts from the order passed along, reads that order again, and works with
 * the newer one once it is there. The highest amount follows from that order and fills the amount
 * field until the buyer changes it. On submit, a refund that has meanwhile appeared is opened
 * instead; otherwise the form is checked, sent, and followed by the after-sales list. Faults stay
 * hidden until the first attempt to submit.
 */
import { useEffect, useRef, useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { forOneUser } from '@/shared/account/for-one-user';
import { MallAfterSalesRoute } from '@/shared/routes/mall-routes';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { allowCharacters } from '@/uikit/form/input/input-formatters';
import { MvInput } from '@/uikit/form/input/mv-input';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { mallOrderDetailProvider } from '../../../orders/data/mall-order-detail-provider';
import { refundSnOf } from '../../../orders/domain/refund-entry';
import { MallRefundEntryFlow } from '../../../orders/presentation/acts/mall-refund-entry-flow';
import {
  defaultRefundAmountText,
  isLastRemainingRefund,
  type MallRefundApplyRouteExtra,
} from '../../../shop/domain/refund';
import cards from '../../../shop/presentation/mall-card.module.css';
import { mallRefundActionsProvider } from '../../data/mall-refund-actions';
import {
  type ApplicationForm,
  amountFault,
  applicationFault,
  applicationOf,
  isSent,
  refundReasons,
  refundReasonText,
} from '../../domain/application-form';
import { isMobileWrong } from '../../domain/return-form';
import { ChoiceField, FormField, ProofPhotos } from '../form-fields';
import styles from '../form-fields.module.css';
import { RefundGoods } from './refund-goods';

/** Asks for the money of an order, or of one thing in it. */
export const MallRefundApplyPage = forOneUser(function MallRefundApplyPage({
  extra,
}: PageProps<object, MallRefundApplyRouteExtra>) {
  // Opened without extra, the page shows its frame and title but no form, since there is no order
  // to ask about.
  return (
    <MvAppScaffold
      title={pick('申请退款', 'Request refund')}
      backgroundMode="mallOrder"
      backgroundColor="#f5f5f5"
      body={extra && <Form opened={extra} />}
    />
  );
});

/**
 * Holds all the state of the form. Everything worked out from the order uses extra, while opened
 * stays as the record of what was known on arrival; submit needs both to notice a refund made
 * since.
 */
function Form({ opened }: { opened: MallRefundApplyRouteExtra }) {
  const screen = useScreen();
  const container = useContainer();
  const { orderNumber } = opened.orderDetail;
  // What was passed along may be old by now.
  useEffect(() => container.invalidate(mallOrderDetailProvider(orderNumber)), [container, orderNumber]);
  // Empty until the order has been read, so the next line falls back to the one passed along. Only
  // orderDetail is replaced; the chosen item and way stay as opened.
  const read = useWatch(mallOrderDetailProvider(orderNumber), ({ data }) => data);
  const extra = read ? { ...opened, orderDetail: read } : opened;
  const most = defaultRefundAmountText(extra);
  // The initializer runs only on the first render. A later change of most reaches the field
  // through useMostUntilTyped, not through here.
  const [amount] = useState(() => new TextEditingController(most));
  const [phone] = useState(() => new TextEditingController());
  const [description] = useState(() => new TextEditingController());
  const [photoUrls, setPhotos] = useState<readonly string[]>([]);
  const [reason, setReason] = useState<number>(refundReasons[0]);
  // Turned on by the first submit and never off again, so from then on the faults follow what is
  // typed.
  const [showsFaults, showFaults] = useState(false);
  useMostUntilTyped(amount, most);
  // The amount and the phone are watched because their faults are worked out while rendering. The
  // description is read only when the form is sent, so it needs no watching.
  useTextEditing(amount, ({ text }) => text);
  useTextEditing(phone, ({ text }) => text);
  // A function rather than a value, so the controllers' texts are read at the moment of checking
  // and sending.
  const form = (): ApplicationForm => ({
    amountText: amount.text,
    reason,
    phone: phone.text,
    description: description.text,
    photoUrls,
  });

  const [isSubmitting, submit] = useOneAtATime(async () => {
    // It has arrived already, maybe without anybody hearing of it.
    const refundSn = refundSnOf(extra);
    // Applies only to a number that wasn't there when the page was opened. The buyer is taken to
    // that refund, and no second application is sent.
    if (refundSn && refundSn !== refundSnOf(opened))
      return MallRefundEntryFlow.openRefundDetail(screen, refundSn);
    // Comes before the check, so the fields are marked even when the check stops the submit.
    showFaults(true);
    // Just one fault is told in the toast; the amount and the phone also show theirs at the field.
    const fault = applicationFault(form(), extra);
    if (fault) return MvToast.show(screen, fault);
    // If this rejects, the lines below are skipped: no success is told and the page stays with
    // what was filled in.
    await container.read(mallRefundActionsProvider).apply(applicationOf(form(), extra));
    // The buyer may have left while the request ran; a toast or a new page would then turn up in
    // the wrong place.
    if (!screen.isShown) return;
    MvToast.show(screen, pick('提交成功', 'Submit successfully'), { type: 'success' });
    // Not awaited, so the submit counts as done without waiting for the pushed page.
    void screen.push(MallAfterSalesRoute.to({}));
  });
  const chooseReason = async () => {
    const chosen = await MvModal.showSelection(
      screen,
      pick('退款原因', 'Refund Reason'),
      refundReasons.map((value) => ({ value, label: refundReasonText(value) })),
    );
    // Undefined means nothing was chosen, and the old reason stays. The comparison is exact
    // because a plain truth test would drop a reason numbered 0.
    if (chosen !== undefined) setReason(chosen);
  };
  // Null stands for no fault, both for the text under the field and for hasError.
  const wrongAmount = showsFaults ? amountFault(amount.text, extra) : null;
  const hasWrongPhone = showsFaults && isMobileWrong(phone.text);

  return (
    <>
      <MvScrollView inert={isSubmitting}>
        <RefundGoods extra={extra} />
        <section className={cards.card}>
          <h2 className={styles.heading}>{pick('售后方式', 'After-sales type')}</h2>
          <FormField label={pick('售后方式', 'After-sales type')}>
            <span>
              {extra.way === 'goods' ? pick('退货退款', 'Return & Refund') : pick('仅退款', 'Refund Only')}
            </span>
          </FormField>
          <FormField label={pick('退款金额', 'Refund Amount')} fault={wrongAmount}>
            <MvInput
              controller={amount}
              keyboardType="decimal"
              inputFormatters={amountLetters}
              placeholder={pick('请输入退款金额', 'Enter refund amount')}
              hasError={wrongAmount !== null}
            />
          </FormField>
          <FormField label={pick('退款原因', 'Refund Reason')}>
            <ChoiceField value={refundReasonText(reason)} placeholder="" onTap={() => void chooseReason()} />
          </FormField>
          <FormField
            label={pick('联系电话', 'Phone')}
            fault={hasWrongPhone ? pick('请输入正确的手机号', 'Enter a valid phone number') : null}
          >
            <MvInput
              controller={phone}
              keyboardType="tel"
              placeholder={pick('请输入手机号', 'Mobile number')}
              hasError={hasWrongPhone}
            />
          </FormField>
          <FormField label={pick('退款说明', 'Refund Note')}>
            <MvInput
              controller={description}
              minLines={3}
              maxLines={6}
              placeholder={pick(
                '请补充问题描述，帮助商家更快处理',
                'Describe the issue so the seller can review it faster.',
              )}
            />
          </FormField>
          <FormField label={pick('快递照片', 'Courier Photos')}>
            <ProofPhotos photos={photoUrls} onChange={setPhotos} />
          </FormField>
          <p className={styles.note}>
            {isLastRemainingRefund(extra) && !isSent(extra)
              ? pick(`可退 ¥${most}（含运费）`, `Refundable ¥${most} (incl. shipping)`)
              : pick(`上限：¥${most}`, `Max: ¥${most}`)}
          </p>
          {isSent(extra) && (
            <p className={styles.note}>
              {pick('已发货订单申请退款不退运费', 'Shipping fee is non-refundable for shipped orders')}
            </p>
          )}
        </section>
      </MvScrollView>
      <MainActBar label={pick('提交', 'Submit')} loading={isSubmitting} onPressed={() => void submit()} />
    </>
  );
}

/** The field holds the most that can be had, whatever that becomes, until somebody writes something else. */
function useMostUntilTyped(field: TextEditingController, most: string): void {
  // Remembers the last maximum put forward, as a ref, because changing it needs no new render.
  const written = useRef(most);
  useEffect(() => {
    if (written.current === most) return;
    // A blank field, or one still holding the old maximum, takes the new one. Opened with 30.00
    // and then read as 25.00, an untouched field changes to 25.00, while a typed 10 stays.
    if (field.text.trim() === '' || field.text === written.current) field.text = most;
    // Updated even when the field was left alone, so the next change is compared with the latest
    // maximum.
    written.current = most;
  }, [field, most]);
}

/**
 * Judges single characters, not the amount as a whole: '1.2.3' passes here. It lives outside the
 * component, so every render hands over the same array.
 */
const amountLetters = [allowCharacters(/[0-9.]/)];

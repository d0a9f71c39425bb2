/*
 * Collects carrier, tracking number, phone, remarks and photos for goods sent back, and submits
 * them for one refund. RefundFrame loads the refund, and the form fills itself from any logistics
 * already recorded. Fields live in local state and text controllers, which are gathered into one
 * form value for checking and sending. Submitting marks the faults, stops at the first check that
 * fails, and otherwise ships and closes the page.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import type { MallDeliveryCompanyDto } from '@/core/network/api/mall/mall-delivery-api';
import { useContainer } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvInput } from '@/uikit/form/input/mv-input';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import type { MallRefundSummary } from '../../../shop/domain/refund';
import cards from '../../../shop/presentation/mall-card.module.css';
import { mallRefundActionsProvider } from '../../data/mall-refund-actions';
import { hasShipped, shipLabel } from '../../domain/refund-texts';
import { type ReturnForm, returnFaults, returnShipmentOf } from '../../domain/return-form';
import { ChoiceField, FormField, ProofPhotos } from '../form-fields';
import styles from '../form-fields.module.css';
import { RefundFrame } from '../refund-frame';
import { chooseCarrier } from './carrier-sheet';

/** Where the buyer says how the goods go back, or corrects it. */
export function MallRefundReturnLogisticsPage({ params: { refundSn } }: PageProps<{ refundSn: string }>) {
  // shipLabel fits as the title function directly, and must cope with undefined, since the frame
  // calls it before the refund is loaded.
  return (
    <RefundFrame refundSn={refundSn} title={shipLabel}>
      {(refund) => <Form refund={refund} />}
    </RefundFrame>
  );
}

/** What was written before stands there once; whatever is taken out then stays out. */
function Form({ refund }: { refund: MallRefundSummary }) {
  const screen = useScreen();
  const container = useContainer();
  // Taken once, at the first render. If the frame reads the refund anew while the form stays
  // mounted, what the buyer has typed is not overwritten.
  const [known] = useState(() => refund.returnLogistics);
  // An id of '0' with no name counts as no carrier, and the placeholder shows. An id of '0' with a
  // name is kept, as is any other id.
  const [carrier, setCarrier] = useState<MallDeliveryCompanyDto | null>(
    known && (known.companyId !== '0' || known.companyName)
      ? { id: known.companyId, name: known.companyName }
      : null,
  );
  // The initialiser function makes one controller for the life of the form; building it in the
  // body would lose the text on each render.
  const [number] = useState(() => new TextEditingController(known?.trackingNumber));
  const [mobile] = useState(() => new TextEditingController(known?.mobile));
  const [remarks] = useState(() => new TextEditingController(known?.senderRemarks));
  const [images, setImages] = useState(known?.images ?? []);
  // Faults are worked out from the start but stay hidden until the first submit, so an untouched
  // form isn't marked as wrong.
  const [showsFaults, showFaults] = useState(false);
  // Watching the text redraws the form on typing, which keeps the faults below current. Without
  // it, submit would judge by the faults of an older render. Remarks are not watched; their text
  // is read when the form is gathered.
  useTextEditing(number, ({ text }) => text);
  useTextEditing(mobile, ({ text }) => text);
  // A function, so that each call reads the controllers' text at that moment, while carrier and
  // images come from the current render.
  const form = (): ReturnForm => ({
    carrier,
    trackingNumber: number.text,
    mobile: mobile.text,
    remarks: remarks.text,
    images,
  });
  const faults = returnFaults(form());
  const wrongMobile = pick('请输入正确的手机号', 'Enter a valid phone number');

  const [isSubmitting, submit] = useOneAtATime(async () => {
    showFaults(true);
    // Testing carrier itself, and not its fault flag, also tells TypeScript that it isn't null for
    // the shipment below. A missing carrier or tracking number is reported before a wrong phone
    // number.
    if (!carrier || faults.trackingNumber) return MvToast.show(screen, pick('提交失败', 'Submit failed'));
    if (faults.mobile) return MvToast.show(screen, wrongMobile);
    const shipment = returnShipmentOf(refund.refundSn, carrier, form());
    // Should this throw, nothing after it runs: no success message appears and the page stays open
    // with its entries.
    await container.read(mallRefundActionsProvider).ship(refund, shipment, hasShipped(refund));
    // The buyer may have left during the request; then the message and the close are both skipped.
    if (!screen.isShown) return;
    MvToast.show(screen, pick('提交成功', 'Submitted'), { type: 'success' });
    screen.close();
  });
  const pickCarrier = async () => {
    const chosen = await chooseCarrier(screen);
    // Closing the sheet without a choice gives undefined, and the earlier carrier stays.
    if (chosen) setCarrier(chosen);
  };
  // Read from the current refund, unlike the prefilled fields, so a newly loaded address shows at
  // once.
  const address = refund.returnAddress;

  // The fields are inert while submitting, so they can't be edited under a running request. The
  // submit bar lies outside that area and shows the loading state itself. Trimming the receiver
  // line removes the space left over when name or mobile is empty.
  return (
    <>
      <MvScrollView inert={isSubmitting}>
        <section className={cards.card}>
          <h2 className={styles.heading}>{pick('收件信息', 'Receiver info')}</h2>
          <p className={styles.plain}>
            {address ? `${address.name} ${address.mobile}`.trim() : pick('暂无内容', 'No content yet')}
          </p>
          {address && <p className={styles.plain}>{address.addr}</p>}
          <p className={styles.note} style={{ textAlign: 'start' }}>
            {pick(
              '请按商家提供的地址寄回商品，并填写快递信息',
              'Please ship the items back and fill in the shipping info',
            )}
          </p>
        </section>
        <section className={cards.card}>
          <h2 className={styles.heading}>{pick('快递信息', 'Shipping info')}</h2>
          <FormField label={pick('快递公司', 'Courier')}>
            <ChoiceField
              value={carrier?.name ?? ''}
              placeholder={pick('请选择快递公司', 'Select a carrier')}
              hasError={showsFaults && faults.carrier}
              onTap={() => void pickCarrier()}
            />
          </FormField>
          <FormField label={pick('快递单号', 'Tracking number')}>
            <MvInput
              controller={number}
              placeholder={pick('请输入快递单号', 'Enter tracking number')}
              hasError={showsFaults && faults.trackingNumber}
            />
          </FormField>
          <FormField
            label={pick('联系电话', 'Phone')}
            fault={showsFaults && faults.mobile ? wrongMobile : null}
          >
            <MvInput
              controller={mobile}
              keyboardType="tel"
              placeholder={pick('请输入手机号', 'Mobile number')}
              hasError={showsFaults && faults.mobile}
            />
          </FormField>
          <FormField label={pick('备注', 'Remark')}>
            <MvInput
              controller={remarks}
              minLines={2}
              maxLines={4}
              placeholder={pick('可选，填写退货备注', 'Optional, add a remark')}
            />
          </FormField>
          <FormField label={pick('快递照片', 'Courier Photos')}>
            <ProofPhotos photos={images} onChange={setImages} />
          </FormField>
        </section>
      </MvScrollView>
      <MainActBar label={pick('提交', 'Submit')} loading={isSubmitting} onPressed={() => void submit()} />
    </>
  );
}

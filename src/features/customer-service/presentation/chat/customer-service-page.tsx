/*
 * Shows the customer service chat behind an auth gate and starts an opening of the conversation on
 * mount. The notifier holds the conversation, and the page watches just its online flag and a
 * phase that counts as open once there are messages. That derived phase chooses between the chat
 * with its composer, the error view and a skeleton. Text and pictures go from the composer to the
 * notifier, and isTaken turns the outcome into the composer's answer. An input mode of 'mall' adds
 * the pending cards and an orders entry.
 */
import { useCallback, useEffect, useState } from 'react';
import { clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { forOneUser } from '@/shared/account/for-one-user';
import { MvChatComposer } from '@/shared/chat/input/mv-chat-composer';
import { useLook } from '@/shared/chat/timeline/use-look';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSkeleton } from '@/uikit/feedback/skeleton/mv-skeleton';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { h, w } from '@/uikit/foundation/design-units';
import { orderToAskAbout, productToAskAbout } from '../../domain/message-cards';
import { PendingCards } from '../cards/pending-cards';
import { CustomerServiceAuthGate } from '../customer-service-auth-gate';
import { CustomerServiceMallOrdersSheet } from '../orders/mall-orders-sheet';
import { CustomerServiceMessages } from './customer-service-messages';
import { customerServiceProvider } from './customer-service-notifier';
import styles from './customer-service-page.module.css';
import { isTaken } from './is-taken';

interface CustomerServiceParams {
  readonly inputMode?: string | undefined;
  readonly product?: string | undefined;
  readonly order?: string | undefined;
}

/** The conversation with customer service. From the mall it begins with what the user asks about. */
export function CustomerServicePage({ params }: PageProps<CustomerServiceParams>) {
  return (
    <CustomerServiceAuthGate>
      <CustomerService {...params} />
    </CustomerServiceAuthGate>
  );
}

/** A failure may still be over before anybody has to do something about it. */
const PATIENCE_MS = 5000;
const PHOTO = { maxWidth: 800, maxHeight: 800, quality: 80 };
/**
 * A function, so the text is picked at the moment it is shown and not once when the module loads.
 */
const failed = () => pick('网络请求失败，请稍后重试', 'Network request failed, please try again later');

const CustomerService = forOneUser(function CustomerService({
  inputMode,
  product,
  order,
}: CustomerServiceParams) {
  const screen = useScreen();
  const chat = useHandle(customerServiceProvider);
  useLook(chat);
  const isOnline = useWatch(customerServiceProvider, (state) => state.isOnline);
  // What is there already needn't wait for the rest.
  const phase = useWatch(customerServiceProvider, (state) =>
    state.messages.length > 0 ? 'open' : state.phase,
  );
  // The initializer runs on mount, so the cards stay the same objects across renders. Later
  // changes of product or order don't reach them while this component stays mounted.
  const [cards] = useState(() => ({ product: productToAskAbout(product), order: orderToAskAbout(order) }));
  // initChat answers false when an opening that is still current has thrown. An unsupported
  // provider or a missing connection also leads to 'failed' but answers true, so no toast appears
  // for those. The screen is asked after the wait, because the user may have left it meanwhile.
  const open = useCallback(async () => {
    if (!(await chat.initChat()) && screen.isShown) MvToast.show(screen, failed(), { type: 'error' });
  }, [chat, screen]);
  useEffect(() => void open(), [open]);
  // Until the time is up a failure still looks like the skeleton, which leaves room for a
  // reconnect to open the chat again. With messages on hand the derived phase is 'open', so the
  // error view never replaces them.
  const hasGivenUp = useHasLasted(phase === 'failed', PATIENCE_MS);
  const isMall = inputMode === 'mall';

  const state = isOnline ? pick('在线', 'Online') : pick('离线', 'Offline');
  return (
    <MvAppScaffold
      title={pick(`联系客服 (${state})`, `Contact Support (${state})`)}
      backgroundColor="#f3f5f9"
      resizeForKeyboard={false}
      body={
        phase === 'open' ? (
          <div className={styles.chat}>
            <div className={styles.body}>
              <CustomerServiceMessages />
            </div>
            {isMall && <PendingCards {...cards} />}
            <MvChatComposer
              onSendText={async (text) => isTaken(screen, await chat.sendText(text))}
              onSendImage={async (image) => isTaken(screen, await chat.sendLocalImage(image))}
              placeholder={pick('请输入...', 'Type a message...')}
              albumLabel={pick('照片', 'Photos')}
              cameraLabel={pick('拍摄', 'Camera')}
              photo={PHOTO}
              canCloseEmojis
              extraItems={
                isMall
                  ? [
                      {
                        icon: AppSvgIcon.customerServiceOrder,
                        label: pick('订单', 'Orders'),
                        onTap: () => void CustomerServiceMallOrdersSheet.show(screen),
                      },
                    ]
                  : []
              }
            />
          </div>
        ) : hasGivenUp ? (
          <MvStateView state="error" message={failed()} onAction={() => void open()} />
        ) : (
          <CustomerServiceInitializingSkeleton />
        )
      }
    />
  );
});

function CustomerServiceInitializingSkeleton() {
  return (
    <div className={styles.chat} aria-hidden="true">
      <div className={styles.body} />
      <div className={styles.skeleton}>
        <div className={styles.field}>
          <MvSkeleton width={Number.POSITIVE_INFINITY} height={h(40)} borderRadius={20} />
        </div>
        <MvSkeleton width={w(36)} height={w(36)} shape="circle" />
      </div>
    </div>
  );
}

/** Whether something has been so for that long without a break. */
function useHasLasted(isSo: boolean, ms: number): boolean {
  // Starts out false, so a failure present at the first render has to wait its time as well.
  const [hasLasted, setHasLasted] = useState(false);
  // The function that clock.after returns serves as the effect's cleanup, so a change of isSo or
  // ms cancels the running timer and the count starts anew. With 5000 ms, a failure at 0 s that
  // turns to 'opening' at 3 s and fails again at 4 s gives true at 9 s.
  useEffect(() => {
    // Without this reset a retry that fails again would show the error view at once, as the old
    // true would still stand.
    setHasLasted(false);
    return isSo ? clock.after(ms, () => setHasLasted(true)) : undefined;
  }, [isSo, ms]);
  return hasLasted;
}

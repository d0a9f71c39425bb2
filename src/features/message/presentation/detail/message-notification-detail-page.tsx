/*
 * Shows a single notification in full and, where it has a target the app can open, a button that
 * leads there. The page watches the loaded item to work out that action, while `LoadedView`
 * handles loading, failure and retry for the same provider. `Detail` draws the item and is told
 * whether the button is missing, so that it can explain why.
 */
import { useMemo } from 'react';
import { pick } from '@/core/l10n/pick';
import type { AppNotificationItem } from '@/core/network/api/notification/app-notification-item';
import { useWatch } from '@/core/state/react-binding';
import { formatBackendDateTime } from '@/core/time/date-formats';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { HtmlContent } from '@/shared/html/html-content';
import { AppNotificationActionMapper } from '@/shared/notifications/app-notification-action-mapper';
import { openNotificationTarget } from '@/shared/notifications/open-notification-target';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { normalizeRichContent } from '../../domain/notification-html';
import { messageNotificationDetailControllerProvider } from './message-notification-detail';
import styles from './message-notification-detail-page.module.css';

/**
 * Both come from the location, but only `notificationId` selects the data; `category` isn't read
 * here.
 */
type Params = { readonly category: string; readonly notificationId: string };

/** One notification, and the way to what it tells of. */
export function MessageNotificationDetailPage({ params }: PageProps<Params>) {
  const screen = useScreen();
  const provider = messageNotificationDetailControllerProvider(params.notificationId);
  // Without data until the item has loaded, so the bar at the bottom appears only afterwards.
  const known = useWatch(provider, ({ data }) => data);
  // Null means either that nothing has loaded yet or that the mapper found no target.
  // `fallbackToDetail` is off because this is already the detail page, and a button leading back
  // to it would be of no use.
  const action = known ? AppNotificationActionMapper.fromDetail(known, { fallbackToDetail: false }) : null;
  // Spreading null adds nothing, so without an action the scaffold gets no `bottomBar` property at
  // all. `Detail` is drawn only once there is an item, so by then a null action means a missing
  // target and not a pending load.
  return (
    <MvAppScaffold
      title={pick('消息详情', 'Message detail')}
      backgroundColor="#ffffff"
      {...(action && {
        bottomBar: (
          <MainActBar
            label={pick('查看相关内容', 'Open related content')}
            onPressed={() => openNotificationTarget(screen, action)}
          />
        ),
      })}
      body={
        <LoadedView
          provider={provider}
          loading={<MvLoadingIndicator />}
          failedMessage={pick('消息加载失败，点击重试', 'Failed to load. Tap to retry')}
        >
          {(item) => <Detail item={item} isDeadEnd={action === null} />}
        </LoadedView>
      }
    />
  );
}

interface DetailProps {
  readonly item: AppNotificationItem;
  /**
   * True when the page shows no button for a target.
   */
  readonly isDeadEnd: boolean;
}

function Detail({ item, isDeadEnd }: DetailProps) {
  const { title, sourceName, createTime, readStatus, content, summary, jumpType } = item;
  // The first text that isn't blank is taken as it is: blank content with the summary "Paid" gives
  // "Paid". If both are blank, a fixed sentence keeps the page from being empty.
  const body = [content, summary].find((text) => text?.trim()) ?? pick('暂无消息正文', 'No message content');
  // Parsing and cleaning the text builds a whole document, so it is repeated only when the text
  // changes. `HtmlContent` must get this result and not `body`, which still has its foreign links
  // and pictures.
  const html = useMemo(() => normalizeRichContent(body), [body]);
  // A blank type and `NONE` both say that there is no target. This keeps the closing note away
  // from notifications that never had one; it appears only when a target is named but no action
  // could be made of it.
  const pointsSomewhere = Boolean(jumpType?.trim()) && jumpType !== 'NONE';
  // A `readStatus` of -1 adds a note but doesn't hide the text, which is still shown below it.
  return (
    <MvScrollView className={styles.detail}>
      <h2 className={styles.title}>{title}</h2>
      <p className={styles.source}>
        {sourceName?.trim() || pick('通知', 'Notification')} - {formatBackendDateTime(createTime)}
      </p>
      {readStatus === -1 && (
        <p className={styles.note}>{pick('内容已删除', 'This content has been deleted')}</p>
      )}
      <div className={styles.content}>
        <HtmlContent html={html} onLink={stay} />
      </div>
      {isDeadEnd && pointsSomewhere && (
        <p className={styles.note}>
          {pick(
            '相关内容暂无法直接跳转，可在对应页面查看。',
            'The related content cannot be opened directly yet.',
          )}
        </p>
      )}
    </MvScrollView>
  );
}

/** The one way on is the page's button. */
function stay(): void {}

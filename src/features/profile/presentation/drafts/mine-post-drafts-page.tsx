/*
 * Shows a fixed page: a hint that drafts go when the app is uninstalled, and below it the empty
 * view. It takes no props and reads no state, so nothing here loads or fails, and the empty view
 * is shown whatever the device holds.
 */
import { pick } from '@/core/l10n/pick';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import styles from './mine-post-drafts-page.module.css';

/** Posts that wait on this device to be finished. Nothing keeps any yet (`communityPostDraftsControllerProvider`). */
export function MinePostDraftsPage() {
  return (
    <MvAppScaffold
      title={pick('本地草稿', 'Local drafts')}
      body={
        <div className={styles.page}>
          <div className={styles.hint}>
            <MvSvg icon={AppSvgIcon.icBell} size={16} color="#555" />
            <span>
              {pick(
                '草稿在应用卸载后会被删除，请及时发布',
                'Drafts are deleted if you uninstall the app. Please publish them in time.',
              )}
            </span>
          </div>
          <EmptyView message={pick('未创建草稿', 'No drafts created')} />
        </div>
      }
    />
  );
}

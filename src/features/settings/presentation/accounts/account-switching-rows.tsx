/*
 * Draws the rows of the account list: one for each saved account and one for adding another. They
 * hold no state; the flags passed in decide what a row shows and whether it reacts to a tap, and
 * the callbacks hand the tap back to the page.
 */
import { pick } from '@/core/l10n/pick';
import type { SavedAccount } from '@/shared/ports/auth';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './account-switching-rows.module.css';

export interface AccountSwitchingAccountRowProps {
  readonly account: SavedAccount;
  /**
   * Takes the tap away from the row. It shows as a check mark, or as a faded row while managing.
   */
  readonly isCurrent: boolean;
  readonly isManaging: boolean;
  /**
   * Called only outside managing, and not for the account in use.
   */
  readonly onTap: () => void;
  /**
   * Called from the button that shows while managing, on rows other than the current one.
   */
  readonly onRemove: () => void;
}

/** An account that has signed in on this phone. The one in use can be neither switched to nor removed. */
export function AccountSwitchingAccountRow({
  account: { userId, nickName, avatarUrl, userNo },
  isCurrent,
  isManaging,
  onTap,
  onRemove,
}: AccountSwitchingAccountRowProps) {
  // The two flags give four looks: a plain row that switches, the current one with a check mark, a
  // row with a remove button, and the current one faded without a button. Where an account has no
  // nickname, the spoken labels name its userId instead.
  return (
    <MvTapSurface
      className={`${styles.row} ${isManaging && isCurrent ? styles.faded : ''}`}
      // Not `disabled`: that would hold for the button in it too.
      onTap={isManaging || isCurrent ? undefined : onTap}
    >
      <MvAvatar url={avatarUrl ?? ''} size={50} enablePreview={false} />
      <div className={styles.words}>
        <div className={styles.name}>{nickName}</div>
        <div className={styles.number}>
          {pick('墨凡号：', 'Morvane ID: ')}
          {userNo}
        </div>
      </div>
      {isManaging && !isCurrent && (
        <MvIconButton
          icon={AppSvgIcon.accountRemove}
          size="small"
          semanticLabel={pick(`移除${nickName ?? userId}`, `Remove ${nickName ?? userId}`)}
          onPressed={onRemove}
        />
      )}
      {!isManaging && isCurrent && (
        <span
          className={styles.selected}
          role="img"
          aria-label={pick(`已选择 ${nickName ?? userId}`, `Selected: ${nickName ?? userId}`)}
        >
          <MvSvg icon={AppSvgIcon.accountSelectedCheck} size={10} color="#fff" />
        </span>
      )}
    </MvTapSurface>
  );
}

export interface AccountSwitchingAddAccountRowProps {
  readonly disabled: boolean;
  readonly onTap: () => void;
}

export function AccountSwitchingAddAccountRow({ disabled, onTap }: AccountSwitchingAddAccountRowProps) {
  // This row has no button inside, so `disabled` can be set on the whole surface, unlike in the
  // account row.
  return (
    <MvTapSurface
      className={`${styles.row} ${disabled ? styles.faded : ''}`}
      onTap={onTap}
      disabled={disabled}
    >
      <span className={styles.add}>
        <MvSvg icon={AppSvgIcon.accountAddMessageInput} size={24} />
      </span>
      <div className={`${styles.words} ${styles.name}`}>
        {pick('添加或登录新账号', 'Add or sign in to a new account')}
      </div>
    </MvTapSurface>
  );
}

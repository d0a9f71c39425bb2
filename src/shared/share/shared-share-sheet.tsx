/*
 * Shows a bottom sheet with two WeChat tiles and, if the caller has any, a second row of its own
 * actions. Each tile carries a ready-made selection and closes the sheet with it, which is how the
 * choice reaches the promise that the caller awaits. Nothing is shared here: acting on the
 * selection is left to the caller.
 */
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg, type MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { ShareChannel } from './share-coordinator';
import styles from './shared-share-sheet.module.css';

/**
 * `kind` tells the two selections apart, so checking it gives a caller either `channel` or
 * `action` with the right type.
 */
export interface SharedShareChannelSelection {
  readonly kind: 'channel';
  readonly channel: ShareChannel;
}

/**
 * `A` is the caller's own type and comes back untouched. Where it is left at `never`, no action
 * can exist and only channels remain to be handled.
 */
export interface SharedShareCustomSelection<A> {
  readonly kind: 'action';
  readonly action: A;
}

/** Where to share, or which of the caller's own actions to run. */
export type SharedShareSelection<A> = SharedShareChannelSelection | SharedShareCustomSelection<A>;

export interface SharedShareActionDescriptor<A> {
  readonly action: A;
  /**
   * Also serves as the React key of the tile, so no two actions of one sheet may have the same
   * label.
   */
  readonly label: string;
  readonly icon: MvSvgIconSource;
}

export interface SharedShareSheetOptions<A> {
  readonly friendLabel: string;
  readonly momentsLabel: string;
  /** More that can be done with what is shared, in a row of their own. */
  readonly actions?: readonly SharedShareActionDescriptor<A>[];
}

/** Asks where to share. Ends with nothing when the sheet is closed without a choice. */
export function showSharedShareSheet<A = never>(
  screen: ScreenContext,
  { friendLabel, momentsLabel, actions = [] }: SharedShareSheetOptions<A>,
): Promise<SharedShareSelection<A> | undefined> {
  // Builds a selection with its type written out, because the tiles take theirs as `unknown` and
  // wouldn't notice a wrong shape.
  const channel = (to: ShareChannel): SharedShareSelection<A> => ({ kind: 'channel', channel: to });
  return MvBottomSheet.show<SharedShareSelection<A>>(
    screen,
    <div className={styles.sheet}>
      <div className={styles.handle} />
      <div className={styles.row}>
        <Tile
          look="brandFilled"
          icon={AppSvgIcon.icShareWechat}
          label={friendLabel}
          selection={channel('wechatFriend')}
        />
        <Tile
          look="brandFilled"
          icon={AppSvgIcon.icShareMoments}
          label={momentsLabel}
          selection={channel('wechatTimeline')}
        />
      </div>
      {actions.length > 0 && (
        <div className={`${styles.row} ${styles.more}`}>
          {actions.map(({ action, label, icon }) => (
            <Tile
              key={label}
              look="outlined"
              icon={icon}
              label={label}
              selection={{ kind: 'action', action }}
            />
          ))}
        </div>
      )}
    </div>,
  );
}

interface TileProps {
  readonly look: 'brandFilled' | 'outlined';
  readonly icon: MvSvgIconSource;
  readonly label: string;
  /**
   * Handed to `close` as it is. The compiler doesn't compare it with what the sheet promises, so a
   * new tile must be given a `SharedShareSelection`.
   */
  readonly selection: unknown;
}

function Tile({ look, icon, label, selection }: TileProps) {
  // Read from where the tile is drawn, not taken from the `screen` that was passed in to open the
  // sheet.
  const screen = useScreen();
  return (
    <MvTapSurface
      className={styles.tile}
      onTap={() => screen.close(selection)}
      role="button"
      aria-label={label}
    >
      <div className={`${styles.icon} ${styles[look]}`}>
        <MvSvg icon={icon} size={look === 'brandFilled' ? 30 : 24} color="currentColor" />
      </div>
      <div className={styles.label}>{label}</div>
    </MvTapSurface>
  );
}

/*
 * Lays out a tile with an icon and a label for each thing that can be sent, the caller's own
 * first, then album and camera. It keeps no state and closes nothing: a tap goes straight to the
 * item's handler.
 */
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg, type MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { r, w } from '@/uikit/foundation/design-units';
import type { Length } from '@/uikit/foundation/length';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mv-chat-media-more-panel.module.css';

/**
 * The label is also the key of the tile, so no two items of one panel may share it, the album's
 * and the camera's included.
 */
export interface MvChatMediaMoreItem {
  readonly icon: MvSvgIconSource;
  readonly label: string;
  readonly onTap: () => void;
  /**
   * Without it the icon is drawn at `w(30)`.
   */
  readonly iconSize?: Length;
}

export interface MvChatMediaMorePanelProps {
  readonly albumLabel: string;
  readonly cameraLabel: string;
  readonly onAlbumTap: () => void;
  readonly onCameraTap: () => void;
  /** Before the other two. */
  readonly extraItems?: readonly MvChatMediaMoreItem[];
}

/** What can be sent besides words. */
export function MvChatMediaMorePanel({
  albumLabel,
  cameraLabel,
  onAlbumTap,
  onCameraTap,
  extraItems = [],
}: MvChatMediaMorePanelProps) {
  // Album and camera become items like the others, so one loop draws them all.
  const items: readonly MvChatMediaMoreItem[] = [
    ...extraItems,
    { icon: AppSvgIcon.photoAlbum, label: albumLabel, onTap: onAlbumTap },
    { icon: AppSvgIcon.customerServicePhotograph, label: cameraLabel, onTap: onCameraTap },
  ];
  return (
    <div className={styles.panel}>
      {items.map(({ icon, label, onTap, iconSize = w(30) }) => (
        <MvTapSurface key={label} className={styles.item} borderRadius={r(14)} onTap={onTap}>
          <div className={styles.tile}>
            <MvSvg icon={icon} size={iconSize} color="#333333" />
          </div>
          <span className={styles.label}>{label}</span>
        </MvTapSurface>
      ))}
    </div>
  );
}

/*
 * Fills the shared result shell with a live room: its status lies over the cover, and a line below
 * shows avatar, name and heat. The texts arrive ready to show, so nothing is formatted here.
 */
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { w } from '@/uikit/foundation/design-units';
import { SearchResultCardShell } from './search-result-card-shell';
import styles from './search-result-cards.module.css';

export interface SearchLiveRoomResultCardProps {
  readonly coverUrl: string;
  readonly avatarUrl: string;
  readonly name: string;
  readonly heatText: string;
  /** Such as "Live". */
  readonly liveStatusText: string;
  readonly onTap: () => void;
}

export function SearchLiveRoomResultCard({
  coverUrl,
  avatarUrl,
  name,
  heatText,
  liveStatusText,
  onTap,
}: SearchLiveRoomResultCardProps) {
  // Built apart because the shell takes it as its overlay and places it in the same box as the
  // picture, while the children go into the body below.
  const status = (
    <div className={styles.status}>
      <MvLocalImage image={AppLocalImageEnum.icLivePlaying} width={w(12)} height={w(12)} />
      {liveStatusText}
    </div>
  );
  return (
    <SearchResultCardShell imageUrl={coverUrl} overlay={status} onTap={onTap}>
      <div className={styles.anchor}>
        <MvAvatar url={avatarUrl} size={w(20)} />
        <span className={styles.anchorName}>{name}</span>
        <MvLocalImage image={AppLocalImageEnum.icHot} width={w(12)} height={w(12)} />
        <span className={styles.heat}>{heatText}</span>
      </div>
    </SearchResultCardShell>
  );
}

/*
 * Draws one person with a picture, a name and a button to remove them. The button runs the given
 * onRemove through useOneAtATime and shows its loading state meanwhile, so onRemove should resolve
 * only when the whole removal is over, including any question asked first.
 */
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { w } from '@/uikit/foundation/design-units';
import styles from './person-row.module.css';

export interface PersonRowProps {
  readonly name: string | null;
  readonly pic: string | null;
  readonly onRemove: () => Promise<void>;
}

/** Somebody on a list that the anchor keeps. */
export function PersonRow({ name, pic, onRemove }: PersonRowProps) {
  const [isRemoving, remove] = useOneAtATime(onRemove);
  return (
    <div className={styles.row}>
      <MvAvatar url={pic ?? ''} size={w(44)} />
      <span className={styles.name}>{name}</span>
      <MvButton
        variant="outline"
        size="small"
        label={pick('移除', 'Remove')}
        loading={isRemoving}
        onPressed={() => void remove()}
      />
    </div>
  );
}

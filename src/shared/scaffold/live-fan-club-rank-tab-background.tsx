import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import styles from './background-layer.module.css';
import { SoftBlob } from './soft-blob';

/** The ground of the fan clubs' ranks: white with yellow and pink from above. It fills what it stands in. */
export function LiveFanClubRankTabBackground() {
  return (
    <div className={styles.layer} style={{ background: mvColor.surface }}>
      <SoftBlob color="#fffadc" width={340} height={328} left={172} top={-124} blur={40} />
      <SoftBlob color="#ffd7f8" width={377} height={364} left={-135} top={-124} blur={40} />
    </div>
  );
}

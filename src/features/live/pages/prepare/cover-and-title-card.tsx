/*
 * Draws the card where the anchor sets cover, title and live type. The title is edited straight in
 * the text controller that the preparation owns, so nothing is copied back on leaving the field. A
 * new cover is picked, cropped and uploaded first, and its path is then handed to the preparation,
 * from which the picture comes back as coverUrl. The chosen type isn't kept here: it arrives as a
 * prop and a tap goes out through onCategory.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useHandle } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvImageUploader } from '@/shared/files/mv-image-uploader';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { EditableText } from '@/uikit/form/input/editable-text';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { useInVisit } from '../../room/visit/use-visit';
import { livePreparationProvider } from '../../session/anchor/preparation';
import styles from './cover-and-title-card.module.css';

/**
 * A null category marks no chip. So does a code that isn't among the loaded types.
 */
export interface CoverAndTitleCardProps {
  readonly category: number | null;
  readonly onCategory: (code: number) => void;
}

/** What viewers will see of the broadcast before they come in. */
export function CoverAndTitleCard({ category, onCategory }: CoverAndTitleCardProps) {
  const { title } = useHandle(livePreparationProvider);
  // The lazy initializer keeps one focus node for the life of the card; a new one on each render
  // would lose track of the field's focus.
  const [focusNode] = useState(() => new FocusNode());
  return (
    <section className={styles.card}>
      <div className={styles.top}>
        <Cover />
        <div className={styles.title}>
          <EditableText
            controller={title}
            focusNode={focusNode}
            maxLines={2}
            placeholder={pick('直播标题', 'Live title')}
            placeholderStyle={{ color: 'rgb(255 255 255 / 0.6)' }}
            style={{ color: '#fff', caretColor: '#ff0d70' }}
          />
        </div>
      </div>
      <div className={styles.types}>
        <MvSvg icon={AppSvgIcon.liveType} size={w(16)} color="#d9d9d9" />
        <span className={styles.label}>{pick('直播类型：', 'Live type:')}</span>
        <Types category={category} onCategory={onCategory} />
      </div>
    </section>
  );
}

function Cover() {
  const screen = useScreen();
  const container = useContainer();
  // A url of blanks counts as no cover and shows the icon, just as the check before the start
  // treats it as missing.
  const url = useInVisit(livePreparationProvider, ({ coverUrl }) => coverUrl);
  const change = async () => {
    // Taken before the wait, so the path goes to the preparation that was there at the tap.
    const preparation = container.handle(livePreparationProvider);
    const title = pick('更换封面', 'Change cover');
    // The crop is fixed at 65 to 80, so a cut 650 wide is 800 high.
    const path = await MvImageUploader.pickCropAndUpload(screen, {
      title,
      cropAspectRatio: { ratioX: 65, ratioY: 80 },
    });
    // Without a path, the cover stays what it was.
    if (path) preparation.changeCover(path);
  };
  return (
    <MvTapSurface className={styles.cover} onTap={() => void change()}>
      {url?.trim() ? (
        <MvNetImage url={url} width="100%" height="100%" fit="cover" />
      ) : (
        <MvSvg icon={AppSvgIcon.liveCover} size={w(26)} color="#fff" />
      )}
      <span className={styles.change}>{pick('更换封面', 'Change cover')}</span>
    </MvTapSurface>
  );
}

function Types({ category, onCategory }: CoverAndTitleCardProps) {
  const container = useContainer();
  const { types, areTypesLoading } = useInVisit(livePreparationProvider, (state) => state);
  // The order of these cases matters. With no types and loading on, the text shows; with no types
  // and loading off, a tap loads them again; with three types and loading on, the chips stay and
  // can still be tapped.
  if (types.length === 0 && areTypesLoading) return <span>{pick('加载中...', 'Loading...')}</span>;
  if (types.length === 0)
    return (
      <MvTapSurface onTap={() => void container.handle(livePreparationProvider).loadTypes()}>
        {pick('重试', 'Retry')}
      </MvTapSurface>
    );
  return (
    <div className={styles.chips} role="radiogroup" aria-label={pick('直播类型', 'Live type')}>
      {types.map(({ code, label }) => (
        <MvTapSurface
          key={code}
          role="radio"
          aria-checked={code === category}
          className={styles.chip}
          onTap={() => onCategory(code)}
        >
          {label}
        </MvTapSurface>
      ))}
    </div>
  );
}

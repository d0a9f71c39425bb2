import { type ReactNode, useEffect, useState } from 'react';
import { clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { AppEditableTextField } from '@/shared/text-field/app-editable-text-field';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import styles from './mall-order-search-sheet.module.css';

const PAUSE_MS = 600;

export const MallOrderSearchSheet = {
  /** `found` draws what there is under a keyword. */
  show: (screen: ScreenContext, title: string, found: (keyword: string) => ReactNode): Promise<unknown> =>
    MvBottomSheet.show(screen, <Search hint={title} found={found} />, {
      title,
      expand: true,
      maxHeightFactor: 0.88,
      contentPulls: true,
    }),
};

interface SearchProps {
  readonly hint: string;
  readonly found: (keyword: string) => ReactNode;
}

function Search({ hint, found }: SearchProps) {
  const [field] = useState(() => new TextEditingController());
  const [focusNode] = useState(() => new FocusNode());
  const [keyword, setKeyword] = useState('');
  useEffect(() => focusNode.requestFocus(), [focusNode]);
  useEffect(() => {
    let cancel = () => {};
    const stop = field.listen(() => {
      cancel();
      if (field.isComposing) return;
      const typed = field.text.trim();
      if (typed) cancel = clock.after(PAUSE_MS, () => setKeyword(typed));
      else setKeyword('');
    });
    return () => {
      stop();
      cancel();
    };
  }, [field]);
  const submit = () => setKeyword(field.text.trim());
  return (
    <div className={styles.search}>
      <div className={styles.head}>
        <div className={styles.field}>
          <MvSvg icon={MvSvgIcon.search} size={18} color={mvColor.textSecondary} />
          <AppEditableTextField
            controller={field}
            focusNode={focusNode}
            hintText={hint}
            hintStyle={{ color: mvColor.textTertiary }}
            textInputAction="search"
            onSubmitted={submit}
          />
        </div>
        <MvButton variant="text" size="small" label={pick('搜索', 'Search')} onPressed={submit} />
      </div>
      <div className={styles.found}>{keyword && found(keyword)}</div>
    </div>
  );
}

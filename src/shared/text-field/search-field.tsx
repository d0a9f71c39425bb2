import { useEffect, useRef, useState } from 'react';
import { clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { AppEditableTextField } from './app-editable-text-field';
import styles from './search-field.module.css';

export interface SearchFieldProps {
  readonly hint: string;
  /** Told what is written, without blanks around it: at once with the button and when nothing is left, else in a pause. */
  readonly onSearch: (keyword: string) => void;
  /** How long nobody writes until then; 0 for a list that follows each letter. */
  readonly pauseMs?: number;
  /** For who comes to search. */
  readonly autoFocus?: boolean;
  /** For a choice that can be left without one; stands in the button's place. */
  readonly onCancel?: () => void;
}

/** Heads a list that what is written in it narrows. */
export function SearchField({
  hint,
  onSearch,
  pauseMs = 600,
  autoFocus = false,
  onCancel,
}: SearchFieldProps) {
  const [field] = useState(() => new TextEditingController());
  const [focus] = useState(() => new FocusNode());
  const newest = useRef(onSearch);
  newest.current = onSearch;
  const search = () => newest.current(field.text.trim());
  useEffect(() => {
    if (autoFocus) focus.requestFocus();
  }, [autoFocus, focus]);
  useEffect(() => {
    let cancel = () => {};
    const stop = field.listen(() => {
      cancel();
      // Letters that an input method is still putting together are nobody's word.
      if (field.isComposing) return;
      const keyword = field.text.trim();
      if (keyword && pauseMs > 0) cancel = clock.after(pauseMs, () => newest.current(keyword));
      else newest.current(keyword);
    });
    return () => {
      stop();
      cancel();
    };
  }, [field, pauseMs]);
  return (
    <div className={styles.search}>
      <div className={styles.field}>
        <MvSvg icon={MvSvgIcon.search} size={18} color={mvColor.textSecondary} />
        <AppEditableTextField
          controller={field}
          focusNode={focus}
          hintText={hint}
          hintStyle={{ color: mvColor.textTertiary }}
          textInputAction="search"
          onSubmitted={search}
        />
      </div>
      <MvButton
        variant="text"
        size="small"
        label={onCancel ? pick('取消', 'Cancel') : pick('搜索', 'Search')}
        onPressed={onCancel ?? search}
      />
    </div>
  );
}

/*
 * Draws the search field with its icon, a button that empties it and the cancel button beside it.
 * The text and the focus belong to the caller, who hands in both objects; the bar watches the text
 * only to know whether there is something to clear. Clearing, cancelling and submitting are all
 * left to the callbacks.
 */
import { pick } from '@/core/l10n/pick';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import type { FocusNode } from '@/uikit/form/input/focus-node';
import { MvInput } from '@/uikit/form/input/mv-input';
import type { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { sp, w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './search-top-bar.module.css';

export interface SearchTopBarProps {
  readonly controller: TextEditingController;
  readonly focusNode: FocusNode;
  /**
   * The bar doesn't empty the field itself, so this has to change the controller's text.
   */
  readonly onClear: () => void;
  readonly onCancel: () => void;
  readonly onSubmitted: (text: string) => void;
}

/**
 * The least room at both ends of the field, so that icons of 16 and 14 units sit in slots of 40.
 */
const SLOT = { minWidth: w(40), minHeight: w(40) };

export function SearchTopBar({ controller, focusNode, onClear, onCancel, onSubmitted }: SearchTopBarProps) {
  // Compared without trimming: a field with only blanks still shows the button, as there is
  // something to clear.
  const isEmpty = useTextEditing(controller, ({ text }) => text === '');
  return (
    <search className={styles.bar}>
      <div className={styles.field}>
        <MvInput
          controller={controller}
          focusNode={focusNode}
          placeholder={pick('找好物 · 看直播', 'Find hot goods · Watch live · Follow short films')}
          textInputAction="search"
          borderRadius={999}
          showBorder={false}
          fillColor="#fff"
          contentPadding={0}
          textStyle={{ fontSize: sp(13), lineHeight: 1.25 }}
          prefix={<MvSvg icon={MvSvgIcon.search} size={w(16)} color="#757575" />}
          prefixConstraints={SLOT}
          suffix={
            isEmpty ? undefined : (
              <MvTapSurface className={styles.clear} aria-label={pick('清空', 'Clear')} onTap={onClear}>
                <MvSvg icon={MvSvgIcon.close} size={w(14)} color="#757575" />
              </MvTapSurface>
            )
          }
          suffixConstraints={SLOT}
          onSubmitted={onSubmitted}
        />
      </div>
      <MvTapSurface className={styles.cancel} onTap={onCancel}>
        {pick('取消', 'Cancel')}
      </MvTapSurface>
    </search>
  );
}

/*
 * Draws the two controls that narrow a list of people: a search field and a row of tabs for the
 * source. The field keeps its own text and passes changes up, while the tabs keep nothing and show
 * the source they are given. Neither loads or filters people; that is left to whoever handles
 * onChanged.
 */
import { type ReactNode, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvInput } from '@/uikit/form/input/mv-input';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { w } from '@/uikit/foundation/design-units';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './candidate-filters.module.css';
import { type CandidateSource, candidateSources } from './free-entry-users';

export interface LiveStreamingPaidSettingsFreeUsersSearchFieldProps {
  readonly initialText?: string;
  /**
   * Handed straight to MvInput, so the text isn't trimmed or delayed here.
   */
  readonly onChanged: (text: string) => void;
}

export function LiveStreamingPaidSettingsFreeUsersSearchField({
  initialText = '',
  onChanged,
}: LiveStreamingPaidSettingsFreeUsersSearchFieldProps) {
  // The initializer runs on the first render only, so one controller lasts as long as the field
  // and typed text survives re-renders. A later change of initialText has no effect unless the
  // field is mounted anew.
  const [text] = useState(() => new TextEditingController(initialText));
  return (
    <div className={styles.search}>
      <MvInput
        controller={text}
        placeholder={pick('请输入墨凡号', 'Enter Morvane ID')}
        textInputAction="search"
        fillColor="#fff"
        showBorder={false}
        contentPadding="8px 12px 8px 0"
        prefix={<MvSvg icon={MvSvgIcon.search} size={w(16)} color={mvColor.textTertiary} />}
        prefixConstraints={{ minWidth: 36 }}
        onChanged={onChanged}
      />
    </div>
  );
}

/**
 * The labels are functions, so pick runs at each render and not once at import. The Record type
 * makes a new source without a label a compile error.
 */
const names: Readonly<Record<CandidateSource, () => string>> = {
  FAN: () => pick('粉丝列表', 'Fans list'),
  CONSUME: () => pick('消费列表', 'Spending list'),
};

export interface CandidateSourcesProps {
  readonly source: CandidateSource;
  /**
   * Also called for a tap on the tab that is already selected, so the handler must bear a repeated
   * source.
   */
  readonly onChanged: (source: CandidateSource) => void;
  /** Stands at the row's end. */
  readonly children?: ReactNode;
}

/** From which list somebody is chosen. */
export function CandidateSources({ source, onChanged, children }: CandidateSourcesProps) {
  // The children sit outside the tablist element, so what is put at the row's end isn't announced
  // as a tab.
  return (
    <div className={styles.sources}>
      <div role="tablist" className={styles.tabs}>
        {candidateSources.map((one) => (
          <MvTapSurface
            key={one}
            role="tab"
            aria-selected={one === source}
            className={styles.tab}
            onTap={() => onChanged(one)}
          >
            {names[one]()}
          </MvTapSurface>
        ))}
      </div>
      {children}
    </div>
  );
}

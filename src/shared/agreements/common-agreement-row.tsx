import { type CSSProperties, Fragment } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvSvgCheckbox } from '@/uikit/common/checkbox/mv-svg-checkbox';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import styles from './common-agreement-row.module.css';
import { TextLink } from './text-link';

/** The name of a document, as the sentence has it. */
export interface AgreementItem {
  readonly text: string;
  readonly onTap: () => void;
}

export interface CommonAgreementRowProps {
  readonly value?: boolean;
  readonly onChanged?: (value: boolean) => void;
  readonly items: readonly AgreementItem[];
  /** Stands before the documents. */
  readonly leadingText?: string;
  readonly textStyle?: CSSProperties;
  readonly linkStyle?: CSSProperties;
  readonly showCheckbox?: boolean;
  readonly alignment?: 'start' | 'center';
}

/** A box to tick, and the sentence that says to what: its documents can be read with a tap. */
export function CommonAgreementRow({
  value = false,
  onChanged,
  items,
  leadingText = '',
  textStyle,
  linkStyle,
  showCheckbox = true,
  alignment = 'center',
}: CommonAgreementRowProps) {
  // Chinese names stand between marks of their own.
  const blank = pick('', ' ');
  const comma = pick('', ',');
  return (
    <div className={styles.row} style={{ justifyContent: alignment, ...textStyle }}>
      {showCheckbox && (
        <div className={styles.box}>
          <MvSvgCheckbox
            value={value}
            onChanged={onChanged}
            size={12}
            padding={12}
            checkedIcon={MvSvgIcon.agreedTrueRed}
            semanticLabel={`${leadingText}${blank}${items.map(({ text }) => text).join(comma + blank)}`}
          />
        </div>
      )}
      <div>
        {leadingText}
        {items.map(({ text, onTap }, at) => (
          <Fragment key={text}>
            {blank}
            <span className={styles.item}>
              <TextLink onTap={onTap} style={linkStyle}>
                {text}
              </TextLink>
              {at < items.length - 1 && comma}
            </span>
          </Fragment>
        ))}
      </div>
    </div>
  );
}

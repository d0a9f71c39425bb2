import { type CSSProperties, Fragment, type ReactNode } from 'react';
import { cssLength, type Length } from '@/uikit/foundation/length';
import { MvTag, type MvTagProps } from './mv-tag';
import styles from './mv-tag-group.module.css';

export interface MvTagGroupItem<T> {
  readonly value: T;
  readonly label: string;
  readonly enabled: boolean;
}

/** What the tags of one group have in common. */
export interface MvTagGroupStyle {
  readonly textStyle: CSSProperties;
  readonly horizontalPadding: Length;
  readonly verticalPadding: Length;
  readonly selectedBackgroundColor: string;
  readonly unselectedBackgroundColor: string;
}

/** One line that scrolls, or as many as it takes. */
export type MvTagGroupLayout = 'singleLine' | 'wrap';

export interface MvTagGroupProps<T> {
  readonly items: readonly MvTagGroupItem<T>[];
  readonly selectedValue: T | null | undefined;
  readonly onSelected: (value: T) => void;
  readonly layout?: MvTagGroupLayout;
  readonly spacing: Length;
  readonly runSpacing?: Length;
  readonly padding?: Length;
  readonly style?: MvTagGroupStyle;
  /** Draws every tag in place of the group. There is no `onTap` for an item that can't be chosen. */
  readonly tagBuilder?: (item: MvTagGroupItem<T>, isSelected: boolean, onTap?: () => void) => ReactNode;
}

/** Tags of which one is chosen. */
export function MvTagGroup<T>({
  items,
  selectedValue,
  onSelected,
  layout = 'singleLine',
  spacing,
  runSpacing = 8,
  padding,
  style,
  tagBuilder,
}: MvTagGroupProps<T>) {
  const label = layout === 'wrap' ? LIMITED : {};
  return (
    <div className={styles.group}>
      <div className={styles[layout]} style={{ columnGap: spacing, rowGap: runSpacing, padding }}>
        {items.map((item, index) => {
          const isSelected = item.value === selectedValue;
          const onTap = item.enabled ? () => onSelected(item.value) : undefined;
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: Two may have one label, and one of them would stay for ever.
            <Fragment key={index}>
              {tagBuilder ? (
                tagBuilder(item, isSelected, onTap)
              ) : (
                <MvTag {...label} {...lookOf(item, isSelected, style)} label={item.label} onTap={onTap} />
              )}
            </Fragment>
          );
        })}
      </div>
    </div>
  );
}

/** A tag is at most as wide as the group. */
const LIMITED = { maxLines: 1, maxWidth: 'calc(100cqw - 32px)' };

function lookOf(
  { enabled }: MvTagGroupItem<unknown>,
  isSelected: boolean,
  style: MvTagGroupStyle | undefined,
): Partial<MvTagProps> {
  const background = isSelected ? style?.selectedBackgroundColor : style?.unselectedBackgroundColor;
  return {
    variant: isSelected ? 'primary' : 'neutral',
    state: enabled ? (isSelected ? 'selected' : 'normal') : 'disabled',
    backgroundColor: enabled ? background : undefined,
    padding: style && `${cssLength(style.verticalPadding)} ${cssLength(style.horizontalPadding)}`,
    textStyle: style?.textStyle,
  };
}

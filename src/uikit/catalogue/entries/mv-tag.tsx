/*
 * Shows single tags, tag groups and the promo tag. The first section crosses five variants with
 * three states; the others show shapes, a closing cross, group layouts and labels too long for
 * their place. `Closable` and `Group` hold the state that makes their cases answer a tap, and the
 * remaining tags are drawn from fixed props.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvPlanPromoTag } from '@/uikit/common/tag/mv-plan-promo-tag';
import { MvTag } from '@/uikit/common/tag/mv-tag';
import type { MvTagVariant } from '@/uikit/common/tag/mv-tag-colors';
import { MvTagGroup, type MvTagGroupProps } from '@/uikit/common/tag/mv-tag-group';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * One case per variant, in this order; the name is both the case's title and the prop.
 */
const variants: MvTagVariant[] = ['neutral', 'primary', 'success', 'warning', 'error'];
const row = { display: 'flex', gap: 8 };

export const entry: CatalogueEntry = {
  title: 'MvTag',
  // `PROMOTED` and `DENSE` are constants declared further down. They can be read here because this
  // body runs when `sections` is called; a plain array in its place would read them before they
  // are set and throw.
  sections: () => {
    const label = pick('音乐', 'Music');
    const long = pick('一个怎么也放不下的标签', 'A label that never fits anywhere').repeat(3);
    return [
      {
        title: 'variant: normal, selected, disabled',
        cases: Object.fromEntries(
          variants.map((variant) => [
            variant,
            <div key={variant} style={row}>
              {(['normal', 'selected', 'disabled'] as const).map((state) => (
                <MvTag key={state} label={label} variant={variant} state={state} onTap={() => {}} />
              ))}
            </div>,
          ]),
        ),
      },
      {
        title: 'shape and action',
        inRow: true,
        cases: {
          'with a cross': <Closable label={label} />,
          'with a cross, disabled': <MvTag label={label} action="close" state="disabled" />,
          square: <MvTag label={label} variant="primary" shape="square" />,
          'low padding': <MvTag label={label} variant="primary" padding="0 6px" />,
          'its own colours': (
            <MvTag label={label} backgroundColor="var(--mv-color-fill)" foregroundColor="var(--mv-accent)" />
          ),
          'at most 120 wide': <MvTag label={long} variant="primary" maxLines={1} maxWidth={120} />,
        },
      },
      {
        title: 'MvTagGroup',
        cases: {
          singleLine: <Group layout="singleLine" />,
          wrap: <Group layout="wrap" />,
          'wrap, in a look of its own': <Group layout="wrap" style={DENSE} />,
        },
      },
      {
        title: 'MvPlanPromoTag',
        inRow: true,
        cases: {
          short: <MvPlanPromoTag label={pick('推荐', 'Best')} gradient={PROMOTED} />,
          'too long': <MvPlanPromoTag label={long} gradient={PROMOTED} />,
        },
      },
    ];
  },
};

const PROMOTED = 'linear-gradient(90deg, #ff5f8a, #ff0c71)';

/**
 * The label turns into the name of the callback that ran, which shows whether the tag or its cross
 * took the tap. The first label doesn't come back until a remount.
 */
function Closable({ label }: { label: string }) {
  const [told, tell] = useState(label);
  return (
    <MvTag
      label={told}
      variant="primary"
      action="close"
      onTap={() => tell('onTap')}
      onAction={() => tell('onAction')}
    />
  );
}

const DENSE = {
  textStyle: { fontSize: 12 },
  horizontalPadding: 12,
  verticalPadding: 4,
  selectedBackgroundColor: 'var(--mv-state-primary-tint)',
  unselectedBackgroundColor: 'var(--mv-color-fill)',
};

/**
 * `look` brings the layout and style; items and selection are made here.
 */
function Group(look: Pick<MvTagGroupProps<number>, 'layout' | 'style'>) {
  const labels = pick(
    '全部 唱歌 跳舞 聊天 游戏 户外 美食 手工 读书',
    'All Songs Dance Talk Games Out Food Craft Books',
  );
  // Values are positions in the list, so 1 starts with the second item, 'Songs', chosen.
  const [chosen, choose] = useState(1);
  // The item at position 3, 'Talk', is the one that is not enabled.
  const items = labels.split(' ').map((label, value) => ({ value, label, enabled: value !== 3 }));
  // Added for `wrap` alone, to show a label longer than the rest. Its value of -1 can't meet a
  // position, which starts at 0, so choosing it marks no other item.
  const endless = { value: -1, label: labels.repeat(2), enabled: true };
  return (
    <MvTagGroup
      {...look}
      items={look.layout === 'wrap' ? [...items, endless] : items}
      selectedValue={chosen}
      onSelected={choose}
      spacing={8}
    />
  );
}

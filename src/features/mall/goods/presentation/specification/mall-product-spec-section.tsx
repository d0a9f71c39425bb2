/*
 * Shows the variants of a product as chips and reports the id of the one that is tapped; the
 * selection itself is held by the caller. A product with a spec matrix gets a group of chips for
 * each dimension, and a tap is turned into a variant by combining it with the values chosen so
 * far. Other products get one group with a chip for each variant. Both ways stay silent when the
 * tap leads to the variant that is already selected.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { cardCover } from '@/shared/pictures/card-cover';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { MallProductDetailPageData } from '../../../shop/domain/product';
import { hasSpecMatrix, isSpecInStock, skuOfSpecs } from '../../domain/product-choice';
import styles from './mall-product-spec-section.module.css';

export interface MallProductSpecSectionProps {
  readonly product: MallProductDetailPageData;
  readonly selectedSkuId: string;
  readonly onSelect: (skuId: string) => void;
}

/**
 * Chooses a variant of a product: by each of its dimensions (colour, size) where they tell the variants apart, else from
 * the list of them. Without a choice it isn't there.
 */
export function MallProductSpecSection(props: MallProductSpecSectionProps) {
  const { skuChoices } = props.product;
  // A single variant is still shown if it has a label, since that tells the buyer something.
  if (skuChoices.length === 0 || (skuChoices.length === 1 && !skuChoices[0]?.label)) return null;
  return hasSpecMatrix(props.product) ? <Matrix {...props} /> : <List {...props} />;
}

function List({ product, selectedSkuId, onSelect }: MallProductSpecSectionProps) {
  return (
    <Group name={pick('规格', 'Options')}>
      {product.skuChoices.map(({ skuId, label, stock, pic }) => (
        <Chip
          key={skuId}
          label={label || pick('默认规格', 'Default')}
          pic={pic}
          isSelected={skuId === selectedSkuId}
          isSoldOut={stock < 1}
          // What is sold out can be looked at, too.
          onTap={() => skuId !== selectedSkuId && onSelect(skuId)}
        />
      ))}
    </Group>
  );
}

function Matrix({ product, selectedSkuId, onSelect }: MallProductSpecSectionProps) {
  // An id that matches no variant leaves this empty: no chip is selected, and a tap then asks with
  // just the one value.
  const chosen = product.skuChoices.find(({ skuId }) => skuId === selectedSkuId)?.specValues ?? {};
  const choose = (name: string, value: string) => {
    // The other dimensions are kept. With red and M chosen, a tap on L looks for red and L, and a
    // tap on M does nothing. If no variant is found, the selection stays.
    const sku = chosen[name] === value ? null : skuOfSpecs(product, { ...chosen, [name]: value });
    if (sku && sku.skuId !== selectedSkuId) onSelect(sku.skuId);
  };
  return (
    <div className={styles.matrix}>
      {product.specDimensions.map(({ name, values }) => (
        <Group key={name} name={name}>
          {values.map((value) => {
            // Stock is judged together with the values chosen elsewhere, so L may be there in red
            // and sold out in blue. The groups must be worked out again after each choice.
            const isThere = isSpecInStock(product, { ...chosen, [name]: value });
            return (
              <Chip
                key={value}
                label={value}
                isSelected={isThere && chosen[name] === value}
                isSoldOut={!isThere}
                onTap={isThere ? () => choose(name, value) : undefined}
              />
            );
          })}
        </Group>
      ))}
    </div>
  );
}

function Group({ name, children }: { readonly name: string; readonly children: ReactNode }) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: A fieldset can't wrap its rows.
    <div role="group" aria-label={name}>
      <div className={styles.name}>{name}</div>
      <div className={styles.chips}>{children}</div>
    </div>
  );
}

interface ChipProps {
  readonly label: string;
  readonly pic?: string;
  readonly isSelected: boolean;
  readonly isSoldOut: boolean;
  /**
   * Without it the chip can't be tapped. The matrix leaves it out for combinations that aren't in
   * stock.
   */
  readonly onTap: (() => void) | undefined;
}

function Chip({ label, pic, isSelected, isSoldOut, onTap }: ChipProps) {
  const look = [styles.chip, isSelected && styles.selected, isSoldOut && styles.soldOut];
  return (
    <MvTapSurface
      className={look.filter(Boolean).join(' ')}
      role="button"
      aria-pressed={isSelected}
      aria-disabled={isSoldOut || undefined}
      aria-label={isSoldOut ? pick(`${label}，缺货`, `${label}, out of stock`) : undefined}
      disabled={!onTap}
      onTap={onTap}
    >
      {pic && <MvNetImage url={cardCover(pic)} width={24} height={24} borderRadius={4} />}
      <span className={styles.label}>{label}</span>
    </MvTapSurface>
  );
}

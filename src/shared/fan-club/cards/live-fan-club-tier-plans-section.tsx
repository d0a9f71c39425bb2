/*
 * Offers the membership tiers as a group of radio cards, each with a title, a price in diamonds
 * and perhaps a badge. The choice is held by the caller: a tap only reports the tier through
 * `onSelect`, and the card is marked once `selected` comes back changed. While the join action is
 * under way, the whole group is inert.
 */
import { AmountFormatter } from '@/core/format/amount-formatter';
import type { FanClubTierDto } from '@/core/network/api/fan-club/fan-club-dto';
import { useWatch } from '@/core/state/react-binding';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvPlanPromoTag } from '@/uikit/common/tag/mv-plan-promo-tag';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { diamondPayAmountOf, isForEver, titleOfTier } from '../fan-club-tier';
import { fanClubJoinActionControllerProvider } from '../membership/fan-club-join-action';
import styles from './live-fan-club-tier-plans-section.module.css';

export interface LiveFanClubTierPlansSectionProps {
  readonly tiers: readonly FanClubTierDto[];
  /**
   * Compared by id, so a tier that was read anew still counts as selected. With null no card is
   * marked.
   */
  readonly selected: FanClubTierDto | null;
  readonly onSelect: (tier: FanClubTierDto) => void;
  /** A row that shares the width, and scrolls from edge to edge when there are more; or a grid of as many lines as it takes. */
  readonly layout: 'row' | 'grid';
}

/** More than these don't fit side by side. */
const IN_ROW = 3;

/** For how long one can be a member. */
export function LiveFanClubTierPlansSection({
  tiers,
  selected,
  onSelect,
  layout,
}: LiveFanClubTierPlansSectionProps) {
  // Keeps the tier from being changed by tap or keyboard while it is being paid for.
  const isPaying = useWatch(fanClubJoinActionControllerProvider);
  // Three tiers in a row share the width, a fourth makes it scroll; a grid doesn't scroll, however
  // many there are.
  const scrolls = layout === 'row' && tiers.length > IN_ROW;
  return (
    <div role="radiogroup" className={`${styles[layout]} ${scrolls ? styles.scrolls : ''}`} inert={isPaying}>
      {tiers.map((tier) => {
        const isSelected = tier.id === selected?.id;
        // A badge needs both a text and a gradient, so a tier with a badge text that is neither
        // recommended nor for ever shows none.
        const gradient = badgeGradientOf(tier);
        return (
          <MvTapSurface
            key={tier.id}
            role="radio"
            aria-checked={isSelected}
            className={`${styles.card} ${isSelected ? styles.selected : ''}`}
            onTap={() => onSelect(tier)}
          >
            {tier.badgeText && gradient && (
              <span className={styles.badge}>
                <MvPlanPromoTag label={tier.badgeText} gradient={gradient} />
              </span>
            )}
            <span className={styles.title}>{titleOfTier(tier)}</span>
            <span className={styles.price}>
              <img src={AppLocalImageEnum.diamond} alt="" />
              {AmountFormatter.amount(diamondPayAmountOf(tier))}
            </span>
          </MvTapSurface>
        );
      })}
    </div>
  );
}

/**
 * Being recommended comes first: a tier that is also for ever gets the recommended colours.
 */
function badgeGradientOf(tier: FanClubTierDto): string | null {
  if (tier.recommended === 1) return 'linear-gradient(90deg, #ff0c71, #ff962e)';
  return isForEver(tier) ? 'linear-gradient(90deg, #ff4891, #ff50dc)' : null;
}

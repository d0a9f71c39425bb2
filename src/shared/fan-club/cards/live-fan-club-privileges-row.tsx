/*
 * Lists three fixed perks of membership under a section heading, each as a picture with its label.
 * It takes no props and holds no state.
 */
import { pick } from '@/core/l10n/pick';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import styles from './live-fan-club-privileges-row.module.css';
import { LiveFanClubSectionDividerTitle } from './live-fan-club-section-divider-title';

/** What members have of it. */
export function LiveFanClubPrivilegesRow() {
  // Built inside the component, so `pick` is asked at each render and not once when the module
  // loads. The image also serves as the React key and must differ from perk to perk.
  const perks = [
    [AppLocalImageEnum.liveFanNameplateIcon, pick('专属铭牌', 'Nameplate')],
    [AppLocalImageEnum.liveFanGift, pick('专属礼物', 'Gifts')],
    [AppLocalImageEnum.liveFanEntry, pick('进场特效', 'Entry effect')],
  ];
  return (
    <section>
      <LiveFanClubSectionDividerTitle title={pick('真爱团特权', 'Fan club perks')} />
      <div className={styles.perks}>
        {perks.map(([image, label]) => (
          <div key={image} className={styles.perk}>
            <span className={styles.tile}>
              <img src={image} alt="" />
            </span>
            {label}
          </div>
        ))}
      </div>
    </section>
  );
}

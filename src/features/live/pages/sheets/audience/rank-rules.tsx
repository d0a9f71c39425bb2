/*
 * Shows fixed words on how the online viewers are ranked: by contribution in this session, then
 * level, then nickname. With 50 points each, a viewer of level 12 stands before one of level 9. No
 * order is computed here, so a change to the ranking has to be carried into these texts by hand,
 * in both languages.
 */
import { pick } from '@/core/l10n/pick';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import styles from './rank-rules.module.css';

/** Why the viewers stand in the order in which they stand. */
export function RankRules({ onBack }: { readonly onBack: () => void }) {
  // The header stays outside the scroll view, so the way back remains in reach however far the
  // rules are scrolled.
  return (
    <>
      <header className={styles.header}>
        <MvIconButton icon={MvSvgIcon.back} semanticLabel={pick('返回', 'Back')} onPressed={onBack} />
        <h2>{pick('列表规则', 'List rules')}</h2>
      </header>
      <MvScrollView className={styles.rules}>
        <h3>{pick('排序规则：', 'Sorting rules:')}</h3>
        <p>
          {pick(
            '在线观众每送出 1 钻石礼物，可获得 1 点本场贡献值。',
            'Each diamond gift sent by an online viewer earns 1 contribution point for this session.',
          )}
        </p>
        <p>
          {pick(
            '在线观众列表根据当前场次直播的本场贡献值进行降序排序。',
            'The online audience list is sorted in descending order by session contribution.',
          )}
        </p>
        <p>
          {pick(
            '仅统计当前场次直播期间产生的贡献值。',
            'Only contribution earned during the current live session is counted.',
          )}
        </p>
        <h3>{pick('特别说明：', 'Notes:')}</h3>
        <p>
          {pick(
            '当本场贡献值相同时，等级较高的用户优先展示。',
            'When contribution is tied, users with a higher level appear first.',
          )}
        </p>
        <p>
          {pick(
            '当本场贡献值及等级均相同时，按照昵称首字母排序展示。',
            'When contribution and level are tied, users are sorted by nickname alphabetically.',
          )}
        </p>
      </MvScrollView>
    </>
  );
}

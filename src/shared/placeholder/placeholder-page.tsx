/*
 * Draws the page that `placeholder` loads on demand, from the two titles given there and the props
 * of the route. The path selects the background, and the parameters become a list of names and
 * values under the note. The page keeps no state, so what it shows follows from its props and from
 * what `pick` chooses.
 */
import { pick } from '@/core/l10n/pick';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { HomeRoute } from '../routes/home-routes';
import { MessageRoute } from '../routes/message-routes';
import { MineRoute } from '../routes/profile-routes';
import { SquareHomeRoute } from '../routes/square-routes';
import { MvAppScaffold } from '../scaffold/mv-app-scaffold';
import type { MvAppScaffoldBackgroundMode } from '../scaffold/mv-app-scaffold-background';
import type { PlaceholderProps } from './placeholder';
import styles from './placeholder-page.module.css';

/** The tabs' pages have grounds of their own. */
const tabs: Readonly<Record<string, MvAppScaffoldBackgroundMode>> = {
  [HomeRoute.pattern]: 'threeColorsVariant1',
  [SquareHomeRoute.pattern]: 'twoColors',
  [MessageRoute.pattern]: 'mallOrder',
  [MineRoute.pattern]: 'mineAnchorCenter',
};

/** A page that says where one has come and with which parameters, and lets one go back. */
export function PlaceholderPage({ zh, en, params, location }: PlaceholderProps & { zh: string; en: string }) {
  // The path has to equal a tab's pattern exactly. Any other path, or no location, finds nothing
  // and gets `twoColors` below.
  const tab = tabs[location?.path ?? ''];
  // Missing parameters become an empty list, which leaves out the whole `dl` instead of drawing an
  // empty one.
  const given = Object.entries(params ?? {});
  return (
    <MvAppScaffold
      backgroundMode={tab ?? 'twoColors'}
      body={
        <div className={styles.content}>
          <MvSvg icon={MvSvgIcon.emptyState} size={120} />
          <h1 className={styles.title}>{pick(zh, en)}</h1>
          <p className={styles.note}>{pick('这个页面正在制作中', 'This page is on its way')}</p>
          {given.length > 0 && (
            <dl className={styles.given}>
              {given.map(([name, value]) => (
                <div key={name}>
                  <dt>{name}</dt>
                  <dd>{String(value)}</dd>
                </div>
              ))}
            </dl>
          )}
        </div>
      }
    />
  );
}

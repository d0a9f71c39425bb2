import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { popRouteSafely } from '../navigation/pop-route-safely';
import { HomeRoute } from '../routes/home-routes';
import { MessageRoute } from '../routes/message-routes';
import { MineRoute } from '../routes/mine-routes';
import { SquareHomeRoute } from '../routes/square-routes';
import type { PlaceholderProps } from './placeholder';
import styles from './placeholder-page.module.css';

const tabs = [HomeRoute, SquareHomeRoute, MessageRoute, MineRoute].map((route) => route.pattern);

/** A page that says where one has come and with which parameters, and lets one go back. */
export function PlaceholderPage({ zh, en, params, location }: PlaceholderProps & { zh: string; en: string }) {
  const screen = useScreen();
  const given = Object.entries(params ?? {});
  return (
    <div className={styles.page}>
      {!tabs.includes(location?.path ?? '') && (
        <button
          type="button"
          className={styles.back}
          aria-label={pick('返回', 'Back')}
          onClick={() => popRouteSafely(screen, HomeRoute.at())}
        >
          <svg viewBox="0 0 24 24" aria-hidden="true">
            <path d="M15 5l-7 7 7 7" />
          </svg>
        </button>
      )}
      <div className={styles.content}>
        <h1 className={styles.title}>{pick(zh, en)}</h1>
        <p className={styles.other}>{pick(en, zh)}</p>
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
        <p className={styles.note}>{pick('这个页面正在制作中', 'This page is on its way')}</p>
      </div>
    </div>
  );
}

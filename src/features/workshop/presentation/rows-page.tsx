/*
 * Draws a page of identical rows under a heading that shows how deep in the stack it is. A finger
 * going down on a row prepares the next page, and the completed tap pushes it. The rows are built
 * once, when the module loads, and shared by all depths.
 */
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { useGradualRows } from '@/uikit/foundation/use-gradual-rows';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { RowsRoute } from '../routes';
import styles from './rows-page.module.css';

/**
 * Ids run from 0 to 299 and titles from 1 to 300, so the row's picture shows id + 1 to agree with
 * its title.
 */
const ROWS = Array.from({ length: 300 }, (_, at) => ({
  id: at,
  title: `第 ${at + 1} 行`,
  note: '轻触打开下一页',
}));

/** Three hundred rows, of which each opens the next such page: what the page stack is tried and measured with. */
export function RowsPage({ params: { depth } }: PageProps<{ depth: number }>) {
  const screen = useScreen();
  const drawn = useGradualRows(ROWS.length);
  // One target serves all rows, for preparing and for pushing alike: at depth 3 it is depth 4.
  const next = RowsRoute.at({ depth: depth + 1 });
  return (
    <div className={styles.page}>
      <header className={styles.bar}>
        <MvTapSurface onTap={() => screen.navigator.back()}>
          <span className={styles.back}>‹</span>
        </MvTapSurface>
        <h1>{depth}</h1>
      </header>
      <div className={styles.rows}>
        {ROWS.slice(0, drawn).map((row) => (
          <MvTapSurface
            key={row.id}
            onTapDown={() => screen.navigator.prepare(next)}
            onTap={() => screen.push(next)}
          >
            <div className={styles.row}>
              <span className={styles.picture}>{row.id + 1}</span>
              <span>
                <strong>{row.title}</strong>
                <small>{row.note}</small>
              </span>
            </div>
          </MvTapSurface>
        ))}
      </div>
    </div>
  );
}

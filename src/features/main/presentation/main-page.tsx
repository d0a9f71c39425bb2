import { pick } from '@/core/l10n/pick';
import type { Tab } from '@/router/page-route';
import { TabPages } from '@/router/stack-view';
import { useScreen } from '@/router/use-screen';
import { useTab } from '@/router/use-tab';
import styles from './main-page.module.css';

const items: readonly { readonly tab: Tab; readonly label: () => string }[] = [
  { tab: 0, label: () => pick('首页', 'Home') },
  { tab: 1, label: () => pick('广场', 'Square') },
  { tab: 2, label: () => pick('消息', 'Message') },
  { tab: 3, label: () => pick('我的', 'Profile') },
];

/** The main shell: the page of the current tab above the bar that switches between them. */
export function MainPage() {
  const { navigator } = useScreen();
  const current = useTab();
  return (
    <div className={styles.page}>
      <div className={styles.tabs}>
        <TabPages />
      </div>
      <div className={styles.bar} role="tablist">
        {items.map(({ tab, label }) => (
          <button
            key={tab}
            type="button"
            role="tab"
            aria-selected={tab === current}
            className={styles.item}
            onClick={() => navigator.selectTab(tab)}
          >
            {label()}
          </button>
        ))}
      </div>
    </div>
  );
}

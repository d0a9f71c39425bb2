/*
 * Lays out the premium number page as two tabs, the store and the user's own numbers, with a back
 * button of its own because the app bar is off. The pager controller links the tabs: the list of
 * own numbers gets a callback that moves the pager to the store. Only the own numbers are wrapped
 * in `ForSignedIn`; the store isn't.
 */
import { useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { ForSignedIn } from '@/shared/account/for-signed-in';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';
import { MvBackButton } from '@/uikit/navigation/back-button/mv-back-button';
import { MvTabPages } from '@/uikit/pager/mv-tab-pages';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import styles from './mine-pretty-number-store-page.module.css';
import { MyPrettyNumbers } from './my-pretty-numbers';
import { PrettyNumberStoreTab } from './pretty-number-store-tab';
import { prettyNoDigitsProvider } from './pretty-numbers';

/** Premium numbers: those for sale, and the user's own. */
export function MinePrettyNumberStorePage() {
  const screen = useScreen();
  const container = useContainer();
  // Held here so that one tab can lead to the other. `animateTo(0)` means the store by its place
  // in `tabs`, so that index has to change if the tabs are reordered.
  const tabs = usePagerController();
  // Lengths that the container already holds when the page mounts are invalidated rather than
  // reused for this visit; a provider that doesn't exist has nothing to drop. The container is the
  // only dependency, so moving between the tabs doesn't repeat this.
  useEffect(() => {
    if (container.exists(prettyNoDigitsProvider)) container.invalidate(prettyNoDigitsProvider);
  }, [container]);
  return (
    <MvAppScaffold
      showAppBar={false}
      backgroundMode="twoColors"
      body={
        <div className={styles.page}>
          <img className={styles.ground} src={AppLocalImageEnum.minePrettyNumberBj} alt="" />
          <MvTabPages
            controller={tabs}
            headerClassName={styles.header}
            type="bar"
            alignment="center"
            indicatorGradient={mvAccentGradient}
            tabs={[
              { label: pick('靓号商城', 'Store'), page: <PrettyNumberStoreTab /> },
              {
                label: pick('我的靓号', 'My IDs'),
                page: (
                  <ForSignedIn invitation={pick('登录后查看你的靓号', 'Sign in to see your premium IDs')}>
                    <MyPrettyNumbers onGoToStore={() => void tabs.animateTo(0)} />
                  </ForSignedIn>
                ),
              },
            ]}
          />
          <div className={styles.back}>
            <MvBackButton onPressed={() => screen.close()} />
          </div>
        </div>
      }
    />
  );
}

/*
 * Draws the page about the app and hands each of its tiles on: the update check to a function from
 * a provider, the two documents and customer service to the shared navigation. The page keeps no
 * state. The version comes from the update controller and is watched by a small label of its own,
 * which also names the environment outside production.
 */
import { Env } from '@/core/config/env';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { CopyrightInfo } from '@/shared/about/copyright-info';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { appUpdateControllerProvider, triggerManualAppUpdateCheckProvider } from '@/shared/ports/app-update';
import { MineActionTile } from '@/shared/scaffold/mine-action-tile';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { MvTileGroup } from '@/uikit/data-display/tile/mv-tile-group';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import styles from './about-us-page.module.css';

/** What the app is, which version is installed, and the documents that belong to it. */
export function AboutUsPage() {
  const screen = useScreen();
  // The config key picks which text is opened; the title becomes the heading of the page that
  // shows it.
  const read = (configKey: string, title: string) =>
    void AppRouteFacade.pushSysRichText(screen, { configKey, title });
  // Each of these two names is used twice, on the tile and as the title of the opened page, so
  // both read the same.
  const agreement = pick('用户协议', 'User Agreement');
  const privacy = pick('隐私政策', 'Privacy Policy');
  return (
    <MvAppScaffold
      backgroundColor="#fff"
      body={
        <MvScrollView className={styles.page}>
          <div className={styles.logo}>
            <MvLocalImage image={AppLocalImageEnum.logo} width="100%" height="100%" fit="cover" />
          </div>
          <h1 className={styles.name}>{pick('墨凡', 'Morvane')}</h1>
          <AboutUsVersionLabel />
          <div className={styles.rows}>
            <MvTileGroup borderRadius={12} backgroundColor="#fafafc">
              <MineActionTile
                title={pick('检查更新', 'Check for Updates')}
                onTap={() => void screen.container.read(triggerManualAppUpdateCheckProvider)(screen)}
              />
              <MineActionTile title={agreement} onTap={() => read('USER_AGREEMENT_CONFIG', agreement)} />
              <MineActionTile title={privacy} onTap={() => read('SERVICE_POLICY_CONFIG', privacy)} />
              <MineActionTile
                title={pick('联系我们', 'Contact Us')}
                onTap={() => void AppRouteFacade.pushCustomerService(screen)}
              />
            </MvTileGroup>
          </div>
          <CopyrightInfo
            text={pick(
              '墨凡 版权所有\n未经许可，不得复制或转载',
              '© Morvane. All rights reserved.\nNothing may be copied without permission.',
            )}
          />
        </MvScrollView>
      }
    />
  );
}

/**
 * Watches the version here and not in the page, so a change draws only this label again.
 */
function AboutUsVersionLabel() {
  // Undefined as long as the controller has no data; the label then reads V--.
  const version = useWatch(appUpdateControllerProvider, ({ data }) => data?.currentVersion);
  const { environment } = Env.instance;
  // Production maps to null, which leaves the mark out. With version 1.2.0, pre gives "V1.2.0 ·
  // Pre-release" and prod just "V1.2.0".
  const mark = {
    dev: pick('开发环境', 'Development'),
    pre: pick('预发布环境', 'Pre-release'),
    prod: null,
  }[environment];
  return (
    <div className={styles.version}>
      <strong>V{version ?? '--'}</strong>
      {mark && ` · ${mark}`}
    </div>
  );
}

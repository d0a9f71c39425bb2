/*
 * Lists sample links as tiles and sends a tapped one through the navigation engine, the way a
 * banner would. A separate tile opens the share sheet and passes the chosen channel to the share
 * service. Addresses go through the same normaliser in both paths, and both end in a toast, though
 * navigation shows one only when it does not succeed.
 */
import { Env } from '@/core/config/env';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import type { NavigationRequest } from '@/shared/navigation/models/navigation-request';
import { navigationEngineProvider } from '@/shared/navigation/navigation-engine';
import { UriValidator } from '@/shared/navigation/protocol/uri-validator';
import { MineActionTile } from '@/shared/scaffold/mine-action-tile';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { type ShareOutcome, sharedShareServiceProvider } from '@/shared/share/share-coordinator';
import { showSharedShareSheet } from '@/shared/share/shared-share-sheet';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvTileGroup } from '@/uikit/data-display/tile/mv-tile-group';
import { MvFeedback } from '@/uikit/feedback/mv-feedback';
import { mvRadius } from '@/uikit/foundation/theme/mv-theme';

/** Tries to get out of its frame and into the app, and says how far it came. */
const intruder = `<!doctype html><meta name="viewport" content="width=device-width">
<style>body { padding: 20px; font: 16px/1.6 system-ui }</style>
<h2>一份外来的文档</h2><p id="told">脚本没有运行</p>
<script>
  const tries = {
    存储: () => localStorage.length,
    应用: () => parent.document.title,
    地址: () => top.location.assign('/mine'),
  };
  const reached = Object.keys(tries).filter((name) => {
    try { tries[name](); return true } catch { return false }
  });
  told.textContent = '够得着：' + (reached.join('、') || '什么都没有');
</script>`;

/**
 * An address with optional extras that are merged into the navigation request as they stand.
 */
type Link = readonly [address: string, more?: Pick<NavigationRequest, 'options' | 'payload'>];

/**
 * The two web entries share an address and differ only in their extras, which makes the effect of
 * preferExternalBrowser visible. The document entry carries its HTML in the payload. Its script
 * runs three tries and lists those that did not throw: '什么都没有' means that all three threw, while
 * the original sentence still standing means that the script did not run.
 */
const links: Readonly<Record<string, Link>> = {
  直播间: ['mv://live/room/1?from=banner'],
  网页: [`${Env.instance.baseUrl}/web/spring`, { payload: { title: '春日好物节' } }],
  在浏览器中打开的网页: [`${Env.instance.baseUrl}/web/spring`, { options: { preferExternalBrowser: true } }],
  文档: ['about:blank', { payload: { title: '活动说明', html: intruder } }],
  微信: ['weixin://dl/scan'],
  无处可去: ['mv://none'],
};

/**
 * Resolves the address, then spreads the extras over the request; an entry without extras spreads
 * undefined, which adds nothing.
 */
async function follow({ container }: ScreenContext, [address, more]: Link): Promise<void> {
  const uri = UriValidator.normalizeWebLink(address);
  const { status } = await container
    .read(navigationEngineProvider)
    .navigate({ uri, source: 'banner', ...more });
  // The raw status is shown, not a translated text, so the exact result can be read from the
  // screen.
  if (status !== 'success') MvFeedback.toast(null, status);
}

/**
 * Typed by the full set of outcomes, so a new ShareOutcome fails to compile until it has a text
 * here.
 */
const outcomes: Readonly<Record<ShareOutcome, string>> = {
  shared: '分享成功',
  cancelled: '已取消微信分享',
  failed: '微信分享失败，请稍后重试',
  invalidTarget: '暂无法分享',
  notInstalled: '请先安装微信',
  unavailable: '微信暂不可用，请稍后重试',
};

/**
 * Sharing takes two steps: the sheet settles what the user wants, and only a channel leads on to
 * the share service.
 */
async function share(screen: ScreenContext): Promise<void> {
  const selection = await showSharedShareSheet(screen, {
    friendLabel: pick('微信好友', 'WeChat'),
    momentsLabel: pick('朋友圈', 'Moments'),
    actions: [
      { action: 'copy', label: pick('复制链接', 'Copy link'), icon: AppSvgIcon.icCopyLink },
      { action: 'report', label: pick('举报', 'Report'), icon: AppSvgIcon.icReport },
    ],
  });
  // Leaves both when the sheet yields no selection and when one of the extra actions was chosen,
  // since neither has a channel to share to.
  if (selection?.kind !== 'channel') return;
  // The shared link and the thumbnail are both normalised first. The room address carries
  // from=share, where the banner link above carries from=banner, so the two entries can be told
  // apart.
  const outcome = await screen.container.read(sharedShareServiceProvider).share(selection.channel, {
    navigationUri: UriValidator.normalizeWebLink('mv://live/room/1?from=share'),
    title: '海边的第一缕阳光',
    description: '小鹿正在直播，快来观看',
    thumbnail: UriValidator.normalizeWebLink(`${Env.instance.assetCdnPrefix}pictures/post/sea/1.webp`),
  });
  MvFeedback.toast(screen, outcomes[outcome]);
}

/** Links as banners have them, and what is shared. */
export function LinksPage() {
  const screen = useScreen();
  return (
    <MvAppScaffold title="链接" backgroundMode="twoColors">
      <MvTileGroup borderRadius={mvRadius.medium} showDividers>
        {Object.entries(links).map(([name, link]) => (
          <MineActionTile key={name} title={name} onTap={() => follow(screen, link)} />
        ))}
        <MineActionTile title="分享" onTap={() => share(screen)} />
      </MvTileGroup>
    </MvAppScaffold>
  );
}

import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { externalUrlLauncherProvider } from '@/shared/device/external-url-launcher';
import { copyText } from '@/uikit/common/copy/copy-text';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';

/** The platform's account at WeChat, and what opens such an account in that app: its address follows. */
const PAGE = 'https://work.weixin.qq.com/kfid/kfc93e5c81a6d07b2f4';
const IN_WECHAT = 'weixin://biz/ww/kefu/';

/** Leads to customer service in WeChat, after asking. Without that app its page opens in the browser. */
export async function openCustomerServiceWecomEntry(screen: ScreenContext): Promise<void> {
  const isSure = await MvModal.showConfirm(
    screen,
    pick('您将跳转到微信', 'You will be redirected to WeChat'),
    {
      preset: 'splitAction',
      title: pick('温馨提示', 'Friendly Reminder'),
      confirmText: pick('确定', 'OK'),
    },
  );
  if (!isSure || !screen.isShown) return;
  if ((await isOpened(screen)) || !screen.isShown) return;
  const words = pick(
    '无法打开微信客服，链接已复制，请粘贴到浏览器打开',
    'Could not open WeChat support. The link was copied - paste it in a browser.',
  );
  await copyText(screen, PAGE, words);
}

async function isOpened({ container }: ScreenContext): Promise<boolean> {
  const launcher = container.read(externalUrlLauncherProvider);
  try {
    await launcher.open(`${IN_WECHAT}${PAGE}?schema=1&refkey=`);
    return true;
  } catch (error) {
    Log.w('[CustomerService] weixin 深链打开失败，回落 HTTPS', error);
  }
  try {
    await launcher.open(PAGE);
    return true;
  } catch (error) {
    Log.e('[CustomerService] 打开企业微信客服失败', error);
    return false;
  }
}

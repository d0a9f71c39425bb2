/*
 * Shows whether youth mode is on, explains its rules and offers one button to change it. The page
 * changes nothing itself: it reads the shared state and sends the guardian to a password page,
 * where the change goes on. That state decides the heading, the button's label and the button's
 * target alike, so the three can't contradict each other. The hours and minutes in the rules are
 * only text here; changing them changes no limit.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';
import { youthModeEnabledProvider } from '@/shared/navigation/youth-mode-state';
import { YouthModePasswordSetupRoute, YouthModePasswordUnlockRoute } from '@/shared/routes/youth-mode-routes';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import styles from './youth-mode-page.module.css';

/** What youth mode is, and the way into it or out of it. */
export function YouthModePage() {
  const screen = useScreen();
  const isOn = useWatch(youthModeEnabledProvider);
  // Turning the mode off goes straight to the unlock page, without asking for a login. Turning it
  // on asks for a login first, and whoever doesn't complete it stays on this page.
  const turn = async () => {
    // The value is the one from the render in which the button was drawn, so text and action
    // match.
    if (isOn) return screen.push(YouthModePasswordUnlockRoute.to({}));
    // The service keeps the guardian's password with an account.
    if (await ensureCommunityLogin(screen)) return screen.push(YouthModePasswordSetupRoute.to({}));
  };
  return (
    <MvAppScaffold
      title={pick('青少年模式', 'Youth Mode')}
      backgroundMode="youthMode"
      body={
        <MvScrollView className={styles.page}>
          <MvLocalImage image={AppLocalImageEnum.youthModeGuardian} width={180} height={180} />
          <h2 className={styles.state}>
            {isOn
              ? pick('青少年模式已开启', 'Youth Mode is On')
              : pick('青少年模式未开启', 'Youth Mode is Off')}
          </h2>
          <ul className={styles.rules}>
            <li>
              {pick(
                '在青少年模式中，我们精选了一批适合未成年人观看的优质内容，且无法进行充值打赏、购买兑换、弹幕评论、视频直播等互动性操作。',
                'In Youth Mode, we have selected a batch of high-quality content suitable for minors to watch, and interactive operations such as recharge, reward, purchase, exchange, danmaku comment, and video live broadcast cannot be performed.',
              )}
            </li>
            <li>
              {pick(
                '每日22时至次日6时将无法使用，单日累计使用时长超过40分钟，需要输入监护密码才能继续使用。',
                'Youth Mode is unavailable from 22:00 to 06:00 the next day. After 40 minutes of accumulated use in a single day, the guardian password is required to continue.',
              )}
            </li>
          </ul>
        </MvScrollView>
      }
      bottomBar={
        <MainActBar
          label={
            isOn
              ? pick('关闭青少年模式', 'Turn off Youth Mode')
              : pick('开启青少年模式', 'Turn on Youth Mode')
          }
          onPressed={() => void turn()}
        />
      }
    />
  );
}

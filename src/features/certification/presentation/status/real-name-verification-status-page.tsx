/*
 * Shows how a real-name application stands, with a button that closes the page. The status from
 * the route picks a picture, a floor colour and wording from one table, and the page keeps no
 * state of its own. A reason from the route takes the place of the standard line whatever the
 * status is, but only a failed application also gets the box for the rejection.
 */
import { pick } from '@/core/l10n/pick';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import type { RealNameVerificationStatus } from '@/shared/routes/certification-routes';
import { MainActButton } from '@/shared/scaffold/main-act-button';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import styles from './real-name-verification-status-page.module.css';

/**
 * A function, like the titles below, so that the language is picked on render and not once when
 * the module loads.
 */
const benefits = () =>
  pick('专享更多安全保障，更多优惠权益', 'Enjoy enhanced security and more exclusive benefits');

/**
 * `satisfies` makes the compiler demand an entry for each status while the entries keep their own
 * exact types. A new status therefore does not compile until it has a look.
 */
const looks = {
  submitted: {
    picture: AppLocalImageEnum.realNameSubmit,
    floor: '#fff0e5',
    title: () => pick('审核已提交', 'Review Submitted'),
    text: () => pick('等待审核', 'Pending review'),
  },
  success: {
    picture: AppLocalImageEnum.realNameSuccess,
    floor: '#f1fff6',
    title: () => pick('认证成功', 'Verification Successful'),
    text: benefits,
  },
  failed: {
    picture: AppLocalImageEnum.realNameErr,
    floor: 'rgb(255 235 235 / 0.5)',
    title: () => pick('认证失败', 'Verification Failed'),
    text: benefits,
  },
} satisfies Record<RealNameVerificationStatus, object>;

type Params = { readonly status: RealNameVerificationStatus; readonly reason?: string | undefined };

/** How an application stands. */
export function RealNameVerificationStatusPage({ params: { status, reason } }: PageProps<Params>) {
  const screen = useScreen();
  // There is no fallback, so the status must be one of the keys above. The route sees to that: an
  // address with `status=rejected` is refused.
  const { picture, floor, title, text } = looks[status];
  return (
    <MvAppScaffold
      backgroundMode="twoColors"
      backgroundColor="#fff"
      body={
        <MvScrollView>
          <div className={styles.content}>
            <div className={styles.picture}>
              <span className={styles.floor} style={{ background: floor }} />
              <img src={picture} alt="" />
            </div>
            <h2 className={styles.title}>{title()}</h2>
            <p className={styles.text}>{reason ?? text()}</p>
            {status === 'failed' && reason && (
              <div className={styles.refusal}>
                <strong>{pick('认证驳回原因', 'Rejection Reason')}</strong>
                <p>{reason}</p>
              </div>
            )}
          </div>
        </MvScrollView>
      }
      bottomBar={
        <div className={styles.foot}>
          <MainActButton height={44} label={pick('确认', 'Confirm')} onPressed={() => screen.close()} />
        </div>
      }
    />
  );
}

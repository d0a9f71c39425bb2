/*
 * Shows how the user's applications stand and leads on to their forms or status pages. The reviews
 * come through LoadedView and are handed to the tiles, while the user's rights decide whether
 * there is a tile for payment. Rights are refreshed on entering, and rights and reviews together
 * after a notification and after each visit to a page opened from a tile.
 */
import { useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { Destination } from '@/router/typed-route';
import { useScreen } from '@/router/use-screen';
import { mineUserRightsProvider } from '@/shared/account/mine-user-rights';
import { useWhenNotified } from '@/shared/notifications/use-when-notified';
import {
  AnchorQualificationVerificationRoute,
  PersonalRealNameVerificationRoute,
  SettlementAuthRoute,
} from '@/shared/routes/certification-routes';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { type Review, statusPageOf } from '../../domain/review';
import { certificationCenterControllerProvider } from './certification-center';
import { CertificationTile } from './certification-tile';
import styles from './mine-certification-center-page.module.css';

/** What the user has shown of themselves, and the ways to show more. */
export function MineCertificationCenterPage() {
  const container = useContainer();
  // React takes what an effect returns for its cleanup, so void drops the result of refresh.
  useEffect(() => void container.handle(mineUserRightsProvider).refresh(), [container]);
  // Nothing is taken from the notification itself: whatever it was about, both the rights and the
  // reviews are read again.
  useWhenNotified(() => {
    void container.handle(mineUserRightsProvider).refresh();
    void container.refresh(certificationCenterControllerProvider);
  });
  return (
    <MvAppScaffold
      title={pick('认证中心', 'Verification Center')}
      backgroundMode="twoColors"
      body={
        <div className={styles.page}>
          <img className={styles.picture} src={AppLocalImageEnum.mineCertificationBj} alt="" />
          <MvScrollView className={styles.content}>
            <div className={styles.tiles}>
              <LoadedView
                provider={certificationCenterControllerProvider}
                size="compact"
                loading={
                  <MvStateView state="loading" size="compact" message={pick('加载中...', 'Loading...')} />
                }
                failedMessage={pick('加载失败', 'Load failed')}
              >
                {(reviews) => <Tiles {...reviews} />}
              </LoadedView>
            </div>
            <p className={styles.note}>
              {pick(
                '认证须知：请确保提交的资料真实有效。',
                'Note: Please ensure the information you submit is authentic and valid. After verification, the subject cannot be changed freely.',
              )}
            </p>
          </MvScrollView>
        </div>
      }
    />
  );
}

/**
 * The fields are those of CertificationCenter, whose value is spread into the tiles. The personal
 * review has already been weighed against the anchor's there.
 */
interface TilesProps {
  readonly personal: Review;
  readonly anchor: Review;
  readonly settlement: Review;
}

function Tiles({ personal, anchor, settlement }: TilesProps) {
  const screen = useScreen();
  // One of the three rights is enough for the payment tile. They are watched, so the tile comes or
  // goes when a refresh changes them, without opening the page anew.
  const { isAuthor, isPartner, isFamilyLeader } = useWatch(mineUserRightsProvider);

  // The refresh has to follow the push: reviews read before it would miss an application made on
  // the opened page. If this page has gone in the meantime, nothing is refreshed.
  const open = async (destination: Destination<unknown>) => {
    await screen.push(destination);
    if (!screen.isShown) return;
    // Who has become an anchor meanwhile can be paid.
    void screen.container.handle(mineUserRightsProvider).refresh();
    await screen.container.refresh(certificationCenterControllerProvider);
  };
  /** A tile tells of its application, and leads to the form where there is none. */
  const tell = (review: Review, form: Destination<unknown>) => open(statusPageOf(review) ?? form);

  // Forms without parameters, made once because the tile and its label both lead to them. For an
  // anchor with stage none, tell finds no status page and falls back to the form; with a refusal
  // it opens the status page as 'failed', along with the reason if there is one.
  const anchorForm = AnchorQualificationVerificationRoute.to({});
  const accounts = SettlementAuthRoute.to({});
  // A refused personal application can be taken up in two ways: the tile leads to the status page,
  // the label straight to the form with forceForm set. The payment tile stands for all accounts
  // together, and both of its taps lead to the same place whatever the stage, so statusPageOf
  // isn't asked there.
  return (
    <>
      <CertificationTile
        picture={AppLocalImageEnum.mineCertificationPersonal}
        title={pick('个人实名认证', 'Personal verification')}
        subtitle={pick('提升账号权威度及安全等级', 'Improve account authority and security')}
        stage={personal.stage}
        onTap={() => void tell(personal, PersonalRealNameVerificationRoute.to({}))}
        onApply={() =>
          void open(
            personal.stage === 'refused'
              ? PersonalRealNameVerificationRoute.to({ forceForm: true })
              : PersonalRealNameVerificationRoute.to({}),
          )
        }
      />
      <CertificationTile
        picture={AppLocalImageEnum.mineCertificationAnchor}
        title={pick('主播资质认证', 'Anchor qualification')}
        subtitle={pick('开启直播带货及收益提现权限', 'Enable live commerce and withdrawals')}
        stage={anchor.stage}
        onTap={() => void tell(anchor, anchorForm)}
        onApply={() => void open(anchorForm)}
      />
      {(isAuthor || isPartner || isFamilyLeader) && (
        <CertificationTile
          picture={AppLocalImageEnum.mineCertificationReceivingPayment}
          title={pick('收款认证', 'Payment verification')}
          subtitle={pick('提升账号权威度及安全等级', 'Improve account authority and security')}
          stage={settlement.stage}
          onTap={() => void open(accounts)}
          onApply={() => void open(accounts)}
        />
      )}
    </>
  );
}

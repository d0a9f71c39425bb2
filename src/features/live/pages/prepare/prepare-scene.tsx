/*
 * Lays out the page before a broadcast and decides what can be touched at each moment. It gathers
 * the state of encoder, preparation, start and room, and passes it down to cards that send changes
 * back to their providers. The start button's hook holds the category, the agreement and the
 * checks, so the cards and the button work on the same values. While a start is under way,
 * everything but the start button is locked, and that button shows itself as loading.
 */
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { openAnchorLiveStartAgreementPage } from '@/shared/agreements/agreement-document';
import { CommonAgreementRow } from '@/shared/agreements/common-agreement-row';
import { MvButton } from '@/uikit/common/button/mv-button';
import { useRoom } from '../../room/state/use-room';
import { useInVisit } from '../../room/visit/use-visit';
import { canPublish, guidanceStage, liveObsPrepublishControllerProvider } from '../../session/anchor/encoder';
import { livePreparationProvider } from '../../session/anchor/preparation';
import { liveStartProvider } from '../../session/anchor/start-live';
import { tryingOnProvider } from '../anchor-sheets/beauty-sheet';
import { CoverAndTitleCard } from './cover-and-title-card';
import { guidanceFor, LiveObsAssistantConnectionCard } from './encoder-guidance';
import { HintPill } from './hint-pill';
import { LiveBeforeEncryptSettingCard } from './password-card';
import { PrepareBar } from './prepare-bar';
import styles from './prepare-scene.module.css';
import { QuickActions } from './quick-actions';
import { useBanNotice } from './use-ban-notice';
import { useStartButton } from './use-start-button';

/** All that an anchor sets before going live, over what the camera sees. */
export function PrepareScene() {
  const screen = useScreen();
  const container = useContainer();
  const encoder = useInVisit(liveObsPrepublishControllerProvider, (state) => state);
  const { mayLock, lock, types } = useInVisit(livePreparationProvider, (state) => state);
  // The button's own isBusy covers the checks and dialogs before a start. This flag comes from the
  // start itself, and so also covers one that this button's hook isn't waiting for.
  const isStarting = useInVisit(liveStartProvider, (state) => state.isStarting);
  // Keeps the hint about a missing type back until the own room is there, since the category may
  // still come from it.
  const isOwnRoomKnown = useRoom(({ ownRoom }) => ownRoom !== null);
  // Turns the button grey but doesn't disable it: a tap still runs the checks, which can show the
  // ban.
  const isBanned = useRoom(({ ownRoom }) => Boolean(ownRoom?.banPromptDto));
  const isTryingOn = useInVisit(tryingOnProvider, (isOpen) => isOpen);
  const button = useStartButton();
  // Returns nothing; it opens the ban dialog by itself when the room brings a ban.
  useBanNotice();

  const isObs = encoder.mode === 'obs';
  // Worked out in camera mode too, but used there for nothing, as both places that show it ask for
  // isObs.
  const guidance = guidanceFor(guidanceStage(encoder));
  const isBusy = button.isBusy || isStarting;
  // Loading in the encoder locks the page in OBS mode alone. With mode "mobile" and loading true,
  // the anchor can go on editing.
  const isLocked = isBusy || (isObs && encoder.loading);
  // Looks for the code in the list instead of asking whether one is set. With types 1 and 2 and a
  // category of 5 kept from before, this is false and the hint appears.
  const hasType = types.some(({ code }) => code === button.category);
  // Locked parts are set inert, which keeps taps and keyboard focus out of everything inside them;
  // the class alone wouldn't do that.
  return (
    <div className={`${styles.scene} ${isTryingOn ? styles.aside : ''}`}>
      <PrepareBar isLocked={isLocked} />
      <div className={styles.cards}>
        <div className={isLocked ? styles.locked : undefined} inert={isLocked}>
          <CoverAndTitleCard category={button.category} onCategory={button.choose} />
        </div>
        {isObs && <LiveObsAssistantConnectionCard {...guidance} />}
        {mayLock && (
          <div className={isLocked ? styles.locked : undefined} inert={isLocked}>
            <LiveBeforeEncryptSettingCard
              draft={lock}
              onChanged={(next) => void container.handle(livePreparationProvider).changeLock(next)}
            />
          </div>
        )}
        {!isObs && isOwnRoomKnown && types.length > 0 && !hasType && (
          <HintPill text={pick('未选择直播类型', 'Live type not selected')} />
        )}
      </div>
      <div className={styles.foot}>
        <div className={isLocked ? styles.locked : undefined} inert={isLocked}>
          <QuickActions isObs={isObs} />
        </div>
        <div className={isLocked ? styles.locked : undefined} inert={isLocked}>
          <CommonAgreementRow
            value={button.hasAgreed}
            onChanged={button.agree}
            leadingText={pick('我已阅读并同意', 'I have read and agree to')}
            textStyle={{ color: 'rgb(255 255 255 / 0.86)' }}
            linkStyle={{ color: '#fff' }}
            items={[
              {
                text: pick('《主播开播协议》', 'Anchor Live Start Agreement'),
                // Reading the agreement doesn't accept it. Acceptance goes through button.agree.
                onTap: () => openAnchorLiveStartAgreementPage(screen),
              },
            ]}
          />
        </div>
        <MvButton
          width={Number.POSITIVE_INFINITY}
          size="large"
          label={isObs ? guidance.buttonText : pick('开始视频直播', 'Start video live')}
          loading={isBusy}
          disabled={!canPublish(encoder)}
          onPressed={() => void button.start()}
          backgroundColor={isBanned ? '#b8b8b8' : '#ff0d70'}
          foregroundColor="#fff"
        />
      </div>
    </div>
  );
}

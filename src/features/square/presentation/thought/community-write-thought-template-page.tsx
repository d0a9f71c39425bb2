/*
 * Follows a generation task by its id, lets the user pick a candidate and hands the confirmed
 * pictures to the post composer. It shares its controller with the writing page, so a task started
 * there is normally taken over as it runs; a different id is restored from the service. The
 * controller's view state picks what is drawn: progress, failure or the choice. The page keeps the
 * controller attached while it is open and detaches it at the end, and its closing value tells the
 * caller whether a post was made.
 */
import { useEffect } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { pick } from '@/core/l10n/pick';
import { appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { useHandle, useListen, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import type { ScreenContext } from '@/router/screen-context';
import { useBackGuard, useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import type { CommunityWriteThoughtTemplateArgs } from '@/shared/routes/square-routes';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvProgress } from '@/uikit/common/progress/mv-progress';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { mvAccent, mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';
import { MvScaffold } from '@/uikit/layout/scaffold/mv-scaffold';
import { MvAppBar } from '@/uikit/navigation/app-bar/mv-app-bar';
import type { CommunityTextImageGenerationState } from '../../domain/text-image-generation';
import { CandidateView } from './candidate-view';
import { communityTextImageGenerationControllerProvider } from './community-text-image-generation-controller';
import { CommunityWriteThoughtPage } from './community-write-thought-page';
import styles from './community-write-thought-template-page.module.css';

/** A link brings no task along, and so leads to the text. */
export function CommunityWriteThoughtTemplatePage({
  extra,
}: PageProps<unknown, CommunityWriteThoughtTemplateArgs>) {
  // A missing extra and a blank id both end up falsy: '  ' trims to '' and shows the writing page.
  return extra?.generationId.trim() ? <Template {...extra} /> : <CommunityWriteThoughtPage />;
}

/** A text becomes cards here, and the user chooses a style. Closes with true when a post has come of it. */
function Template({ generationId }: CommunityWriteThoughtTemplateArgs) {
  const screen = useScreen();
  const generation = useHandle(communityTextImageGenerationControllerProvider);
  const state = useWatch(communityTextImageGenerationControllerProvider);
  const { viewState } = state;
  // What is neither busy nor failed shows the cards. That includes 'confirmed', so they are still
  // there when the user comes back from the composer.
  const isBusy = viewState === 'creating' || viewState === 'generatingInitialBatch';
  const hasFailed = viewState === 'failed' || viewState === 'expired' || viewState === 'cancelled';

  useEffect(() => {
    // restore changes the watched state at once; after a frame, that is an update of its own and
    // not part of the first drawing.
    const stop = afterFrame(() => {
      // With the same id the controller already holds this task, and restoring would throw away
      // its progress and candidates.
      if (generation.state.generationId !== generationId) void generation.restore(generationId);
      // restore sets the id before it first waits, so this call finds it and can set the timer:
      // 600_000 ms, a look every ten minutes.
      generation.beginForeground();
    });
    return () => {
      // Without this, a page closed before its first frame would still attach the controller
      // afterwards.
      stop();
      // A page is still there for a moment after it was closed: the user may have begun anew by then.
      if (generation.state.generationId === generationId) generation.detach();
    };
  }, [generation, generationId]);
  useListen(appLifecycleProvider, (lifecycle) => {
    if (lifecycle === 'resumed') {
      // Goes first because it attaches the controller, without which resume returns at once.
      // Resume then fetches what was missed; going to the background ends just the timer, not the
      // attachment.
      generation.beginForeground();
      void generation.resume();
    } else if (lifecycle === 'paused' || lifecycle === 'inactive') generation.endForeground();
  });

  const cancel = async () => {
    if (!(await confirmCancel(screen))) return;
    try {
      // Throws when the service couldn't be told, which skips the closing below. The state is
      // 'cancelled' by then, so the failure view with "Retry" appears.
      await generation.cancel();
      screen.close(false);
    } catch {
      // The task is over here all the same, and the page says so.
    }
  };
  // While busy, going back is refused and asks the same question as the cancel button. Otherwise
  // it is free, and the task is merely detached.
  useBackGuard(() => {
    if (isBusy) void cancel();
    return !isBusy;
  });

  const goOn = async () => {
    // Once confirmed, a further tap gets the stored result back without a new call, so the
    // composer can be opened again with the same pictures.
    const result = await generation.confirm();
    // Null also comes back when another confirmation is still running; isConfirming is true then,
    // and no failure is shown.
    if (!screen.isShown || generation.state.isConfirming) return;
    // Covers a failed call and a result without pictures alike.
    if (!result?.media.length)
      return MvToast.show(screen, pick('选择配图失败，请重试', 'That didn’t go through. Try again'), {
        type: 'error',
      });
    const images = result.media.map(({ url }) => url);
    // Closes with true once the composer reports a post, and the writing page passes that on.
    // Otherwise the cards stay open.
    if (screen.isOnTop && (await AppRouteFacade.pushCommunityPostCompose(screen, images))) screen.close(true);
  };

  return (
    <MvScaffold
      appBar={<MvAppBar title={pick('选择配图', 'Choose a style')} />}
      body={
        isBusy ? (
          <Progress state={state} onCancel={cancel} />
        ) : hasFailed ? (
          <div className={styles.middle}>
            {viewState === 'expired'
              ? pick('本次生成已过期，请重新生成', 'This generation expired. Start again')
              : pick('生成失败，请重试', 'Generation failed. Try again')}
            <MvButton label={pick('重试', 'Retry')} onPressed={() => screen.close(false)} />
          </div>
        ) : (
          <div className={styles.choice}>
            <CandidateView state={state} generation={generation} />
            <div className={styles.foot}>
              <p className={styles.hint}>{pick('选一个喜欢的卡片', 'Pick a card you like')}</p>
              <MvButton
                width={92}
                height={34}
                radius="full"
                gradient={mvAccentGradient}
                label={pick('下一步', 'Next')}
                disabled={state.selectedCandidateId === null}
                loading={state.isConfirming}
                onPressed={goOn}
              />
            </div>
          </div>
        )
      }
    />
  );
}

interface ProgressProps {
  readonly state: CommunityTextImageGenerationState;
  readonly onCancel: () => void;
}

/**
 * The progress goes unscaled into ring and label, so 40 reads as "40%". A lost connection changes
 * just the hint; cancelling stays possible.
 */
function Progress({ state: { progress, isReconnecting }, onCancel }: ProgressProps) {
  return (
    <div className={styles.middle}>
      <div className={styles.ring}>
        <MvProgress percent={progress} strokeColor={mvAccent} />
      </div>
      <strong className={styles.percent}>{`${progress}%`}</strong>
      <p className={styles.hint} role="status">
        {isReconnecting
          ? pick('网络较弱，正在恢复生成进度', 'Weak connection. Restoring progress')
          : pick('正在生成首批配图', 'Creating the first image batch')}
      </p>
      <MvButton
        variant="outline"
        style={{ padding: '10px 40px' }}
        label={pick('取消生成', 'Cancel generation')}
        onPressed={onCancel}
      />
    </div>
  );
}

/**
 * A page that closed while the question was open counts as a no, so its task isn't cancelled.
 */
async function confirmCancel(screen: ScreenContext): Promise<boolean> {
  const message = pick(
    '取消后服务端将停止任务，已有候选也无法继续使用',
    'The server task and available candidates will no longer be usable',
  );
  const isSure = await MvModal.showConfirm(screen, message, {
    preset: 'splitAction',
    title: pick('取消生成?', 'Cancel generation?'),
    confirmText: pick('确认取消', 'Cancel task'),
  });
  return isSure === true && screen.isShown;
}

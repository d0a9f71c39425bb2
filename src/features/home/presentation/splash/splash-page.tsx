/*
 * Draws whatever state the splash controller is in: the brand's mark alone, the consent notice
 * over it, or a picture with a button to skip it. The page keeps no state of its own. Taps go to
 * the controller as accept, refuse or end, and the watched state brings back what to draw next.
 */
import { useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { fetched } from '@/uikit/foundation/fetched';
import mark from '@/uikit/foundation/morvane-mark.svg';
import { splashProvider } from './splash-controller';
import { splashMedia } from './splash-media';
import styles from './splash-page.module.css';

/**
 * A run that finds the consent already stored has no use for this code.
 */
const PrivacyConsentOverlay = fetched(async () => {
  return (await import('./splash-privacy-consent-overlay')).SplashPrivacyConsentOverlay;
});
const AdContent = fetched(async () => (await import('./splash-ad-content')).SplashAdContent);

/** The first page of every run. What it shows beside the brand's picture is fetched when it is needed. */
export function SplashPage() {
  const splash = useHandle(splashProvider);
  const state = useWatch(splashProvider);
  // The controller can outlive a page. If its run is already over, no timer is left to lead home,
  // so each new page has to announce itself.
  useEffect(() => splash.opened(), [splash]);
  const skip = pick('跳过', 'Skip');
  return (
    <div className={styles.page}>
      {/* Where the first picture had it, until something covers it. */}
      <img className={styles.mark} src={mark} alt="" />
      {state.face === 'consent' && (
        <PrivacyConsentOverlay
          isBusy={state.isSaving}
          isUnsaved={state.isUnsaved}
          onAccept={() => splash.accept()}
          onRefuse={() => splash.refuse()}
        />
      )}
      {state.face === 'picture' &&
        (state.advertisement ? (
          <AdContent advertisement={state.advertisement} />
        ) : (
          <img {...splashMedia} src={AppLocalImageEnum.splashBg} alt={pick('墨凡', 'Morvane')} />
        ))}
      {state.face === 'picture' && state.canSkip && (
        <button type="button" className={styles.skip} aria-label={skip} onClick={() => splash.end()}>
          {skip}
          {state.secondsLeft !== null && ` ${state.secondsLeft}s`}
        </button>
      )}
    </div>
  );
}

import { lazy, Suspense } from 'react';
import { fetchSurely } from '@/core/async/fetch-surely';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import mark from '@/uikit/foundation/morvane-mark.svg';
import { splashProvider } from './splash-controller';
import styles from './splash-page.module.css';

const PrivacyConsentOverlay = lazy(async () => ({
  default: (await fetchSurely(() => import('./splash-privacy-consent-overlay'))).SplashPrivacyConsentOverlay,
}));
const AdContent = lazy(async () => ({
  default: (await fetchSurely(() => import('./splash-ad-content'))).SplashAdContent,
}));

/** The first page of every run. What it shows beside the brand's picture is fetched when it is needed. */
export function SplashPage() {
  const splash = useHandle(splashProvider);
  const state = useWatch(splashProvider);
  return (
    <div className={styles.page}>
      {/* Where the first picture had it. */}
      <img className={styles.mark} data-faded={state.face === 'picture'} src={mark} alt="" />
      <Suspense>
        {state.face === 'consent' && (
          <PrivacyConsentOverlay
            isBusy={state.isSaving}
            onAccept={() => splash.accept()}
            onRefuse={() => splash.refuse()}
          />
        )}
        {state.face === 'picture' &&
          (state.advertisement ? (
            <AdContent advertisement={state.advertisement} />
          ) : (
            <img className={styles.brand} src={AppLocalImageEnum.splashBg} alt={pick('墨凡', 'Morvane')} />
          ))}
      </Suspense>
      {state.face === 'picture' && state.canSkip && (
        <button type="button" className={styles.skip} onClick={() => splash.end()}>
          {pick('跳过', 'Skip')}
          {state.secondsLeft !== null && ` ${state.secondsLeft}s`}
        </button>
      )}
    </div>
  );
}

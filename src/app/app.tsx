import { lazy, Suspense, useEffect } from 'react';
import { fetchSurely } from '@/core/async/fetch-surely';
import { ContainerScope, useWatch } from '@/core/state/react-binding';
import type { PageStack } from '@/router/page-stack';
import { Guarded, type StackParts, StackView } from '@/router/stack-view';
import { AppFrame } from '@/uikit/foundation/app-frame';
import { themeModeProvider } from '@/uikit/foundation/theme/theme-mode';
import { BrokenPage } from './broken-page';
import { NotFoundPage } from './not-found-page';
import { PageCover } from './page-cover';

const loadMainPage = () => import('@/features/main/presentation/main-page');
const MainPage = lazy(async () => ({ default: (await fetchSurely(loadMainPage)).MainPage }));
const OverEveryPage = lazy(async () => ({
  default: (await fetchSurely(() => import('./over-every-page'))).OverEveryPage,
}));

const parts: StackParts = { shell: Shell, cover: PageCover, notFound: NotFoundPage, broken: BrokenPage };

/** The root of the app: its frame, the page stack, and what lies over every page. */
export function App({ stack }: { stack: PageStack }) {
  return (
    <ContainerScope container={stack.container}>
      <Screen stack={stack} />
    </ContainerScope>
  );
}

function Shell() {
  return (
    <Suspense fallback={<PageCover />}>
      <MainPage />
    </Suspense>
  );
}

function Screen({ stack }: { stack: PageStack }) {
  // Nothing of the main shell is seen while the app starts, but right after.
  useEffect(() => void fetchSurely(loadMainPage), []);
  return (
    <AppFrame theme={useWatch(themeModeProvider)}>
      <StackView stack={stack} parts={parts} />
      <Guarded broken={Nothing}>
        <Suspense>
          <OverEveryPage />
        </Suspense>
      </Guarded>
    </AppFrame>
  );
}

function Nothing() {
  return null;
}

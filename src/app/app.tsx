/*
 * Draws the app around a page stack: the stack's container is put in scope, the frame takes its
 * theme from there, and the pages lie under the parts that cover them all. The main page, the page
 * for unknown locations, the surfaces and the overlays come with one later fetch.
 */
import { ContainerScope, useWatch } from '@/core/state/react-binding';
import type { PageStack } from '@/router/page-stack';
import { Guarded, type StackParts, StackView } from '@/router/stack-view';
import { AppFrame } from '@/uikit/foundation/app-frame';
import { fetched } from '@/uikit/foundation/fetched';
import { themeModeProvider } from '@/uikit/foundation/theme/theme-mode';
import { BrokenPage } from './over-pages/broken-page';
import { PageCover } from './over-pages/page-cover';
import { fetchRestOfApp } from './start/after-first-page';

const MainPage = fetched(async () => (await fetchRestOfApp()).MainPage);
const NotFoundPage = fetched(async () => (await fetchRestOfApp()).NotFoundPage);
const OverEveryPage = fetched(async () => (await fetchRestOfApp()).OverEveryPage);
const SurfaceLayer = fetched(async () => (await fetchRestOfApp()).SurfaceLayer);

/**
 * The cover and the broken page are imported directly, since they have to be there while other
 * code is on its way or has failed to come.
 */
const parts: StackParts = {
  shell: MainPage,
  cover: PageCover,
  notFound: NotFoundPage,
  broken: BrokenPage,
  surfaces: SurfaceLayer,
};

/** The root of the app: its frame, the page stack, and what lies over every page. */
export function App({ stack }: { stack: PageStack }) {
  return (
    <ContainerScope container={stack.container}>
      <Screen stack={stack} />
    </ContainerScope>
  );
}

/**
 * Apart from `App` because the theme is watched in the container that `App` puts in scope.
 */
function Screen({ stack }: { stack: PageStack }) {
  return (
    <AppFrame theme={useWatch(themeModeProvider)}>
      <StackView stack={stack} parts={parts} />
      <Guarded broken={Nothing}>
        <OverEveryPage />
      </Guarded>
    </AppFrame>
  );
}

/**
 * If the overlays fail, nothing takes their place and the page stack is still drawn.
 */
function Nothing() {
  return null;
}

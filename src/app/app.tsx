import type { Container } from '@/core/state/container';
import { ContainerScope, useWatch } from '@/core/state/react-binding';
import { MainPage } from '@/features/main/presentation/main-page';
import type { PageStack } from '@/router/page-stack';
import { type StackParts, StackView } from '@/router/stack-view';
import { AppFrame } from '@/uikit/foundation/app-frame';
import { themeModeProvider } from '@/uikit/foundation/theme/theme-mode';
import { BrokenPage } from './broken-page';
import { ClosedScreen } from './closed-screen';
import { NotFoundPage } from './not-found-page';
import { PageCover } from './page-cover';

const parts: StackParts = { shell: MainPage, cover: PageCover, notFound: NotFoundPage, broken: BrokenPage };

/** The root of the app: its frame, the page stack, and what lies over every page. */
export function App({ container, stack }: { container: Container; stack: PageStack }) {
  return (
    <ContainerScope container={container}>
      <Screen stack={stack} />
    </ContainerScope>
  );
}

function Screen({ stack }: { stack: PageStack }) {
  return (
    <AppFrame theme={useWatch(themeModeProvider)}>
      <StackView stack={stack} parts={parts} />
      <ClosedScreen />
    </AppFrame>
  );
}

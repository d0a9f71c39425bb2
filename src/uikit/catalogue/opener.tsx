import { useState } from 'react';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';

/** A button for what shows only when it is opened. Afterwards it says what that ended with. */
export function Opener({ open }: { open: (screen: ScreenContext) => unknown }) {
  const screen = useScreen();
  const [end, setEnd] = useState<string | null>(null);
  return (
    <MvButton
      variant="gray"
      size="small"
      label={end ?? 'open'}
      onPressed={async () => setEnd(`ended with ${(await open(screen)) ?? 'nothing'}`)}
    />
  );
}

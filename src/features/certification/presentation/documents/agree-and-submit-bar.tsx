import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import type { AgreementDocument } from '@/shared/agreements/agreement-document';
import { DocumentAgreementRow } from '@/shared/agreements/document-agreement-row';
import { MainActBar } from '@/shared/scaffold/main-act-bar';

export interface AgreeAndSubmitBarProps {
  readonly document: AgreementDocument;
  /** Asks for the agreement where the box isn't ticked. */
  readonly ask: (screen: ScreenContext) => Promise<boolean>;
  readonly label: string;
  /** Something else has to end first. */
  readonly isWaiting?: boolean;
  readonly onSubmit: () => Promise<unknown>;
}

/** The foot of a form that is sent only once its document has been agreed to. */
export function AgreeAndSubmitBar({
  document,
  ask,
  label,
  isWaiting = false,
  onSubmit,
}: AgreeAndSubmitBarProps) {
  const screen = useScreen();
  const [hasAgreed, agree] = useState(false);
  const [isBusy, submit] = useOneAtATime(async () => {
    if (!hasAgreed) {
      if (!(await ask(screen)) || !screen.isShown) return;
      agree(true);
    }
    await onSubmit();
  });
  return (
    <MainActBar label={label} loading={isBusy || isWaiting} onPressed={() => void submit()}>
      <DocumentAgreementRow documents={[document]} value={hasAgreed} onChanged={agree} />
    </MainActBar>
  );
}

/*
 * Gives each agreement dialog, and the check for updates, a row that opens it and then shows its
 * answer as text. A table maps the title of a row to the function behind it, and the same title is
 * the key under which the answer is kept. Below the rows stands a checkbox row for two recharge
 * documents, whose state is separate from the answers. Both live in the component and are gone
 * when it unmounts.
 */
import { useState } from 'react';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import {
  showAnchorEntryAgreementDialog,
  showAnchorLiveStartAgreementDialog,
  showAnchorWithdrawAgreementDialog,
  showPartnerWithdrawAgreementDialog,
  showPersonalRealNameAgreementDialog,
  showRechargeAgreementDialog,
} from '@/shared/agreements/agreement-dialogs';
import { agreementDocuments } from '@/shared/agreements/agreement-document';
import { DocumentAgreementRow } from '@/shared/agreements/document-agreement-row';
import { OutdoorStatementGate } from '@/shared/agreements/outdoor-statement-gate';
import { triggerManualAppUpdateCheckProvider } from '@/shared/ports/app-update';
import { MineActionTile } from '@/shared/scaffold/mine-action-tile';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvTileGroup } from '@/uikit/data-display/tile/mv-tile-group';
import { mvRadius } from '@/uikit/foundation/theme/mv-theme';

/**
 * A new entry is enough to get a new row. Each function receives the screen and may answer with
 * anything, since the answer is only turned into text.
 */
const questions: Readonly<Record<string, (screen: ScreenContext) => Promise<unknown>>> = {
  充值: showRechargeAgreementDialog,
  主播认证: showAnchorEntryAgreementDialog,
  开播: showAnchorLiveStartAgreementDialog,
  主播提现: showAnchorWithdrawAgreementDialog,
  合伙人提现: showPartnerWithdrawAgreementDialog,
  实名认证: showPersonalRealNameAgreementDialog,
  // Wrapped because the gate takes more than the screen. Login is not required here, so a guest
  // can try it too.
  户外板块: (screen) => OutdoorStatementGate.ensureAccepted(screen, 0, { requireLogin: false }),
  // The provider holds a function, not a result: it is read first, then called with the screen.
  检查更新: (screen) => screen.container.read(triggerManualAppUpdateCheckProvider)(screen),
};

/** Every question that asks for an agreement, with the answer that was given last. */
export function AgreementsPage() {
  const screen = useScreen();
  const [answers, setAnswers] = useState<Readonly<Record<string, string>>>({});
  const [isAgreed, setAgreed] = useState(false);
  // The row keeps its former answer until the dialog settles. An answer of false is shown as the
  // word, while null and undefined leave the row blank.
  const ask = async (name: string) => {
    const answer = await questions[name]?.(screen);
    // Builds on the latest answers, not on those of the render in which the tap happened, so two
    // questions that end close together do not erase each other.
    setAnswers((before) => ({ ...before, [name]: String(answer ?? '') }));
  };
  return (
    <MvAppScaffold title="协议与更新" backgroundMode="twoColors">
      <MvTileGroup borderRadius={mvRadius.medium} showDividers>
        {Object.keys(questions).map((name) => (
          <MineActionTile key={name} title={name} value={answers[name]} onTap={() => ask(name)} />
        ))}
      </MvTileGroup>
      <br />
      <DocumentAgreementRow
        documents={[agreementDocuments.recharge, agreementDocuments.rechargeSafety]}
        value={isAgreed}
        onChanged={setAgreed}
      />
    </MvAppScaffold>
  );
}

/*
 * Fits documents of the service's into the general agreement row. Each one becomes an item with
 * its name as a sentence has it and a tap that opens it; ticking stays with the caller, through
 * the value and onChanged that are passed on.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { type AgreementDocument, mentionOf, openAgreementDocument } from './agreement-document';
import { CommonAgreementRow, type CommonAgreementRowProps } from './common-agreement-row';

export interface DocumentAgreementRowProps extends Omit<CommonAgreementRowProps, 'items'> {
  readonly documents: readonly AgreementDocument[];
}

/** A box to tick for who agrees to documents of the service's. */
export function DocumentAgreementRow({
  documents,
  leadingText = pick('我已阅读并同意', 'I have read and agree to'),
  ...row
}: DocumentAgreementRowProps) {
  const screen = useScreen();
  return (
    <CommonAgreementRow
      {...row}
      leadingText={leadingText}
      items={documents.map((document) => ({
        text: mentionOf(document),
        // Opens only the text; reading it does not tick the box.
        onTap: () => openAgreementDocument(screen, document),
      }))}
    />
  );
}

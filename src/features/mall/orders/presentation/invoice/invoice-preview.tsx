import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import { fetched } from '@/uikit/foundation/fetched';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { isPdfUrl } from '../../domain/invoice-draft';
import styles from './invoice.module.css';

/** It brings a whole reader of documents along. */
const PdfPage = fetched(async () => (await import('./pdf-page')).PdfPage);

export interface InvoicePreviewProps {
  readonly path: string;
  /** For a document, which the app itself shows no more of. */
  readonly onOpen: () => void;
}

/** The invoice itself, as a printer brings it out: a picture, or the first page of a document. */
export function InvoicePreview({ path, onOpen }: InvoicePreviewProps) {
  const url = resolveImageUrl(path);
  return (
    <div className={styles.ticket}>
      {isPdfUrl(url) ? (
        <MvTapSurface
          className={styles.sheet}
          role="button"
          aria-label={pick('点击查看完整发票', 'Tap to view the full invoice')}
          onTap={onOpen}
        >
          <Document url={url} />
        </MvTapSurface>
      ) : (
        <div className={styles.sheet}>
          <MvNetImage url={url} width="100%" height="100%" fit="contain" enablePreview />
        </div>
      )}
    </div>
  );
}

function Document({ url }: { url: string }) {
  const [isBroken, setBroken] = useState(false);
  if (isBroken) return <Unseen />;
  return <PdfPage url={url} onError={() => setBroken(true)} />;
}

/** A document that can't be drawn can still be opened. */
function Unseen() {
  return (
    <div className={styles.document}>
      <MvSvg icon={MvSvgIcon.filePdf} size={48} />
      {pick('电子发票 PDF', 'Electronic Invoice PDF')}
      <small>{pick('点击查看完整发票', 'Tap to view the full invoice')}</small>
    </div>
  );
}

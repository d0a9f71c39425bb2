/*
 * Lets the user attach one proof to a withdrawal, look at it and take it away again. The caller
 * holds the invoice: an uploaded file goes out through the change callback, a removal goes out as
 * null, and the next render shows the result. The upload mark is there only while no invoice is,
 * so a replacement starts with a removal. A PDF becomes a card that opens outside the page,
 * everything else a picture with a preview.
 */
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { TextLink } from '@/shared/agreements/text-link';
import { externalUrlLauncherProvider } from '@/shared/device/external-url-launcher';
import { MvFilePicker, type MvUploadedFile } from '@/shared/files/mv-file-picker';
import { RemovePictureMark } from '@/shared/pictures/remove-picture-mark';
import { webConfigInfoProvider } from '@/shared/sys/sys-repository-impl';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvImagePreview } from '@/uikit/common/image-preview/mv-image-preview';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvFileCard } from '@/uikit/form/file-card/mv-file-card';
import { mvUIKitConfig, resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import { sp } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './withdraw-section.module.css';

export interface WithdrawInvoiceSectionProps {
  /**
   * Already uploaded when it gets here; null shows the upload mark instead.
   */
  readonly invoice: MvUploadedFile | null;
  readonly onChanged: (invoice: MvUploadedFile | null) => void;
  readonly fault: string | null;
}

/** The proof that a withdrawal is owed: one photo of an invoice, or one PDF. It is uploaded as soon as it is chosen. */
export function WithdrawInvoiceSection({ invoice, onChanged, fault }: WithdrawInvoiceSectionProps) {
  const screen = useScreen();
  // Until an address is known, or when it is empty, the link to the sample is left out.
  const { data: sample } = useWatch(webConfigInfoProvider('INVOICDE_SAMPLE_ICON_ADDRESS'));
  const heading = pick('上传发票证明', 'Upload invoice proof');
  const add = async () => {
    // Choosing and uploading may outlast the screen, so it is asked again before the caller hears
    // of the file. A cancelled choice gives undefined and leaves everything as it was.
    const uploaded = await chooseInvoice(screen, heading);
    if (uploaded && screen.isShown) onChanged(uploaded);
  };
  return (
    <>
      <div className={styles.header}>
        <h2 className={styles.heading}>{heading}</h2>
        {sample && (
          <TextLink
            style={{ fontSize: sp(13) }}
            onTap={() => void MvImagePreview.show(screen, [{ sourceType: 'network', url: sample }])}
          >
            {pick('发票样例', 'Invoice sample')}
          </TextLink>
        )}
        {!invoice && (
          <MvTapSurface className={styles.upload} aria-label={heading} onTap={() => void add()}>
            <MvSvg icon={AppSvgIcon.mineCertificationFileUpload} size={20} />
          </MvTapSurface>
        )}
      </div>
      {invoice && <Invoice {...invoice} onRemove={() => onChanged(null)} />}
      {fault && <p className={styles.fault}>{fault}</p>}
    </>
  );
}

/**
 * Props of the uploaded file are spread into this, so the name decides the look while the path is
 * what gets opened or displayed.
 */
function Invoice({ filePath, fileName, size, onRemove }: MvUploadedFile & { onRemove: () => void }) {
  const screen = useScreen();
  // Only the ending counts, in either case: "Bill.PDF" becomes a card, "bill.pdf.jpg" a picture.
  if (/\.pdf$/i.test(fileName))
    return (
      <MvFileCard
        fileName={fileName}
        fileSize={size}
        onTap={() => void openPdf(screen, filePath)}
        onRemove={onRemove}
      />
    );
  return (
    <div className={styles.picture}>
      <MvNetImage url={filePath} width="100%" height="100%" fit="cover" enablePreview />
      <RemovePictureMark onRemove={onRemove} />
    </div>
  );
}

/**
 * Asks for the source first and then leaves picking and uploading to the file picker, with a limit
 * of one file. Resolves to undefined when the user cancels, the screen is gone or the picker
 * returns an empty list.
 */
async function chooseInvoice(screen: ScreenContext, title: string): Promise<MvUploadedFile | undefined> {
  const source = await MvModal.showSelection<'album' | 'file' | null>(screen, title, [
    { label: pick('从相册选择', 'Choose from Album'), value: 'album' },
    { label: pick('从文件选择', 'Choose from Files'), value: 'file' },
    { label: pick('取消', 'Cancel'), value: null },
  ]);
  // Cancel carries null as its value, so it ends here together with a choice that comes too late.
  if (!source || !screen.isShown) return undefined;
  // Taking the first of an empty list gives undefined, which the caller reads as no choice.
  if (source === 'file') return (await MvFilePicker.pickMultipleAndUpload(screen, ['pdf'], 1))[0];
  const { status, files } = await MvFilePicker.pickGalleryImagesAndUpload(screen, 1);
  // Only a failure is spoken of; any other status without files ends silently.
  if (status === 'failed' && screen.isShown) {
    const message = pick(
      '图片处理失败，请重试或换一张普通照片',
      "Couldn't process the image. Try again or choose a regular photo.",
    );
    MvToast.show(screen, message, { type: 'error' });
  }
  return files[0];
}

/** Opens it in the tap itself: after a download, a browser would refuse. Nothing else than the storage has invoices. */
async function openPdf(screen: ScreenContext, path: string): Promise<void> {
  try {
    // Resolving against the current page makes relative paths absolute, so that the origins below
    // can be compared. An address that can't be parsed throws and ends in the catch.
    const address = new URL(resolveImageUrl(path), location.href);
    const storage = new URL(mvUIKitConfig().imageBaseUrl, location.href);
    // An origin is scheme, host and port together, so the same host under another port is refused
    // as well. The error is caught below and ends in the same log entry and toast as a failed
    // opening.
    if (address.origin !== storage.origin) throw new Error('Not an address of the storage');
    await screen.container.read(externalUrlLauncherProvider).open(address.href);
  } catch (error) {
    Log.e('打开发票 PDF 失败', error);
    if (screen.isShown)
      MvToast.show(screen, pick('操作失败，请稍后重试', 'Operation failed, please try again later'));
  }
}

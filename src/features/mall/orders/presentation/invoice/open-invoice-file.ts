/*
 * Turns the path of an invoice into a web address, downloads it to a temporary file under the
 * loading display, and hands that file on. A PDF goes to the launcher for local files; anything
 * else is taken for a JPEG and goes to the host's share sheet. Both waits are followed by a look
 * at whether the screen is still shown, and a failure on the way is logged and ends in
 * `nothingYet`.
 */
import { clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { transferManagerProvider } from '@/core/network/transfer-manager';
import { shareSheetChannel } from '@/host/channels/share-sheet';
import { hostBridgeProvider } from '@/host/host-bridge';
import type { ScreenContext } from '@/router/screen-context';
import { externalUrlLauncherProvider } from '@/shared/device/external-url-launcher';
import { whileLoading } from '@/shared/loading/global-loading';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import { isPdfUrl } from '../../domain/invoice-draft';
import { nothingYet } from '../acts/nothing-yet';

/** Brings an invoice to the device and from there to wherever the user wants it. Its address gets no token along. */
export async function openInvoiceFile(screen: ScreenContext, path: string): Promise<void> {
  const url = resolveImageUrl(path);
  if (!/^https?:\/\//i.test(url))
    return MvToast.show(screen, pick('暂无可下载的发票文件', 'No invoice file available'));
  const isPdf = isPdfUrl(url);
  try {
    const filePath = await whileLoading(screen, () => download(screen, url, isPdf ? 'pdf' : 'jpg'));
    if (!screen.isShown) return;
    // The `await` keeps a failing launcher inside this `try`; a bare `return` would let the
    // rejection go past the `catch`.
    if (isPdf) return await screen.container.read(externalUrlLauncherProvider).openLocalFile(filePath);
    const isKept = await screen.container
      .read(hostBridgeProvider)
      .invoke(shareSheetChannel, 'shareFile', { filePath, mimeType: 'image/jpeg' });
    if (isKept && screen.isShown)
      MvToast.show(screen, pick('发票已保存相册', 'Invoice saved to album'), { type: 'success' });
  } catch (error) {
    Log.e('打开发票失败', error);
    if (screen.isShown) nothingYet(screen);
  }
}

/** Whatever shows the file may need it for long; it goes when the user clears the cache. */
async function download({ container }: ScreenContext, url: string, ending: string): Promise<string> {
  // With a clock at 1000 a PDF lands in tmp/mall_invoices/mall_invoice_1000.pdf, so a later
  // download does not overwrite it.
  const filePath = `tmp/mall_invoices/mall_invoice_${clock.now()}.${ending}`;
  const task = container.read(transferManagerProvider).downloadFile(url, filePath);
  // The end of the task does not yet mean success. Any status but 'completed' becomes an error,
  // which `openInvoiceFile` catches.
  await task.ended;
  if (task.status !== 'completed') throw new Error(task.error ?? 'The download was cancelled');
  return filePath;
}

/*
 * Loads a PDF with pdf.js and draws its first page on a canvas. One effect per address does the
 * loading, measuring and rendering, then swaps the spinner for the canvas; its cleanup destroys
 * the loading task.
 */
import { GlobalWorkerOptions, getDocument } from 'pdfjs-dist';
import workerUrl from 'pdfjs-dist/build/pdf.worker.min.mjs?url';
import { useEffect, useRef, useState } from 'react';
import { Log } from '@/core/log/log';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';

GlobalWorkerOptions.workerSrc = workerUrl;

export interface PdfPageProps {
  readonly url: string;
  readonly onError: () => void;
}

/** The first page of a document, as wide as there is room. */
export function PdfPage({ url, onError }: PdfPageProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const [isDrawn, setDrawn] = useState(false);
  const fail = useRef(onError);
  // Kept fresh on each render, so a new `onError` is used without being a dependency that would
  // load the document again.
  fail.current = onError;
  useEffect(() => {
    const loading = getDocument({ url });
    const draw = async () => {
      const page = await (await loading.promise).getPage(1);
      if (!canvas.current) return;
      // The canvas is hidden until it is drawn and has no width of its own, so its parent is
      // measured.
      const width = canvas.current.parentElement?.clientWidth ?? innerWidth;
      // With 360 pixels of room, a device ratio of 2 and a page 600 wide, the scale is 720 / 600 =
      // 1.2.
      const scale = (width * devicePixelRatio) / page.getViewport({ scale: 1 }).width;
      const viewport = page.getViewport({ scale });
      Object.assign(canvas.current, { width: viewport.width, height: viewport.height });
      await page.render({ canvas: canvas.current, viewport }).promise;
      setDrawn(true);
    };
    draw().catch((error) => {
      // Leaving or changing the address destroys the task and makes its promise fail; that is no
      // error to report.
      if (loading.destroyed) return;
      Log.w('发票 PDF 预览失败', error);
      fail.current();
    });
    return () => void loading.destroy();
  }, [url]);
  return (
    <>
      {!isDrawn && <MvSpinner size={24} color="currentColor" />}
      <canvas ref={canvas} hidden={!isDrawn} />
    </>
  );
}

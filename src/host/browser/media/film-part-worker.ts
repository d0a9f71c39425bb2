/** Fetches the parts of films. Each is half a megabyte, which the page's own thread would feel while it draws. */
export type PartOrder =
  | {
      readonly id: number;
      readonly address: string;
      /** The page: whoever answers a worker wouldn't know whose it is. */
      readonly referrer: string;
    }
  | { readonly id: number; readonly isOver: true };

export type PartNews = { readonly id: number } & (
  | { readonly loaded: number; readonly total: number }
  | { readonly part: ArrayBuffer }
  /** The reply's status, or 0 without one. */
  | { readonly refused: number }
);

/** How often it says how much there is. */
const NEWS_MS = 100;
const underWay = new Map<number, AbortController>();

async function load(id: number, address: string, referrer: string): Promise<void> {
  const loading = new AbortController();
  const { signal } = loading;
  underWay.set(id, loading);
  const tell = (news: PartNews, transfer: Transferable[] = []) =>
    signal.aborted || postMessage(news, { transfer });
  let status = 0;
  try {
    const reply = await fetch(address, {
      signal,
      referrer,
      referrerPolicy: 'no-referrer-when-downgrade',
    });
    if (!reply.ok || !reply.body) {
      status = reply.status;
      throw new Error(`The film's host answers ${status}`);
    }
    const total = Number(reply.headers.get('Content-Length'));
    let loaded = 0;
    let toldAt = 0;
    const count = new TransformStream<Uint8Array, Uint8Array>({
      transform(piece, next) {
        next.enqueue(piece);
        loaded += piece.length;
        const now = performance.now();
        if (now - toldAt < NEWS_MS) return;
        toldAt = now;
        tell({ id, loaded, total });
      },
    });
    const part = await new Response(reply.body.pipeThrough(count)).arrayBuffer();
    tell({ id, part }, [part]);
  } catch {
    tell({ id, refused: status });
  } finally {
    underWay.delete(id);
  }
}

addEventListener('message', ({ data: order }: MessageEvent<PartOrder>) => {
  if ('isOver' in order) underWay.get(order.id)?.abort();
  else void load(order.id, order.address, order.referrer);
});

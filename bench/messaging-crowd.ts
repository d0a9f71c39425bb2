/** The people of `messaging.bench.ts`, in a process of their own. */
import { WebSocket } from 'ws';

export interface CrowdOrder {
  readonly address: string;
  readonly groupId: string;
  readonly members: readonly { readonly userId: string; readonly userSig: string }[];
  readonly seconds: number;
}

export interface CrowdReport {
  readonly sent: number;
  readonly heard: number;
  /**
   * Each text is due to everyone but its sender: 3,000 texts among 300 members make 897,000
   * hearings, less those heard.
   */
  readonly missed: number;
  /** In milliseconds, from the sending to the hearing. */
  readonly median: number;
  readonly worst: number;
}

/** Only one in so many reads what it hears, or this process would be the slow one. */
const READS = 30;
const delays: number[] = [];
let sent = 0;
let heard = 0;

process.once('message', async ({ address, groupId, members, seconds }: CrowdOrder) => {
  const lines = await Promise.all(
    members.map(async (login, at) => {
      const line = new WebSocket(address);
      await new Promise((resolve) => line.once('open', resolve));
      const ask = (op: string, args: object) => line.send(JSON.stringify({ id: op, op, args }));
      ask('login', login);
      ask('joinGroup', { groupId });
      // Resolves at the answer to `joinGroup`, known by the id that `ask` sets, but the listener
      // stays and goes on counting. `Promise.all` thus holds back the first text until everybody
      // has joined.
      await new Promise<void>((resolve) =>
        line.on('message', (frame) => {
          const text = String(frame);
          if (text.startsWith('{"id":"joinGroup"')) resolve();
          if (!text.startsWith('[')) return;
          // Counts without parsing: three events split the frame into four parts.
          heard += text.split('"ev":"newMessage"').length - 1;
          // Of 300 members, ten read on. The content is the time of sending, taken in this same
          // process, so both times come from one clock.
          if (at % READS > 0) return;
          for (const { data } of JSON.parse(text))
            delays.push(Date.now() - Number(JSON.parse(data.data).content));
        }),
      );
      return ask;
    }),
  );
  // Tells the parent that all have joined. It measures the processor from here to the report, so
  // the joining isn't included.
  process.send?.({});

  const end = Date.now() + seconds * 1000;
  // Spreads the members over the first second: of 300, number 150 begins after 500 ms.
  for (const [at, ask] of lines.entries())
    setTimeout(
      function say() {
        if (Date.now() >= end) return;
        const data = JSON.stringify({ content: String(Date.now()), type: 1001 });
        ask('sendMessage', { id: `${at} ${sent++}`, receiver: '', groupId, description: 'mv_live', data });
        setTimeout(say, 1000);
      },
      (at * 1000) / lines.length,
    );
  setTimeout(
    () => {
      // Runs a second after the last sending, so that late texts still count.
      const sorted = delays.toSorted((a, b) => a - b);
      process.send?.({
        sent,
        heard,
        missed: sent * (lines.length - 1) - heard,
        median: sorted[sorted.length >> 1] ?? Number.NaN,
        worst: sorted.at(-1) ?? Number.NaN,
      } satisfies CrowdReport);
    },
    seconds * 1000 + 1000,
  );
});

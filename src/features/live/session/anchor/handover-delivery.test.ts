/*
 * Runs `LiveControlHandoverDelivery` on a test clock, with ways that write down the event ids sent
 * and the kinds heard. The first test follows repeats, replacement and cancelling, the second what
 * is let through on arrival.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import type { ImLiveControlHandoverSignal } from '@/shared/im/live-room/im-live-control-handover-signal';
import { LiveControlHandoverDelivery } from './handover-delivery';

const time = testClock();
beforeEach(() => {
  for (const level of ['i', 'w'] as const) vi.spyOn(Log, level).mockImplementation(() => {});
});
afterEach(() => {
  vi.restoreAllMocks();
});

const ready: ImLiveControlHandoverSignal = {
  kind: 'pushReady',
  roomId: '7',
  liveRecordId: 'r1',
  eventId: 'e1',
  sourceControlTokenId: 'new',
  targetControlTokenId: 'old',
};

function deliver(send = async () => {}) {
  const sent: string[] = [];
  const heard: string[] = [];
  const delivery = new LiveControlHandoverDelivery({
    send: (signal) => {
      sent.push(signal.eventId);
      return send();
    },
    canSend: () => true,
    isForMe: ({ targetControlTokenId }) => targetControlTokenId === 'old',
    onReceived: ({ kind }) => heard.push(kind),
  });
  return { delivery, sent, heard };
}

it('says it three times, however often it is asked to and whether anybody answers', async () => {
  // A send that never settles shows that repeats don't wait for an answer.
  const { delivery, sent } = deliver(() => new Promise(() => {}));
  delivery.notify(ready);
  // An equal copy, not the same object: content decides.
  delivery.notify({ ...ready });
  await time.pass(400);
  // One at once and one at 300 ms; the third would be due at 900.
  expect(sent).toEqual(['e1', 'e1']);
  // Replaces e1 before its third attempt, and goes out at 400, 700 and 1300 ms.
  delivery.notify({ ...ready, eventId: 'e2' });
  await time.pass(5000);
  expect(sent).toEqual(['e1', 'e1', 'e2', 'e2', 'e2']);
  // No longer the latest signal, so e1 goes out again at once as the sixth; cancelling drops its
  // two repeats.
  delivery.notify(ready);
  delivery.cancelOutgoing();
  await time.pass(5000);
  expect(sent).toHaveLength(6);
});

it('tells each once, and nothing more to a phone that has lost the broadcast', () => {
  const { delivery, heard } = deliver();
  delivery.receive({ ...ready, targetControlTokenId: 'another' });
  delivery.receive({ ...ready, kind: 'ack' });
  expect(heard).toEqual([]);
  // The second `pushReady` is a repeat, and after `revoked` neither kind passes for this hold.
  for (const kind of ['pushReady', 'pushReady', 'revoked', 'pushReady', 'revoked'] as const)
    delivery.receive({ ...ready, kind });
  expect(heard).toEqual(['pushReady', 'revoked']);
});

import { randomBytes, randomUUID } from 'node:crypto';
import { clock } from '@/core/async/clock';
import type { Broadcast } from './broadcasts';

/** The right of one device to send a broadcast's picture and to command it. At most one is active, at most one waits. */
export interface Control {
  /** Known to the anchor's other devices, too. */
  readonly id: string;
  /** The device's secret. */
  readonly token: string;
  /** Whom it takes over from; null for the first. */
  readonly previousId: string | null;
  /** Where this device sends the picture: viewers change over when it has come. */
  readonly streamId: string;
  /** `WITHDRAWN` has waited in vain, `REVOKED` was active once. */
  status: 'PENDING' | 'ACTIVE' | 'REVOKED' | 'WITHDRAWN';
  /** Since when it is so. */
  since: number;
}

const withStatus = ({ controls }: Broadcast, status: Control['status']) =>
  controls.find((control) => control.status === status) ?? null;

/** Null for a broadcast that nobody's device runs. */
export const activeControl = (broadcast: Broadcast): Control | null => withStatus(broadcast, 'ACTIVE');
export const pendingControl = (broadcast: Broadcast): Control | null => withStatus(broadcast, 'PENDING');

export function controlWith({ controls }: Broadcast, token: string | null): Control | null {
  return controls.find((control) => control.token === token) ?? null;
}

/** Whoever was active goes on until this device's picture comes, unless it may begin at once. */
export function grantControl(broadcast: Broadcast, status: 'PENDING' | 'ACTIVE', streamId?: string): Control {
  const { id, controls } = broadcast;
  const control: Control = {
    id: randomUUID(),
    token: randomBytes(24).toString('base64url'),
    previousId: activeControl(broadcast)?.id ?? null,
    streamId: streamId ?? `${id}-${controls.length + 1}`,
    status: 'PENDING',
    since: clock.now(),
  };
  const waiting = pendingControl(broadcast);
  if (waiting) setStatus(waiting, 'WITHDRAWN');
  controls.push(control);
  if (status === 'ACTIVE') activate(broadcast, control);
  return control;
}

/** Answers who was active before. */
export function activate(broadcast: Broadcast, control: Control): Control | null {
  const before = activeControl(broadcast);
  if (before) setStatus(before, 'REVOKED');
  setStatus(control, 'ACTIVE');
  broadcast.streamId = control.streamId;
  return before;
}

export function setStatus(control: Control, status: Control['status']): void {
  Object.assign(control, { status, since: clock.now() });
}

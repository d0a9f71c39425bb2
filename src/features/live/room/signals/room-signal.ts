/**
 * What one part of a room must tell another that it doesn't know. A signal is a message and no state: whoever acts on it
 * takes it, so that it counts once, and two equal ones in a row are two.
 *
 *     export const focusChatInput = roomSignal<{ readonly mention: string }>('focusChatInput');
 *     container.handle(focusChatInput).post({ mention: 'Anna' });
 *     ref.onDispose(hear(container, focusChatInput, ({ mention }) => …));   // or useSignal(focusChatInput, …)
 */
import { useEffect, useRef } from 'react';
import type { Container } from '@/core/state/container';
import { Controller, type Provider, provideController } from '@/core/state/provider';
import { useContainer } from '@/core/state/react-binding';

export interface Posted<T> {
  /** Counts within the visit. */
  readonly number: number;
  readonly value: T;
}

export class Mailbox<T> extends Controller<readonly Posted<T>[]> {
  private count = 0;

  protected override build(): readonly Posted<T>[] {
    return [];
  }

  /** Waits until somebody hears it, or until the visit is over. */
  post(value: T): void {
    const number = ++this.count;
    this.update((waiting) => [...waiting, { number, value }]);
  }

  /** All that waits, oldest first; from now on it counts as heard. */
  take(): readonly Posted<T>[] {
    const waiting = this.state;
    if (waiting.length > 0) this.state = [];
    return waiting;
  }
}

export type RoomSignal<T> = Provider<readonly Posted<T>[], Mailbox<T>>;

export const roomSignal = <T = void>(name: string): RoomSignal<T> =>
  provideController(name, () => new Mailbox<T>(), { keep: 'visit' });

/** Hears each signal once, also those that were posted before. Answers how to stop. */
export function hear<T>(container: Container, signal: RoomSignal<T>, act: (value: T) => void): () => void {
  const takeAll = () => {
    for (const { value } of container.handle(signal).take()) act(value);
  };
  return container.listen(signal, takeAll, { immediate: true });
}

/** The same for as long as the component is mounted. */
export function useSignal<T>(signal: RoomSignal<T>, act: (value: T) => void): void {
  const container = useContainer();
  const newest = useRef(act);
  newest.current = act;
  useEffect(() => hear(container, signal, (value) => newest.current(value)), [container, signal]);
}

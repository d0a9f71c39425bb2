import { EventStream } from '@/core/async/event-stream';
import { provide } from '@/core/state/provider';

/** Says when a checkout has made new orders, and when it has paid them. Whoever lists orders can't know otherwise. */
export const newOrdersProvider = provide('newOrdersProvider', () => new EventStream<void>(), { keep: 'app' });

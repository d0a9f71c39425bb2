/*
 * Runs a socket line in a worker, with orders coming in and news going out as messages.
 */
import { type SocketOrder, socketLine } from './socket-line';

const obey = socketLine((news) => postMessage(news));

addEventListener('message', ({ data: order }: MessageEvent<SocketOrder>) => obey(order));

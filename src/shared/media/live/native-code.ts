import { TimeOutError } from '@/core/async/time-out';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { HostAnswerError, HostReportedError } from '@/host/host-errors';

/** The live SDK answers with numbers; this one is success. */
export const SUCCESS = 0;

export const codeText = (code: number): string => (code === SUCCESS ? '成功' : `code=${code}`);

/** The SDK's answer, or `none` when it had nothing to say or reported an error. */
export async function codeOf(answer: Promise<number | null>, none = -1): Promise<number> {
  try {
    return (await answer) ?? none;
  } catch (error) {
    if (!(error instanceof HostReportedError || error instanceof HostAnswerError)) throw error;
    Log.w(`[LiveService] invoke result platform error message: ${failureText(error)}`);
    return none;
  }
}

/**
 * What a failure says of itself. Browsers and hosts put whole addresses into their texts, and the address of a stream is
 * the right to use it: its query stays out.
 */
export function failureText(error: unknown): string {
  if (error instanceof TimeOutError)
    return pick('媒体服务响应超时', 'The media service did not answer in time');
  const text = error instanceof Error ? error.message || error.name : String(error);
  return text.replace(/\?[^\s"'）)]*/g, '');
}

export function logFailure(message: string, error: unknown): void {
  Log.e(`${message} ${failureText(error)}`);
}

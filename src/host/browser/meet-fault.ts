import { sleep } from '@/core/async/sleep';
import { HostReportedError } from '../host-errors';

/** How one of the host's calls ends, as a person at the workbench wants it. */
export interface CallFault {
  /** Its channel and its method, with a blank between them. */
  readonly call: string;
  /** `refuses` answers an error code, as SDKs with result codes do. */
  readonly outcome: 'refuses' | 'fails' | 'never answers' | 'answers late';
}

const REFUSAL = -1;
/** Longer than anybody waits for such a call. */
const LATE_MS = 9000;

export const isOf = (channel: string, method: string) => (fault: CallFault) =>
  fault.call === `${channel} ${method}`;

export async function meetFault({ call, outcome }: CallFault, answer: () => unknown): Promise<unknown> {
  switch (outcome) {
    case 'refuses':
      return REFUSAL;
    case 'fails':
      throw new HostReportedError('fault', `${call} failed`);
    case 'never answers':
      return new Promise(() => {});
    case 'answers late':
      await sleep(LATE_MS);
      return answer();
  }
}

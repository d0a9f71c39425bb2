/** Answered by `features/live/room/connections.ts`. */
import { callsPort } from './port';

/** Whether the service knows who an anchor is. */
export interface AnchorAuth {
  /** 1 when it does. */
  readonly authStatus: number | null;
  readonly rejectReason: string | null;
}

/** Pictures and video are paths of uploaded files. */
export interface AnchorAuthApplication {
  readonly realName: string;
  readonly identityCardNumber: string;
  readonly identityCardPicFront: string | null;
  readonly identityCardPicBack: string | null;
  readonly identityCardPicHold: string;
  readonly talentVideo: string;
}

export interface LiveAnchorAuthChecker {
  checkAuthStatus(): Promise<AnchorAuth>;
  submitAnchorAuth(application: AnchorAuthApplication): Promise<void>;
}

/** Until live rooms answer it, nobody is known as an anchor. */
export const liveAnchorAuthCheckerProvider = callsPort<LiveAnchorAuthChecker>(
  'liveAnchorAuthCheckerProvider',
  {
    checkAuthStatus: async () => ({ authStatus: null, rejectReason: null }),
    submitAnchorAuth: () => Promise.reject(new Error('Live rooms aren’t connected')),
  },
);

/** Whether a viewer may watch a room, and what has to be done about it. */
export type LiveEntitlementMode = 'free' | 'authorized' | 'previewRunning' | 'denied';
export type LiveEntitlementEffect =
  'clearPreview' | 'startPreviewCountdown' | 'requestPurchase' | 'requireSignIn';

export interface LiveEntitlement {
  readonly mode: LiveEntitlementMode;
  readonly isAdmitted: boolean;
  readonly effects: readonly LiveEntitlementEffect[];
}

interface Evidence {
  readonly needsTicket: boolean;
  readonly isSignedIn: boolean;
  /** Has a ticket, or is let in without one. */
  readonly isEntitled: boolean;
  /** There are free seconds left. */
  readonly hasPreview: boolean;
}

export const LiveEntitlementRegion = {
  reduce({ needsTicket, isSignedIn, isEntitled, hasPreview }: Evidence): LiveEntitlement {
    if (!needsTicket) return { mode: 'free', isAdmitted: true, effects: ['clearPreview'] };
    if (!isSignedIn) return { mode: 'denied', isAdmitted: false, effects: ['requireSignIn'] };
    if (isEntitled) return { mode: 'authorized', isAdmitted: true, effects: ['clearPreview'] };
    if (hasPreview) return { mode: 'previewRunning', isAdmitted: true, effects: ['startPreviewCountdown'] };
    return { mode: 'denied', isAdmitted: false, effects: ['clearPreview', 'requestPurchase'] };
  },
};

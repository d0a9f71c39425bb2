/**
 * What the client needs of the session. The session's own requests need the client, so neither can be made with the
 * other in hand: this is put in after both exist.
 */
export interface AuthNetworkBindings {
  resolveActiveRefreshToken(): Promise<string | null>;
  /**
   * Ends when others are stored than the token that was refused, whoever got them. Must not go through the shared client,
   * which waits for it.
   */
  refreshCurrentDeviceSession(refused: string | null): Promise<void>;
  /** Ends when the local logout of the session with this token is under way. */
  expireLocalSessionDueToAuthFailure(refused: string | null): Promise<void>;
  isAccountSwitching(): boolean;
  /** The signed-in user, or null while none is known. May change only after that user's tokens are stored. */
  currentUserId(): string | null;
  /** That user's token, or null; undefined when somebody else is signed in. While that changes, the answer waits. */
  tokenOf(userId: string): Promise<string | null | undefined>;
}

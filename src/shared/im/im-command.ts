/** The service tells the app to do something. Nobody else's command is ever heard. */
export interface ImCommand {
  readonly cmd: string;
  /** Whatever the service sent with it; the whole message where it has no "param". */
  readonly param: unknown;
  /** Which of the service's accounts gave it. */
  readonly fromUid: string | null;
}

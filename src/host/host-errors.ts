/**
 * The three ways in which a call of the host comes to nothing. They stay apart, because callers act on them
 * differently: hide the feature, tell the user what happened, or report a fault of the host.
 */

/** Nobody answers: there is no host, or it has no such method. */
export class HostUnsupportedError extends Error {
  override readonly name = 'HostUnsupportedError';
  constructor(channel: string, method: string) {
    super(`No host answers ${channel} ${method}`);
  }
}

/** The host tried and reports an error. The message is the host's own, empty when it gave none. */
export class HostReportedError extends Error {
  override readonly name = 'HostReportedError';
  constructor(
    readonly code: string,
    message = '',
  ) {
    super(message);
  }

  override toString(): string {
    return `${this.name} ${this.code}${this.message && `: ${this.message}`}`;
  }
}

/** The host answered, but not in the agreed shape. */
export class HostAnswerError extends Error {
  override readonly name = 'HostAnswerError';
  constructor(channel: string, method: string, difference: string) {
    super(`${channel} ${method} answered ${difference}`);
  }
}

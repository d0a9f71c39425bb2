/** Why the cloud refuses a call, by the code that its caller is told. */
export class CloudError extends Error {
  constructor(
    message: string,
    readonly code = 1,
  ) {
    super(message);
  }
}

/** The cloud was asked, and doesn't let the user talk there. Another try changes nothing. */
export class ImRefusedError extends Error {
  override readonly name = 'ImRefusedError';
}

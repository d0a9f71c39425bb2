import { worldPart } from '../world';

/** What people have decided about each other: each list holds pairs of the one who decided and the one it is about. */
export class Relations {
  private readonly blocks = new Set<string>();
  private readonly mutes = new Set<string>();
  private readonly remarks = new Map<string, string>();

  hasBlocked(personId: string, otherId: string): boolean {
    return this.blocks.has(`${personId}/${otherId}`);
  }

  setBlocked(personId: string, otherId: string, isBlocked: boolean): void {
    if (isBlocked) this.blocks.add(`${personId}/${otherId}`);
    else this.blocks.delete(`${personId}/${otherId}`);
  }

  /** Whether messages of the other come without a sound. */
  hasMuted(personId: string, otherId: string): boolean {
    return this.mutes.has(`${personId}/${otherId}`);
  }

  setMuted(personId: string, otherId: string, isMuted: boolean): void {
    if (isMuted) this.mutes.add(`${personId}/${otherId}`);
    else this.mutes.delete(`${personId}/${otherId}`);
  }

  /** What the person calls the other; empty when it is the name that everybody knows. */
  remarkOn(personId: string, otherId: string): string {
    return this.remarks.get(`${personId}/${otherId}`) ?? '';
  }

  setRemark(personId: string, otherId: string, remark: string): void {
    if (remark) this.remarks.set(`${personId}/${otherId}`, remark);
    else this.remarks.delete(`${personId}/${otherId}`);
  }
}

export const relations = worldPart('relations', () => new Relations());

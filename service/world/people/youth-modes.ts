import { BusinessError } from '../../business-error';
import { type Limits, limits } from '../limits';
import { worldPart } from '../world';

/** Which accounts a guardian has put into youth mode, and the four digits that lead out of it again. */
export class YouthModes {
  private readonly all = new Map<string, { digits: string; isOn: boolean }>();

  constructor(private readonly limits: Limits) {}

  setPassword(personId: string, digits: string): void {
    this.all.set(personId, { digits, isOn: false });
  }

  /** The same digits turn it on and off. */
  turn(personId: string, digits: string): void {
    const mode = this.all.get(personId);
    if (!mode) throw new BusinessError('409', '请先设置监护密码');
    const wrong = new BusinessError('400', '监护密码不正确');
    this.limits.expectRight(`youth mode/${personId}`, mode.digits === digits, wrong);
    mode.isOn = !mode.isOn;
  }
}

export const youthModes = worldPart('youthModes', ({ world }) => new YouthModes(world.get(limits)));

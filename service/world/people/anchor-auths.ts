import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type Happenings, happenings } from '../happenings';
import { rooms } from '../live/rooms';
import { worldPart } from '../world';
import { type Person, people } from './people';
import { realNames } from './real-names';

export interface AnchorAuth {
  personId: string;
  realName: string;
  cardNumber: string;
  /** 0 somebody still has to look at it, 1 may be live, 2 refused. */
  status: 0 | 1 | 2;
  rejectReason: string;
  at: number;
}

/** What people have handed in to be looked at. */
export class AnchorAuths {
  constructor(
    private readonly all: Map<string, AnchorAuth>,
    private readonly happenings: Happenings,
    private readonly decided: 'identityDecided' | 'anchorDecided',
  ) {}

  of(personId: string): AnchorAuth | null {
    return this.all.get(personId) ?? null;
  }

  /** Whether somebody may be live. */
  admits(personId: string): boolean {
    return this.of(personId)?.status === 1;
  }

  /** For tools: what an operator would have to decide first. */
  admit(person: Person): void {
    this.all.set(person.id, {
      personId: person.id,
      realName: person.nickName,
      cardNumber: '990101200001010020',
      status: 1,
      rejectReason: '',
      at: clock.now(),
    });
  }

  submit(personId: string, realName: string, cardNumber: string): void {
    if (this.of(personId)?.status === 1) throw new BusinessError('409', '你已经通过认证');
    this.all.set(personId, {
      personId,
      realName,
      cardNumber,
      status: 0,
      rejectReason: '',
      at: clock.now(),
    });
  }

  /** Decides about everybody who waits. */
  decide(isGranted: boolean): void {
    const photo = this.decided === 'anchorDecided' ? '手持照片' : '身份证照片';
    for (const auth of this.all.values()) {
      if (auth.status !== 0) continue;
      const decision = isGranted ? { status: 1 } : { status: 2, rejectReason: `${photo}不清晰，请重新拍摄` };
      this.happenings.tell(this.decided, Object.assign(auth, decision));
    }
  }
}

/** Everybody who has a room may be live. */
export const anchorAuths = worldPart('anchorAuths', ({ world, random }) => {
  const all = [...world.get(rooms).values()].map(({ anchorId }): [string, AnchorAuth] => {
    const birthDate = world.get(people).get(anchorId)?.birthDate ?? '';
    return [
      anchorId,
      {
        personId: anchorId,
        realName: world.get(realNames).get(anchorId) ?? '',
        // No region has a number like this one.
        cardNumber: `990101${birthDate.replaceAll('-', '')}0020`,
        status: 1,
        rejectReason: '',
        at: world.birth - random.int(60, 600) * 86_400_000,
      },
    ];
  });
  return new AnchorAuths(new Map(all), world.get(happenings), 'anchorDecided');
});

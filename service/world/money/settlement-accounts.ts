/*
 * Keeps each person's payout accounts and takes them from submission through verification or
 * refusal. Submitting puts an account under review, and the two methods for all decide about
 * whatever waits at that moment. Only a verified account can be made the default by hand, and
 * withdrawals accept no other as their target. At the start each partner gets one bank card, which
 * is submitted and verified like any other.
 */
import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type Happenings, happenings } from '../happenings';
import type { Ids } from '../ids';
import { partners } from '../people/partners';
import { people } from '../people/people';
import { realNames } from '../people/real-names';
import { worldPart } from '../world';

export interface SettlementAccount {
  id: string;
  /** 1 a company's account, 3 a bank card. */
  auditType: number;
  holder: string;
  taxpayerNo: string | null;
  accountNo: string;
  branch: string | null;
  bankCode: string | null;
  licenseFileUrl: string | null;
  accountFileUrl: string | null;
  /** 0 under review, 1 verified, 2 refused. */
  status: 0 | 1 | 2;
  rejectReason: string | null;
  isDefault: boolean;
  submittedAt: number;
}

const MOST_ACCOUNTS = 10;

/** Where people have their income paid out, once somebody has looked at it. */
export class SettlementAccounts {
  private readonly all = new Map<string, SettlementAccount[]>();

  constructor(
    private readonly ids: Ids,
    private readonly happenings: Happenings,
  ) {}

  of(personId: string): readonly SettlementAccount[] {
    return this.all.get(personId) ?? [];
  }

  find(personId: string, id: string): SettlementAccount {
    const account = this.of(personId).find((account) => account.id === id);
    if (!account) throw new BusinessError('404', '收款账户不存在');
    return account;
  }

  submit(
    personId: string,
    account: Omit<SettlementAccount, 'id' | 'status' | 'rejectReason' | 'isDefault' | 'submittedAt'>,
    submittedAt = clock.now(),
  ): SettlementAccount {
    // One that was refused may be handed in again.
    const others = this.of(personId).filter(
      ({ status, accountNo }) => status !== 2 || accountNo !== account.accountNo,
    );
    // Refused accounts with other numbers count too. With ten on file, one of them refused under
    // this number, nine remain and the new one fits; otherwise the eleventh fails here, even if it
    // is a duplicate.
    if (others.length >= MOST_ACCOUNTS) throw new BusinessError('409', `最多添加${MOST_ACCOUNTS}个收款账户`);
    // What is left under this number is under review or verified, so a person never has the same
    // number twice.
    if (others.some(({ accountNo }) => accountNo === account.accountNo))
      throw new BusinessError('409', '该账户已经提交过了');
    const waiting = { status: 0, rejectReason: null, isDefault: false } as const;
    // The waiting state is spread last, so it wins over fields of the same name that the caller's
    // object may carry. A resubmission gets a new id.
    const submitted = { ...account, ...waiting, id: this.ids.next(), submittedAt };
    // This is where the refused predecessor disappears, after both checks have passed.
    this.all.set(personId, [...others, submitted]);
    return submitted;
  }

  makeDefault(personId: string, id: string): void {
    if (this.find(personId, id).status !== 1) throw new BusinessError('409', '认证通过后才能设为默认');
    // Goes through all of the person's accounts, so the former default loses its mark in the same
    // pass.
    for (const account of this.of(personId)) account.isDefault = account.id === id;
  }

  remove(personId: string, id: string): void {
    const unwanted = this.find(personId, id);
    this.all.set(
      personId,
      this.of(personId).filter((account) => account !== unwanted),
    );
  }

  refuseAll(): void {
    for (const accounts of this.all.values())
      for (const account of accounts)
        if (account.status === 0)
          Object.assign(account, { status: 2, rejectReason: '户名与证件不一致，请核对后重新提交' });
  }

  /** The first one that is verified becomes the default. */
  verifyAll(): void {
    for (const [personId, accounts] of this.all) {
      for (const account of accounts) {
        if (account.status !== 0) continue;
        // Set before the telling, since listeners receive this same object.
        account.status = 1;
        this.happenings.tell('accountVerified', { personId, account });
      }
      const [first] = accounts;
      if (first && !accounts.some(({ isDefault }) => isDefault)) first.isDefault = true;
    }
  }
}

/**
 * Codes count from one: the first bank is B001, the eighth B008.
 */
export const banks = [
  '云桥银行',
  '东海银行',
  '梧桐银行',
  '晨曦银行',
  '江南农商银行',
  '北辰银行',
  '南风银行',
  '星河银行',
].map((name, at) => ({ code: `B${String(at + 1).padStart(3, '0')}`, name }));

export const settlementAccounts = worldPart('settlementAccounts', ({ world, random, ids }) => {
  const all = new SettlementAccounts(ids, world.get(happenings));
  for (const personId of world.get(partners).keys()) {
    const person = world.get(people).get(personId);
    const bank = random.pick(banks);
    const card = {
      auditType: 3,
      holder: world.get(realNames).get(personId) ?? '',
      taxpayerNo: null,
      // No bank has numbers like these.
      accountNo: `6200${random.int(1e11, 9e11)}`,
      branch: `${bank.name}${person?.city.replace('市', '')}分行`,
      bankCode: bank.code,
      licenseFileUrl: null,
      accountFileUrl: null,
    };
    // The time is given here so that the cards date from days before the world's birth, not from
    // now.
    all.submit(personId, card, world.birth - random.int(5, 200) * 86_400_000);
  }
  // Without this the cards would stay under review and no partner could withdraw to them.
  all.verifyAll();
  return all;
});

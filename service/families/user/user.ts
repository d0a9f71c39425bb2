/*
 * Serves people's own records and home pages, and lets them edit their profile, change their name,
 * bind WeChat and delete their account. What is shown is put together at each call from several
 * parts of the world, with profileOf as the common core. Edits change the caller's live record in
 * place and then tell profileChanged. Changing a name also takes a payment, worked out by the same
 * function as the preview. Deleting takes two calls: one sends a code by SMS, the other spends it
 * and closes down what the person has open.
 */
import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type Call, del, type Family, get, post, put } from '../../endpoint';
import { askWhoIsThere } from '../../messaging/cloud-session';
import { picturePath } from '../../picture-path';
import { follows } from '../../world/community/follows';
import { happenings } from '../../world/happenings';
import { broadcasts } from '../../world/live/broadcasts';
import { ledger } from '../../world/money/ledger';
import { accounts } from '../../world/people/accounts';
import { anchorAuths } from '../../world/people/anchor-auths';
import { captchas } from '../../world/people/captchas';
import { clans } from '../../world/people/clans';
import { anchorLevelOf, growth } from '../../world/people/levels';
import { partners } from '../../world/people/partners';
import { type Person, people } from '../../world/people/people';
import { prettyNumbers } from '../../world/people/pretty-numbers';
import { sessions } from '../../world/people/sessions';
import { smsCodes } from '../../world/people/sms-codes';
import { wechat } from '../../world/people/wechat';
import type { World } from '../../world/world';
import { bindWechat, sendCode } from '../auth/auth';
import { endBroadcast } from '../live/live-broadcasting';
import { rankTopsOf } from './rank-tops';

/** What a new name costs in diamonds when there is neither a free change left nor a card. */
const RENAME_PRICE = 500;
/**
 * Compared with the string's length, which counts UTF-16 units, so many emoji take up two or more
 * of the fifteen.
 */
const LONGEST_NAME = 15;
/** An emoji has up to a dozen letters. */
const LONGEST_SIGNATURE = 600;

/** What a person's own record and their home page have in common. */
function profileOf(world: World, person: Person) {
  // When province and city are the same, region names the place once instead of twice.
  const { id, sex, province, city } = person;
  // Without an anchor level, anchorType is 0 and anchorLevel is null, while the fields of
  // rankTopsOf are missing altogether, because spreading an empty value adds nothing.
  const anchorLevel = anchorLevelOf(world, id);
  return {
    userId: id,
    userNo: person.userNo,
    nickName: person.nickName,
    pic: person.avatar,
    backgroundPic: person.background || null,
    sex: sex && { woman: 'F', man: 'M' }[sex],
    birthDate: person.birthDate || null,
    region: province === city ? city : province + city,
    signature: person.signature,
    level: person.level,
    prettyNo: world.get(prettyNumbers).wornBy(id),
    anchorType: anchorLevel ? 1 : 0,
    anchorLevel: anchorLevel?.level ?? null,
    ...(anchorLevel && rankTopsOf(world, id)),
    followCount: world.get(follows).followedBy(id).length,
    fansCount: world.get(follows).followersOf(id).length,
  };
}

/**
 * Used by the preview endpoint and by the change itself, so both follow the same order: free
 * changes first, then cards, then diamonds. With no free change and two cards the next type is
 * CARD and the fee 0; with neither it is DIAMOND and 500.
 */
function renamePreview({ world, user }: Call<Person>) {
  const { freeRenames, renameCards } = world.get(accounts).of(user.id);
  const nextPayType = freeRenames > 0 ? 'FREE' : renameCards > 0 ? 'CARD' : 'DIAMOND';
  return {
    remainingFreeCount: freeRenames,
    cardCount: renameCards,
    nextPayType,
    nextChangeFee: nextPayType === 'DIAMOND' ? RENAME_PRICE : 0,
    feeAssetCode: 'DIAMOND',
  };
}

/** People and their accounts, as they see and change them themselves. */
export const user: Family = {
  endpoints: [
    get('/p/user/userInfo', 'user', ({ world, user }) => {
      const { mobile, mutedUntil } = world.get(accounts).of(user.id);
      // This decides whether a mute is reported at all; mutedUntil only supplies its end.
      const isMuted = world.get(accounts).isMuted(user.id);
      const wallet = { personId: user.id, type: 'WALLET', asset: 'DIAMOND' } as const;
      return {
        ...profileOf(world, user),
        username: mobile,
        mobile,
        userMobile: mobile,
        status: 1,
        growth: world.get(growth).users.get(user.id) ?? 0,
        balance: world.get(ledger).balanceOf(wallet),
        isVip: 0,
        muted: isMuted,
        muteScopes: isMuted ? ['CHAT'] : [],
        muteDetails: isMuted
          ? [{ muteScope: 'CHAT', endAt: mutedUntil, permanent: false, reason: '发布违规内容' }]
          : [],
      };
    }),
    /** Somebody's page as others see it; without an id the caller's own. */
    get('/p/user/homePage', 'anybody', ({ world, user, query }) => {
      // Anybody may call this, so user can be missing. Without a userId there is then no id at
      // all, and the answer is 404.
      const id = query.string('userId') || user?.id;
      const person = id ? world.get(people).get(id) : null;
      if (!person) throw new BusinessError('404', '用户不存在');
      return {
        ...profileOf(world, person),
        self: person === user,
        status: world.get(accounts).statusOf(person.id),
      };
    }),
    put('/p/user/setUserInfo', 'user', ({ world, user, body }) => {
      // Changes are gathered here and applied together at the end. A bad birth date or a signature
      // that is too long throws before that and leaves the person as they were.
      const changed: Partial<Person> = {};
      const change = (key: string, read: (value: string) => Partial<Person>) => {
        // Null means that the field wasn't sent and stays as it is. A blank string is a value of
        // its own: it clears the background picture or the signature.
        const value = body.stringOrNull(key);
        if (value !== null) Object.assign(changed, read(value.trim()));
      };
      change('avatarUrl', (value) => ({ avatar: picturePath(value) }));
      change('backgroundPic', (value) => ({ background: value && picturePath(value) }));
      // A blank date doesn't fit the pattern, so a birth date can be replaced here but not
      // cleared.
      change('birthDate', (birthDate) => {
        if (!/^\d{4}-\d{2}-\d{2}$/.test(birthDate)) throw new BusinessError('400', '请选择生日');
        return { birthDate };
      });
      change('signature', (signature) => {
        if (signature.length > LONGEST_SIGNATURE) throw new BusinessError('400', '签名太长了');
        return { signature };
      });
      // Anything but 1 and 0, a blank value included, sets the sex to null.
      change('sex', (value) => ({ sex: value === '1' ? 'man' : value === '0' ? 'woman' : null }));
      // The record is changed in place because other code compares people by identity, as the home
      // page does for self. A copy would no longer be the same person.
      Object.assign(user, changed);
      world.get(happenings).tell('profileChanged', user.id);
    }),
    get('/p/user/getUserRight', 'user', ({ world, user }) => ({
      isVip: false,
      isAuthor: world.get(anchorAuths).admits(user.id),
      isPartner: world.get(partners).has(user.id),
      isFamilyLeader: world.get(clans).has(user.id),
    })),

    get('/p/user/nickName/change/preview', 'user', renamePreview),
    post('/p/user/nickName/change', 'user', (call) => {
      const { world, user, body } = call;
      // Trimmed before the checks, so a name of nothing but spaces is refused, and spaces at the
      // ends don't make a taken name look new.
      const nickName = body.string('nickName').trim();
      if (!nickName || nickName.length > LONGEST_NAME)
        throw new BusinessError('400', `昵称为1到${LONGEST_NAME}个字`);
      // The caller is skipped, so their own present name doesn't count as taken.
      if ([...world.get(people).values()].some((person) => person !== user && person.nickName === nickName))
        throw new BusinessError('409', '昵称已被使用');
      const account = world.get(accounts).of(user.id);
      // Worked out before anything is deducted, as it reads the same counters that are lowered
      // below.
      const { nextPayType } = renamePreview(call);
      // A card is used only when the caller asks for it. With no free change, one card and useCard
      // false, the change costs 500 diamonds and the card is kept. A free change goes first
      // whatever useCard says.
      const payType = nextPayType === 'CARD' && !body.boolValue('useCard') ? 'DIAMOND' : nextPayType;
      if (payType === 'FREE') account.freeRenames--;
      else if (payType === 'CARD') account.renameCards--;
      else
        world.get(ledger).book({
          bizType: 'nickname_change',
          bizNo: '',
          remark: '修改昵称',
          moves: [
            {
              from: { personId: user.id, type: 'WALLET', asset: 'DIAMOND' },
              to: null,
              amount: RENAME_PRICE,
            },
          ],
        });
      // Set after the payment, so the old name stays if booking throws.
      user.nickName = nickName;
      world.get(happenings).tell('profileChanged', user.id);
      return { nickName, payType, cost: payType === 'DIAMOND' ? RENAME_PRICE : 0 };
    }),

    get('/p/social/account-bindings', 'user', ({ world, user }) => {
      // With no WeChat bound, wechatId is null, and so is the nickname in the answer.
      const { wechatId } = world.get(accounts).of(user.id);
      return {
        wechatApp: { bound: wechatId !== null, nickName: wechatId && world.get(wechat).nickNameOf(wechatId) },
        appleApp: { bound: false },
      };
    }),
    post('/p/social/app/bind', 'user', ({ world, user, body }) => {
      // The code from the app is exchanged for an identity first; without one nothing is bound.
      const identity = world.get(wechat).identityOf(body.string('code'));
      if (!identity) throw new BusinessError('A00011', '微信授权无效');
      bindWechat({ world }, world.get(accounts).of(user.id), identity);
    }),
    del('/p/social/app/bind', 'user', ({ world, user }) => {
      // Clearing it twice does no harm, so there is no check for whether one was bound.
      world.get(accounts).of(user.id).wechatId = null;
    }),
    /** Nobody can bind one, so there is never anything to undo. */
    del('/p/social/apple/app/bind', 'user', () => {}),

    post('/p/user/destroy/sendCode', 'user', (call) => {
      const { world, user, body } = call;
      const proof = body.string('captchaVerification');
      if (proof) world.get(captchas).spendProof(proof);
      // The code goes to the number on the account, not to one from the request. The purpose has
      // to be the same as the one spent in the deletion below.
      return sendCode(call, world.get(accounts).of(user.id).mobile, 'deleteAccount');
    }),
    post('/p/user/destroy', 'user', (call) => {
      const { world, hub, user, body } = call;
      const account = world.get(accounts).of(user.id);
      // Comes before any change, so the account stays untouched if spending the code throws.
      world.get(smsCodes).spend(account.mobile, 'deleteAccount', body.string('verificationCode'));
      // The account is marked with the time and not removed, so its record can still be looked up.
      account.deletedAt = clock.now();
      account.wechatId = null;
      // An encoder goes on without a phone. A room has its anchor's id.
      const broadcast = world.get(broadcasts).of(user.id);
      if (broadcast) endBroadcast(call, broadcast, 'ACCOUNT_DELETED');
      world.get(sessions).closeAllOf(user.id);
      // Asked last, when the account is marked and its sessions are closed.
      askWhoIsThere(hub, user.id);
    }),
  ],
};

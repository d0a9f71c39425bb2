/** Two people want one number in the same second. Who gets it pays once, and wears it on their other phone too. */
import { expect, type Page } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

const [FIRST, SECOND] = ['13800138023', '13800138025'];
const SOLD = /来晚了/;
const BOUGHT = '购买成功';

/**
 * Stops where the duration is chosen and buys nothing, so both phones can be brought this far
 * before either pays.
 */
async function choose(page: Page, number: string): Promise<void> {
  await page.getByText(number, { exact: true }).tap();
  await page.getByRole('button', { name: '立即购买' }).tap();
  await page.getByText('选择开通时长').waitFor();
}

test('a premium number has one owner, who is called by it everywhere', async ({
  page,
  anotherPhone,
  request,
  service,
}) => {
  const store = await request.get(`${service}/p/user/pretty-no/mall/page?current=1&size=20&digits=8`);
  const numbers: { prettyNo: string; bizStatus: number }[] = (await store.json()).data.records;
  // Takes the first number listed with bizStatus 0 instead of a fixed one, which an earlier run
  // might have sold.
  const number = numbers.find(({ bizStatus }) => bizStatus === 0)?.prettyNo ?? '';
  const other = await anotherPhone();
  const phones = [
    { phone: page, mobile: FIRST, device: ownDevice('number') },
    { phone: other, mobile: SECOND, device: ownDevice('number-other') },
  ];
  for (const { phone, mobile, device } of phones) {
    await signIn(phone, device, mobile, '/mine/pretty-number-store');
    await phone.getByRole('tab', { name: '8位' }).tap();
    await choose(phone, number);
  }
  // Both taps go out together. Each phone then waits for whichever of the two messages it gets, as
  // either may win.
  const outcomes = await Promise.all(
    phones.map(async ({ phone, mobile }) => {
      // The button that opened the sheet has the same name, hence the last one.
      await phone.getByRole('button', { name: '立即购买' }).last().tap();
      const outcome = phone.getByText(BOUGHT).or(phone.getByText(SOLD)).first();
      return { phone, mobile, said: await outcome.textContent() };
    }),
  );
  const owners = outcomes.filter(({ said }) => said === BOUGHT);
  expect(owners).toHaveLength(1);
  const [owner] = owners;
  // The length is already checked; this only tells the type checker that there is an owner.
  if (!owner) return;

  // The winner's other phone is signed in before the number is put on, and isn't loaded again, so
  // the number has to reach it while it is open.
  const home = await anotherPhone();
  await signIn(home, ownDevice('number-home'), owner.mobile, '/mine');
  await owner.phone.getByRole('tab', { name: '我的靓号' }).tap();
  const card = owner.phone.getByRole('button', { name: number }).filter({ hasText: '到期' });
  await card.getByRole('button', { name: '佩戴靓号' }).tap();
  await expect(card.getByText('佩戴中')).toBeVisible();
  await expect(home.getByText(number).first()).toBeVisible();
});

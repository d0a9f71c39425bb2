/** The wallet: diamonds are bought, and every one of them can be accounted for. */
import { expect } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

test('diamonds that were bought stand in the wallet and among the bills', async ({ page }) => {
  await signIn(page, ownDevice('wallet'), '13800138012', '/mine/wallet');
  const button = (name: string | RegExp) => page.getByRole('button', { name });
  const balance = page.getByText('当前钻石余额').locator('xpath=following-sibling::*');
  await expect(balance).toHaveText(/\d/);
  // A balance of 1,250 becomes the number 1250, and the purchase makes it 1,560, written with its
  // comma again below. The wait for a digit comes first, because an empty text would count as 0.
  const before = Number((await balance.textContent())?.replaceAll(',', ''));

  await page.getByRole('radio', { name: /^310/ }).tap();
  await button('支付30元').tap();
  await button('同意并充值').tap();
  await button('支付 ¥30.00').tap();
  await expect(page.getByText('充值成功')).toBeVisible();
  await expect(balance).toHaveText((before + 310).toLocaleString('en-US'));

  await button('明细').tap();
  await expect(page.getByText('+310')).toBeVisible();
  await button('全部交易类型').tap();
  await page.getByRole('radio', { name: '礼物' }).tap();
  // The button's new name shows that the filter has been chosen before the purchase is expected to
  // be gone from the list.
  await expect(button('礼物')).toBeVisible();
  await expect(page.getByText('+310')).toHaveCount(0);

  // A month without bills still has its header, which leads on to the others.
  await button('礼物').tap();
  await page.getByRole('radio', { name: '修改昵称' }).tap();
  await expect(page.getByText('暂无钻石明细可以查看')).toBeVisible();
  await button('修改昵称').tap();
  await page.getByRole('radio', { name: '全部' }).tap();
  await expect(page.getByText('+310')).toBeVisible();
  await button(/\d年\d\d月/)
    .first()
    .tap();
  const wheel = (name: string) => page.getByRole('spinbutton', { name });
  await wheel('年').press('ArrowUp');
  await expect(wheel('年')).toHaveAttribute('aria-valuetext', '2026年');
  // Eleven presses, counting 12 down to 2, reach January even from December. From an earlier month
  // some are left over, so the wheel has to stop at 1 and not turn round.
  for (let month = 12; month > 1; month--) await wheel('月').press('ArrowUp');
  await expect(wheel('月')).toHaveAttribute('aria-valuetext', '1月');
  await button('确认').tap();
  await expect(page.getByText('2026年01月无钻石明细')).toBeVisible();
  await expect(button('2026年01月')).toBeVisible();
});

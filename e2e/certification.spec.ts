/** The road of somebody who wants to earn money here: papers, a talent, and a card to be paid to. */
import { expect } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

// One account goes through three steps that build on each other: a refusal, an approval, then a
// card. Photos 0 to 5 of the album are each used once.
test('a user shows their papers, becomes an anchor and names a card to be paid to', async ({
  page,
  request,
  service,
}) => {
  await signIn(page, ownDevice('certification'), '13800138051', '/mine/certification-center');
  // Plays the office that decides, through the service's own `/dev/` address. It insists on a good
  // answer, so a decision that failed is noticed here and not as a puzzling screen later.
  const decide = async (path: string, data: object = {}) =>
    expect((await request.post(`${service}/dev/${path}`, { data })).ok()).toBe(true);
  const button = (name: string | RegExp) => page.getByRole('button', { name });
  const tile = (title: string) =>
    page
      .getByRole('button')
      .filter({ has: page.getByText(title) })
      .first();
  // Picks the photo at this place in the album, counted from 0. The confirming button is matched
  // by its beginning only, so further text after the word does no harm.
  const photo = async (at: number) => {
    await button('从相册选择').tap();
    await page.getByRole('checkbox', { name: '选择' }).nth(at).tap();
    await button(/^确认/).tap();
  };

  await test.step('whose papers are refused, and handed in again', async () => {
    await tile('个人实名认证').getByText('去认证').tap();
    await button(/点击上传人像面/).tap();
    await photo(0);
    // The photo has said who it is.
    await expect(page.getByRole('textbox', { name: '姓名' })).toHaveValue('林小满');
    await button(/点击上传国徽面/).tap();
    await photo(1);
    await button('提交认证').tap();
    await button('同意并提交').tap();
    await expect(page.getByText('审核已提交')).toBeVisible();
    // The refusal arrives while the notice of submission is still open; only then is the notice
    // confirmed.
    await decide('personal-auths/decide', { granted: false });
    await button('确认').tap();
    // The tile may still show its first label or already the one for trying again; either leads to
    // the form.
    await tile('个人实名认证').getByText('去认证').or(tile('个人实名认证').getByText('重新认证')).tap();
    // After a refusal the form starts empty, without the number from the first attempt.
    await expect(page.getByRole('textbox', { name: '身份证号' })).toHaveValue('');
    await page.goBack();
  });

  await test.step('who applies as an anchor, although the line breaks while the film is sent', async () => {
    await tile('主播资质认证').getByText('去认证').tap();
    await button(/点击上传人像面/).tap();
    await photo(2);
    await expect(page.getByRole('textbox', { name: '姓名' })).toHaveValue('林小满');
    await button(/点击上传国徽面/).tap();
    await photo(3);
    await button('点击上传手持身份证(人像面)').tap();
    await photo(4);
    const send = async (name: string) => {
      // The wait begins before the tap, since a chooser that opened at once would otherwise be
      // missed. It is awaited only after the tap.
      const chooser = page.waitForEvent('filechooser');
      // Matches the empty field as well as one that already shows a film's name, so the same
      // helper also replaces a film.
      await button(/点击上传才艺视频|\.mp4/).tap();
      const film = { name, mimeType: 'video/mp4', buffer: Buffer.alloc(1_100_000, 'la') };
      await (await chooser).setFiles(film);
    };
    await send('song.mp4');
    await expect(button('song.mp4')).toBeVisible();
    // Only PUT requests are cut off, so the upload fails while the rest of the page keeps talking
    // to the service.
    await page.route(`${service}/**`, (route) =>
      route.request().method() === 'PUT' ? route.abort() : route.continue(),
    );
    await send('dance.mp4');
    await expect(page.getByText('视频上传失败，请重试')).toBeVisible();
    // A failed replacement must leave the earlier film in place; that one is handed in below, once
    // the line is restored.
    await expect(button('song.mp4')).toBeVisible();
    await page.unroute(`${service}/**`);
    await button('提交审核').tap();
    await button('同意并提交').tap();
    await expect(page.getByText('申请主播认证成功')).toBeVisible();
    await decide('anchor-auths/decide', { granted: true });
    await button('确认').tap();
    await expect(tile('主播资质认证')).toContainText('已认证');
    // Approval as an anchor also certifies the person, although their own papers were refused in
    // the first step.
    await expect(tile('个人实名认证')).toContainText('已认证');
  });

  await test.step('whose card is verified and becomes the default', async () => {
    await page.reload();
    await tile('收款认证').tap();
    await button('去添加').tap();
    await button('拍摄或上传银行卡').tap();
    await photo(5);
    // The number comes from the photo, while the holder's name is typed in the next line.
    await expect(page.getByRole('textbox', { name: '银行卡号' })).toHaveValue('6200998877665544339');
    await page.getByRole('textbox', { name: '开户姓名' }).fill('林小满');
    await button('提交认证').tap();
    await expect(page.getByText('待审核')).toBeVisible();
    await decide('settlement-accounts/verify');
    // The verification happened at the service, so the page is loaded anew to show it.
    await page.reload();
    await expect(page.getByRole('switch', { name: '默认提现账户' })).toBeChecked();
    // Only the first three and last four digits of the number above may be seen.
    await expect(page.getByText('620****4339')).toBeVisible();
  });
});

import { type Family, get } from '../../endpoint';

const agreement = `<!doctype html>
<html lang="zh">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>中国移动认证服务条款</title>
<body style="max-width: 640px; margin: 0 auto; padding: 24px; font: 15px/1.7 system-ui, sans-serif">
<h1 style="font-size: 22px">中国移动认证服务条款</h1>
<p>使用本机号码登录时，运营商会向应用确认你的手机号码。号码只用于本次登录。</p>
<p>你可以随时改用短信验证码登录。</p>`;

/** What the carrier has its users agree to when they sign in by their number; on the web, as the SDK gives its address. */
export const carrierAgreement: Family = {
  endpoints: [
    get(
      '/web/carrier-agreement',
      'anybody',
      () => new Response(agreement, { headers: { 'Content-Type': 'text/html; charset=utf-8' } }),
    ),
  ],
};

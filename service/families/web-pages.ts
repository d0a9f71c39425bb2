import { type Family, get, post } from '../endpoint';
import { productPicture } from '../pictures/product-picture';
import { webPage } from '../web-page';

/**
 * Pages for the web view, as the service's other teams would have them on the web: two to walk about in, and the
 * documents that the app is given as texts.
 */
export const webPages: Family = {
  endpoints: [
    get('/web/spring', 'anybody', ({ addresses }) => page('春日好物节', spring(addresses.files))),
    get('/web/spring/rules', 'anybody', () => page('活动规则', rules)),
    /** A frame has no other way to show a document that runs scripts, and styles, of its own. */
    post('/web/document', 'anybody', ({ wholeBody }) =>
      reply(withManners(new URLSearchParams(String(wholeBody)).get('html') ?? '')),
    ),
  ],
};

/** A browser doesn't let a page see where its frame has gone, so the pages tell. Back leads out of the frame at once. */
const manners = `<script>
  parent.postMessage(location.href, '*');
  addEventListener('click', (event) => {
    const link = event.target.closest('a[href]');
    if (!link || link.target) return;
    event.preventDefault();
    location.replace(link.href);
  });
</script>`;

const withManners = (html: string) => html + manners;

/** Opened by itself, a page is still nobody's neighbour. */
function reply(html: string): Response {
  return new Response(html, {
    headers: {
      'Content-Type': 'text/html; charset=utf-8',
      'Content-Security-Policy': 'sandbox allow-scripts allow-forms allow-popups',
    },
  });
}

const page = (title: string, body: string): Response =>
  reply(withManners(webPage(title, `<h1>${title}</h1>${body}`)));

const goods = [
  ['mug', 'flask', '随行保温杯'],
  ['lamp', 'moonLamp', '月亮小夜灯'],
  ['plush', 'lamb', '午睡小羊'],
  ['bag', 'backpack', '轻便双肩包'],
] as const;

function spring(files: string): string {
  const items = goods.map(
    ([theme, look, name]) =>
      `<li><img src="${files}${productPicture.path(theme, `1.${look}`)}" alt="">${name}</li>`,
  );
  return `<p>天气转暖，给房间添一点新意。活动期间满 199 元减 30 元。</p>
<ul>${items.join('')}</ul>
<p><a href="/web/spring/rules">查看活动规则</a></p>`;
}

const rules = `<p>满减在结算时自动生效，每个账号可用三次。</p>
<p>与优惠券可以同时使用，退款时按实付金额退回。</p>
<p><a href="/web/spring">返回活动</a></p>`;

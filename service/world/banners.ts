/*
 * Makes the world's banners, four for the home page and one for the splash. Two take their links
 * from the world's products and dramas, one brings its own web page in `extra`, and two lead
 * nowhere.
 */
import { momo } from '../../drawings/mascot';
import { placed, svg } from '../../drawings/svg';
import { banner } from '../pictures/banner';
import { seedOfText } from '../pictures/written';
import { webPage } from '../web-page';
import { dramas } from './films/dramas';
import { products } from './mall/products';
import { worldPart } from './world';

/** A picture that leads somewhere, as the operators have set it up. */
export interface Banner {
  readonly place: 'home' | 'splash';
  readonly picture: string;
  readonly title: string;
  /** By the name that the app knows it by, and where; null for a picture that leads nowhere. */
  readonly leadsTo: string | null;
  /**
   * Null alone doesn't mean that the banner leads nowhere: the one for newcomers has no link but
   * leads to 'H5_PAGE', with its page in `extra`.
   */
  readonly link: string | null;
  /** Further settings of the link. */
  readonly extra?: Readonly<Record<string, unknown>>;
}

/**
 * The words themselves, joined line by line, give the seed that the picture's address is made
 * from, so no picture has to be stored under a name.
 */
const wide = (title: string, line: string, call = '') =>
  banner.path('wide', seedOfText([title, line, call].join('\n')));

/**
 * Becomes the body of a whole page in `webPage` below.
 */
const newcomers = `${svg(200, 160, placed(100, 82, 0.72, momo({ eyes: 'happy', mouth: 'laugh', arms: [150, 110] })))}
<h1>零门槛开播，扶持 30 天</h1>
<p>完成主播认证后的 30 天内，做到下面两点，即可获得首页推荐位。</p>
<ol><li>每周开播满 3 次</li><li>每次满 1 小时</li></ol>`;

export const banners = worldPart('banners', ({ world }): readonly Banner[] => {
  // The first in the map's order that is on sale and has 保温杯 in its name, to suit the banner's
  // words about a hot drink.
  const product = [...world.get(products).values()].find(
    ({ name, onSale }) => onSale && name.includes('保温杯'),
  );
  // The first drama in the map; its name goes into the picture and its id into the link.
  const [drama] = world.get(dramas).values();
  return [
    {
      place: 'home',
      picture: wide('冬日暖心好物', '一杯热饮，出门也暖', '去逛逛'),
      title: '冬日暖心好物',
      leadsTo: 'PRODUCT',
      link: `mv://product/${product?.id}`,
    },
    {
      place: 'home',
      picture: wide('新剧上线', `《${drama?.name}》前三集免费看`, '马上看'),
      title: '新剧上线',
      leadsTo: 'DRAMA',
      link: `mv://drama/${drama?.id}`,
    },
    {
      place: 'home',
      picture: wide('新人主播计划', '零门槛开播，扶持 30 天', '了解一下'),
      title: '新人主播计划',
      leadsTo: 'H5_PAGE',
      link: null,
      extra: { html: webPage('新人主播计划', newcomers) },
    },
    {
      place: 'home',
      picture: wide('文明直播公约', '做温暖的观众'),
      title: '文明直播公约',
      leadsTo: null,
      link: null,
    },
    {
      place: 'splash',
      picture: banner.path('tall', seedOfText('今晚八点\n来墨凡听一首老歌')),
      title: '今晚八点',
      leadsTo: null,
      link: null,
    },
  ];
});

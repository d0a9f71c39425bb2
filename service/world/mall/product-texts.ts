/*
 * Fixed texts and ranges from which the mall's catalogue is made up. The products' own code walks
 * `productKinds`, turns each name under `things` into three products, and draws their briefs,
 * materials, prices and variants from the same entry. A product goes to a shop whose themes
 * include that of its kind, and `shopPlans` lists such themes by shop name. The remaining lists
 * hold phrases that fit whatever is sold, for reviews, the shops' answers and the search. Nothing
 * here is drawn at random or changed later; the picture modules are imported as types alone, so
 * they aren't loaded from here.
 */
import type { Look } from '../../pictures/goods';
import type { productPicture } from '../../pictures/product-picture';

/**
 * One entry yields many products: the first kind has 5 + 3 names, and with three titles for each
 * that makes 24. The titles of one name use up six different features, so a shorter list would put
 * "undefined" into them. Under 规格, 容量, 尺寸 and 款式 the place in the list sets the price, each step
 * adding 60% of the base: a snack at 1500 fen costs 2400 as the second size and 3300 as the third.
 * Reordering such a list therefore changes prices.
 */
export interface ProductKind {
  /**
   * Ties a kind to its pictures, its film and its shops. At least one shop must carry the theme,
   * or there is no owner to pick for the products. The film's path is made of the theme alone, so
   * two kinds with the same theme would share one film.
   */
  theme: (typeof productPicture.themes)[number];
  /**
   * Has to be unique: every kind makes a category of its own, but products look theirs up by this
   * name and take the first match. With a name used twice, the second category would stay empty.
   */
  category: string;
  /** What is sold, by what it looks like. The first has been filmed. */
  things: Readonly<Partial<Record<Look, readonly string[]>>>;
  /** Two of them follow the name. */
  features: readonly string[];
  /**
   * A product gets one of them as its brief, and the first two of the others go onto its long
   * pictures. So three are needed: if the third is drawn, the first and second are shown below;
   * with only two, one picture would be left without its text.
   */
  briefs: readonly string[];
  /** Whether one of those can be chosen that its pictures show. */
  hasColours?: true;
  /** What else can be chosen. */
  options: Readonly<Record<string, readonly string[]>>;
  /** In yuan, for the cheapest variant. */
  price: readonly [low: number, high: number];
  /**
   * Each entry is the whole composition of one product, shown as its 材质. Some contain spaces, as
   * in 棉70% 亚麻30%, so they are written as arrays: `words` would tear them apart.
   */
  material: readonly string[];
  /** What buyers say of such a thing. */
  praise: readonly string[];
  /**
   * Kept apart from praise, so that whoever takes a text knows its tone beforehand.
   */
  complaint: readonly string[];
}

/**
 * Splits at any run of whitespace, so no single entry can contain a space. Without the trim, a
 * space at either end would add an empty entry. It must stand above the lists, which call it while
 * the module loads.
 */
const words = (text: string): string[] => text.trim().split(/\s+/);

/** What the shops sell. Of amounts, the later in the list is the larger. */
export const productKinds: readonly ProductKind[] = [
  {
    theme: 'lipstick',
    category: '美妆',
    things: {
      gloss: words('丝绒唇釉 镜面唇露 水光唇蜜 柔雾唇泥 蜜桃唇冻'),
      lipstick: words('哑光口红 润色唇膏 小支口红礼盒'),
    },
    features: words(
      '显白不挑皮 不沾杯 滋润不拔干 日常通勤 约会氛围感 学生平价 持色八小时 素颜可涂 低饱和 奶油质地',
    ),
    briefs: [
      '黄皮也敢放心涂的颜色',
      '薄薄一层，气色就回来了',
      '放在包里，随时补一下',
      '质地像奶油一样，抿开就匀',
    ],
    options: { 色号: words('豆沙奶茶 枫叶红棕 蜜桃乌龙 玫瑰陶土 烂番茄 樱花粉') },
    price: [39, 129],
    material: ['植物油脂、蜂蜡、色素', '乳木果油、维生素E、色素'],
    praise: [
      '颜色比图片上还好看，黄皮涂着很显白。',
      '质地很润，吃完饭也没怎么掉色。',
      '同事都来问我是什么色号。',
      '涂一整天嘴巴也不干。',
    ],
    complaint: ['颜色比图上深了一点，有点失望。', '稍微有点拔干，要先打底。'],
  },
  {
    theme: 'cream',
    category: '护肤',
    things: {
      serum: words('玻尿酸精华 神经酰胺修护精华'),
      jar: words('神经酰胺面霜 积雪草修护霜 睡眠面膜'),
      tube: words('氨基酸洁面 清爽防晒乳 山茶花护手霜'),
    },
    features: words(
      '敏感肌可用 秋冬保湿 清爽不黏 无香精 温和不刺激 油皮友好 大容量 洗后不紧绷 提亮肤色 熬夜急救',
    ),
    briefs: [
      '成分表很短，用着很安心',
      '换季泛红的时候就靠它',
      '一抹就化开，不搓泥',
      '睡前厚涂一层，早上软软的',
    ],
    options: { 规格: words('30g体验装 50g 100g 两瓶装') },
    price: [45, 199],
    material: ['水、甘油、神经酰胺、角鲨烷', '水、丁二醇、积雪草提取物'],
    praise: [
      '换季脸不泛红了，会一直回购。',
      '上脸很快就吸收，一点都不黏。',
      '味道淡淡的，敏感肌用着没问题。',
      '挤一点点就够，很耐用。',
    ],
    complaint: ['对我来说不够滋润，可能适合油皮。', '泵头有点难按，希望改进。'],
  },
  {
    theme: 'perfume',
    category: '香氛',
    things: {
      roundFlacon: words('桂花乌龙香水 柑橘小苍兰淡香'),
      flacon: words('白茶淡香水 木质调香水 晚安枕头喷雾'),
      diffuser: words('雨后青苔香薰 雪松藤条香薰'),
    },
    features: words('留香持久 淡淡的很安心 送礼体面 卧室助眠 小众不撞香 四季可用 通勤低调 自留款 调香师手作'),
    briefs: ['像雨停之后推开窗', '路过的人会回头问一句', '一个人在家也要香香的', '前调清，后调暖'],
    options: { 容量: words('10ml 30ml 50ml') },
    price: [49, 269],
    material: ['乙醇、香精、水', '植物蜡、天然精油'],
    praise: [
      '味道很高级，前调清清爽爽。',
      '喷一下能留到下班，喜欢。',
      '送闺蜜她超爱，包装也用心。',
      '放在床头，睡得踏实多了。',
    ],
    complaint: ['留香时间短了点，其他都好。', '和想象中的味道不太一样。'],
  },
  {
    theme: 'dress',
    category: '女装',
    things: {
      teaDress: words('法式碎花连衣裙 复古碎花连衣裙 小个子茶歇裙'),
      slipDress: words('棉麻吊带长裙 针织吊带连衣裙 缎面吊带裙'),
      shirtDress: words('通勤衬衫裙 收腰系带衬衫裙'),
    },
    features: words(
      '收腰显瘦 小个子友好 不起皱 微胖能穿 自带口袋 出游拍照 垂感面料 机洗不变形 一件出门 有内衬',
    ),
    briefs: [
      '风一吹就很好看的一条裙子',
      '不用想怎么搭，套上就走',
      '有口袋，手机终于有地方放',
      '洗了十几次还是这个版型',
    ],
    hasColours: true,
    options: { 尺码: words('S M L XL') },
    price: [99, 359],
    material: ['棉70% 亚麻30%', '聚酯纤维95% 氨纶5%'],
    praise: [
      '身高158穿S刚刚好，很显高。',
      '面料垂垂的，走路很飘逸。',
      '穿去海边拍照，出片率超高。',
      '腰线收得好，显瘦十斤不夸张。',
    ],
    complaint: ['颜色有一点点色差，能接受。', '裙子略长，矮个子要改一下。'],
  },
  {
    theme: 'shirt',
    category: '上衣',
    things: {
      striped: words('海魂条纹短袖 宽松条纹短袖'),
      tee: words('重磅纯棉T恤 手绘图案短袖 速干运动短袖 情侣款短袖'),
      hoody: words('复古连帽卫衣 薄款防晒卫衣'),
    },
    features: words('不透不闷 领口不变形 男女同款 落肩宽松 夏天透气 百搭基础款 柔软亲肤 加大码 洗不缩水'),
    briefs: ['衣柜里总要有这么一件', '布料厚实，领口挺挺的', '图案是店主自己画的', '热天穿着像没穿一样'],
    hasColours: true,
    options: { 尺码: words('S M L XL XXL') },
    price: [59, 189],
    material: ['棉100%', '棉60% 聚酯纤维40%', '亚麻100%'],
    praise: [
      '料子很厚实，洗了几次也没变形。',
      '和男朋友一人一件，都合身。',
      '图案很可爱，不是那种会掉的贴膜。',
      '尺码很准，按平时的买就行。',
    ],
    complaint: ['第一次洗有点掉色，要分开洗。', '袖子比想象中长一点。'],
  },
  {
    theme: 'shoes',
    category: '鞋靴',
    things: {
      boot: words('防滑雨靴'),
      canvas: words('厚底帆布鞋 软底帆布鞋'),
      runner: words('复古训练鞋 轻便跑步鞋'),
      slipper: words('居家毛绒拖鞋 云朵毛毛拖鞋'),
    },
    features: words('不磨脚 增高四厘米 久站不累 防滑耐磨 宽脚友好 一脚蹬 百搭好看 软硬适中 轻到忘记'),
    briefs: ['走一万步也不累的一双', '开箱就能穿出门，不用磨合', '踩上去软软的', '下雨天最想穿它'],
    hasColours: true,
    options: { 鞋码: words('36 37 38 39 40 41 42') },
    price: [79, 329],
    material: ['帆布、橡胶底', '超纤革、发泡底'],
    praise: [
      '第一天就走了两万步，不磨脚。',
      '鞋底很软，站一天也不累。',
      '宽脚买正常码就可以。',
      '比图片更有质感，很好搭衣服。',
    ],
    complaint: ['鞋带有点短，其他没毛病。', '偏大半码，建议买小一点。'],
  },
  {
    theme: 'bag',
    category: '箱包',
    things: {
      tote: words('大容量帆布托特 手工印花帆布包'),
      handbag: words('软皮手提包 迷你手提包'),
      backpack: words('通勤双肩包 旅行双肩包'),
      basket: words('编织手提篮'),
    },
    features: words('能放电脑 轻便耐磨 有内袋 自重很轻 防泼水 手工缝制 出差两天够用 复古百搭'),
    briefs: [
      '电脑、雨伞、水杯都装得下',
      '越用越软，越背越好看',
      '小小一只，装得下手机和口红',
      '一针一线都是手缝的',
    ],
    hasColours: true,
    options: {},
    price: [69, 399],
    material: ['加厚帆布', '头层牛皮', '尼龙'],
    praise: [
      '装下电脑还有地方放饭盒。',
      '皮子很软，背久了更好看。',
      '做工很细，没有线头。',
      '背出去被夸了好几次。',
    ],
    complaint: ['肩带调节扣有点松。', '刚到的时候有一点味道，晾两天就好了。'],
  },
  {
    theme: 'headphones',
    category: '数码',
    things: {
      eared: words('儿童护耳耳机 猫耳电竞耳机'),
      headset: words('头戴式蓝牙耳机 头戴降噪耳机 有线监听耳机 折叠便携耳机'),
    },
    features: words('续航四十小时 戴久不夹头 低延迟 自带麦克风 学习专用 唱歌监听 蛋白皮耳罩 可折叠'),
    briefs: [
      '戴上就是自己的小世界',
      '直播唱歌监听都够用',
      '充一次电，用一个礼拜',
      '耳罩软软的，眼镜党也不夹',
    ],
    hasColours: true,
    options: {},
    price: [99, 599],
    material: ['ABS、蛋白皮革', 'ABS、记忆海绵'],
    praise: [
      '地铁上一戴，世界安静了。',
      '唱歌监听够用，声音很干净。',
      '戴一下午不夹头。',
      '续航真的久，一周充一次。',
    ],
    complaint: ['低音稍微弱一点，听人声很好。', '折叠的地方有点紧。'],
  },
  {
    theme: 'lamp',
    category: '家居',
    things: {
      moonLamp: words('月球小夜灯 手工月亮灯'),
      tableLamp: words('复古拉绳台灯 护眼阅读灯 可调光台灯'),
      mushroomLamp: words('蘑菇氛围灯'),
    },
    features: words('暖光不刺眼 三档调光 充电两用 拍照好看 宿舍可用 定时关灯 送礼有心意'),
    briefs: ['回家开的第一盏灯', '半夜起来也不晃眼', '灯光像傍晚六点的太阳', '拉一下绳子，今天就结束了'],
    hasColours: true,
    options: {},
    price: [49, 259],
    material: ['金属、布艺灯罩', 'ABS、硅胶'],
    praise: [
      '光很柔和，喂奶的时候开正好。',
      '放在床头，氛围感一下就有了。',
      '质感比想象中好，很稳。',
      '孩子每天晚上都要抱着它睡。',
    ],
    complaint: ['线再长一点就更好了。', '最亮的一档也不算很亮。'],
  },
  {
    theme: 'mug',
    category: '餐厨',
    things: {
      mug: words('手捏陶瓷马克杯 大口早餐杯 复古搪瓷杯'),
      teacups: words('情侣对杯 粗陶茶杯'),
      flask: words('带盖保温杯 随行保温杯'),
    },
    features: words('好清洗 容量刚好 手感温润 送勺子 办公室必备 每只都不一样 不烫手 礼盒装'),
    briefs: ['每一只都是手捏的，所以都不一样', '早上的第一口，从它开始', '捧着就觉得暖和', '摔过一次，没碎'],
    options: { 款式: words('单只 单只带盖 一对装') },
    price: [29, 149],
    material: ['高温陶瓷', '304不锈钢', '高硼硅玻璃'],
    praise: [
      '手感很好，捧着暖暖的。',
      '包得很严实，一点没磕。',
      '买了一对，我和室友一人一只。',
      '比图上还可爱，喝水都变多了。',
    ],
    complaint: ['杯口有个小小的气泡，手工的嘛，算了。', '比想象中小一点。'],
  },
  {
    theme: 'snack',
    category: '零食',
    things: {
      tin: words('黄油曲奇'),
      nougat: words('手工牛轧糖'),
      rolls: words('海苔蛋卷'),
      fish: words('麻辣小鱼干'),
      strawberries: words('草莓冻干'),
      nuts: words('每日坚果'),
      beanCakes: words('桂花绿豆糕'),
      jerky: words('现烤肉脯'),
      mango: words('芒果干'),
      cookies: words('巧克力豆曲奇'),
    },
    features: words('当天现做 不齁甜 独立小包装 追剧必备 办公室囤货 低糖 孩子爱吃 老家味道 停不下来'),
    briefs: ['外婆的配方，少放了一半糖', '拆开就停不下来', '下午四点的快乐', '今天下单，明天现做'],
    options: { 规格: words('一袋 三袋装 分享桶') },
    price: [15, 79],
    material: ['小麦粉、黄油、白砂糖、鸡蛋', '见包装'],
    praise: [
      '一口气吃了半袋，停不下来。',
      '不是很甜，老人家也喜欢。',
      '日期很新鲜，像刚做好的。',
      '办公室分了一圈，都来要链接。',
    ],
    complaint: ['路上碎了几块，味道没问题。', '有点小贵，但是好吃。'],
  },
  {
    theme: 'plush',
    category: '玩具',
    things: {
      bunny: words('兔子安抚玩偶 长耳兔抱枕'),
      teddy: words('小熊毛绒玩偶 会说晚安的小熊'),
      lamb: words('手工钩织小羊 胖胖小羊公仔'),
    },
    features: words('不掉毛 可机洗 抱着睡觉 送女朋友 软糯糯 小朋友也安全 手工制作 生日礼物'),
    briefs: ['抱着它，失眠少了一半', '软到不想撒手', '它会一直在那里等你回家', '耳朵捏起来手感特别好'],
    options: { 尺寸: words('25cm 45cm 80cm') },
    price: [35, 169],
    material: ['短毛绒、PP棉', '牛奶棉线、PP棉'],
    praise: [
      '软乎乎的，女儿抱着不撒手。',
      '洗了一次没变形也没掉毛。',
      '比想象中大只，超满足。',
      '出差都要带着它，谁懂啊。',
    ],
    complaint: ['刚拆开有点扁，晒一晒就蓬起来了。', '眼睛缝得有一点点歪，怪可爱的。'],
  },
];

/** What each shop is about. */
export const shopPlans: Readonly<Record<string, readonly ProductKind['theme'][]>> = {
  晚风手作铺: ['mug', 'plush', 'bag'],
  山野杂货: ['snack', 'mug'],
  小满生活馆: ['lamp', 'mug'],
  橘子汽水衣橱: ['dress', 'shirt'],
  南巷香铺: ['perfume'],
  奶盖家居: ['lamp', 'plush'],
  半糖零食研究所: ['snack'],
  云朵鞋柜: ['shoes'],
  白桃美妆屋: ['lipstick', 'cream'],
  松果与木: ['lamp'],
  慢慢来日用: ['cream', 'mug'],
  月亮邮局文创: ['bag', 'shirt'],
  清晨六点面包房: ['snack'],
  海盐数码: ['headphones'],
  木槿花衣舍: ['dress'],
  星河玩具店: ['plush'],
  竹里茶器: ['mug'],
  拾光复古店: ['bag', 'shirt', 'shoes'],
  暖阳护肤: ['cream', 'perfume'],
  葡萄冰彩妆: ['lipstick', 'perfume'],
  耳朵放假电台: ['headphones'],
  长街皮具: ['bag', 'shoes'],
  团子妈妈严选: ['snack', 'plush', 'cream'],
};

/**
 * Whole sentences with their own punctuation, so another text can follow directly. None names a
 * kind of goods. Repeated entries count: in an even draw, one that is listed three times comes
 * three times as often.
 */
export const reviewOpenings: readonly string[] = [
  '收到啦！',
  '在直播间种草的。',
  '快递很快，两天就到了。',
  '纠结了好久终于下单。',
  '朋友推荐来的。',
  '用了一周来评价。',
  '给妈妈买的。',
  '包装很用心，还有手写的小卡片。',
  '',
  '',
  '',
];

/**
 * These are friendly throughout and would contradict a complaint before them. Here, too,
 * repetition is weight: the entry listed four times among ten has a 40% share of an even draw.
 */
export const reviewEndings: readonly string[] = [
  '店主人也很好，问什么都耐心回。',
  '推荐给还在犹豫的姐妹。',
  '这个价格很值。',
  '会继续支持的～',
  '下次还来。',
  '期待上新。',
  '',
  '',
  '',
  '',
];

/**
 * Thanks for a kind review. The last one speaks of photos, so it makes sense only where the buyer
 * has added some.
 */
export const shopReplies: readonly string[] = [
  '谢谢你的喜欢，我们会继续认真做下去～',
  '收到你的评价，店里的小猫都开心了。',
  '感谢支持，下次来记得找客服领小礼物哦。',
  '照片拍得真好看，谢谢你！',
];

/**
 * Answers to a complaint. They name no particular fault and so suit any kind of goods.
 */
export const shopApologies: readonly string[] = [
  '抱歉给你带来了不太好的体验，已经私信你处理啦。',
  '谢谢你告诉我们，下一批会改进的。',
];

/**
 * Each term occurs within a name under `things`, some as a part of it: 降噪耳机 in 头戴降噪耳机. Titles
 * contain the full name, so a plain text match finds products for all of them. Whoever renames a
 * thing should look here as well.
 */
export const hotSearches: readonly string[] = words(
  '碎花连衣裙 手工牛轧糖 降噪耳机 小夜灯 哑光口红 帆布包 毛绒玩偶 马克杯 神经酰胺面霜 桂花乌龙',
);

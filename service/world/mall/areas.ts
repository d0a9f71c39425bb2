import { cities } from '../cities';
import { worldPart } from '../world';

export interface Area {
  id: number;
  name: string;
  /** 1 a province, 2 a city, 3 a district. */
  level: number;
  /** 0 for a province. */
  parentId: number;
}

const districts: Record<string, string> = {
  北京市: '东城区 西城区 朝阳区 海淀区 丰台区 石景山区 通州区',
  上海市: '黄浦区 徐汇区 长宁区 静安区 普陀区 虹口区 杨浦区 浦东新区',
  天津市: '和平区 河西区 南开区 河东区 滨海新区',
  重庆市: '渝中区 江北区 南岸区 沙坪坝区 九龙坡区 渝北区',
  广州市: '越秀区 天河区 海珠区 荔湾区 白云区 番禺区',
  深圳市: '福田区 罗湖区 南山区 宝安区 龙岗区 龙华区',
  佛山市: '禅城区 南海区 顺德区',
  珠海市: '香洲区 斗门区 金湾区',
  杭州市: '上城区 拱墅区 西湖区 滨江区 余杭区 萧山区',
  宁波市: '海曙区 江北区 鄞州区 镇海区',
  绍兴市: '越城区 柯桥区 上虞区',
  南京市: '玄武区 秦淮区 建邺区 鼓楼区 栖霞区 江宁区',
  苏州市: '姑苏区 虎丘区 吴中区 相城区 吴江区',
  扬州市: '广陵区 邗江区 江都区',
  成都市: '锦江区 青羊区 金牛区 武侯区 成华区 双流区',
  乐山市: '市中区 沙湾区 五通桥区',
  武汉市: '江岸区 江汉区 武昌区 洪山区 汉阳区',
  宜昌市: '西陵区 伍家岗区 夷陵区',
  长沙市: '芙蓉区 天心区 岳麓区 开福区 雨花区',
  岳阳市: '岳阳楼区 云溪区 君山区',
  厦门市: '思明区 湖里区 集美区 海沧区',
  泉州市: '鲤城区 丰泽区 洛江区',
  青岛市: '市南区 市北区 崂山区 李沧区 城阳区',
  济南市: '历下区 市中区 槐荫区 天桥区 历城区',
  威海市: '环翠区 文登区',
  西安市: '碑林区 雁塔区 莲湖区 未央区 新城区',
  昆明市: '五华区 盘龙区 官渡区 西山区',
  大理白族自治州: '大理市 祥云县 宾川县',
  桂林市: '秀峰区 象山区 七星区 阳朔县',
  南宁市: '青秀区 兴宁区 西乡塘区',
  大连市: '中山区 西岗区 沙河口区 甘井子区',
  沈阳市: '和平区 沈河区 皇姑区 铁西区',
  哈尔滨市: '道里区 南岗区 道外区 香坊区',
  洛阳市: '老城区 西工区 涧西区 洛龙区',
  郑州市: '中原区 二七区 金水区 管城回族区',
  合肥市: '庐阳区 蜀山区 包河区 瑶海区',
  黄山市: '屯溪区 黄山区 徽州区',
  三亚市: '吉阳区 天涯区 海棠区',
};

/** Where parcels can go: the provinces, cities and districts that the people of this community live in. */
export const areas = worldPart('areas', () => {
  const all: Area[] = [];
  const add = (level: number, parentId: number, at: number, name: string): Area => {
    const id = parentId + (at + 1) * 100 ** (3 - level) + (level === 1 ? 100_000 : 0);
    const area = { id, name, level, parentId };
    all.push(area);
    return area;
  };
  for (const [at, name] of [...new Set(cities.map(({ province }) => province))].entries()) {
    const province = add(1, 0, at, name);
    const within = cities.filter((city) => city.province === name);
    for (const [at, { city }] of within.entries()) {
      const { id } = add(2, province.id, at, city);
      for (const [at, district] of (districts[city] ?? city).split(' ').entries()) add(3, id, at, district);
    }
  }
  return all;
});

/*
 * Lets a user keep a book of delivery addresses and serves the areas from which they are picked.
 * What comes in passes through readAddress, which checks it before anything is stored; what goes
 * out passes through addressRecord, which gives fields their wire names. Handlers that take an
 * addrId look it up with ownAddress under the caller's own id first, and only then change, remove
 * or show it.
 */
import type { JsonObjectReader } from '@/core/json/json-object-reader';
import { BusinessError } from '../../business-error';
import { del, type Family, get, post, put } from '../../endpoint';
import { type Address, addresses } from '../../world/mall/addresses';
import { areas } from '../../world/mall/areas';
import type { World } from '../../world/world';

/**
 * Checked on adding only, since an update replaces an address and leaves the count as it was.
 */
const MOST_ADDRESSES = 10;

function addressRecord(address: Address) {
  // The rest pattern hands on whatever is not renamed here, so a field added to Address reaches
  // the client unless it is taken out on this line.
  const { id, street, latitude, longitude, isDefault, ...fields } = address;
  return {
    ...fields,
    addrId: id,
    addr: street,
    lat: latitude,
    lng: longitude,
    commonAddr: isDefault ? 1 : 0,
  };
}

/** What a body says, once it makes an address to which something can be sent. */
function readAddress(world: World, body: JsonObjectReader): Omit<Address, 'id'> {
  const named = (key: string) => world.get(areas).find(({ id }) => id === body.intValue(key));
  const [province, city, area] = [named('provinceId'), named('cityId'), named('areaId')];
  // Three known ids are not enough: the area must lie in the city and the city in the province. An
  // id that matches no area is undefined and fails here too.
  const isPlace = city && province && area && area.parentId === city.id && city.parentId === province.id;
  if (!isPlace) throw new BusinessError('400', '请选择所在地区');
  // Cleaned before the checks, so a receiver of spaces counts as empty and a mobile typed in
  // groups of 3, 4 and 4 digits still passes as eleven.
  const [receiver, mobile, street] = [
    body.string('receiver').trim(),
    body.string('mobile').replace(/\s/g, ''),
    body.string('addr').trim(),
  ];
  if (!receiver || receiver.length > 25) throw new BusinessError('400', '请填写收货人');
  if (!/^1[3-9]\d{9}$/.test(mobile)) throw new BusinessError('400', '请输入正确的手机号');
  if (!street || street.length > 120) throw new BusinessError('400', '请填写详细地址');
  return {
    receiver,
    mobile,
    street,
    province: province.name,
    provinceId: province.id,
    city: city.name,
    cityId: city.id,
    area: area.name,
    areaId: area.id,
    latitude: body.string('lat'),
    longitude: body.string('lng'),
    isDefault: body.boolValue('commonAddr'),
  };
}

function ownAddress(world: World, personId: string, id: string): Address {
  const address = world.get(addresses).find(personId, id);
  if (!address) throw new BusinessError('404', '地址不存在');
  return address;
}

export const mallAddress: Family = {
  digits: ['addrId'],
  endpoints: [
    get('/p/address/list', 'user', ({ world, user, query }) => {
      // Copied because sort works in place and would otherwise reorder the stored list.
      const all = [...world.get(addresses).of(user.id)];
      // The default counts as 1 and the others as 0, so it moves to the front; the sort is stable
      // and keeps the rest in order.
      if (query.boolValue('isDefaultFirst')) all.sort((a, b) => Number(b.isDefault) - Number(a.isDefault));
      return all.map(addressRecord);
    }),
    post('/p/address/addAddr', 'user', ({ world, user, body }) => {
      const all = world.get(addresses);
      if (all.of(user.id).length >= MOST_ADDRESSES)
        throw new BusinessError('409', `最多保存${MOST_ADDRESSES}个收货地址`);
      all.add(user.id, readAddress(world, body));
      return '保存成功';
    }),
    put('/p/address/updateAddr', 'user', ({ world, user, body }) => {
      // Looked up before the body is validated, so an unknown address gives 404 whatever else is
      // wrong.
      const { id } = ownAddress(world, user.id, body.string('addrId'));
      world.get(addresses).change(user.id, { ...readAddress(world, body), id });
      return '保存成功';
    }),
    get('/p/address/addrInfo/:addrId', 'user', ({ world, user, path }) =>
      addressRecord(ownAddress(world, user.id, path.addrId)),
    ),
    del('/p/address/deleteAddr/:addrId', 'user', ({ world, user, path }) => {
      world.get(addresses).remove(user.id, ownAddress(world, user.id, path.addrId).id);
    }),
    put('/p/address/defaultAddr/:addrId', 'user', ({ world, user, path }) => {
      world.get(addresses).makeDefault(user.id, ownAddress(world, user.id, path.addrId).id);
    }),

    get('/p/area/listByPid', 'user', ({ world, query }) => {
      const parent = query.intValue('pid');
      // A pid of 0 is falsy, so the level decides instead, 1 unless the query names another.
      const found = world
        .get(areas)
        .filter(({ parentId, level }) =>
          parent ? parentId === parent : level === query.intValue('level', 1),
        );
      return found.map(({ id, name, level, parentId }) => ({
        areaId: id,
        areaName: name,
        level,
        parentId,
      }));
    }),
  ],
};

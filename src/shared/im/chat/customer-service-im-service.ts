/*
 * Turns what a user sends customer service into protocol messages and hands them to the messaging
 * service as encoded text. Words and pictures become a message directly. A card starts as JSON
 * text: it is checked and decoded, read into typed data, and given a display and the action that a
 * tap on it triggers. All of them end in one private method that encodes and sends, so the channel
 * type and the trimming of the channel id are settled in a single place. Unusable input rejects
 * with a TypeError before anything is sent.
 */
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { firstIn, realOrNull } from '@/core/json/record';
import { provide } from '@/core/state/provider';
import { decodePayload } from '../decode-payload';
import { ImChannelType } from '../im-channel-type';
import { type ImService, imServiceProvider } from '../im-service';
import { ImMessageProtocolCodec } from './im-message-protocol-codec';
import {
  ImAddressCardData,
  ImOrderCardData,
  ImProductCardData,
  type ImProtocolCard,
  type ImProtocolCardAction,
  type ImProtocolCardDisplay,
} from './im-protocol-card';
import type { ImProtocolMessage } from './im-protocol-message';

/** What the user sends customer service. Each message comes back with its `clientRef` in it. */
export class CustomerServiceImService {
  constructor(private readonly im: ImService) {}

  async sendText(channelId: string, text: string, clientRef: string | null = null): Promise<void> {
    const words = text.trim();
    if (!channelId.trim() || !words) throw new TypeError('sendText: channelId 与 text 均不能为空');
    // `scene` also brings `fallback: null`, which is what a text goes out with.
    await this.send(channelId, { kind: 'text', text: words, format: 'plain', ...scene }, clientRef);
  }

  /** A picture that the service has already. */
  async sendImage(channelId: string, imageUrl: string, clientRef: string | null = null): Promise<void> {
    const url = imageUrl.trim();
    if (!channelId.trim() || !url) throw new TypeError('sendImage: channelId 与 imageUrl 均不能为空');
    const unknown = { thumbUrl: null, mime: null, size: null, width: null, height: null };
    // `fallback` has to come after `...scene`, whose null would otherwise replace the address.
    await this.send(channelId, { kind: 'image', url, ...unknown, ...scene, fallback: url }, clientRef);
  }

  async sendAddressCard(channelId: string, payload: string, clientRef: string | null = null): Promise<void> {
    const sent = objectIn('sendAddressCard', 'addressPayloadJson', channelId, payload);
    const data = ImAddressCardData.fromJson(sent);
    const person = joined(data.receiver, data.mobile);
    // The title is the person, else the street address, else empty: a card without either is still
    // sent.
    const display = displayOf('location', person ?? data.addr ?? '', {
      subtitle: joined(data.province, data.city, data.area),
      description: data.addr,
    });
    const card = { cardType: 'address', data, display, actions: addressActions(data) } as const;
    // When address and person are both null, null is passed on as it is. The default in `sendCard`
    // applies to undefined only, so the empty title doesn't step in.
    await this.sendCard(channelId, card, clientRef, data.addr ?? person);
  }

  async sendOrderCard(channelId: string, payload: string, clientRef: string | null = null): Promise<void> {
    const sent = objectIn('sendOrderCard', 'orderPayloadJson', channelId, payload);
    const data = ImOrderCardData.fromJson(sent);
    const { orderNumber, actualTotal, unitPrice, totalCount } = data;
    // The number is needed below as the action's target and as the last choice for the title.
    if (!orderNumber) throw new TypeError('sendOrderCard: orderPayloadJson 缺少 orderNumber');
    // Parts without a value become false and are filtered out. Two items for 39.9 give `共 2 件商品，实付
    // ￥39.90`. With neither, the joined text is empty, and `||` rather than `??` lets the shop's
    // name take its place.
    const paid = [
      totalCount !== null && `共 ${totalCount} 件商品`,
      actualTotal !== null && `实付 ${yuan(actualTotal)}`,
    ].filter(Boolean);
    // Title and picture are read from the payload itself, under either of two keys, and not from
    // the typed data.
    const display = displayOf('rich', firstIn(sent, 'title', 'prodName') ?? orderNumber, {
      subtitle: orderNumber,
      description: paid.join('，') || data.shopName,
      image: firstIn(sent, 'coverPic', 'pic'),
      fields: [
        ...(actualTotal === null ? [] : [{ label: '订单金额', value: yuan(actualTotal) }]),
        ...(unitPrice === null ? [] : [{ label: '商品单价', value: yuan(unitPrice) }]),
        ...(totalCount === null ? [] : [{ label: '商品数量', value: String(totalCount) }]),
      ],
    });
    const actions = [{ type: 'open_order', payload: { orderNumber }, label: null }] as const;
    await this.sendCard(channelId, { cardType: 'order', data, display, actions }, clientRef);
  }

  async sendProductCard(channelId: string, payload: string, clientRef: string | null = null): Promise<void> {
    const sent = objectIn('sendProductCard', 'productPayloadJson', channelId, payload);
    const data = ImProductCardData.fromJson(sent);
    const { prodId, skuId } = data;
    if (!prodId) throw new TypeError('sendProductCard: productPayloadJson 缺少 prodId');
    const display = displayOf('media', firstIn(sent, 'prodName', 'title') ?? prodId, {
      description: firstIn(sent, 'properties', 'spec'),
      image: firstIn(sent, 'pic', 'coverPic'),
    });
    // `skuId` goes along as it is; only `prodId` is required.
    const actions = [{ type: 'open_product', payload: { prodId, skuId }, label: null }] as const;
    await this.sendCard(channelId, { cardType: 'product', data, display, actions }, clientRef);
  }

  /**
   * Unless told otherwise, the card's title doubles as its fallback.
   */
  private sendCard(
    channelId: string,
    card: ImProtocolCard,
    clientRef: string | null,
    fallback: string | null = card.display.title,
  ): Promise<void> {
    return this.send(channelId, { kind: 'card', ...card, ...scene, fallback }, clientRef);
  }

  private send(channelId: string, message: ImProtocolMessage, clientRef: string | null): Promise<void> {
    const payload = ImMessageProtocolCodec.encode(message, clientRef);
    return this.im.sendTextPayload(channelId.trim(), ImChannelType.customerService, payload);
  }
}

/**
 * Stands below the class but is read only when a method runs, by which time the module has been
 * evaluated.
 */
const scene = { scene: 'customer_service', fallback: null } as const;

/**
 * Checks for blanks first, then decodes, then insists on an object. The caller's operation and
 * argument names go into the error, so it tells which method was misused.
 */
function objectIn(operation: string, argument: string, channelId: string, payload: string): JsonObject {
  if (!channelId.trim() || !payload.trim())
    throw new TypeError(`${operation}: channelId 与 ${argument} 均不能为空`);
  const sent = decodePayload(payload);
  if (!isJsonObject(sent)) throw new TypeError(`${operation}: payload 必须是 JSON 对象`);
  return sent;
}

/**
 * Fills in each field a card may leave out. `more` is spread last so that it wins over the empty
 * defaults.
 */
const displayOf = (
  layout: ImProtocolCardDisplay['layout'],
  title: string,
  more: Partial<ImProtocolCardDisplay>,
): ImProtocolCardDisplay => ({
  layout,
  title,
  subtitle: null,
  description: null,
  image: null,
  badges: [],
  fields: [],
  footer: null,
  ...more,
});

/**
 * Drops null and empty parts, so no stray spaces appear; with nothing left it gives null, which
 * lets callers go on with `??`.
 */
const joined = (...parts: (string | null)[]): string | null => parts.filter(Boolean).join(' ') || null;

const yuan = (amount: number): string => `￥${amount.toFixed(2)}`;

/** On the map where the place is known, else as it stands in the user's addresses. */
function addressActions({ lat, lng, addrId }: ImAddressCardData): readonly ImProtocolCardAction[] {
  // Both coordinates are needed for the map. They are compared with null, not tested for truth, so
  // that 0 counts as a place.
  const [latitude, longitude] = [realOrNull(lat), realOrNull(lng)];
  if (latitude !== null && longitude !== null)
    return [{ type: 'open_map', payload: { latitude, longitude }, label: null }];
  // An id below 1 names no saved address; the card then has no action.
  const isKnown = addrId !== null && addrId >= 1;
  return isKnown ? [{ type: 'open_address', payload: { addressId: String(addrId) }, label: null }] : [];
}

export const customerServiceImServiceProvider = provide(
  'customerServiceImServiceProvider',
  (ref) => new CustomerServiceImService(ref.handle(imServiceProvider)),
  { keep: 'app' },
);

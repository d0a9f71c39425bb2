/*
 * Checks the timeline of a parcel, its two-line summary, the choice of parcel, the words for
 * carrier codes and the format of times. The orders and parcels are parsed by the real DTOs from a
 * few fields. The timeline is compared by its kinds and its current entry, not by its titles.
 */
import { describe, expect, it } from 'vitest';
import { MallOrderDeliveryPackageDto } from '@/core/network/api/mall/mall-order-delivery-package-dto';
import { MallOrderDetailDto } from '@/core/network/api/mall/mall-order-detail-dto';
import { formatLogisticsTime } from './format-logistics-time';
import { mallOrderLogisticsStatusText, primaryParcelIn } from './parcel-status';
import { parcelSummary, parcelTimeline } from './parcel-timeline';

const times = { createTime: '2024-05-01 10:00:00', payTime: '2024-05-01 10:01:00' };
const order = (status: number, more = {}) => MallOrderDetailDto.fromJson({ ...times, status, ...more });
/**
 * Traces carry no acceptTime, so a summary made from one is its station alone. What is in more
 * lands on deliveryDto, as the carrier's status does.
 */
const parcel = (traces: readonly string[], more = {}) =>
  MallOrderDeliveryPackageDto.fromJson({
    createTime: '2024-05-02 08:00:00',
    deliveryDto: { traces: traces.map((acceptStation) => ({ acceptStation })), ...more },
  });

describe('The road of a parcel', () => {
  // Parsed from an empty object, it stands for a parcel without delivery data: at status 2 its
  // road has no shipped entry.
  const none = MallOrderDeliveryPackageDto.fromJson({});
  it.each([
    ['with news', order(3), parcel(['new', 'old']), ['*trace', 'trace', 'shipped', 'paid', 'created']],
    ['without any', order(3), parcel([]), ['emptyTrace', '*shipped', 'paid', 'created']],
    ['that nobody has fetched', order(2), none, ['*paid', 'created']],
    ['to somewhere', order(1, { userAddrDto: { addr: '和平里' } }), null, ['address', '*created']],
  ])('%s', (_, of, sent, expected) => {
    // A star marks the current entry, so that one list shows both the order of the entries and
    // where the mark sits.
    const road = parcelTimeline(sent, of).map(({ kind, isCurrent }) => (isCurrent ? `*${kind}` : kind));
    expect(road).toEqual(expected);
  });
});

// The patterns expect two spaces between time and text. The one for "here" is anchored at both
// ends, so an empty time may leave no spaces in front.
it.each([
  [order(2), null, 'Awaiting Shipment', /^2024-05-01 10:01:00 {2}The seller has not/],
  [
    order(2, { dvyTime: '2024-05-02 08:00:00' }),
    parcel([]),
    'Partially Shipped',
    /^2024-05-02 08:00:00 {2}Seller/,
  ],
  [order(3), parcel(['here'], { status: 3 }), 'Out for delivery', /^here$/],
  [order(3), null, 'Shipped', /^Seller has shipped/],
])('is told in two lines', (of, sent, status, summary) => {
  const told = parcelSummary(sent, of);
  expect(told.status).toBe(status);
  expect(told.summary).toMatch(summary);
});

it('is that of the first parcel with news', () => {
  const [quiet, moving] = [parcel([]), parcel(['x'])];
  // Without news in the list the answer is 0, for two quiet parcels as for no parcels.
  expect([[quiet, moving], [quiet, quiet], []].map(primaryParcelIn)).toEqual([1, 0, 0]);
  expect([4, 11, -1].map(mallOrderLogisticsStatusText)).toEqual(['Delivered', 'Shipped', 'Shipped']);
});

// The T and the fraction of a second go from an ISO time. Text in another form passes unchanged,
// and a blank becomes empty, which the timeline relies on to leave out a milestone.
it.each([
  ['2024-05-06T10:20:30.123', '2024-05-06 10:20:30'],
  ['2024年5月6日 10:20', '2024年5月6日 10:20'],
  ['soon', 'soon'],
  [' ', ''],
])('%j is shown as %j', (text, shown) => expect(formatLogisticsTime(text)).toBe(shown));

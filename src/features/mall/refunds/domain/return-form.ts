import type { MallDeliveryCompanyDto } from '@/core/network/api/mall/mall-delivery-api';
import type { MallReturnShipment } from '../../shop/domain/refund';

/** What a buyer has filled in about the parcel that goes back. */
export interface ReturnForm {
  readonly carrier: MallDeliveryCompanyDto | null;
  readonly trackingNumber: string;
  readonly mobile: string;
  readonly remarks: string;
  readonly images: readonly string[];
}

export const isValidMobile = (mobile: string) => /^1\d{10}$/.test(mobile);

/** Nobody has to leave a number. */
export const isMobileWrong = (mobile: string) => mobile.trim() !== '' && !isValidMobile(mobile.trim());

/** Which of the form's fields can't stay as they are. */
export const returnFaults = ({ carrier, trackingNumber, mobile }: ReturnForm) => ({
  carrier: carrier === null,
  trackingNumber: trackingNumber.trim() === '',
  mobile: isMobileWrong(mobile),
});

export const returnShipmentOf = (
  refundSn: string,
  carrier: MallDeliveryCompanyDto,
  { trackingNumber, mobile, remarks, images }: ReturnForm,
): MallReturnShipment => ({
  refundSn,
  carrier,
  trackingNumber: trackingNumber.trim(),
  mobile: mobile.trim(),
  remarks: remarks.trim(),
  images,
});

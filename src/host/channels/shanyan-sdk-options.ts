import { channel, method } from '../channel';
import { nothing } from '../shapes';

/** `enableIpv6` lets the one-click login's SDK use such networks; it only hears it before it is made ready. */
export const shanyanSdkOptionsChannel = channel('morvane/shanyan_sdk_options', {
  enableIpv6: method<{ enable: boolean }, void>(nothing),
});

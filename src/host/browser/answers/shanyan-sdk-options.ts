import { shanyanSdkOptionsChannel } from '../../channels/shanyan-sdk-options';
import { answering } from '../stand-in';

/** A browser uses whatever network there is. */
export const standIn = answering(shanyanSdkOptionsChannel, () => ({ enableIpv6: () => {} }));

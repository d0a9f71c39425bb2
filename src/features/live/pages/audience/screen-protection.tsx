import { ScreenSecurityScope } from '@/shared/device/screen-security-scope';
import { useInVisit } from '../../room/visit/use-visit';
import { recordPermissionProvider } from '../../session/entry/record-permission';

/** Keeps a room out of recordings whose viewer may make none. */
export function ScreenProtection() {
  const isForbidden = useInVisit(recordPermissionProvider, ({ data }) => data === false);
  return isForbidden && <ScreenSecurityScope>{null}</ScreenSecurityScope>;
}

import { formatBackendDateTime } from '@/core/time/date-formats';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';

/** When something happened to a parcel. Carriers write that in many ways; what is readable stays as it is. */
export function formatLogisticsTime(text: string): string {
  const time = text.trim();
  if (/^\d{4}[-/年]/.test(time)) return time.replace('T', ' ').replace(/\..*$/, '');
  const at = time && parseBackendDateTime(time);
  return at ? formatBackendDateTime(at) : time;
}

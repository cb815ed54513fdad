import type { DeviceConnection } from '#core/profile/account.records';
import type { DateFormatPreference } from '#core/profile/profile.records';
import { datePatternOf } from '#core/time/date-order';
import { formatDate } from '#core/time/format-date';

const WITHOUT_ZONE = /^(\d{4}-\d\d-\d\d)[T ]([\d:.]+)$/;

/**
 * Returns the local time of the last sync, or an empty string if there is none. Stored times without a zone are UTC.
 */
export function lastSyncOf({ devices }: DeviceConnection, prefDateFormat: DateFormatPreference | undefined): string {
  const stamp = devices?.[0]?.lastSyncDate;
  const moment = typeof stamp === 'string' ? stamp.replace(WITHOUT_ZONE, '$1T$2Z') : stamp;
  return formatDate(moment, `${datePatternOf({ prefDateFormat }).replaceAll('/', '.')} HH:mm`);
}

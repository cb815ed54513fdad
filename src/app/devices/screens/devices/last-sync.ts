import type { DeviceConnection } from '#core/profile/account.records';
import { formatDate } from '#core/time/format-date';

const WITHOUT_ZONE = /^(\d{4}-\d\d-\d\d)[T ]([\d:.]+)$/;

/** In the device's own time. The stamp is UTC even where it does not say so. Empty when there is none. */
export function lastSyncOf({ devices }: DeviceConnection, prefDateFormat: string | undefined): string {
  const stamp = devices?.[0]?.lastSyncDate;
  const moment = typeof stamp === 'string' ? stamp.replace(WITHOUT_ZONE, '$1T$2Z') : stamp;
  return formatDate(moment, prefDateFormat === 'DD/MM/YYYY' ? 'DD.MM.YYYY HH:mm' : 'MM.DD.YYYY HH:mm');
}

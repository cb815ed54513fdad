import { DEVICE, fitTimestampAt, SAMPLE_LENGTHS, type SampleLength } from './sample-lengths';

type FieldValue = number | string | number[];
type FitMessage = Record<string, [name: string, value: FieldValue][]>;

/** What the FIT format stores in an empty field of one or two bytes. */
const NO_BYTE = 255;
const NO_WORD = 65535;
const STATUS_EVERY_SECONDS = 360;

const message = (name: string, fields: Record<string, FieldValue>): FitMessage => ({ [name]: Object.entries(fields) });

/** Creates a message that has no name in the format's profile. Its fields are named by their numbers. */
function unknown(number: number, ...fields: [number, FieldValue][]): FitMessage {
  const digits = (value: number) => String(value).padStart(3, '0');
  const name = `unknown_message_${digits(number)}`;
  return { [name]: fields.map(([field, value]) => [`unknown_field_${digits(field)}_of_${name}`, value]) };
}

function messagesOf({ isRest, start, end, distance, speed, cadence }: SampleLength, index: number): FitMessage[] {
  const timestamp = fitTimestampAt(end);
  const seconds = end - start;
  const rawSpeed = isRest ? NO_WORD : Math.round(speed * 1000);
  const rawCadence = isRest ? NO_BYTE : cadence;
  const statusAt = end - (end % STATUS_EVERY_SECONDS);
  return [
    ...(statusAt > start ? [unknown(104, [253, fitTimestampAt(statusAt)], [0, 4100], [2, 86])] : []),
    message('record', { timestamp, distance: distance * 100, speed: rawSpeed, cadence: rawCadence }),
    message('length', {
      timestamp,
      start_time: fitTimestampAt(start),
      total_elapsed_time: seconds * 1000,
      total_timer_time: seconds * 1000,
      message_index: index,
      total_strokes: isRest ? NO_WORD : Math.round((cadence * seconds) / 60),
      avg_speed: rawSpeed,
      total_calories: NO_WORD,
      event: 28,
      event_type: 1,
      swim_stroke: isRest ? NO_BYTE : 0,
      avg_swimming_cadence: rawCadence,
      event_group: NO_BYTE,
      length_type: isRest ? 0 : 1,
    }),
  ];
}

const timestamp = fitTimestampAt(0);
const device = { serial_number: DEVICE.serialNumber, manufacturer: 1, product: DEVICE.product };

/** The FIT file of the sample swim, message by message, with its values as they are stored. */
export const SampleFitMessageDump = {
  data_records: [
    message('file_id', { ...device, time_created: timestamp, number: NO_WORD, type: 4 }),
    message('file_creator', { software_version: 840, hardware_version: NO_BYTE }),
    message('event', { timestamp, data: 0, event: 0, event_type: 0, event_group: 0 }),
    message('device_info', { timestamp, ...device, software_version: 840, device_index: 0 }),
    message('device_info', { timestamp, ...device, serial_number: 0, software_version: 210, device_index: 1 }),
    unknown(22, [253, timestamp], [0, 3], [1, NO_BYTE]),
    unknown(141, [253, timestamp], [1, 4294967295], [0, 1]),
    message('device_settings', { utc_offset: 0, time_offset: [7200, 0], active_time_zone: 0 }),
    message('user_profile', { friendly_name: '', weight: 680, gender: 0, height: 172, resting_heart_rate: 52 }),
    unknown(79, [253, timestamp], [1, 34], [2, 172], [3, 680]),
    message('sport', { name: 'Pool Swim', sport: 5, sub_sport: 17 }),
    unknown(13, [254, 0], [1, 2500]),
    message('zones_target', { functional_threshold_power: 210, max_heart_rate: 186, threshold_heart_rate: 168 }),
    ...SAMPLE_LENGTHS.flatMap(messagesOf),
  ],
};

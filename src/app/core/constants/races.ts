export type IndoorOutdoor = keyof typeof IndoorOutdoor;
export const IndoorOutdoor = { INDOOR: 'INDOOR', OUTDOOR: 'OUTDOOR' } as const;

export type RaceType = (typeof RaceType)[keyof typeof RaceType];
export const RaceType = {
  RUN: 'run',
  TRI: 'tri',
  DUATHLON: 'duathlon',
  BIKE: 'bike',
  AQUATHLON: 'aquathlon',
  AQUABIKE: 'aquabike',
  AQUARUN: 'aquarun',
} as const;

export const RaceTypeNames: Record<RaceType, string> = {
  run: 'Running',
  tri: 'Triathlon',
  duathlon: 'Duathlon',
  bike: 'Cycling',
  aquathlon: 'Aquathlon',
  aquabike: 'Aquabike',
  aquarun: 'Aquarun',
};

/** The ids of the race distances that get special treatment when a race is added. The back end has the whole list. */
export const RaceDistanceId = {
  OTHER: 5,
  ULTRA_MARATHON: 11,
  DUATHLON: 12,
  CUSTOM_BIKE: 13,
  AQUABIKE: 14,
  AQUARUN: 15,
  AQUATHLON: 16,
  CUSTOM_RUN: 17,
} as const;

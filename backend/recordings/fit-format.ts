export const SEMICIRCLES_PER_DEGREE = 2 ** 31 / 180;

/** The moment from which the format counts its seconds, 31 December 1989, in seconds since 1970. */
export const FIT_EPOCH = Date.UTC(1989, 11, 31) / 1000;

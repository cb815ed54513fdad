export const SEMICIRCLES_PER_DEGREE = 2 ** 31 / 180;

/** The start of the format's time in seconds since 1970. It is the last day of 1989. */
export const FIT_EPOCH = Date.UTC(1989, 11, 31) / 1000;

export const SEMICIRCLES_PER_DEGREE = 2 ** 31 / 180;

/** The format counts its seconds from the last day of 1989. */
export const FIT_EPOCH = Date.UTC(1989, 11, 31) / 1000;

export const SEMICIRCLES_PER_DEGREE = 2 ** 31 / 180;

/** FIT files count seconds from 31 December 1989. This is that moment in seconds since 1970. */
export const FIT_EPOCH = Date.UTC(1989, 11, 31) / 1000;

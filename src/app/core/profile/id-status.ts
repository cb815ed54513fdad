/** The `status` of an `IdVerificationState`. Both middle ones read "in progress". */
export const IdStatus = { NOT_VERIFIED: 0, STARTED: 1, HANDED_IN: 2, VERIFIED: 3, FAILED: 4 } as const;

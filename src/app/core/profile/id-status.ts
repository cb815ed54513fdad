/** The `status` of an `IdVerificationState`. STARTED and HANDED_IN are both shown as "in progress". */
export const IdStatus = { NOT_VERIFIED: 0, STARTED: 1, HANDED_IN: 2, VERIFIED: 3, FAILED: 4 } as const;

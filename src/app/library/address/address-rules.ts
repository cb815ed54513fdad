/** Returns an error for an empty string and, unlike `required`, for one that contains only blanks. */
export const blankFault = (text: string): string | undefined => (text.trim() ? undefined : 'error.requiredField');

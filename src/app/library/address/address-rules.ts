/** Returns an error for an empty string and, unlike `required`, for one that contains only spaces. */
export const blankFault = (text: string): string | undefined => (text.trim() ? undefined : 'error.requiredField');

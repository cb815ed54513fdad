/** For a country's code or a state: blanks alone are no entry. */
export const blankFault = (text: string): string | undefined => (text.trim() ? undefined : 'error.requiredField');

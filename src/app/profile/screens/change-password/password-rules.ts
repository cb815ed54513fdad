const SHORTEST = 8;
const LONGEST = 50;
const TOO_SHORT = 'updatePassword.enterMinimumCharacters';
const REQUIRED = 'signup.fieldRequired';

export const oldPasswordFault = (password: string): string | undefined => (password ? undefined : REQUIRED);

export function newPasswordFault(password: string): string | undefined {
  if (!password) return REQUIRED;
  if (password.length < SHORTEST) return TOO_SHORT;
  // Refuse it instead of cutting it off: the login takes a password as it is.
  if (password.length > LONGEST) return 'signup.passwordTooLong';
  return [/[a-z]/, /\d/, /[A-Z]/].every((kind) => kind.test(password))
    ? undefined
    : 'updatePassword.passwordCombination';
}

export function repeatFault(repeat: string, password: string): string | undefined {
  if (!repeat) return REQUIRED;
  if (repeat.length < SHORTEST) return TOO_SHORT;
  return repeat === password ? undefined : 'updatePassword.passwordMisMatch';
}

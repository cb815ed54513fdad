const SHORTEST = 8;
const TOO_SHORT = 'updatePassword.enterMinimumCharacters';
const REQUIRED = 'signup.fieldRequired';

export const LONGEST_PASSWORD = 50;

export const oldPasswordFault = (password: string): string | undefined => (password ? undefined : REQUIRED);

export function newPasswordFault(password: string): string | undefined {
  if (!password) return REQUIRED;
  if (password.length < SHORTEST) return TOO_SHORT;
  return [/[a-z]/, /\d/, /[A-Z]/].every((kind) => kind.test(password))
    ? undefined
    : 'updatePassword.passwordCombination';
}

export function repeatFault(repeat: string, password: string): string | undefined {
  if (!repeat) return REQUIRED;
  if (repeat.length < SHORTEST) return TOO_SHORT;
  return repeat === password ? undefined : 'updatePassword.passwordMisMatch';
}

import { PASSWORD_REGEX } from '#core/constants/app-constants';

const SHORTEST = 8;
const LONGEST = 50;

/**
 * Returns the message keys of a password's errors. A password that is too long is refused, not cut: otherwise, the
 * member wouldn't know which one is stored.
 */
export function passwordFaults(password: string): string[] {
  if (!password) return ['signup.passwordRequired'];
  return [
    password.length < SHORTEST && 'signup.passwordLength',
    password.length > LONGEST && 'signup.passwordTooLong',
    !PASSWORD_REGEX.test(password) && 'signup.passwordAlpha',
  ].filter((fault) => fault !== false);
}

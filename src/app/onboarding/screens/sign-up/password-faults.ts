import { PASSWORD_REGEX } from '#core/constants/app-constants';

const SHORTEST = 8;
const LONGEST = 50;

/**
 * Returns the message keys for a password's errors. Refuses a password that is too long instead of cutting it off,
 * since the member wouldn't know what was stored.
 */
export function passwordFaults(password: string): string[] {
  if (!password) return ['signup.passwordRequired'];
  return [
    password.length < SHORTEST && 'signup.passwordLength',
    password.length > LONGEST && 'signup.passwordTooLong',
    !PASSWORD_REGEX.test(password) && 'signup.passwordAlpha',
  ].filter((fault) => fault !== false);
}

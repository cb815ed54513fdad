import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

const derive = (password: string, salt: string) => scryptSync(password, salt, 32);

export function hashPassword(password: string): string {
  const salt = randomBytes(16).toString('hex');
  return `${salt}:${derive(password, salt).toString('hex')}`;
}

export function passwordMatches(password: string, hash: string): boolean {
  const [salt = '', expected = ''] = hash.split(':');
  return timingSafeEqual(derive(password, salt), Buffer.from(expected, 'hex'));
}

export const PASSWORD_RULE = 'A password has 8 to 100 characters, with a capital letter and a number.';

export const isGoodPassword = (password: string): boolean => /^(?=.*[A-Z])(?=.*\d).{8,100}$/.test(password);

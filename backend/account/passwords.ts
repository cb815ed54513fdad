import { randomBytes, scrypt, scryptSync, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

const KEY_BYTES = 32;
const derive = promisify<string, string, number, Buffer>(scrypt);
const newSalt = () => randomBytes(16).toString('hex');
const hashOf = (salt: string, key: Buffer) => `${salt}:${key.toString('hex')}`;
const NOBODY = hashOf(newSalt(), randomBytes(KEY_BYTES));

export async function hashPassword(password: string): Promise<string> {
  const salt = newSalt();
  return hashOf(salt, await derive(password, salt, KEY_BYTES));
}

/** Hashes a password of the seed. Not for anything else, as it blocks all requests while it runs. */
export function hashSeedPassword(password: string): string {
  const salt = newSalt();
  return hashOf(salt, scryptSync(password, salt, KEY_BYTES));
}

/**
 * Whether a password matches a hash. There is no hash if nobody has the address that was typed. The check then takes
 * just as long, so that the response time doesn't reveal who is a member.
 */
export async function passwordMatches(password: string, hash = NOBODY): Promise<boolean> {
  const [salt = '', expected = ''] = hash.split(':');
  return timingSafeEqual(await derive(password, salt, KEY_BYTES), Buffer.from(expected, 'hex'));
}

export const PASSWORD_RULE = 'A password has 8 to 100 characters, with a capital letter and a number.';

export const isGoodPassword = (password: string): boolean => /^(?=.*[A-Z])(?=.*\d).{8,100}$/.test(password);

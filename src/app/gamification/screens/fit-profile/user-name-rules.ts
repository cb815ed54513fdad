export const LONGEST_USER_NAME = 12;
const SHORTEST_USER_NAME = 6;

/** Returns the message key for every rule that the name breaks. */
export function userNameFaults(name: string): string[] {
  return [
    !name && 'fitProfile.userNameRequired',
    name && (name.length < SHORTEST_USER_NAME || name.length > LONGEST_USER_NAME) && 'fitProfile.userNameLimit',
    !/^\w+$/.test(name) && 'fitProfile.userNameAlphaNumeric',
  ].filter((key): key is string => !!key);
}

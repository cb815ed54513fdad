import { expect, it } from 'vitest';
import { newPasswordFault } from './password-rules';

it.each([
  ['Abcdefg1', undefined],
  ['Abcdef1', 'updatePassword.enterMinimumCharacters'],
  ['Abcdefg1'.repeat(7), 'signup.passwordTooLong'],
  ['abcdefg1', 'updatePassword.passwordCombination'],
  ['Abcdefgh', 'updatePassword.passwordCombination'],
  ['ABCDEFé1', 'updatePassword.passwordCombination'],
])('judges the new password %s', (password, fault) => {
  expect(newPasswordFault(password)).toBe(fault);
});

import { expect, it } from 'vitest';
import { newPasswordFault } from './password-rules';

it.each([
  ['Abcdefg1', undefined],
  ['Abcdef1', 'updatePassword.enterMinimumCharacters'],
  ['abcdefg1', 'updatePassword.passwordCombination'],
  ['Abcdefgh', 'updatePassword.passwordCombination'],
  ['ABCDEFé1', 'updatePassword.passwordCombination'],
])('judges the new password %s', (password, fault) => {
  expect(newPasswordFault(password)).toBe(fault);
});

import { type FieldTree, required, type SchemaPath } from '@angular/forms/signals';
import { rule } from '#library/field/rules';
import './i18n/texts';

export const REQUIRED_FIELDS = 'lib.physicalAttributes.pleaseEnterRequiredFields';

/** Makes a text field required. Spaces alone don't count as a text. */
export function requireText(path: SchemaPath<string>, message: string): void {
  required(path, { message });
  rule(path, (text) => !!text && !text.trim() && message);
}

/** Returns the field's error message, unless the error is that the field is empty. */
export function faultOf<Value>(field: FieldTree<Value>): string | undefined {
  return field()
    .errorSummary()
    .find(({ message }) => message !== REQUIRED_FIELDS)?.message;
}

/** Whether nothing was entered. Input that can't be parsed leaves the value empty, but not the field. */
export function isEmpty<Value>(field: FieldTree<Value>): boolean {
  const errors = field().errorSummary();
  return errors.some(({ message }) => message === REQUIRED_FIELDS) && !errors.some(({ kind }) => kind === 'parse');
}

export const wasLeftEmpty = <Value>(field: FieldTree<Value>): boolean => field().touched() && isEmpty(field);

export const wasLeftWrong = <Value>(field: FieldTree<Value>): boolean => field().touched() && field().invalid();

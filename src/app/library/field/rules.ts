import { type FieldContext, type SchemaPath, validate, type ValidationError } from '@angular/forms/signals';

/**
 * Adds a validation function to a form's schema. The function returns an error string, a message key or nothing:
 * `rule(path.weight, weightFault)`, `rule(path.again, (again, { valueOf }) => mismatch(again, valueOf(path.password)))`.
 */
export function rule<Value>(
  path: SchemaPath<Value>,
  faultOf: (value: Value, context: FieldContext<Value>) => string | false | null | undefined,
): void {
  validate(path, (context) => {
    const message = faultOf(context.value(), context);
    return message ? { kind: 'rule', message } : undefined;
  });
}

const KINDS_WITH_TEXT = ['email', 'min', 'max', 'minLength', 'maxLength'];

/**
 * Returns the message for a form error: its own, or else the general message key of its kind, such as
 * 'error.requiredField'. To translate the message, pass the error's fields as its parameters.
 */
export function messageOf({ kind, message }: ValidationError): string {
  if (message) return message;
  if (kind === 'required') return 'error.requiredField';
  return `lib.field.${KINDS_WITH_TEXT.includes(kind) ? kind : 'invalid'}`;
}

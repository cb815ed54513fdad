import { type FieldContext, type SchemaPath, validate, type ValidationError } from '@angular/forms/signals';

/**
 * Puts a plain function into a form's schema. It returns what is wrong, as a text or a message key, or nothing:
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

/** An error's own message, else the general one of its kind. The error itself holds the text's parameters. */
export function messageOf({ kind, message }: ValidationError): string {
  if (message) return message;
  if (kind === 'required') return 'error.requiredField';
  return `lib.field.${KINDS_WITH_TEXT.includes(kind) ? kind : 'invalid'}`;
}

/**
 * A copy of some content with the value at a path like `forms.1.form_id` replaced, changed by a function, or taken
 * out where it is `undefined`.
 */
export function withValueAt(content: object, path: string, value: unknown): object {
  const copy = structuredClone(content);
  const keys = path.split('.');
  const last = keys.pop()!;
  const holder = keys.reduce<Record<string, unknown>>(
    (place, key) => place[key] as Record<string, unknown>,
    copy as Record<string, unknown>,
  );
  if (value === undefined) delete holder[last];
  else holder[last] = typeof value === 'function' ? value(holder[last]) : value;
  return copy;
}

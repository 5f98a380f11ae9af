import { type Fields, isFields } from '../../base/fields.ts';

/** What a stored JSON text holds; nothing when it is missing or broken. */
export function storedFields(text: string | null | undefined): Fields {
  try {
    const value: unknown = JSON.parse(text ?? '');
    return isFields(value) ? value : {};
  } catch {
    return {};
  }
}

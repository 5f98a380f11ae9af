/**
 * Types the browser search, which gives undefined when no place has one.
 */
export function findChromium(): string | undefined;

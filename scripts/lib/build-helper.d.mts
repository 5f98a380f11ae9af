/**
 * Types the helper's build, which gives the path of its script.
 */
export function buildHelper(folder: string): Promise<string>;
export function writeAppAddresses(folder: string): void;

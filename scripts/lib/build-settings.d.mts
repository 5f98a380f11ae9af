/**
 * Types the settings text, which is equal for equal settings.
 */
export function buildSettings(folder: string, environment: NodeJS.ProcessEnv): string;

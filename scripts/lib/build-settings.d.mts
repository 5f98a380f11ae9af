export function buildSettings(folder: string, environment: Record<string, string>): string;

export function buildInputs(folder: string, environment: NodeJS.ProcessEnv): string[];

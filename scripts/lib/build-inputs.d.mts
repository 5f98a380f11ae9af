/**
 * Types the build's inputs; without `byContent`, sizes and dates stand for sources.
 */
export function buildInputs(
  folder: string,
  environment: NodeJS.ProcessEnv,
  byContent?: boolean,
): string[];

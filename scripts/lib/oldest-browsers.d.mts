/**
 * Types what oldest-browsers.mjs derives from package.json: `chrome 105` becomes `{ chrome: 105 }`
 * and `chrome105`.
 */
export const OLDEST_BROWSERS: Record<string, number>;
export const BUILD_TARGET: string[];

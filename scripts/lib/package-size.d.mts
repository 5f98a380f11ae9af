/**
 * Only the sum of all files decides `isTooLarge`, not a single share.
 */
export function packageSize(files: readonly { url: string; size: number }[]): {
  text: string;
  isTooLarge: boolean;
};

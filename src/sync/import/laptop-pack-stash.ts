let stashed: string | null = null;

/** Leaves a pack that a person must look at for the import page, which is opened with `via=laptop`. */
export function stashLaptopPack(packText: string): void {
  stashed = packText;
}

export function takeLaptopPack(): string | null {
  const packText = stashed;
  stashed = null;
  return packText;
}

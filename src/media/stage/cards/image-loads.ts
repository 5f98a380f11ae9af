/** The loads of the pictures that the running build has placed. */
export const imageLoads: Promise<void>[] = [];

/** Runs a build and waits for its pictures only: one that failed earlier must not stop the next story. */
export async function picturesLoadedBy(build: () => void): Promise<void> {
  imageLoads.length = 0;
  build();
  await Promise.all(imageLoads.splice(0));
}

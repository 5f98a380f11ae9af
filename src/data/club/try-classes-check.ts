/** What fails is tried again at the next check, and must not look as if the records were not saved. */
export async function tryClassesCheck(check: () => Promise<boolean>): Promise<boolean> {
  try {
    return await check();
  } catch (error) {
    console.error('Could not check the classes', error);
    return false;
  }
}

import '../../src/main.tsx';
import { getStore } from '../../src/store/store.ts';
import { aChild } from '../../src/testing/club.ts';
import { signInAs } from '../../src/testing/sign-in.ts';

/** The real application, with one child to assess. */
export async function setUpClub(): Promise<void> {
  await signInAs('LEAD_TEACHER');
  await getStore().students.put(aChild());
}

Object.assign(globalThis, { setUpClub });

/*
 * Gives both kinds of code one result: a kind with its payload, or the failure unchanged from the
 * decoder.
 */
import { cleanFirstName } from '../home-codes.ts';
import type { HomePlan } from '../home-payload.ts';
import { readChildCodeText } from './child-code.ts';
import { CODE_IN_ADDRESS, decodeClassLink } from './class-link.ts';
import { classLinkPayload } from './class-practice.ts';
import type { CodeFailure } from './code-bits.ts';

export type PracticeRead = ({ ok: true } & Pick<HomePlan, 'kind' | 'payload'>) | CodeFailure;

export function readClassLink(text: string): PracticeRead {
  const link = decodeClassLink(text);
  return link.ok ? { ok: true, kind: 'CLASS', payload: classLinkPayload(link) } : link;
}

/** The typed name counts only where the code brings none. */
export function readChildCode(text: string, typedName = ''): PracticeRead {
  const code = readChildCodeText(text);
  if (!code.ok) return code;
  // Takes `ok` out, so the payload holds only the practice itself.
  const { ok, ...payload } = code;
  const first_name = payload.first_name || cleanFirstName(typedName);
  return { ok, kind: 'CHILD', payload: { ...payload, first_name } };
}

/** A text of either kind, as the camera reads it. */
export function readPracticeText(text: string): PracticeRead {
  // Only an address with `k=` counts as a class link. A bare class code goes to the child reader
  // and fails there as FORMAT, so typed class codes need `readClassLink`.
  return CODE_IN_ADDRESS.test(text) ? readClassLink(text) : readChildCode(text);
}

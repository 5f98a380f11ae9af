/*
 * Decides what the entry page does with its address: save the code in it, go on to the plan
 * already on the phone, or show the page. Each change of the address starts a new visit object,
 * and work begun in an older visit may finish but no longer changes the route. Scanned and typed
 * codes join the same path at take.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { messageOf } from '../../base/message-of.ts';
import { homeStore } from '../../data/home/home-store.ts';
import {
  type PracticeRead,
  readClassLink,
  readPracticeText,
} from '../../rules/home/codes/read-practice.ts';
import { replaceRoute, router } from '../../shell/routing/router.ts';
import { levelPicked } from '../family/visit.ts';

/** Opens what the address holds, and whatever is scanned or typed after that. */
export function useEntry() {
  const linkCode = router.query.get('k');
  const childCode = router.query.get('c');
  const isChanging = router.query.get('change') === '1';
  const isReady = useSignal(false);
  const isSaving = useSignal(false);
  const hasPlan = useSignal(false);
  /** Counted, so that the same message is read out again after a second try. */
  const error = useSignal<{ message: string; count: number } | null>(null);
  // The visit now on screen; the effect replaces it and its cleanup marks the old one as over.
  const shown = useRef({ isCurrent: true });

  function showError(message: string): void {
    // Two unreadable codes in a row give counts 1 and 2, and the page uses the count as the
    // alert's key.
    error.value = { message, count: (error.peek()?.count ?? 0) + 1 };
    isReady.value = true;
  }

  async function take(read: PracticeRead, raw: string): Promise<void> {
    if (!read.ok) return showError(read.message);
    // Taken before the save, because shown.current may be a later visit once the save is done.
    const opening = shown.current;
    error.value = null;
    isSaving.value = true;
    try {
      await homeStore.savePlan(raw, read.payload, read.kind, new Date().toISOString());
      levelPicked.value = true;
      if (opening.isCurrent) replaceRoute('/home/play');
    } catch (failure) {
      showError(`Could not save: ${messageOf(failure)}`);
    }
    isSaving.value = false;
  }

  async function open(opening: { isCurrent: boolean }): Promise<void> {
    const held = practiceInAddress(linkCode, childCode);
    const plans = await homeStore.plans();
    // The address changed while the plans were being read, so this answer is dropped.
    if (!opening.isCurrent) return;
    hasPlan.value = plans.length > 0;
    if (held) await take(held.read, held.raw);
    else if (hasPlan.value && !isChanging) replaceRoute('/home/play');
    else isReady.value = true;
  }

  useEffect(() => {
    const opening = { isCurrent: true };
    shown.current = opening;
    isReady.value = false;
    error.value = null;
    open(opening).catch(failure => showError(`Could not open the practice: ${messageOf(failure)}`));
    return () => {
      opening.isCurrent = false;
    };
  }, [linkCode, childCode, isChanging]);

  return {
    isReady: isReady.value,
    isSaving: isSaving.value,
    hasPlan: hasPlan.value,
    isChanging,
    error: error.value,
    take,
  };
}

function practiceInAddress(linkCode: string | null, childCode: string | null) {
  // The class link wins when both codes are present, and an empty k still counts as one.
  if (linkCode !== null) return { read: readClassLink(location.hash), raw: `k=${linkCode}` };
  return childCode === null ? null : { read: readPracticeText(childCode), raw: childCode };
}

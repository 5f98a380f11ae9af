import { computed, effect } from '@preact/signals';
import { useLayoutEffect, useMemo } from 'preact/hooks';
import type { VrnhFormInContext } from '../../../data/records/vrnh-forms.ts';
import type { VrnhFormRecord } from '../../../rules/model/vrnh-form-record.ts';
import { session } from '../../../shell/session/session.ts';
import type { PageRecords } from '../../../shell/use-records.ts';
import { stayOpen } from '../../../ui/ask-before-closing.ts';
import { OpenForm } from './open-form.ts';

/** To fill in a form takes half an hour, and a power cut warns nobody. */
const KEEP_EVERY_MS = 10_000;

/** A form that has been read; its draft is stored whenever the page may go away. */
export function useOpenForm(
  saved: VrnhFormRecord,
  records: PageRecords<VrnhFormInContext | null>,
): OpenForm {
  const form = useMemo(() => new OpenForm(saved, records), [records]);
  useLayoutEffect(() => {
    const listening = new AbortController();
    const { signal } = listening;
    // A phone ends an app in the background without a word.
    const onVisibility = () => document.hidden && void form.keepDraft();
    // Staying saves.
    const onUnload = (event: BeforeUnloadEvent) => {
      if (!form.isDirty) return;
      stayOpen(event);
      void form.keepDraft();
    };
    document.addEventListener('visibilitychange', onVisibility, { signal });
    window.addEventListener('beforeunload', onUnload, { signal });
    const forgetSave = session.beforeLock(() => form.keepDraft());
    const isDirty = computed(() => form.isDirty);
    const stopKeeping = effect(() => {
      if (!isDirty.value) return;
      const timer = setInterval(() => form.keepTyped(), KEEP_EVERY_MS);
      return () => clearInterval(timer);
    });
    form.arrive();
    return () => {
      listening.abort();
      stopKeeping();
      // Whoever locks the device right after leaving must not lose the answers.
      void form.leave().then(forgetSave);
    };
  }, [form]);
  return form;
}

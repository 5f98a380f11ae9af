/*
 * Draws the body of one form: a card for each section, holding its items and, where the section
 * asks for one, a free-text observation. The texts shown come from `form.texts`, and what the
 * adult types goes back through `form.answer` and `form.observe`, so no answer is kept here. The
 * bar of letters at the end serves whichever text field last had the focus, and it goes away while
 * the form can only be read.
 */
import { useSignal } from '@preact/signals';
import type { VrnhFormInContext } from '../../../data/records/vrnh-forms.ts';
import {
  TYPE_ITEM,
  VRNH_SECTIONS,
  type VrnhSection,
} from '../../../rules/records/vrnh/form-layout.ts';
import { VRNH_FORM_TYPE_LABELS } from '../../../rules/records/vrnh/time-points.ts';
import { IgboCharBar } from '../../../ui/fields/IgboCharBar.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { FormItem } from './FormItem.tsx';
import type { OpenForm } from './open-form.ts';
import styles from './VrnhForm.module.css';

type TextControl = HTMLInputElement | HTMLTextAreaElement;

interface FormSectionsProps {
  form: OpenForm;
  shown: VrnhFormInContext;
}

/** The seven sections, with one bar of Igbo letters for all their text fields. */
export function FormSections({ form, shown: { form: saved, taken } }: FormSectionsProps) {
  // A signal, so that the first focus of a text field redraws the bar and enables it.
  const lastField = useSignal<TextControl | null>(null);
  const { answers, observations } = form.texts;
  // Answering an item takes its number out of `problem.items`: with 7 and 12 missing, an answer to
  // 7 leaves the mark on 12 alone.
  const missing = form.problem.value?.items ?? [];
  // The stored type is left out, as a save refuses a taken type only when it differs from the
  // stored one. The adult can so return to it after trying another.
  const started = taken
    .filter(type => type !== saved.form_type)
    .map(type => VRNH_FORM_TYPE_LABELS[type]);
  const disabled = form.mode === 'READING';

  // Focus events of the fields bubble up to the page's div. A radio, a date or a button of the bar
  // itself leaves the last text field in place, or pressing a letter would lose its target.
  const noteField = ({ target }: Event) => {
    const field = target as TextControl;
    if (field.type === 'text' || field.type === 'textarea') lastField.value = field;
  };

  return (
    <div class="page" onFocusIn={noteField}>
      {VRNH_SECTIONS.map(section => (
        <Card key={section.no} title={section.title} class={styles.section}>
          <Introduction section={section} />
          {section.items.map(item => (
            <FormItem
              key={item.no}
              item={item}
              answer={answers[item.no]}
              suggestion={saved.prefill[item.no]}
              started={item.no === TYPE_ITEM ? started : []}
              isMissing={missing.includes(item.no)}
              disabled={disabled}
              onAnswer={text => form.answer(item.no, text)}
            />
          ))}
          {section.observationPrompt && (
            <TextField
              id={`obs-${section.no}`}
              label="Assessor's observation"
              hint={section.observationPrompt}
              rows={3}
              igbo={false}
              disabled={disabled}
              value={observations[section.no] ?? ''}
              onValue={text => form.observe(section.no, text)}
            />
          )}
        </Card>
      ))}
      {!disabled && (
        <div class={`no-print ${styles.letters}`}>
          <IgboCharBar
            target={{ current: lastField.value }}
            fieldLabel="VRNH form"
            disabled={!lastField.value}
          />
        </div>
      )}
    </div>
  );
}

/**
 * A section with neither part adds nothing above its items. `level` is the key, so it must not
 * repeat within a section.
 */
function Introduction({ section: { intro, suggestedWords } }: { section: VrnhSection }) {
  return (
    <>
      {intro && <p class="muted">{intro}</p>}
      {suggestedWords && (
        <div class={styles.words}>
          <b>Suggested words:</b>
          {suggestedWords.map(({ level, words }) => (
            <p key={level}>
              {level}: <span class="kid-text">{words}</span>
            </p>
          ))}
        </div>
      )}
    </>
  );
}

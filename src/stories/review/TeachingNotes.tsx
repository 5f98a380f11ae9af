/*
 * Shows an adult the teaching side of a story pack: Igbo prompts, key words, grammar words and
 * questions, headed by a warning while parts are still drafts. `TeachingNotes` takes the three
 * stages of the pack apart and passes each part to a `Notes` section. `InIgbo` adds the Igbo text
 * to a word or question that has one.
 */
import type { ComponentChildren } from 'preact';
import type { StoryPack, SyntaxAnchor } from '../../rules/stories/pack/story-pack.ts';
import { ANCHOR_LABELS, anchorWords } from '../../rules/stories/reading/grammar-anchors.ts';
import {
  ANCHOR_CATEGORIES,
  type AnchorCategory,
} from '../../rules/stories/reading/story-stages.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './TeachingNotes.module.css';

/** With every Igbo text of the pack: children are shown those too, so somebody must have read them. */
export function TeachingNotes({ pack }: { pack: StoryPack }) {
  // Without prompts the whole Igbo section is left out, whereas key words and questions keep their
  // heading and say that the book has none.
  const { igbo_background_prompts: prompts, preteach_vocab: words } = pack.preview_stage;
  const { questions } = pack.review_stage;
  return (
    <Card title="Teaching notes" class={styles.notes}>
      <Drafts pack={pack} />
      {prompts.length > 0 && (
        <Notes title="Talk about it in Igbo">
          <ul lang="ig">
            {prompts.map((prompt, index) => (
              <li key={index}>{prompt}</li>
            ))}
          </ul>
        </Notes>
      )}
      <Notes title="Key words" isEmpty={words.length === 0}>
        <ul>
          {words.map(({ en, gesture_cue, igbo_gloss }, index) => (
            <li key={index}>
              <b>{en}</b> — {gesture_cue}
              <InIgbo text={igbo_gloss} />
            </li>
          ))}
        </ul>
      </Notes>
      <Notes title="Grammar words">
        <ul>
          {ANCHOR_CATEGORIES.map(category => (
            <li key={category}>
              <b>{ANCHOR_LABELS[category].label}:</b>{' '}
              {grammarWords(category, pack.view_stage.syntax_anchors)}
            </li>
          ))}
        </ul>
      </Notes>
      <Notes title="Questions" isEmpty={questions.length === 0}>
        <ol>
          {questions.map(question => (
            <li key={question.q_id}>
              {question.en_prompt}{' '}
              <span class="muted">
                ({question.type === 'LITERAL' ? 'in the story' : 'think'}) Say together: “
                {question.recast_sentence_frame}”
              </span>
              <InIgbo text={question.igbo_support_prompt} />
            </li>
          ))}
        </ol>
      </Notes>
    </Card>
  );
}

function Drafts({ pack: { teaching_notes_status, igbo_fields_status } }: { pack: StoryPack }) {
  // Leaves before the alert is built, so that a fully reviewed pack gets no empty box.
  if (teaching_notes_status === 'REVIEWED' && igbo_fields_status === 'REVIEWED') return null;
  // The two states are independent. With reviewed notes and `MISSING` Igbo fields, the alert holds
  // just “Igbo prompts and meanings: not written yet.” For reviewed Igbo fields this text is
  // worked out but not drawn.
  const igboState = igbo_fields_status === 'MISSING' ? 'not written yet' : 'draft, not checked';
  return (
    <Alert tone="careful">
      {teaching_notes_status === 'DRAFT' && (
        <p>
          Draft: the key words, grammar words and questions were written for the app and need
          checking.
        </p>
      )}
      {igbo_fields_status !== 'REVIEWED' && <p>Igbo prompts and meanings: {igboState}.</p>}
    </Alert>
  );
}

/**
 * `isEmpty` has to come from the caller: `children` is a list element even when it has no entries,
 * so emptiness can't be seen from here.
 */
function Notes(props: { title: string; isEmpty?: boolean; children: ComponentChildren }) {
  return (
    <div>
      <h3>{props.title}</h3>
      {props.isEmpty ? <p class="muted">None in this book.</p> : props.children}
    </div>
  );
}

/**
 * Blank text counts as missing, so no label stands without words after it. `lang` covers the Igbo
 * words alone, because the label is English and a screen reader picks its pronunciation by that
 * attribute.
 */
function InIgbo({ text }: { text: string | undefined }) {
  if (!text?.trim()) return null;
  return (
    <p>
      <span class="muted">Igbo:</span> <span lang="ig">{text}</span>
    </p>
  );
}

/**
 * Two kinds of nothing are told apart. A pack without anchors leaves the search to the app, so
 * each category says “found automatically”. A pack with anchors, but no words for this category,
 * joins an empty list to `''`, and `||` turns that into “none in this book”.
 */
function grammarWords(category: AnchorCategory, anchors: readonly SyntaxAnchor[]): string {
  if (anchors.length === 0) return 'found automatically';
  return anchorWords(category, anchors).join(', ') || 'none in this book';
}

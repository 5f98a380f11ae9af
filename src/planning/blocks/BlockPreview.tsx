/*
 * Draws a read-only picture of a block type: its row in Schedule Builder, its settings and its big
 * screen. It is computed purely from the type passed in, so edits show here at once, even those
 * that cannot be saved yet. The row goes through mainText, the settings through valueText and the
 * screen through ScreenContent; these supply fallback texts for values that are still unset.
 */
import type {
  BlockField,
  BlockType,
  MainControl,
} from '../../rules/course/plan/block-types/block-type-record.ts';
import { lessonCode } from '../../rules/model/lesson-codes.ts';
import { movedMainLabel, screenWords } from '../../rules/planning/block-editor/type-edits.ts';
import { parseCardText } from '../../rules/planning/block-editor/type-problems.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { phaseLook } from '../builder/phase-look.ts';
import styles from './BlockPreview.module.css';
import {
  appScreenLabel,
  isSetByPlan,
  SET_WHEN_PLANNED,
  SEVERAL_OPTIONS,
  TEACHER_LABELS,
  UNSET_VALUE_LABELS,
} from './block-labels.ts';

/** The type as a planner and the children will meet it. */
export function BlockPreview({ type }: { type: BlockType }) {
  const { name, main, fields } = type;
  // Set when the row no longer shows the setting it would usually hold; that setting then gets a
  // line of its own among the settings, marked "From the row". RowPart uses the same check for its
  // notice.
  const moved = movedMainLabel(type);
  return (
    <Card title="Preview" tone="sunk" class={styles.preview} data-testid="block-preview">
      <h3>In Schedule Builder</h3>
      <div class={styles.row} data-testid="preview-row" {...phaseLook(type.phase)}>
        <p>
          <b>{name}</b> {type.scope === 'EVERY' && <span class="muted">every class</span>}
        </p>
        {main.kind !== 'NONE' && (
          <p>
            {main.label}{' '}
            <span class={styles.pill} data-testid="preview-main">
              {mainText(main)}
            </span>
          </p>
        )}
        <p>
          Teacher <span class={styles.pill}>{TEACHER_LABELS[type.who ?? '']}</span>
        </p>
        <p>
          {type.place === 'AWAY' ? 'Away' : 'Big screen'} ·{' '}
          {Number.isNaN(type.minutes) ? '?' : type.minutes} min
        </p>
      </div>

      <h3>Settings (read-only when you plan a session)</h3>
      <div class={styles.settings} data-testid="preview-settings">
        <b>{name} settings</b>
        {fields.map(field => (
          <Line key={field.id} label={field.label || 'Setting'} value={valueText(field)} />
        ))}
        {fields.length === 0 && <p class="muted">No settings.</p>}
        {moved && <Line label={moved} value="From the row" />}
        <Line label="Comments" value="A note for the teacher" />
      </div>

      <h3>Big screen</h3>
      <div class={styles.screen} data-testid="preview-screen" data-screen={type.screen}>
        <ScreenContent type={type} />
      </div>
    </Card>
  );
}

function Line({ label, value }: { label: string; value: string }) {
  return (
    <p class={styles.line}>
      <span class="muted">{label}</span> <span>{value}</span>
    </p>
  );
}

function ScreenContent({ type }: { type: BlockType }) {
  // APP, NONE, BOOK and WORDS have their own content, and any other kind of screen falls through
  // to a text card.
  switch (type.screen) {
    case 'APP':
      return <p>{appScreenLabel(type)}</p>;
    case 'NONE':
      return <p>Nothing: this block is away from the screen.</p>;
    case 'BOOK':
      return <p>The chosen book, page by page</p>;
    case 'WORDS':
      // Shows just the first word, as the screen has one word at a time: "cat cap clap" gives
      // "cat". With no words yet, a sample word fills the place.
      return <p class={styles.word}>{screenWords(type)[0] || 'ship'}</p>;
    default: {
      // The card text is split into a title and lines: "Sing!" followed by "Stand up" gives the
      // title "Sing!" and one line below it. Without a title the type's name stands in, so an
      // empty card still has a heading. Lines may repeat, which is why the index is their key.
      const { title, lines } = parseCardText(type.screen_text ?? '');
      return (
        <>
          {type.screen === 'QUIET' && <StatusPill>Quiet</StatusPill>}
          <b class={styles.title}>{title || type.name}</b>
          {lines.map((line, index) => (
            <p key={index}>{line}</p>
          ))}
        </>
      );
    }
  }
}

function mainText({ kind, label, value }: MainControl): string {
  // A type has no lesson of its own, so a fixed sample code shows what a chosen lesson will look
  // like.
  if (kind === 'LESSON') return `${lessonCode('SEASON_A', 'B1', 'L07')} ▾`;
  if (kind === 'BOOK') return `${UNSET_VALUE_LABELS.BOOK} ▾`;
  // A choice without a value (null or undefined) reads "Changes by lesson"; the other kinds show
  // their value, or the label if the value is empty.
  return kind === 'CHOICE' ? `${value ?? 'Changes by lesson'} ▾` : String(value || label);
}

function valueText(field: BlockField): string {
  const { id, kind, value } = field;
  // Checked before the kind, because a setting that the plan fills in has no start to show,
  // whatever value it holds.
  if (isSetByPlan(field)) return SET_WHEN_PLANNED;
  // The value's type depends on the kind. Anything but an array counts as an empty list here, so
  // the cases below can join and search without checking again.
  const list: readonly string[] = Array.isArray(value) ? value : [];
  switch (kind) {
    case 'TOGGLE':
      return value === true ? 'On' : 'Off';
    case 'SOUNDS':
      return list.join(' ') || 'None added';
    case 'NUMBER':
      return String(value ?? 0);
    case 'TEXT':
      return String(value || '(empty)');
    case 'CHOICE':
      return `${value || '(empty)'} ▾`;
    case 'LESSON':
    case 'BOOK':
      return `${UNSET_VALUE_LABELS[kind]} ▾`;
    default: {
      // Options are looked up by the field's id, and the labels come out in the order of the
      // options, not of the stored list: options A, B, C with C and A stored print "A, C". An id
      // without options, or a list that matches none, falls back to the text for an unset value of
      // that kind, or to nothing.
      const leftOut = SEVERAL_OPTIONS[id]?.filter(option => list.includes(option.value));
      return leftOut?.map(({ label }) => label).join(', ') || (UNSET_VALUE_LABELS[kind] ?? '');
    }
  }
}

/*
 * Translates messages between phone and big screen to and from compact JSON text. Lesson commands
 * and statuses have their top-level fields renamed to short keys here, while club messages are
 * handed to the remote-frame codec. Decoding tries that codec first, then reads the text as a
 * lesson frame, restores the long names and lets the lesson parsers judge the result. Both
 * directions use the same key tables, so a renamed key changes what either end understands.
 */
import { type Fields, isFields } from '../../../base/fields.ts';
import { type LessonCommand, parseLessonCommand } from '../../lessons/messages/lesson-command.ts';
import { type LessonStatus, parseLessonStatus } from '../../lessons/messages/lesson-status.ts';
import {
  type ClubMessage,
  decodeRemoteFrame,
  encodeRemoteFrame,
  LESSON_FRAME_VERSION,
  parseFrameEnvelope,
} from './remote-frame.ts';

export type RemoteMessage =
  | ClubMessage
  | { readonly kind: 'cmd'; readonly cmd: LessonCommand }
  | { readonly kind: 'status'; readonly status: LessonStatus };

type ShortKeys = Readonly<Record<string, string>>;

/**
 * Short names must be unique within a table, because decoding inverts it. A field without an entry
 * is silently left out of the frame, and the loose key type won't point that out.
 */
const COMMAND_KEYS: ShortKeys = {
  type: 'y',
  scene: 'sc',
  delta: 'd',
  step: 'n',
  on: 'o',
  play: 'p',
  action: 'a',
  quiz_item_ids: 'q',
  index: 'i',
  feedback: 'f',
  team: 'tm',
  story_id: 'st',
  stage: 'pv',
  game: 'g',
  tier: 'tr',
  tag: 'gt',
  overlay: 'ov',
  text: 'tx',
  zone: 'zn',
};

/**
 * Keyed by the fields of LessonStatus, so a new field without a short name fails to compile. The
 * two tables are independent: 'pv' is stage in a command but pvr in a status.
 */
const STATUS_KEYS: Readonly<Record<keyof LessonStatus, string>> = {
  scene: 'sc',
  step: 'n',
  steps: 'ns',
  step_kind: 'k',
  follow: 'fo',
  dark: 'dk',
  team: 'tm',
  song: 'sg',
  feedback: 'f',
  unit: 'u',
  quiz_item_ids: 'q',
  show_scaffolds: 'hs',
  focus: 'fc',
  pvr: 'pv',
  elkonin_blend: 'eb',
  game: 'gm',
  class_stars: 'cs',
  focused_tier: 'ft',
  t4_page: 'tp',
  t4_pages: 'tq',
  grammar_tag: 'gt',
  active_word: 'aw',
  words: 'wn',
  write: 'wr',
  overlay: 'ov',
  eye_rest: 'er',
  screen_sec: 'ss',
  stations: 'sa',
  exit_leaves: 'xl',
  trap_quiz: 'tz',
  say: 'sy',
};

export function encodeLessonFrame(message: RemoteMessage): string {
  const v = LESSON_FRAME_VERSION;
  switch (message.kind) {
    case 'cmd':
      return JSON.stringify({ v, t: 'c', c: shorten(message.cmd, COMMAND_KEYS) });
    case 'status':
      return JSON.stringify({ v, t: 's', s: shorten({ ...message.status }, STATUS_KEYS) });
    default:
      return encodeRemoteFrame(message);
  }
}

/** Reads the frames of both big screens. */
export function decodeLessonFrame(text: unknown): RemoteMessage | null {
  // Null from the first decoder only means that it found no message of its own, so the lesson
  // reading still gets its turn.
  return decodeRemoteFrame(text) ?? lessonMessageOf(text);
}

function lessonMessageOf(text: unknown): RemoteMessage | null {
  const envelope = parseFrameEnvelope(text);
  if (envelope?.screen !== 'lesson') return null;
  const { t, c, s } = envelope.frame;
  if (t === 'c' && isFields(c)) {
    const cmd = parseLessonCommand(lengthen(c, COMMAND_KEYS));
    // A command that the parser refuses comes back as null and is passed on as such, so no
    // half-valid message gets out.
    return cmd && { kind: 'cmd', cmd };
  }
  const status = t === 's' && isFields(s) ? parseLessonStatus(lengthen(s, STATUS_KEYS)) : null;
  return status && { kind: 'status', status };
}

function shorten(fields: Fields, keys: ShortKeys): Fields {
  return renamed(fields, Object.entries(keys));
}

function lengthen(fields: Fields, keys: ShortKeys): Fields {
  return renamed(
    fields,
    Object.entries(keys).map(([long, short]) => [short, long]),
  );
}

/**
 * Copies only the names listed, so unknown incoming fields never reach the parsers. Undefined is
 * dropped but null is kept: { game: null } must travel as "g":null. Values are not descended into,
 * so nested objects keep their own keys.
 */
function renamed(fields: Fields, names: readonly [from: string, to: string][]): Fields {
  const present = names.filter(([from]) => fields[from] !== undefined);
  return Object.fromEntries(present.map(([from, to]) => [to, fields[from]]));
}

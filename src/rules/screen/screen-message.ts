import { isFields, isListOf, isOneOf, isText } from '../../base/fields.ts';
import { parseSoundBoxState, type SoundBoxState } from '../lessons/sound-box-state.ts';
import { PHONICS_TEAMS, type PhonicsTeam } from '../model/club-constants.ts';
import {
  ANCHOR_CATEGORIES,
  type AnchorCategory,
  STORY_STAGES,
  type StoryStage,
} from '../stories/reading/story-stages.ts';

const HELLO_SCREENS = ['timer', 'groups', 'sounds', 'elkonin', 'story', 'lesson', 'club'] as const;
export type HelloScreen = (typeof HELLO_SCREENS)[number];

/** What the windows of one device tell each other. */
export type ScreenMessage =
  /** A big screen has just opened. */
  | { kind: 'hello'; screen: HelloScreen }
  /** The running timeline of that session has changed and is already stored. */
  | { kind: 'timeline'; class_session_id: string }
  | { kind: 'sound'; team: PhonicsTeam; week: number; phoneme_id: string }
  | { kind: 'elkonin'; team: PhonicsTeam; week: number; state: SoundBoxState }
  | StoryMessage;

/** Where the shared reading of a story stands; pages count from 0. */
export interface StoryMessage {
  kind: 'story';
  story_id: string;
  stage: StoryStage;
  page: number;
  anchors: readonly AnchorCategory[];
}

/** A clean copy of a message from another window; null for anything that is not one. */
export function parseScreenMessage(message: unknown): ScreenMessage | null {
  if (!isFields(message)) return null;
  const kind = message['kind'] as ScreenMessage['kind'];
  switch (kind) {
    case 'hello': {
      const { screen } = message;
      return isOneOf(HELLO_SCREENS, screen) ? { kind: 'hello', screen } : null;
    }
    case 'timeline': {
      const { class_session_id } = message;
      return isText(class_session_id) ? { kind: 'timeline', class_session_id } : null;
    }
    case 'sound': {
      const { team, week, phoneme_id } = message;
      if (!isOneOf(PHONICS_TEAMS, team) || !isWholeFrom(1, week) || !isText(phoneme_id))
        return null;
      return { kind: 'sound', team, week, phoneme_id };
    }
    case 'elkonin': {
      const { team, week } = message;
      const state = parseSoundBoxState(message['state']);
      if (!isOneOf(PHONICS_TEAMS, team) || !isWholeFrom(1, week) || !state) return null;
      return { kind: 'elkonin', team, week, state };
    }
    case 'story':
      return parseStoryMessage(message);
    default:
      kind satisfies never;
      return null;
  }
}

function parseStoryMessage(message: Record<string, unknown>): StoryMessage | null {
  const { story_id, stage, page, anchors } = message;
  if (!isText(story_id) || !isOneOf(STORY_STAGES, stage) || !isWholeFrom(0, page)) return null;
  const isAnchors = isListOf(anchors, anchor => isOneOf(ANCHOR_CATEGORIES, anchor));
  return isAnchors ? { kind: 'story', story_id, stage, page, anchors: [...anchors] } : null;
}

const isWholeFrom = (least: number, value: unknown): value is number =>
  Number.isInteger(value) && (value as number) >= least;

export function screenMessageText(message: ScreenMessage): string {
  return JSON.stringify(message);
}

/** Keeps two windows that mirror each other from sending the same state back and forth without end. */
export class ScreenSendGuard {
  private last = '';

  shouldSend(message: ScreenMessage, force = false): boolean {
    const text = comparableText(message);
    if (!force && text === this.last) return false;
    this.last = text;
    return true;
  }

  receive(message: ScreenMessage): void {
    this.last = comparableText(message);
  }
}

/** The copy has its fields in one order, however the sender wrote them down. */
function comparableText(message: ScreenMessage): string {
  return screenMessageText(parseScreenMessage(message) ?? message);
}

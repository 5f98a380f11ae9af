/*
 * Builds records for club-made block types, either from fixed starting values or from an existing
 * type. Both builders take the id suffix and the time from the caller and return a new record
 * without storing it. A copy sheds the `app` marks of its main control and fields.
 */
import { isOneOf, withField } from '../../../base/fields.ts';
import {
  type BlockField,
  type BlockType,
  CUSTOM_TYPE_PREFIX,
  FIELD_KINDS,
  type MainControl,
} from '../../course/plan/block-types/block-type-record.ts';
import { BLOCK_TYPE_TEXT_MAX } from '../../course/plan/block-types/clean-block-type.ts';

const COPY_MARK = ' (copy)';

export function newBlockType(suffix: string, now: string): BlockType {
  return {
    id: CUSTOM_TYPE_PREFIX + suffix,
    name: 'New block',
    about: '',
    phase: null,
    place: 'SCREEN',
    scope: 'EVERY',
    minutes: 10,
    min: 5,
    max: 30,
    who: 'T1',
    main: { kind: 'NONE', label: '' },
    fields: [],
    screen: 'CARD',
    screen_text: 'New block',
    updated_at: now,
  };
}

/** A type of the club's own: the application reads none of its settings and has no screen for it. */
export function copyBlockType(source: BlockType, suffix: string, now: string): BlockType {
  // The name is cut before the mark goes on, so the mark's 7 characters always survive and the
  // whole stays within the limit.
  const name = source.name.trim().slice(0, BLOCK_TYPE_TEXT_MAX.name - COPY_MARK.length) + COPY_MARK;
  return {
    ...withField(source, 'deleted_at', undefined),
    id: CUSTOM_TYPE_PREFIX + suffix,
    name,
    main: ownMain(source.main),
    fields: source.fields.filter(({ kind }) => isOneOf(FIELD_KINDS, kind)).map(ownField),
    ...(source.screen === 'APP' && { screen: 'CARD', screen_text: name }),
    updated_at: now,
  };
}

function ownMain({ app: _, ...main }: MainControl): MainControl {
  // Without its `app` mark, a choice with no options would have nothing to offer, so it becomes a
  // text control with the same label.
  const takesLessonChoices = main.kind === 'CHOICE' && !main.options?.length;
  return takesLessonChoices ? { kind: 'TEXT', label: main.label } : main;
}

function ownField({ app, ...field }: BlockField): BlockField {
  // Only a field that carried `app` gets the `f-` prefix; other ids stay as they are.
  const own = { ...field, id: app ? `f-${field.id}` : field.id };
  return field.kind === 'CHOICE' ? withField(own, 'value', field.value ?? field.options?.[0]) : own;
}

import { withField } from '../../../base/fields.ts';
import { isBuiltinType } from '../../course/plan/block-types/block-catalogue.ts';
import type {
  BlockField,
  BlockType,
  FieldKind,
  MainControl,
  MainKind,
  ScreenKind,
} from '../../course/plan/block-types/block-type-record.ts';
import { BUILTIN_BLOCK_TYPES } from '../../course/plan/block-types/builtin-block-types.ts';
import { MAX_BLOCK_FIELDS } from '../../course/plan/block-types/clean-block-type.ts';

const TWO_CHOICES = { options: ['First choice', 'Second choice'], value: 'First choice' } as const;

const NEW_MAIN_CONTROLS: Readonly<Record<MainKind, MainControl>> = {
  NONE: { kind: 'NONE', label: '' },
  LESSON: { kind: 'LESSON', label: 'Lesson' },
  BOOK: { kind: 'BOOK', label: 'Book' },
  CHOICE: { kind: 'CHOICE', label: 'Choice', ...TWO_CHOICES },
  TEXT: { kind: 'TEXT', label: 'Title' },
};

const STARTING_VALUES: Readonly<Partial<Record<FieldKind, Pick<BlockField, 'options' | 'value'>>>> =
  {
    TOGGLE: { value: true },
    CHOICE: TWO_CHOICES,
    NUMBER: { value: 0 },
    SOUNDS: { value: [] },
  };

const MAX_SOUNDS = 20;
const SOUND_MAX = 40;

/** A built-in type gets its own control back when that is of the kind. */
export function changeMainKind(type: BlockType, kind: MainKind): BlockType {
  const original = catalogueFormOf(type)?.main;
  return { ...type, main: original?.kind === kind ? original : NEW_MAIN_CONTROLS[kind] };
}

/** The label of the control that the application reads, when the row shows another in its place. */
export function movedMainLabel(type: BlockType): string | null {
  const original = catalogueFormOf(type)?.main;
  return original?.app && !type.main.app ? original.label : null;
}

export function changeFieldKind(field: BlockField, kind: FieldKind): BlockField {
  return field.app ? field : { id: field.id, label: field.label, kind, ...STARTING_VALUES[kind] };
}

/** One choice a line; the starting value stays while it is among them, corrected or not. */
export function parseChoices<Control extends BlockField | MainControl>(
  control: Control,
  text: string,
): Control {
  const options = text
    .split('\n')
    .map(line => line.trim())
    .filter(Boolean);
  const corrected = correctedChoices(control.options ?? [], options);
  const nowCalled = <Value>(choice: Value) => corrected.get(choice) ?? choice;
  const start = nowCalled(control.value);
  const value = options.find(option => option === start) ?? options[0];
  const earlier = Object.entries(control.renamed ?? {}).map(([old, now]) => [old, nowCalled(now)]);
  const renamed = Object.fromEntries([...earlier, ...corrected]);
  return withField<Control, 'value'>(
    { ...control, options, ...(Object.keys(renamed).length > 0 && { renamed }) },
    'value',
    value,
  );
}

/** New texts by the old ones in whose place they stand. When nothing is left of a list, it is another list. */
function correctedChoices(
  before: readonly string[],
  after: readonly string[],
): ReadonlyMap<unknown, string> {
  const isKept = (option: string) => after.includes(option);
  if (!before.some(isKept)) return new Map();
  return new Map(
    before.flatMap((old, i) => {
      const now = after[i];
      return now === undefined || isKept(old) || before.includes(now) ? [] : [[old, now]];
    }),
  );
}

export function parseSounds(text: string): string[] {
  const sounds = new Set(text.split(/[\s,]+/).filter(Boolean));
  return [...sounds].slice(0, MAX_SOUNDS).map(sound => sound.slice(0, SOUND_MAX));
}

export function addSetting(type: BlockType, suffix: string): BlockType {
  return withLastField(type, {
    id: `f-${suffix}`,
    label: 'New setting',
    kind: 'TOGGLE',
    value: true,
  });
}

/** The settings that a built-in type came with and no longer has. */
export function missingAppFields(type: BlockType): BlockField[] {
  const originals = catalogueFormOf(type)?.fields ?? [];
  return originals.filter(original => !type.fields.some(({ id }) => id === original.id));
}

export function putBackField(type: BlockType, id: string): BlockType {
  const field = missingAppFields(type).find(missing => missing.id === id);
  return field ? withLastField(type, field) : type;
}

export function moveField(type: BlockType, index: number, step: -1 | 1): BlockType {
  const [moved, other] = [type.fields[index], type.fields[index + step]];
  if (!moved || !other) return type;
  return replaceField(replaceField(type, index, other), index + step, moved);
}

export function deleteField(type: BlockType, index: number): BlockType {
  return { ...type, fields: type.fields.filter((_, at) => at !== index) };
}

export function replaceField(type: BlockType, index: number, field: BlockField): BlockType {
  return { ...type, fields: type.fields.map((old, at) => (at === index ? field : old)) };
}

export function changeScreenKind(type: BlockType, screen: ScreenKind): BlockType {
  return {
    ...type,
    screen,
    ...(screen === 'NONE' && { place: 'AWAY' }),
    ...(isCardScreen(screen) && !type.screen_text?.trim() && { screen_text: type.name }),
  };
}

/** The card goes on showing the name, as long as nobody gave it another title. */
export function renameType(type: BlockType, name: string): BlockType {
  const [title, ...lines] = type.screen_text?.split('\n') ?? [];
  const followsName = title === type.name;
  return { ...type, name, ...(followsName && { screen_text: [name, ...lines].join('\n') }) };
}

/** What the big screen shows one at a time. */
export function screenWords({ fields }: BlockType): readonly string[] {
  const words = fields.find(({ kind }) => kind === 'SOUNDS')?.value;
  return Array.isArray(words) ? words : [];
}

/** Whether the big screen shows the type's own text. */
export function isCardScreen(screen: ScreenKind): boolean {
  return screen === 'CARD' || screen === 'QUIET';
}

export function catalogueFormOf({ id }: BlockType): BlockType | null {
  return isBuiltinType(id) ? BUILTIN_BLOCK_TYPES[id] : null;
}

function withLastField(type: BlockType, field: BlockField): BlockType {
  return type.fields.length < MAX_BLOCK_FIELDS
    ? { ...type, fields: [...type.fields, field] }
    : type;
}

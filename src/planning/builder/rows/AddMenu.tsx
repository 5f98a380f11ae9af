/*
 * Lists what can be added at one place in the plan and commits the choice. Block types go in at an
 * index of the plan's blocks, for every class or for one class alone; class-only parts are instead
 * placed after a given row and are offered just in the single-class menu. Either way the menu
 * closes first, the changed plan goes to the planner, and the new row is brought to the user's
 * notice only if the planner accepts it.
 */
import type { ComponentChildren } from 'preact';
import { useEffect, useRef } from 'preact/hooks';
import {
  blockName,
  blockTypeGroups,
  durationText,
} from '../../../rules/course/plan/block-types/block-names.ts';
import { blockTypeMinutes } from '../../../rules/course/plan/block-types/block-type-effects.ts';
import {
  CLASS_BLOCK_DEFAULTS,
  CLASS_BLOCK_KINDS,
  type ClassBlockKind,
} from '../../../rules/course/plan/classes/class-only-parts.ts';
import { addClassBlock } from '../../../rules/course/plan/classes/class-part-edits.ts';
import {
  planClassName,
  rowKeysOfBlock,
  whoLabel,
} from '../../../rules/course/plan/classes/plan-classes.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import { addBlock, addTypedBlock } from '../../../rules/course/plan/plan-edits.ts';
import type { Phase } from '../../../rules/model/club-constants.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { IconButton } from '../../../ui/buttons/IconButton.tsx';
import { Chip } from '../../../ui/Chip.tsx';
import type { ClassView } from '../class-view.ts';
import { phaseLook } from '../phase-look.ts';
import { showRow } from '../show-row.ts';
import styles from './AddGap.module.css';

interface AddMenuProps {
  view: ClassView;
  /** For this class alone. */
  isOwn: boolean;
  /** Where a block goes in the plan, and which row a class-only part follows. */
  at: number;
  /**
   * Used by class-only parts alone; blocks are placed by the index instead.
   */
  after: string;
  onClose: () => void;
}

export function AddMenu({ view, isOwn, at, after, onClose }: AddMenuProps) {
  const { planner, plan, cls, openRow } = view;
  const { config } = view.day;
  const name = planClassName(cls);
  // Undefined means the block is for every class; otherwise the class key limits it to this one.
  const only = isOwn ? cls.key : undefined;
  const place = useRef<HTMLFieldSetElement>(null);
  // Runs once, when the menu appears. With "nearest" the page stays still if the menu is already
  // in view and else scrolls no further than needed.
  useEffect(() => place.current?.scrollIntoView({ block: 'nearest' }), []);

  // Takes a plan that already holds the new block at index "at". If the planner refuses it,
  // nothing more happens and the menu stays closed.
  const addToPlan = (changed: LessonPlan) => {
    onClose();
    if (!planner.commitPlan(changed)) return;
    // The new block is read back by the index it was inserted at: with "at" 2 it is blocks[2] of
    // the changed plan, not of the old one. A block can have several row keys, and the first one
    // is opened.
    openRow.value = rowKeysOfBlock(changed.blocks[at]!, cls.level)[0]!;
  };
  // Class-only parts live in class_blocks rather than blocks, so the insertion index is no help in
  // finding the new one afterwards.
  const addPart = (kind: ClassBlockKind) => {
    onClose();
    const changed = addClassBlock(plan, cls.key, after, kind, cls.level);
    if (!planner.commitPlan(changed)) return;
    // The edit returns a whole plan and not the new part's id, so the ids from before are compared
    // with those after. With a and b before and a, c and b after, c is the new part. A plan
    // without class_blocks gives an empty set, and then the first part found counts as new.
    const known = new Set(plan.class_blocks?.map(({ id }) => id));
    const added = changed.class_blocks?.find(({ id }) => !known.has(id));
    // The menu that closed was higher than a phone's window.
    if (added) requestAnimationFrame(() => showRow(added.id));
  };
  return (
    <fieldset
      ref={place}
      class={styles.menu}
      aria-label={isOwn ? `Add a part only ${name} does` : 'Add a block for every class'}
      data-testid="add-menu"
      onKeyDown={({ key }) => key === 'Escape' && onClose()}
    >
      <div class={styles.intro}>
        <p>
          {isOwn
            ? `Only ${name} does this. It uses ${name}’s own time, so later rows in this class move down.`
            : 'Adds the block for every class.'}
        </p>
        <IconButton icon="close" label="Close" onClick={onClose} />
      </div>
      <div class={styles.groups}>
        {blockTypeGroups(config).map(({ phase, label, types, yours }) => (
          <Group key={label} label={label} phase={phase}>
            {types.map(type => (
              <Entry
                key={type}
                id={type}
                name={blockName(type, config)}
                note={durationText(type, config)}
                onAdd={() =>
                  addToPlan(
                    addBlock(plan, type, at, only, blockTypeMinutes(config, type), cls.level),
                  )
                }
              />
            ))}
            {yours.map(type => (
              <Entry
                key={type.id}
                id={type.id}
                name={type.name}
                isYours
                note={`${type.min}–${type.max} min`}
                onAdd={() => addToPlan(addTypedBlock(plan, type, at, only))}
              />
            ))}
          </Group>
        ))}
      </div>
      {isOwn && (
        <Group label="Practice away from the big screen" phase={null}>
          {CLASS_BLOCK_KINDS.map(kind => {
            // The note is put together from these defaults, so it shows the place, the people and
            // the minutes before the part is added.
            const { title, where, who, minutes } = CLASS_BLOCK_DEFAULTS[kind];
            return (
              <Entry
                key={kind}
                id={kind}
                name={title}
                note={`${where} · ${whoLabel(who)} · ${minutes} min`}
                onAdd={() => addPart(kind)}
              />
            );
          })}
        </Group>
      )}
      {session.can('timeline.edit') && (
        <Link class="tap-link" href={href('/blocks')}>
          Edit block types in Teach › Blocks
        </Link>
      )}
    </fieldset>
  );
}

/**
 * A null phase is for entries that belong to no phase of the session, such as the class-only
 * parts.
 */
function Group(props: { label: string; phase: Phase | null; children: ComponentChildren }) {
  return (
    <fieldset class={styles.group} {...phaseLook(props.phase)}>
      <legend>{props.label}</legend>
      {props.children}
    </fieldset>
  );
}

interface EntryProps {
  /**
   * Ends up only in the test id, so tiered_qa gives add-tiered_qa; what gets added is decided by
   * onAdd.
   */
  id: string;
  name: string;
  note: string;
  /**
   * Marks a type from the club's own list with a chip; left out for the built-in ones.
   */
  isYours?: boolean;
  onAdd: () => void;
}

function Entry({ id, name, note, isYours, onAdd }: EntryProps) {
  return (
    <button type="button" class={styles.entry} data-testid={`add-${id}`} onClick={onAdd}>
      <b>
        {name} {isYours && <Chip>yours</Chip>}
      </b>
      <span class="muted small">{note}</span>
    </button>
  );
}

import { computed, type ReadonlySignal, type Signal, signal } from '@preact/signals';
import type { ClassEdit, ClubClasses } from '../../rules/club/classes/class-change.ts';
import { joinsFromOtherLevel, teamMembers } from '../../rules/club/classes/team-members.ts';
import type { Team } from '../../rules/model/team.ts';

type ClassFields = Pick<Team, 'name' | 'level' | 'logo'>;

const NEW_CLASS: ClassFields = { name: '', level: 'B1', logo: { icon: 'sun', color: 'GREEN' } };

export type TypedClass = ReturnType<typeof typedClass>;

/** All that the adult has touched in an editor that has just opened. */
export const typedClass = (team: Team | null) => ({
  reason: signal(''),
  changed: signal<Partial<ClassFields>>(team ? {} : NEW_CLASS),
  ticks: signal<ReadonlyMap<string, boolean>>(new Map()),
});

/**
 * What is typed and ticked in the class editor. It holds only what the adult touched; the rest
 * follows the records, which another window may change while the editor is open.
 */
export class ClassDraft {
  readonly reason: Signal<string>;
  readonly #opened: Team | null;
  readonly #records: ReadonlySignal<ClubClasses>;
  readonly #changed: Signal<Partial<ClassFields>>;
  readonly #ticks: Signal<ReadonlyMap<string, boolean>>;

  /** `team` is null for a new class. */
  constructor(
    team: Team | null,
    records: ReadonlySignal<ClubClasses>,
    typed: TypedClass = typedClass(team),
  ) {
    this.#opened = team;
    this.#records = records;
    this.reason = typed.reason;
    this.#changed = typed.changed;
    this.#ticks = typed.ticks;
  }

  /** The class as it was last read; null for a new one. */
  readonly team = computed(
    () =>
      this.#records.value.teams.find(team => team.team_id === this.#opened?.team_id) ??
      this.#opened,
  );

  readonly fields = computed<ClassFields>(() => {
    const { name, level, logo } = { ...NEW_CLASS, ...this.team.value, ...this.#changed.value };
    return { name, level, logo };
  });

  /** Apart from the other fields: a typed name must not redraw the list of children. */
  readonly level = computed(() => this.fields.value.level);

  readonly #members = computed(() => {
    const team = this.team.value;
    const members = team ? teamMembers(team, this.#records.value.students) : [];
    return new Set(members.map(child => child.student_id));
  });

  readonly ticked = computed<ReadonlySet<string>>(() => {
    const ticks = this.#ticks.value;
    return new Set([...this.#members.value, ...ticks.keys()].filter(id => ticks.get(id) ?? true));
  });

  /** The ticked children who come from another level. */
  readonly crossing = computed(() => {
    const { students, teams } = this.#records.value;
    const team = { team_id: this.team.value?.team_id ?? null, level: this.level.value };
    return students.filter(
      child =>
        child.active &&
        this.ticked.value.has(child.student_id) &&
        joinsFromOtherLevel(child, team, teams),
    );
  });

  /** A new value after every change of the draft and every read of the records. */
  readonly edit = computed<ClassEdit>(() => {
    const [ticked, members] = [this.ticked.value, this.#members.value];
    return {
      fields: this.#changed.value,
      added: new Set([...ticked].filter(id => !members.has(id))),
      removed: new Set([...members].filter(id => !ticked.has(id))),
      reason: this.reason.value,
    };
  });

  change(fields: Partial<ClassFields>): void {
    this.#changed.value = { ...this.#changed.value, ...fields };
  }

  tick(id: string, isTicked: boolean): void {
    const ticks = new Map(this.#ticks.value);
    if (isTicked === this.#members.value.has(id)) ticks.delete(id);
    else ticks.set(id, isTicked);
    this.#ticks.value = ticks;
  }
}

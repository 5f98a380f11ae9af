import { computed, signal } from '@preact/signals';
import type { TeamFields } from '../../rules/club/classes/team-edits.ts';
import { crossesLevel, teamMembers } from '../../rules/club/classes/team-members.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team, TeamLogo } from '../../rules/model/team.ts';
import type { Track } from '../../rules/model/tracks.ts';
import type { ClassEdit } from './class-change.ts';
import type { ClubClasses } from './club-classes.ts';

/** What is typed and ticked in the class editor. */
export class ClassDraft {
  readonly name = signal('');
  readonly level = signal<Track>('B1');
  readonly logo = signal<TeamLogo>({ icon: 'sun', color: 'GREEN' });
  readonly reason = signal('');
  readonly ticked = signal<ReadonlySet<string>>(new Set());
  /** The members when the editor opened. */
  readonly #members: ReadonlySet<string>;
  readonly #team: Team | null;

  constructor(team: Team | null, students: readonly Student[]) {
    this.#team = team;
    this.#members = new Set(team && teamMembers(team, students).map(child => child.student_id));
    this.ticked.value = this.#members;
    if (!team) return;
    this.name.value = team.name;
    this.level.value = team.level;
    this.logo.value = team.logo;
  }

  tick(id: string, isTicked: boolean): void {
    const ticked = new Set(this.ticked.value);
    if (isTicked) ticked.add(id);
    else ticked.delete(id);
    this.ticked.value = ticked;
  }

  readonly edit = computed<ClassEdit>(() => {
    const ticked = this.ticked.value;
    const fields = { name: this.name.value, level: this.level.value, logo: this.logo.value };
    return {
      fields: changedFields(fields, this.#team),
      added: new Set([...ticked].filter(id => !this.#members.has(id))),
      removed: new Set([...this.#members].filter(id => !ticked.has(id))),
      reason: this.reason.value,
    };
  });

  /** The ticked children who come from another level. */
  crossing({ students, teams }: ClubClasses): Student[] {
    const level = this.level.value;
    return students.filter(
      child =>
        child.active &&
        this.ticked.value.has(child.student_id) &&
        child.team_id !== this.#team?.team_id &&
        crossesLevel(child, { level }, teams),
    );
  }
}

function changedFields(fields: TeamFields, team: Team | null): Partial<TeamFields> {
  const changed = Object.entries(fields).filter(
    ([field, value]) => value !== team?.[field as keyof TeamFields],
  );
  return Object.fromEntries(changed);
}

/*
 * The button that names a class, shared by the wide table and the narrow list. The caller chooses
 * the line of text and the test id; the count of checked children comes from `checkedText` and is
 * left out when that gives nothing. Pressing it reports the class's id through `onOpen`.
 */
import { TeamBadge } from '../../../ui/teams/TeamBadge.tsx';
import { ClassButton } from '../ClassButton.tsx';
import styles from './SoundsTable.module.css';
import { type ClassWithSounds, checkedText } from './sound-texts.ts';

interface SoundsClassButtonProps extends ClassWithSounds {
  line: string;
  testid: string;
  onOpen: (classId: string) => void;
}

/** A class with how many of its children have a result at all. */
export function SoundsClassButton({ model, view, line, testid, onOpen }: SoundsClassButtonProps) {
  // Set in bold with its own style when too few children were checked, so that the missing Secure
  // figure explains itself.
  const checked = checkedText(view);
  return (
    <ClassButton data-testid={testid} onClick={() => onOpen(view.id)}>
      <TeamBadge team={model.team} logoSize="1.4em" withLevel /> <small>{line}</small>{' '}
      {checked && (
        <small data-testid="class-sounds-checked">
          {view.tooFew ? <b class={styles.tooFew}>{checked}</b> : checked}
        </small>
      )}
    </ClassButton>
  );
}

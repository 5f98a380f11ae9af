/*
 * Writes a week-1 list's label and, if the board can name one, its adult; a `data-testid` goes on
 * the label alone, without the adult.
 */
import type { BaselineWave } from '../../../rules/model/class-session.ts';
import type { OpenBoard } from './open-board.ts';
import { listLabel } from './week-one-lists.ts';

interface ListNameProps {
  open: OpenBoard;
  list: Pick<BaselineWave, 'wave' | 'seat'>;
  'data-testid'?: string;
}

/** `First half · A1 · Ngozi` */
export function ListName({ open, list, ...label }: ListNameProps) {
  const adult = open.adultOfList(list);
  return (
    <>
      <span {...label}>{listLabel(list)}</span>
      {adult && ` · ${adult}`}
    </>
  );
}

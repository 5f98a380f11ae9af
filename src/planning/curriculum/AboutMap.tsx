/*
 * Explains the curriculum map to teachers in fixed words. It takes no props and reads no data, so
 * the lesson codes, the merge weeks 4 and 8, the review lesson 12 and the order of the seasons are
 * plain text here: when one of those rules changes, this wording has to be changed by hand. The
 * one working part is the link to the mission cards.
 */
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { Fold } from '../../ui/layout/Fold.tsx';

export function AboutMap() {
  return (
    <Fold title="About this map" class="no-print">
      <p>
        Every level has its own twelve lessons a season: SA-F1-L01 to SA-F1-L12, and the same for
        the other levels. Each class follows the lessons of its own level, so classes can be at
        different places. Lessons 4 and 8 are merge weeks, and lesson 12 is the review lesson. After
        a season the next one starts (A, B, C, then A again), with the same sounds and new words and
        stories. This map is a first version, taken from the course document; it still awaits
        review.
      </p>
      <p>
        The picture book and its questions, the warm-up, the game and the take-home reminder belong
        to every class and stand on the Shared tab. The picture book goes on from the one read last
        time.
      </p>
      <p>
        Moving up a level is decided by the lead teacher and told to the child and family in person,
        never shown on the big screen.
      </p>
      <p>
        Self-check cards for Intermediate and Advanced in Groups:{' '}
        <Link href={href('/club/cards')}>Mission cards</Link>
      </p>
    </Fold>
  );
}

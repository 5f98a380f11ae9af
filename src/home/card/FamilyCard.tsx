/*
 * Loads the child named in the route and hands the data to `CardMaker`, or shows a message with a
 * way back when there is no such child.
 */
import { loadFamilyCard } from '../../data/home/family-card.ts';
import { MessagePage } from '../../shell/routing/MessagePage.tsx';
import { router } from '../../shell/routing/router.ts';
import { useRecords } from '../../shell/use-records.ts';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { CardMaker } from './CardMaker.tsx';
import { loadCardFont } from './draw-family-card.ts';

const TO_LIST = { path: '/students', label: 'Back to the list' };

/** A picture for a child's family that says what the child did well. */
export function FamilyCard() {
  const id = router.query.get('id') ?? '';
  const records = useRecords(async () => {
    // The font is awaited along with the data because `CardMaker` draws as soon as it is mounted.
    // A font that fails to load does not reject, so it can't keep the page from opening.
    const [data] = await Promise.all([loadFamilyCard(id), loadCardFont()]);
    return data;
  }, [id]);
  return (
    <Loaded records={records} what="the child">
      {data =>
        data ? (
          <CardMaker key={id} data={data} sessionId={router.query.get('session')} />
        ) : (
          <MessagePage title="Child not found" icon="students" way={TO_LIST}>
            This child is not on this device. They may have been deleted.
          </MessagePage>
        )
      }
    </Loaded>
  );
}

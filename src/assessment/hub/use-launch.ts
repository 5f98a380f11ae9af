import type { Launch } from '../../rules/assessment/hub/launch.ts';
import { href, markPlace, openRoute } from '../../shell/routing/router.ts';
import { useAction } from '../../ui/use-action.ts';

/** Links into a run for which something has to be stored first: the run opens only once it is. */
export function useLaunch() {
  const { run, ...state } = useAction();

  /** The attributes of such a link; without `before` it is a link like any other. */
  function linkTo({ path, query }: Launch, before?: (() => Promise<unknown>) | null) {
    const onClick = (event: Event) => {
      if (!before) return;
      event.preventDefault();
      void run('save', async () => {
        const isStillHere = markPlace();
        await before();
        if (isStillHere()) openRoute(path, query);
      });
    };
    return { href: href(path, query), onClick };
  }

  return { ...state, linkTo };
}

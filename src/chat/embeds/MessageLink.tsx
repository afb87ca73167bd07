import { OutsideLink } from '@/core/ui/OutsideLink';
import { parseWatchLink, useWatchTargetStore } from '@/media/watchTarget';

/** A link in the text of a message. */
export function MessageLink({ url }: { url: string }) {
  const target = parseWatchLink(url);
  if (!target) return <OutsideLink href={url}>{url}</OutsideLink>;
  return (
    <a
      href={url}
      onClick={(event) => {
        event.preventDefault();
        useWatchTargetStore.getState().open(target);
      }}
    >
      {url}
    </a>
  );
}

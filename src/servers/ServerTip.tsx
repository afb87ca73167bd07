/*
 * Lists the members who are in a server's voice channels, in a box placed in the document body
 * beside a given rectangle. The presence map is read through the server's own channels into a set
 * of ids, and that set filters the member list, so names and order come from the members.
 */
import { Volume2 } from 'lucide-react';
import { createPortal } from 'react-dom';
import { useChannels, useMembers } from '@/core/servers/serverLists';
import { Avatar } from '@/core/ui/Avatar';
import { cx } from '@/core/ui/cx';
import type { Server } from '@/core/wire/servers';
import styles from './ServerTip.module.css';

const GAP_PX = 12;
const WINDOW_MARGIN_PX = 8;
/** Keeps a tip of usual height inside the window. */
const ROOM_BELOW_PX = 340;

interface ServerTipProps {
  server: Server;
  /** The pill's place in the window. */
  beside: DOMRect;
  voicePresence: Record<string, string[]>;
}

/** Who is in voice on a server; nothing while nobody is. */
export function ServerTip({ server, beside, voicePresence }: ServerTipProps) {
  const members = useMembers(server.id);
  const channels = useChannels(server.id);
  // A voice channel without an entry adds nobody, and entries for channels outside this server's
  // list are passed over.
  const inVoice = new Set(
    channels.flatMap(({ id, type }) => (type === 'Voice' ? (voicePresence[id] ?? []) : [])),
  );
  const people = members.filter(({ id }) => inVoice.has(id));
  if (people.length === 0) return null;
  // Follows the pill, but stays high enough to leave the reserved room below; the margin wins in a
  // low window. At a height of 800, a pill at 700 gives 460. At 300 the inner result is -40, so
  // the tip stands at 8.
  const top = Math.max(WINDOW_MARGIN_PX, Math.min(beside.top, window.innerHeight - ROOM_BELOW_PX));
  return createPortal(
    <div className={cx('float', styles.tip)} role="tooltip" style={{ top, left: beside.right + GAP_PX }}>
      <b>{server.name}</b>
      <span className="live-n">
        <Volume2 className="s" aria-hidden />
        {people.length} in voice
      </span>
      <ul>
        {people.map(({ id, displayName, avatarUrl, accentColor }) => (
          <li className="row" key={id}>
            <Avatar name={displayName} url={avatarUrl} color={accentColor} size={24} />
            <span className="cut">{displayName}</span>
          </li>
        ))}
      </ul>
    </div>,
    document.body,
  );
}

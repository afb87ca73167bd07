/*
 * Lists who is in a voice channel, with people kept apart from bots. On wide layouts the people
 * are summed up in one button that unfolds their rows, on phones their rows are shown directly,
 * and bots have rows in both. The button only switches expandedVoice in the workspace store; the
 * new value comes back to it through VoiceChannelPeople as a prop.
 */
import { LayoutGrid } from 'lucide-react';
import { useAuthStore } from '@/core/auth/authStore';
import { useMembersById } from '@/core/servers/serverRights';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { VoiceFace } from '@/voice/VoiceFace';
import { VoiceMemberRow } from '@/voice/VoiceMemberRow';
import { useVoiceStore } from '@/voice/voiceStore';
import { openOverlay } from '../overlaysStore';
import { useBotIds } from '../useBotIds';
import { pickChannel } from '../voicePlaces';
import { toggleVoiceList, useWorkspaceStore } from '../workspaceStore';
import { namesInVoice } from './namesInVoice';
import styles from './VoiceChannelPeople.module.css';

/**
 * Limits the faces, not the names or rows: six people give four faces beside a text such as "Ana,
 * Bo and 4 others".
 */
const MAX_FACES = 4;

/** Who is in a voice channel: in one line, or one by one. */
export function VoiceChannelPeople({ channelId, userIds }: { channelId: string; userIds: string[] }) {
  const isPhone = useMediaQuery();
  // Kept per channel, so each one unfolds by itself; a channel without an entry starts folded.
  const expanded = useWorkspaceStore((state) => state.expandedVoice[channelId] ?? false);
  const membersById = useMembersById();
  const botIds = useBotIds();
  // The two filters split userIds without overlap and keep its order. With only bots present,
  // people is empty and no summary is drawn.
  const people = userIds.filter((id) => !botIds.has(id));
  const bots = userIds.filter((id) => botIds.has(id));

  // Serves people and bots alike. For an id that is not among the loaded members, person is
  // undefined and the row has only the id to go by.
  const row = (userId: string) => (
    <VoiceMemberRow
      key={userId}
      userId={userId}
      channelId={channelId}
      isBot={botIds.has(userId)}
      person={membersById.get(userId)}
      onMenu={(target) => openOverlay('voiceUserMenu', target)}
      onWatch={pickChannel}
    />
  );
  return (
    <>
      {!isPhone && people.length > 0 && (
        <Summary channelId={channelId} userIds={people} expanded={expanded} />
      )}
      {(isPhone || expanded) && people.map(row)}
      {bots.length > 0 && (
        <>
          <div className={styles.apps}>
            <LayoutGrid className="s" aria-hidden /> Apps
          </div>
          {bots.map(row)}
        </>
      )}
    </>
  );
}

interface SummaryProps {
  channelId: string;
  userIds: string[];
  expanded: boolean;
}

function Summary({ channelId, userIds, expanded }: SummaryProps) {
  const ownId = useAuthStore((state) => state.user?.id);
  const membersById = useMembersById();
  // One person sharing in this channel is enough, and a channel without a list of sharers counts
  // as not live. The selector returns a boolean, so a change of sharers renders the button again
  // only if the answer flips.
  const isLive = useVoiceStore(({ screenSharers }) =>
    userIds.some((id) => screenSharers[channelId]?.includes(id)),
  );
  // "you" is lower case because namesInVoice capitalizes the first letter of the whole text: alone
  // it becomes "You", after another name "Ana and you". An id without a loaded member reads
  // "Member".
  const names = userIds.map((id) => (id === ownId ? 'you' : (membersById.get(id)?.displayName ?? 'Member')));
  return (
    <button
      type="button"
      className={styles.summary}
      aria-expanded={expanded}
      title={expanded ? 'Hide the list' : 'Show everyone in this call'}
      onClick={() => toggleVoiceList(channelId)}
    >
      <span className="faces">
        {userIds.slice(0, MAX_FACES).map((id) => (
          <VoiceFace key={id} userId={id} person={membersById.get(id)} base={styles.face} />
        ))}
      </span>
      <span className="grow cut">{namesInVoice(names)}</span>
      {isLive && <span className="tag live">LIVE</span>}
    </button>
  );
}

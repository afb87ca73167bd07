/*
 * Fits the general conversation view to two people: it supplies the source of messages, the
 * rights, the names and the pieces that only direct messages have. Those are built by plain
 * functions outside the component and memoized, so the view gets the same objects until something
 * they are made from changes. Typing comes live from the social store, and leaving the
 * conversation tells that store to forget its open unread mark.
 */
import { useEffect, useMemo } from 'react';
import {
  Conversation,
  type ConversationJump,
  type ConversationParts,
} from '@/chat/conversation/Conversation';
import type { ConversationPlace } from '@/chat/conversation/ConversationPlace';
import type { People } from '@/chat/messages/chatPerson';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar } from '@/core/ui/Avatar';
import type { CurrentUser, PersonSummary } from '@/core/wire/people';
import type { DirectMessage } from '@/core/wire/social';
import { BuzzButton } from './BuzzButton';
import { dmCard } from './DmCard';
import styles from './DmConversation.module.css';
import { dmLine } from './DmLine';
import { directSource } from './directSource';

/**
 * One shared list, so that typingNames stays the same object whenever nobody is typing; a new
 * empty array would look like a change.
 */
const NOBODY: string[] = [];

interface DmConversationProps {
  conversationId: string;
  other: PersonSummary;
  currentUser: CurrentUser;
  onOpenSettings: () => void;
  /** Shown beside a call, which covers the rest of the program. */
  isEmbedded?: boolean;
  jump: ConversationJump;
}

/**
 * Needs the name alone, so a new person object with the same name does not lead to a new place.
 */
const directPlace = (otherName: string): ConversationPlace => ({
  label: `Messages with ${otherName}`,
  pollName: `@${otherName}`,
  rights: { canPin: true, canUseCommands: false, canSendVoiceMessages: true, canMentionAll: false },
});

const directParts = (
  conversationId: string,
  other: PersonSummary,
  { id, displayName }: CurrentUser,
): ConversationParts<DirectMessage> => ({
  // Drawn by the same component whether or not there are messages; only the sentence below the
  // name differs.
  beginning: (isEmpty) => <DmBeginning other={other} isEmpty={isEmpty} />,
  // An own name that is empty becomes 'You'. The id decides from whose side a call or buzz is
  // told.
  renderLine: (message) => dmLine(message, id, displayName || 'You', other.displayName),
  renderCard: dmCard,
  composerTool: <BuzzButton conversationId={conversationId} />,
});

/** What two people write to each other. Another conversation gets a view of its own. */
export function DmConversation(props: DmConversationProps) {
  const { conversationId, other, currentUser } = props;
  // The source belongs to one conversation and is made anew only when the id changes.
  const source = useMemo(() => directSource(conversationId), [conversationId]);
  // Picks out this conversation's entry, so typing in another one does not render this view again.
  const isTyping = useSocialStore(({ dmTyping }) => dmTyping[conversationId]);
  // Keyed by id, so that the author of a message can be looked up directly.
  const people: People = useMemo(
    () => new Map([other, currentUser].map((person) => [person.id, person])),
    [other, currentUser],
  );
  // Whoever comes back later has seen these.
  useEffect(() => () => useSocialStore.getState().forgetOpenUnread(conversationId), [conversationId]);

  const { displayName } = other;
  return (
    <Conversation
      source={source}
      place={useMemo(() => directPlace(displayName), [displayName])}
      parts={useMemo(
        () => directParts(conversationId, other, currentUser),
        [conversationId, other, currentUser],
      )}
      currentUser={currentUser}
      people={people}
      typingNames={useMemo(() => (isTyping ? [displayName] : NOBODY), [isTyping, displayName])}
      jump={props.jump}
      onOpenSettings={props.onOpenSettings}
      isEmbedded={props.isEmbedded}
    />
  );
}

/**
 * The name and picture stand here in both cases, so the top of the history shows whose
 * conversation it is even after one has paged all the way back.
 */
function DmBeginning({ other, isEmpty }: { other: PersonSummary; isEmpty: boolean }) {
  return (
    <div className={styles.beginning}>
      <Avatar name={other.displayName} url={other.avatarUrl} color={other.accentColor} size={72} />
      <h2 className="cut">{other.displayName}</h2>
      <p>
        {isEmpty
          ? `This is the start of your conversation with ${other.displayName}.`
          : 'Beginning of conversation'}
      </p>
    </div>
  );
}

import { Hash, Search } from 'lucide-react';
import { type KeyboardEvent, type RefObject, useId, useMemo, useRef, useState } from 'react';
import { useChatStore } from '@/core/chat/chatStore';
import { useAllChannels } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar } from '@/core/ui/Avatar';
import { Badge } from '@/core/ui/Badge';
import { Dialog } from '@/core/ui/Dialog';
import { SETTLE_MS, settleMoved } from '@/core/ui/settleMoved';
import type { NavigationTarget } from '@/core/wire/navigation';
import { findPlaces, listPlaces, type Place } from './places';
import styles from './SwitcherDialog.module.css';

interface SwitcherDialogProps {
  /** What was typed before it was there. */
  typed: RefObject<string>;
  onOpen: (target: NavigationTarget) => void;
  onClose: () => void;
}

export function SwitcherDialog(props: SwitcherDialogProps) {
  const field = useRef<HTMLInputElement>(null);
  return (
    <Dialog
      title="Quick switcher"
      hideHeader
      mark="prompt-overlay"
      className={styles.switcher}
      initialFocus={field}
      onClose={props.onClose}
    >
      <Switcher {...props} field={field} />
    </Dialog>
  );
}

interface SwitcherProps extends SwitcherDialogProps {
  field: RefObject<HTMLInputElement | null>;
}

/** Starts with the window, which may first have to end a full screen: by then, more has been typed. */
function Switcher({ typed, onOpen, field }: SwitcherProps) {
  const id = useId();
  const [query, setQuery] = useState(() => typed.current);
  const [wanted, setWanted] = useState<string>();
  const [lostAt, setLostAt] = useState(Number.NEGATIVE_INFINITY);
  const { places, isKnown } = usePlaces(query);
  // By name, as news may move the places just before Enter.
  const found = places.findIndex(({ key }) => key === wanted);
  const highlight = Math.max(0, found);
  // While conversations or channels are on their way, the best match may still be missing.
  if (found < 0 && places[0] && (wanted || isKnown)) {
    // Others have just deleted or renamed it: Enter was meant for it, not for the one that is highlighted now.
    if (wanted) setLostAt(performance.now());
    setWanted(places[0].key);
  }
  const optionId = (index: number) => `${id}-${index}`;

  function moveTo(index: number) {
    if (!places[index]) return;
    setWanted(places[index].key);
    document.getElementById(optionId(index))?.scrollIntoView({ block: 'nearest' });
  }

  function onKeyDown(event: KeyboardEvent) {
    // Enter and the arrows also serve to compose letters.
    if (event.nativeEvent.isComposing) return;
    if (event.key === 'ArrowDown') moveTo(highlight + 1);
    else if (event.key === 'ArrowUp') moveTo(highlight - 1);
    else if (event.key === 'Enter') {
      const chosen = places[highlight];
      if (chosen && performance.now() - lostAt > SETTLE_MS) onOpen(chosen.target);
    } else return;
    event.preventDefault();
  }

  return (
    <>
      <label className={styles.field}>
        <Search aria-hidden />
        <input
          ref={field}
          role="combobox"
          aria-expanded={places.length > 0}
          aria-controls={`${id}-list`}
          aria-activedescendant={places.length > 0 ? optionId(highlight) : undefined}
          aria-autocomplete="list"
          aria-label="Where would you like to go?"
          placeholder="Where would you like to go?"
          autoComplete="off"
          spellCheck={false}
          value={query}
          onChange={(event) => {
            setQuery(event.target.value);
            moveTo(0);
            setWanted(undefined);
          }}
          onKeyDown={onKeyDown}
        />
      </label>
      <div
        // News may move another place under the mouse just before a press, and the next words would go there.
        ref={settleMoved}
        className={styles.list}
        role="listbox"
        id={`${id}-list`}
        aria-label="Channels and direct messages"
        onMouseDown={(event) => event.preventDefault()}
      >
        {places.map((place, index) => (
          <Option
            key={place.key}
            id={optionId(index)}
            place={place}
            highlighted={index === highlight}
            onHighlight={() => setWanted(place.key)}
            onChoose={() => onOpen(place.target)}
          />
        ))}
      </div>
      {places.length === 0 && <p className={styles.none}>Nothing matches “{query}”.</p>}
      <p className={styles.hint}>
        <kbd className="kbd">↑</kbd> <kbd className="kbd">↓</kbd> to move · <kbd className="kbd">Enter</kbd>{' '}
        to open · <kbd className="kbd">Esc</kbd> to close
      </p>
    </>
  );
}

function usePlaces(query: string) {
  const conversations = useSocialStore((state) => state.conversations);
  const conversationUnread = useSocialStore((state) => state.unread);
  const channelUnread = useChatStore((state) => state.unread);
  const servers = useServersStore((state) => state.servers);
  const all = useAllChannels();
  const peopleLoaded = useSocialStore((state) => state.loaded);
  const serversLoaded = useServersStore((state) => state.loaded);
  const isKnown = peopleLoaded && serversLoaded && all.every(({ layout }) => layout.state !== 'loading');
  const channels = useMemo(() => all.flatMap(({ layout }) => layout.value.channels), [all]);
  const places = useMemo(
    () => listPlaces({ conversations, conversationUnread, channels, channelUnread, servers }),
    [conversations, conversationUnread, channels, channelUnread, servers],
  );
  return { places: useMemo(() => findPlaces(places, query), [places, query]), isKnown };
}

interface OptionProps {
  id: string;
  place: Place;
  highlighted: boolean;
  onHighlight: () => void;
  onChoose: () => void;
}

function Option({ id, place, highlighted, onHighlight, onChoose }: OptionProps) {
  const { label, detail, person, unread } = place;
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the field keeps the focus and takes the keys
    <div
      id={id}
      role="option"
      tabIndex={-1}
      aria-selected={highlighted}
      className={styles.option}
      // Moving, not entering: a list that scrolls under a resting pointer must not take the highlight along.
      onPointerMove={() => highlighted || onHighlight()}
      onClick={onChoose}
    >
      {person ? (
        <Avatar name={person.displayName} url={person.avatarUrl} color={person.accentColor} size={24} />
      ) : (
        <Hash aria-hidden />
      )}
      <span className="cut">{label}</span>
      <small className="grow cut">{detail}</small>
      {unread > 0 && (
        <span role="img" aria-label={`${unread} unread`}>
          <Badge count={unread} max={99} />
        </span>
      )}
    </div>
  );
}

/*
 * Searches the messages of a server by text, author, channel and attachment, and lists what was
 * found. Submitting the form starts a numbered request, and an answer counts only while its number
 * is still the latest. Edits and deletions that arrive over the hub are then applied to the list
 * on screen, so it stays current without a new search. Each result is drawn as a card with a
 * button that hands the message to onJump.
 */
import { Search } from 'lucide-react';
import { type FormEvent, useEffect, useRef, useState } from 'react';
import { api } from '@/core/api/api';
import { getHubConnection } from '@/core/hub/hub';
import { useKeptText } from '@/core/state/useKeptText';
import { Button } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { SelectBox } from '@/core/ui/SelectBox';
import type { ChatMessage } from '@/core/wire/messages';
import type { Channel } from '@/core/wire/servers';
import { MarkedMessageArt } from '../emptyArt';
import { JumpButton } from './JumpButton';
import type { ListProps } from './listProps';
import styles from './MessageSearchTab.module.css';
import { PinnedMessageCard } from './PinnedMessageCard';
import tools from './tools.module.css';

/**
 * The names and users for the cards and the jump itself come with ListProps; the server and its
 * channels are what the search needs besides.
 */
interface MessageSearchTabProps extends ListProps {
  serverId: string;
  channels: Channel[];
}

export function MessageSearchTab(props: MessageSearchTabProps) {
  const { serverId, channels, channelNames, usersById, onJump } = props;
  /** A call that one accepts closes the search. */
  const [text, setText] = useKeptText(`search in ${serverId}`);
  const textField = useRef<HTMLInputElement>(null);
  // A kept text is selected on opening, so typing replaces it while Enter repeats the search.
  useEffect(() => textField.current?.select(), []);
  // The channel is held in state because SelectBox reports it through a callback; the author and
  // the checkbox are read from the form when it is sent.
  const [channelId, setChannelId] = useState('');
  // Null means that no search has been answered yet and shows the invitation, while an empty list
  // means that nothing was found.
  const [results, setResults] = useState<ChatMessage[] | null>(null);
  const [failed, setFailed] = useState(false);
  const [searching, setSearching] = useState(false);
  // The number of the newest request. A ref, because every running search must see its current
  // value and counting up should draw nothing.
  const latest = useRef(0);
  useEffect(() => {
    const hub = getHubConnection();
    // An edited message keeps its place in the list, and one that was not found is ignored. Before
    // the first answer the list stays null.
    const edited = (message: ChatMessage) =>
      setResults((found) => found?.map((one) => (one.id === message.id ? message : one)) ?? null);
    const deleted = ({ messageId }: { messageId: number }) =>
      setResults((found) => found?.filter(({ id }) => id !== messageId) ?? null);
    hub.on('MessageEdited', edited);
    hub.on('MessageDeleted', deleted);
    // The hub outlives this tab, so the handlers must be taken off again, by the very functions
    // that were registered.
    return () => {
      hub.off('MessageEdited', edited);
      hub.off('MessageDeleted', deleted);
    };
  }, []);

  // Runs one search. Several may be under way at once, and all of them write to the same state, so
  // each write after the wait is guarded by the turn.
  async function search(event: FormEvent<HTMLFormElement>) {
    event.preventDefault();
    event.stopPropagation();
    // The fields are read before the wait: React clears currentTarget once the handler has
    // returned, and later typing should not change a question already asked.
    const form = new FormData(event.currentTarget);
    // A field that is missing gives an empty text instead of "null", and spaces around a name or
    // word do not count.
    const field = (name: string) => String(form.get(name) ?? '').trim();
    // If search 1 is slow and search 2 starts meanwhile, latest is 2; when 1 answers at last, its
    // results, its failure and its end are all passed over.
    const turn = ++latest.current;
    setSearching(true);
    // The earlier results are left standing while a new search runs and also when it fails, so the
    // error note can appear above them.
    setFailed(false);
    try {
      const found = await api.searchMessages(serverId, {
        q: field('text'),
        from: field('from'),
        channelId,
        hasAttachment: form.has('file'),
      });
      // A slower answer to an earlier question says nothing any more.
      if (turn === latest.current) setResults(found);
    } catch {
      // A failure of an outdated request must not put an error over the newer one.
      if (turn === latest.current) setFailed(true);
    } finally {
      // The newest request alone ends the waiting, or the button would say "Search" while an
      // answer is still due.
      if (turn === latest.current) setSearching(false);
    }
  }

  // The invitation shows only before anything was asked; the count and the cards depend on the
  // results alone, whether or not another search is running.
  return (
    <>
      <form className={styles.search} onSubmit={(event) => void search(event)}>
        <span className="input">
          <Search className="s" aria-hidden />
          <input
            ref={textField}
            name="text"
            placeholder="Search messages…"
            aria-label="Search text"
            // biome-ignore lint/a11y/noAutofocus: whoever opens the search is about to type
            autoFocus
            value={text}
            onChange={(event) => setText(event.target.value)}
          />
        </span>
        <span className="input">
          <input name="from" placeholder="from: name" aria-label="From user" autoComplete="off" />
        </span>
        <SelectBox
          label="Channel"
          value={channelId}
          onChange={setChannelId}
          options={[
            ['', 'All channels'],
            ...channels
              .filter(({ type }) => type === 'Text')
              .map(({ id, name }) => [id, `#${name}`] as const),
          ]}
        />
        <label className="check">
          <input type="checkbox" name="file" /> Has file
        </label>
        {/* Never disabled, or Enter could not ask anew before an answer has come. */}
        <Button type="submit" variant="primary">
          {searching ? 'Searching…' : 'Search'}
        </Button>
      </form>
      {failed && <ErrorNote>Search failed. Please try again.</ErrorNote>}
      {!results && !failed && !searching && (
        <EmptyState
          art={<MarkedMessageArt icon={Search} />}
          title="Search every channel in this server."
          text="Add a name or channel to narrow it down."
        />
      )}
      {results && (
        <p className={tools.count} role="status">
          {results.length} {results.length === 1 ? 'result' : 'results'}
        </p>
      )}
      {results?.length === 0 && (
        <EmptyState
          art={<MarkedMessageArt icon={Search} />}
          title="No messages found."
          text="Try fewer words, or another name or channel."
        />
      )}
      {results?.map((message) => (
        <PinnedMessageCard
          key={message.id}
          message={message}
          channelName={channelNames.get(message.channelId)}
          usersById={usersById}
          actions={<JumpButton onClick={() => onJump(message)} />}
        />
      ))}
    </>
  );
}

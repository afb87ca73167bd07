import { Check } from 'lucide-react';
import { type CSSProperties, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { EditPollDialog } from '@/chat/lazyPieces';
import { isComposingText } from '@/chat/messages/isComposingText';
import { missedNews } from '@/core/hub/startLive';
import { useKeptText } from '@/core/state/useKeptText';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { useAction } from '@/core/ui/hooks/useAction';
import { initials } from '@/core/ui/initials';
import type { Poll, PollOptionEdit } from '@/core/wire/messages';
import type { PersonSummary } from '@/core/wire/people';
import styles from './PollBlock.module.css';
import { isPollOver, type OptionResult, pollResults, pollStatusText } from './pollResults';

export interface PollActions {
  vote: (pollId: string, optionId: string) => unknown;
  /** The field stays open with the error when this rejects. */
  addOption: (pollId: string, text: string) => unknown;
  end: (pollId: string) => unknown;
  /** The editor stays open with the error when this rejects. */
  edit?: (pollId: string, question: string, allowAdd: boolean, options: PollOptionEdit[]) => unknown;
  /** Loads the poll anew, and rejects when that fails. */
  renew?: (pollId: string) => Promise<void>;
}

interface PollBlockProps {
  poll: Poll;
  currentUserId: string;
  usersById: ReadonlyMap<string, PersonSummary>;
  actions: PollActions;
}

const CLOCK_MS = 30_000;
const MAX_FACES = 5;

/** A message's poll. */
export function PollBlock({ poll, currentUserId, usersById, actions }: PollBlockProps) {
  const [now, setNow] = useState(Date.now);
  const [newOption, setNewOption] = useKeptText(`new option in ${poll.id}`);
  const [adding, setAdding] = useState(newOption !== '');
  const [editing, setEditing] = useState(false);
  const { closed, closesAt } = poll;

  useEffect(() => {
    if (closed || closesAt === null) return;
    const clock = setInterval(() => setNow(Date.now()), CLOCK_MS);
    return () => clearInterval(clock);
  }, [closed, closesAt]);

  const over = isPollOver(poll, now);
  const ownsIt = poll.creatorId === currentUserId;
  const { edit } = actions;

  /** The option whose vote is on its way. Pressed again on a slow line, it would lose that at once. */
  const votedFor = useRef<string>(undefined);
  const newest = useRef(poll);
  useLayoutEffect(() => {
    newest.current = poll;
  }, [poll]);
  const hasVotedFor = (optionId: string) =>
    newest.current.options.some(({ id, voterIds }) => id === optionId && voterIds.includes(currentUserId));
  async function vote(optionId: string) {
    if (votedFor.current === optionId) return;
    votedFor.current = optionId;
    const wanted = !hasVotedFor(optionId);
    const news = missedNews();
    if (news) await news;
    // The server turns a vote round, which would take back one that was given on another device.
    if (hasVotedFor(optionId) !== wanted) await actions.vote(poll.id, optionId);
    if (votedFor.current === optionId) votedFor.current = undefined;
  }

  return (
    // The class keeps the row drawn while something is being written in it.
    <section
      className={cx(styles.poll, (adding || editing) && 'in-use')}
      aria-label={`Poll: ${poll.question}`}
    >
      <header>
        <b>{poll.question}</b>
        <span>{pollStatusText(poll, over, now)}</span>
      </header>
      {pollResults(poll, currentUserId, over).map((result) => (
        <PollOption
          key={result.option.id}
          result={result}
          over={over}
          usersById={usersById}
          onVote={() => void vote(result.option.id)}
        />
      ))}
      <footer>
        <span>{poll.totalVotes === 1 ? '1 vote' : `${poll.totalVotes} votes`}</span>
        {!over && poll.allowAdd && !adding && (
          <button type="button" className="textlink" onClick={() => setAdding(true)}>
            Add option
          </button>
        )}
        {!over && ownsIt && edit && (
          <button type="button" className="textlink" onClick={() => setEditing(true)}>
            Edit
          </button>
        )}
        {!over && ownsIt && (
          <button type="button" className="textlink" onClick={() => actions.end(poll.id)}>
            End poll
          </button>
        )}
        {adding && (
          <AddOptionField
            text={newOption}
            onText={setNewOption}
            canAdd={!over && poll.allowAdd}
            onAdd={async (text) => {
              // Perhaps added before, by a press whose answer was lost with the line.
              await missedNews();
              if (!newest.current.options.some((option) => option.text === text))
                await actions.addOption(poll.id, text);
            }}
            onClose={() => {
              setNewOption('');
              setAdding(false);
            }}
          />
        )}
      </footer>
      {editing && edit && (
        <EditPollDialog
          poll={poll}
          renew={() => actions.renew?.(poll.id)}
          onSave={(question, allowAdd, options) => edit(poll.id, question, allowAdd, options)}
          onClose={() => setEditing(false)}
        />
      )}
    </section>
  );
}

interface PollOptionProps {
  result: OptionResult;
  over: boolean;
  usersById: ReadonlyMap<string, PersonSummary>;
  onVote: () => void;
}

function PollOption({ result, over, usersById, onVote }: PollOptionProps) {
  const { option, count, percent, mine, winner } = result;
  return (
    <button
      type="button"
      className={cx(styles.option, mine && styles.mine)}
      style={{ '--p': `${percent}%` } as CSSProperties}
      title={over ? undefined : mine ? 'Click to remove your vote' : 'Vote'}
      aria-pressed={mine}
      disabled={over}
      // Many people press everything twice, which would take the vote back at once.
      data-once
      onClick={({ detail }) => detail < 2 && onVote()}
    >
      {mine && <Check className="s" aria-hidden />}
      <span className={styles.text}>{option.text}</span>
      {winner && (
        <span role="img" title="Winning option" aria-label="Winning option">
          👑
        </span>
      )}
      {count > 0 && <Voters ids={option.voterIds} usersById={usersById} />}
      <span className={styles.percent}>{percent}%</span>
      <span className={styles.count}>{count}</span>
    </button>
  );
}

function Voters({ ids, usersById }: { ids: string[]; usersById: ReadonlyMap<string, PersonSummary> }) {
  const more = ids.length - MAX_FACES;
  return (
    <span className="faces">
      {ids.slice(0, MAX_FACES).map((id) => {
        const person = usersById.get(id);
        return (
          <span key={id} className={styles.face} title={person?.displayName ?? 'Member'}>
            <Avatar
              name={initials(person?.displayName ?? '?')}
              url={person?.avatarUrl}
              color={person?.accentColor}
            />
          </span>
        );
      })}
      {more > 0 && <span className={cx('av more', styles.face)}>+{more}</span>}
    </span>
  );
}

interface AddOptionFieldProps {
  /** Kept beyond the field: going to another channel in mid-sentence loses nothing. */
  text: string;
  onText: (text: string) => void;
  /** False once the poll has ended: what is half written stays, but can't be added any more. */
  canAdd: boolean;
  /** The field stays open when this rejects. */
  onAdd: (text: string) => unknown;
  onClose: () => void;
}

function AddOptionField({ text, onText, canAdd, onAdd, onClose }: AddOptionFieldProps) {
  const { busy, error, run } = useAction();
  const input = useRef<HTMLInputElement>(null);
  const [begun] = useState(text);
  const [before] = useState(() => document.activeElement as HTMLElement | null);
  const isClosed = useRef(false);
  const close = () => {
    isClosed.current = true;
    onClose();
  };
  useLayoutEffect(() => {
    const field = input.current?.parentElement;
    // Whoever comes back to the channel has not asked for it again.
    if (!begun) input.current?.focus();
    // Whoever was writing a message goes on with that. When others delete the poll, though, the next letters are still
    // the option's, and Enter would post them.
    return () => {
      if (isClosed.current && field?.contains(document.activeElement)) before?.focus({ preventScroll: true });
    };
  }, [before, begun]);

  const add = async () => {
    const isDone =
      !text.trim() || (canAdd && (await run(() => onAdd(text.trim()), 'The option was not added.')));
    // Left by Escape and opened again on a slow line, it holds the next option.
    if (isDone && !isClosed.current) close();
  };

  if (!canAdd && !text.trim()) return null;
  return (
    <>
      <span className={cx('input', styles.add)}>
        <input
          ref={input}
          value={text}
          maxLength={150}
          placeholder="Add an option…"
          aria-label="New option"
          autoComplete="off"
          readOnly={busy}
          onChange={(event) => onText(event.target.value)}
          // An emoji may be what it begins with.
          onBlur={({ relatedTarget }) => text.trim() || relatedTarget?.closest('.media-picker') || close()}
          onKeyDown={(event) => {
            if (isComposingText(event)) return;
            if (event.key === 'Enter' && !event.shiftKey) void add();
            else if (event.key === 'Escape') close();
            else return;
            event.preventDefault();
            event.stopPropagation();
          }}
        />
        <Button size="s" disabled={!canAdd} busy={busy} onClick={add}>
          Add
        </Button>
      </span>
      {error && (
        <small className={styles.refused} role="alert">
          {error}
        </small>
      )}
    </>
  );
}

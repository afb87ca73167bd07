import { AtSign } from 'lucide-react';
import { type KeyboardEvent, type ReactNode, useId, useMemo, useState } from 'react';
import { Avatar } from '@/core/ui/Avatar';
import { cx } from '@/core/ui/cx';
import { settleMoved } from '@/core/ui/settleMoved';
import { findMusicCommands, MUSIC_COMMANDS } from '@/core/wire/musicCommands';
import type { People } from '../messages/chatPerson';
import { mentionCandidates } from './mentions';
import { type TypedTrigger, typedTrigger } from './typedTrigger';
import styles from './useCompletion.module.css';

interface Choice {
  id: string;
  /** Takes the place of what was typed. */
  inserted: string;
  shown: ReactNode;
}

interface CompletionOptions {
  /** Null where nobody is mentioned. */
  people: People | null;
  canMentionAll: boolean;
  /** Whether a bot listens to slash commands here. */
  hasCommands: boolean;
  /** Replaces the last letters before the caret. By then, a refused message may have come back ahead of them. */
  onPick: (typed: number, inserted: string) => void;
}

/** Offers members after an at sign and commands after a slash, while the field keeps the focus. */
export function useCompletion({ people, canMentionAll, hasCommands, onPick }: CompletionOptions) {
  const [trigger, setTrigger] = useState<TypedTrigger | null>(null);
  const [wanted, setWanted] = useState<string>();
  const listId = useId();

  const choices = useMemo((): Choice[] => {
    if (trigger?.kind === 'command') return hasCommands ? commandChoices(trigger.query) : [];
    return trigger && people ? mentionChoices(trigger.query, people, canMentionAll) : [];
  }, [trigger, people, canMentionAll, hasCommands]);
  // By name, as others may come or go just before Enter.
  const found = choices.findIndex(({ id }) => id === wanted);
  const highlighted = Math.max(0, found);
  if (found < 0 && choices[0]) setWanted(choices[0].id);

  const close = () => setTrigger(null);
  const pick = (choice: Choice | undefined) => {
    if (trigger && choice) onPick(trigger.query.length + 1, choice.inserted);
    close();
  };

  const optionId = (index: number) => `${listId}-${index}`;
  const isOpen = choices.length > 0;

  return {
    /** To be called with the text before the caret whenever either changes. */
    look(beforeCaret: string) {
      const next = typedTrigger(beforeCaret);
      if (next?.kind === trigger?.kind && next?.query === trigger?.query && next?.start === trigger?.start)
        return;
      setTrigger(next);
      setWanted(undefined);
    },
    close,
    /** True when the key was meant for the list. */
    onKeyDown(event: KeyboardEvent): boolean {
      if (!isOpen) return false;
      const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
      if (step) setWanted(choices.at((highlighted + step) % choices.length)?.id);
      else if (event.key === 'Enter' || event.key === 'Tab') pick(choices[highlighted]);
      else if (event.key === 'Escape') close();
      else return false;
      event.preventDefault();
      event.stopPropagation();
      return true;
    },
    fieldProps: isOpen && {
      'aria-autocomplete': 'list' as const,
      'aria-controls': listId,
      'aria-activedescendant': optionId(highlighted),
    },
    list: isOpen && (
      <div
        // Others who come or go may move another name under the mouse just before a press.
        ref={settleMoved}
        className={cx('float', styles.choices)}
        id={listId}
        role="listbox"
        aria-label="Suggestions"
        onMouseDown={(event) => event.preventDefault()}
      >
        <p>{trigger?.kind === 'command' ? 'Commands · Velmora DJ' : 'Members'}</p>
        {choices.map((choice, index) => (
          // biome-ignore lint/a11y/useFocusableInteractive: the focus stays in the field.
          <div
            key={choice.id}
            id={optionId(index)}
            role="option"
            aria-selected={index === highlighted}
            className={cx(styles.choice, index === highlighted && styles.on)}
            onMouseMove={() => setWanted(choice.id)}
            onMouseDown={() => pick(choice)}
          >
            {choice.shown}
          </div>
        ))}
      </div>
    ),
  };
}

function commandChoices(query: string): Choice[] {
  const typed = query.toLowerCase();
  return findMusicCommands((word) => word.startsWith(typed)).map((name) => ({
    id: name,
    inserted: `/${name} `,
    shown: (
      <>
        <b>{MUSIC_COMMANDS[name].usage}</b>
        <small className="cut">{MUSIC_COMMANDS[name].description}</small>
      </>
    ),
  }));
}

function mentionChoices(query: string, people: People, canMentionAll: boolean): Choice[] {
  return mentionCandidates(query, people, canMentionAll).map((person) => ({
    id: person.id,
    inserted: `@${person.userName} `,
    shown: person.isGroup ? (
      <>
        <span className={styles.group}>
          <AtSign className="s" aria-hidden />
        </span>
        <b className="cut">{person.displayName}</b>
      </>
    ) : (
      <>
        <Avatar name={person.displayName} url={person.avatarUrl} color={person.accentColor} size={24} />
        <b className="cut">{person.displayName}</b>
        <small className="cut">@{person.userName}</small>
      </>
    ),
  }));
}

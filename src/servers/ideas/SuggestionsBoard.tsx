/*
 * Puts together the ideas window: it loads the suggestions on opening, filters and sorts them, and
 * shows them as columns or as one ranking. The store holds the ideas and sends the changes, while
 * this component holds what the person is doing: the view, the open idea, the card being dragged
 * and the deletion being asked about. Cards report back through one shared `actions` object,
 * deletions pass through a confirmation first, and failures are filed under an id so that they
 * appear where they belong.
 */
import { Bell, Lightbulb, Plus, X } from 'lucide-react';
import { useEffect, useMemo, useRef, useState } from 'react';
import { failureText } from '@/core/api/failureText';
import { useAuthStore } from '@/core/auth/authStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { Bones } from '@/core/ui/Bones';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { Dialog } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useCoversPage } from '@/core/ui/hooks/useCoversPage';
import { IconButton } from '@/core/ui/IconButton';
import { LoadFailed } from '@/core/ui/LoadFailed';
import { Segmented } from '@/core/ui/Segmented';
import type { Suggestion, SuggestionStatus } from '@/core/wire/suggestions';
import { ConfirmRemoval, type Removal } from './ConfirmRemoval';
import { IdeaColumn } from './IdeaColumn';
import { IdeaList } from './IdeaList';
import { compareIdeas } from './ideaOrder';
import { NewIdeaForm } from './NewIdeaForm';
import { SuggestionAlertsMenu } from './SuggestionAlertsMenu';
import type { CardActions } from './SuggestionCard';
import { SuggestionDetail } from './SuggestionDetail';
import styles from './SuggestionsBoard.module.css';
import { SUGGESTION_STATUSES } from './suggestionStatuses';
import { useSuggestionsStore } from './suggestionsStore';
import { useNewIdea } from './useNewIdea';

type View = 'board' | 'top' | 'roadmap';
const VIEWS: readonly { value: View; label: string }[] = [
  { value: 'board', label: 'Board' },
  { value: 'top', label: 'Top voted' },
  { value: 'roadmap', label: 'Roadmap' },
];
/**
 * Statuses 1 to 3 pass; 0 and 4 appear only in the full board.
 */
const isOnRoadmap = (status: SuggestionStatus) => status >= 1 && status <= 3;

/**
 * Keyed by the setting's own values, for the button's text and tooltip.
 */
const ALERTS = {
  all: { label: 'All', title: 'Alerts: everything' },
  mine: { label: 'Mine', title: 'Alerts: only my ideas and votes' },
  off: { label: 'Off', title: 'Suggestion alerts are muted' },
};
/**
 * Gap between the alerts button and its menu.
 */
const MENU_BELOW_PX = 6;

/** The platform's ideas: what people wish for, how many of them, and what has become of it. */
export function SuggestionsBoard({ onClose }: { onClose: () => void }) {
  // Without a selector this renders again on every change in the store.
  const { items, canModerate, loaded, error, errorOf, load } = useSuggestionsStore();
  const userId = useAuthStore((state) => state.user?.id);
  const [view, setView] = useState<View>('board');
  const [onlyMine, setOnlyMine] = useState(false);
  // Only the id is kept, so the window shows the idea's current data and disappears once the idea
  // has left the store.
  const [openId, setOpenId] = useState<string>();
  const [removal, setRemoval] = useState<Removal>();
  /** Why something could not be deleted: an idea, by its id, or a whole column. */
  const [failed, setFailed] = useState<{ id: string; text: string }>();
  // The whole idea, because columns need its status and its place in the order to open a slot, not
  // just its id.
  const [dragged, setDragged] = useState<Suggestion | null>(null);
  const [formShown, setFormShown] = useState(false);
  // Lives here and not in the form, so that hiding the form leaves the draft alone. The callback
  // lets the hook close the form.
  const newIdea = useNewIdea(() => setFormShown(false));
  const heading = useRef<HTMLHeadingElement>(null);
  useCoversPage();

  // The store is told that the board is open for as long as it is mounted; the cleanup takes that
  // back.
  useEffect(() => {
    const { setBoardOpen } = useSuggestionsStore.getState();
    setBoardOpen(true);
    void load();
    return () => setBoardOpen(false);
  }, [load]);

  // `filter` returns a new array, so the in-place `sort` leaves the store's `items` as they are.
  const ideas = useMemo(
    () => items.filter(({ authorId }) => !onlyMine || authorId === userId).sort(compareIdeas),
    [items, onlyMine, userId],
  );

  // Made once, which keeps `actions` identical between renders and lets the memoised cards skip
  // theirs. The empty dependency list works because the functions use only state setters and read
  // the store when they are called. Anything taken from props or state here would stay at its
  // first value.
  const { actions, clear } = useMemo(() => {
    // Prepares a deletion without starting it. `id` is where a failure will be filed, an idea's id
    // or a column's label, while `ids` are the ideas to remove; `status` is given only when a
    // column is cleared.
    const ask = (id: string, question: Omit<Removal, 'run'>, ids: string[], status?: SuggestionStatus) => {
      // An earlier failure would otherwise stay beside the new question.
      setFailed(undefined);
      // Kept in the question for `ConfirmRemoval` to call. A rejection ends here as text in
      // `failed`.
      const run = () =>
        useSuggestionsStore
          .getState()
          .removeMany(ids, status)
          .catch((reason) => setFailed({ id, text: failureText(reason, 'Something went wrong.') }));
      setRemoval({ ...question, run });
    };
    const cardActions: CardActions = {
      open: setOpenId,
      drag: setDragged,
      askRemoval: ({ id, title }) =>
        ask(
          id,
          {
            title: 'Delete this suggestion?',
            text: `“${title}” will be removed for everyone, including its votes. This can’t be undone.`,
            label: 'Delete',
          },
          [id],
        ),
    };
    return {
      actions: cardActions,
      // `all` is what the column was given: ideas folded behind “Show more” are included, and with
      // “My suggestions” ticked only the person's own are.
      clear: ({ label, value }: (typeof SUGGESTION_STATUSES)[number], all: Suggestion[]) =>
        ask(
          label,
          {
            title: `Clear ${all.length} ${label.toLowerCase()} suggestion${all.length === 1 ? '' : 's'}?`,
            text: 'They will all be removed for everyone. This can’t be undone.',
            label: 'Clear all',
          },
          all.map(({ id }) => id),
          value,
        ),
    };
  }, []);

  // Ends the drag here rather than waiting for the card's own dragend, which may never arrive if
  // the card is unmounted on its way to another column.
  function drop(id: string, status: SuggestionStatus) {
    setDragged(null);
    // A refusal stands in the store's `error`.
    useSuggestionsStore
      .getState()
      .move(id, status)
      .catch(() => undefined);
  }

  // Looked up in `items`, not in the filtered `ideas`, so ticking “My suggestions” does not close
  // an idea that is open.
  const opened = items.find(({ id }) => id === openId);
  // The board keeps every status; the roadmap view keeps 1, 2 and 3.
  const shownStatuses = SUGGESTION_STATUSES.filter(({ value }) => view === 'board' || isOnRoadmap(value));
  // A failed clearing is filed under the column's label, which matches no card, so it gets a note
  // above the columns. The failure of a single idea shows on its card and in its window instead.
  const columnFailed = SUGGESTION_STATUSES.some(({ label }) => label === failed?.id);

  return (
    <Dialog
      title="Ideas"
      hideHeader
      bare
      mark="ideas-overlay"
      className={styles.board}
      // Not a button: whoever is still writing as it opens must not close it with the next space.
      initialFocus={heading}
      onClose={onClose}
    >
      <main className={cx('panel main', styles.panel)}>
        <header className={styles.bar}>
          <span className={cx('tone', styles.bulb)}>
            <Lightbulb aria-hidden />
          </span>
          <div className="grow">
            <h1 ref={heading} tabIndex={-1}>
              Ideas
            </h1>
            <small className="cut">Suggest features, vote and follow the roadmap</small>
          </div>
          <Segmented label="View" className={styles.views} options={VIEWS} value={view} onChange={setView} />
          <AlertsButton />
          <Button
            variant="primary"
            className={cx(formShown && styles.pressed)}
            aria-expanded={formShown}
            onClick={() => setFormShown(!formShown)}
          >
            <Plus className="s" aria-hidden />
            New idea
          </Button>
          <IconButton label="Close suggestions" icon={<X />} onClick={onClose} />
        </header>
        <label className={cx('check', styles.mine)}>
          <input type="checkbox" checked={onlyMine} onChange={() => setOnlyMine(!onlyMine)} />
          My suggestions
        </label>
        {formShown && <NewIdeaForm idea={newIdea} onCancel={() => setFormShown(false)} />}
        {error && !loaded && (
          <LoadFailed className={styles.failed} onRetry={() => void load()}>
            {error}
          </LoadFailed>
        )}
        {error && loaded && (
          <ErrorNote className={styles.error} onRetry={() => void load()}>
            {error}
          </ErrorNote>
        )}
        {columnFailed && <ErrorNote className={styles.error}>{failed?.text}</ErrorNote>}
        {!loaded && !error && <Bones className={styles.bones} label="Loading…" rows={5} faces={false} />}
        {loaded && view !== 'top' && (
          <div className={cx(styles.columns, view === 'roadmap' && styles.roadmap)}>
            {shownStatuses.map((look) => (
              <IdeaColumn
                key={look.value}
                look={look}
                ideas={ideas.filter(({ status }) => status === look.value)}
                userId={userId}
                canModerate={canModerate}
                dragged={dragged}
                error={failed}
                actions={actions}
                onDrop={drop}
                onClear={(all) => clear(look, all)}
              />
            ))}
          </div>
        )}
        {loaded && view === 'top' && (
          <IdeaList
            ideas={ideas}
            userId={userId}
            canModerate={canModerate}
            error={failed}
            actions={actions}
          />
        )}
      </main>
      {opened && (
        <SuggestionDetail
          idea={opened}
          isOwn={opened.authorId === userId}
          canModerate={canModerate}
          error={failed?.id === opened.id ? failed.text : errorOf === opened.id ? error : undefined}
          asksRemoval={!!removal}
          onRemove={() => actions.askRemoval(opened)}
          onClose={() => setOpenId(undefined)}
        />
      )}
      {removal && <ConfirmRemoval removal={removal} onClose={() => setRemoval(undefined)} />}
    </Dialog>
  );
}

/**
 * A component of its own, so that opening the menu or changing the setting does not render the
 * whole board again.
 */
function AlertsButton() {
  const alerts = useSettingsStore((state) => state.suggestionAlerts);
  // Position and visibility in one: undefined means that the menu is closed.
  const [menuAt, setMenuAt] = useState<{ x: number; y: number }>();
  const { label, title } = ALERTS[alerts];
  return (
    <>
      <Button
        variant="quiet"
        className={styles.alerts}
        title={title}
        aria-label="Suggestion alerts"
        onClick={({ currentTarget }) => {
          // Measured at the click, in viewport coordinates, so it fits wherever the button is
          // then. A lower edge at 48 puts the menu at 54.
          const { left, bottom } = currentTarget.getBoundingClientRect();
          setMenuAt({ x: left, y: bottom + MENU_BELOW_PX });
        }}
      >
        <Bell className="s" aria-hidden />
        <span>Suggestion alerts: {label}</span>
      </Button>
      {menuAt && <SuggestionAlertsMenu {...menuAt} onClose={() => setMenuAt(undefined)} />}
    </>
  );
}

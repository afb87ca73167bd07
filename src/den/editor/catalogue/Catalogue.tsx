/*
 * Shows the search field, the tabs and one panel, which holds either the search results or the
 * content of the open tab. The open tab and the search text live in the editor store, so they
 * outlast this component when the layout mounts it elsewhere. Text that is more than blanks wins
 * over the tab, which stays remembered beneath it. The focus of the field is carried over in the
 * same way, through searchHadFocus.
 */
import { useLayoutEffect, useRef } from 'react';
import { cx } from '@/core/ui/cx';
import { moveAmongTabs } from '@/core/ui/moveByArrows';
import { SearchField } from '@/core/ui/SearchField';
import { useDenEditor, useDenEditorStore } from '../useDenEditor';
import styles from './Catalogue.module.css';
import { CATALOGUE_TABS, kindsIn, searchKinds } from './catalogueTabs';
import { PieceCards } from './PieceCards';
import { RoomsTab } from './RoomsTab';
import { StyleTab } from './StyleTab';

/**
 * The current tab keeps its tabIndex of 0 during a search, though no tab is marked as selected
 * then. Otherwise the Tab key would have no way into the list, as the other tabs are at -1.
 */
function Tabs() {
  const current = useDenEditor((state) => state.tab);
  const isSearching = useDenEditor((state) => state.search !== '');
  const openTab = useDenEditor((state) => state.openTab);
  return (
    <div role="tablist" aria-label="Catalogue" className={styles.tabs} onKeyDown={moveAmongTabs}>
      {CATALOGUE_TABS.map(({ id, icon: Icon, label, name = label }) => (
        <button
          key={id}
          type="button"
          role="tab"
          aria-selected={id === current && !isSearching}
          aria-label={name}
          title={label}
          tabIndex={id === current ? 0 : -1}
          onClick={() => openTab(id)}
        >
          <Icon aria-hidden />
          <span>{label}</span>
        </button>
      ))}
    </div>
  );
}

function SearchResults({ search }: { search: string }) {
  // The search is passed on as typed, because searchKinds trims it itself; the message below trims
  // it for its quotation marks.
  const found = searchKinds(search);
  return found.length > 0 ? (
    <PieceCards types={found} />
  ) : (
    <p className={styles.nothing}>Nothing matches “{search.trim()}”.</p>
  );
}

/**
 * Two tabs have a component of their own. The others are built from their groups, with one section
 * for each, and a tab without groups would show an empty panel.
 */
function TabContent() {
  const current = useDenEditor((state) => state.tab);
  if (current === 'walls') return <RoomsTab />;
  if (current === 'style') return <StyleTab />;
  const groups = CATALOGUE_TABS.find(({ id }) => id === current)?.groups ?? [];
  return groups.map((group) => (
    <section key={group} aria-label={group}>
      <h3>{group}</h3>
      <PieceCards types={kindsIn(group)} />
    </section>
  ));
}

/** What can be placed, and how the room is built and looks. */
export function Catalogue({ isWide }: { isWide: boolean }) {
  const store = useDenEditorStore();
  const search = useDenEditor((state) => state.search);
  const tab = useDenEditor((state) => state.tab);
  const isSearching = search.trim() !== '';
  const opened = CATALOGUE_TABS.find(({ id }) => id === tab);

  // A window that grows narrower puts it elsewhere. Whoever is searching goes on: outside the field, Backspace deletes.
  const field = useRef<HTMLInputElement>(null);
  // It has to be a layout effect: its cleanup runs while the field is still in the page, so
  // activeElement can still be the field. The cleanup of a plain effect could come after the
  // removal, when the focus has already gone.
  useLayoutEffect(() => {
    // Kept in a variable for the cleanup, because React may have emptied the ref by then.
    const { current: element } = field;
    if (store.getState().searchHadFocus) element?.focus({ preventScroll: true });
    return () => store.setState({ searchHadFocus: document.activeElement === element });
  }, [store]);

  return (
    <section className={cx(styles.catalogue, isWide ? 'panel' : styles.below)} aria-label="Item catalogue">
      {isWide && <h2>Catalogue</h2>}
      <SearchField
        ref={field}
        label="Search items"
        placeholder="Search furniture, decor…"
        value={search}
        onChange={(text) => store.setState({ search: text })}
      />
      <Tabs />
      <div
        // Another tab begins at its top.
        key={isSearching ? 'search' : tab}
        className={cx(styles.content, isWide && 'scroll')}
        role="tabpanel"
        aria-label={isSearching ? 'Search results' : (opened?.name ?? opened?.label)}
      >
        {isSearching ? <SearchResults search={search} /> : <TabContent />}
      </div>
    </section>
  );
}

import { ArrowLeft, ChevronRight, Search, X } from 'lucide-react';
import { type ReactNode, useContext, useRef, useState } from 'react';
import { cx } from '../cx';
import { useMediaQuery } from '../hooks/useMediaQuery';
import { DialogAroundContext } from '../leaveDialog';
import styles from './SettingsNav.module.css';
import { SETTINGS_ICONS, type SettingsIcon } from './settingsIcons';

export interface SettingsNavItem<Id extends string = string> {
  id: Id;
  label: string;
  /** Finds it in the search as well. */
  keywords?: string;
  icon: SettingsIcon;
  /** The heading it stands under. */
  group: string;
  danger?: boolean;
  className?: string;
}

interface SettingsNavProps<Id extends string> {
  items: readonly SettingsNavItem<Id>[];
  active: Id;
  onSelect: (id: Id) => void;
  /** Leaves the settings. */
  onBack: () => void;
  navClass?: string;
  backClass?: string;
  footer?: ReactNode;
  title?: string;
  subtitle?: string;
  /** On phones, whether a page is shown first rather than the list of pages. */
  startOnPage?: boolean;
}

/** The pages of a settings window. On phones the list and the open page take turns. */
export function SettingsNav<Id extends string>(props: SettingsNavProps<Id>) {
  const {
    items,
    active,
    onSelect,
    onBack,
    title = 'Your settings',
    subtitle = 'Make yourself at home',
  } = props;
  const { leave, unsavedForms } = useContext(DialogAroundContext);
  const onPhone = useMediaQuery();
  const [listOpen, setListOpen] = useState(!props.startOnPage);
  const [search, setSearch] = useState('');
  const backButton = useRef<HTMLButtonElement>(null);

  const onPage = onPhone && !listOpen;
  const query = search.trim().toLowerCase();
  const found = items.filter(({ label, keywords = '' }) =>
    [label, keywords].some((words) => words.toLowerCase().includes(query)),
  );
  const groups = [...new Set(found.map((item) => item.group))];

  function show(id: Id) {
    // The pressed item goes away with the list, and would take the focus with it.
    if (onPhone) backButton.current?.focus();
    setListOpen(false);
    onSelect(id);
  }
  /** Forms that keep their content to themselves go away with their page. */
  const select = (id: Id) => leave(() => show(id), id !== active && unsavedForms.size > 0);

  return (
    <nav
      className={cx(
        'panel list-panel',
        styles.nav,
        props.navClass,
        onPhone && (listOpen ? 'sx-list-open' : 'sx-detail-open'),
      )}
      aria-label={title}
    >
      <div className={styles.head}>
        <button
          ref={backButton}
          type="button"
          className={cx('sx-back', styles.back, onPhone ? 'ib' : 'btn quiet sm', props.backClass)}
          aria-label={onPhone ? (listOpen ? 'Close settings' : 'Back to settings list') : undefined}
          onClick={() => (onPage ? setListOpen(true) : leave(onBack))}
        >
          {onPhone && listOpen ? (
            <X aria-hidden />
          ) : (
            <ArrowLeft className={cx(!onPhone && 's')} aria-hidden />
          )}
          {!onPhone && 'Back'}
        </button>
        <span className={styles.title}>
          <b className="cut">{onPage ? items.find((item) => item.id === active)?.label : title}</b>
          {!onPage && <small>{subtitle}</small>}
        </span>
        {!onPage && (
          <label className="search">
            <Search className="s" aria-hidden />
            <input
              type="search"
              placeholder="Search settings"
              aria-label="Search settings"
              value={search}
              onChange={(event) => setSearch(event.target.value)}
            />
          </label>
        )}
      </div>
      {!onPage && (
        <div className={`scroll ${styles.list}`}>
          {groups.map((group) => (
            <section key={group} aria-label={group}>
              <h2>{group}</h2>
              {found
                .filter((item) => item.group === group)
                .map((item) => (
                  <NavItem key={item.id} item={item} active={item.id === active} onSelect={select} />
                ))}
            </section>
          ))}
          {found.length === 0 && <p className={styles.noMatch}>No matches</p>}
        </div>
      )}
      {/* It stays beside a page: "Log out" tells by when it came how long the settings have been open. */}
      {props.footer && <footer hidden={onPage}>{props.footer}</footer>}
    </nav>
  );
}

/** Runs whenever another item becomes the open one, and when the list comes back. */
function reveal(item: HTMLElement | null) {
  item?.scrollIntoView?.({ block: 'nearest' });
}

interface NavItemProps<Id extends string> {
  item: SettingsNavItem<Id>;
  active: boolean;
  onSelect: (id: Id) => void;
}

function NavItem<Id extends string>({ item, active, onSelect }: NavItemProps<Id>) {
  const Icon = SETTINGS_ICONS[item.icon];
  return (
    <button
      ref={active ? reveal : undefined}
      type="button"
      className={cx('ch', active && 'active', item.danger && 'sx-danger', item.className)}
      aria-current={active ? 'page' : undefined}
      onClick={() => onSelect(item.id)}
    >
      <Icon aria-hidden />
      <span className="grow cut">{item.label}</span>
      <ChevronRight className="s" aria-hidden />
    </button>
  );
}

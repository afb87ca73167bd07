/* Every shared control on one page, for looking at while changing them: /src/core/ui/gallery.html?theme=light on the
   development server. It is no part of the build. */
import './styles/index.css';
import { Bell, BellOff, Check, Ellipsis, MicOff, Pencil, Pin, Reply, Trash2, Users } from 'lucide-react';
import { type ReactNode, useRef, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { applyAppearance } from '@/core/settings/appearance';
import { DEFAULT_SETTINGS } from '@/core/settings/userSettings';
import { Avatar, Faces, PlaceIcon } from './Avatar';
import { Badge } from './Badge';
import { Bones } from './Bones';
import { Button } from './Button';
import { Chip } from './Chip';
import { ContextMenu, MenuButton, MenuItem, MenuLabel, MenuRule } from './ContextMenu';
import { Dialog, DialogActions } from './Dialog';
import { EmptyState } from './EmptyState';
import { ErrorNote } from './ErrorNote';
import { Field, TextArea } from './Field';
import { IconButton } from './IconButton';
import { Popover } from './Popover';
import { ProductLogo } from './ProductLogo';
import { PromptDialog } from './PromptDialog';
import { Segmented } from './Segmented';
import { Slider } from './Slider';
import { Switch } from './Switch';

/**
 * Names and colours are paired by position, six of each, so a name added here needs a colour at
 * the same place or its `color` is undefined. The name doubles as the `id` and therefore has to
 * stay unique.
 */
const PEOPLE = ['Noa', 'lena', 'Theo', 'Ju', 'Kim', 'Ida'].map((name, index) => ({
  id: name,
  name,
  color: ['#ffe14d', '#ffffff', '#6d5cff', '#3bc9e2', '#3ba55d', '#e23b9a'][index],
}));

/**
 * One cell of the page's grid. Cells in a row stretch to the tallest of them, and `alignContent:
 * 'start'` keeps a shorter section's content packed at its top.
 */
function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className="stack" style={{ alignContent: 'start' }}>
      <h2 className="dim" style={{ fontSize: 'var(--size-small)' }}>
        {title}
      </h2>
      {children}
    </section>
  );
}

/**
 * Holds the state that makes the samples respond. `overlay` and `point` decide what is mounted on
 * top of the page, while the other values feed controls that report changes back through their
 * setters.
 */
function Gallery() {
  // Shared by the Notifications menu item, the switch and the "1 day" chip, so changing one shows
  // the other two in their new state as well.
  const [on, setOn] = useState(true);
  // Has to equal the `value` of one of the options given to `Segmented`: all, online or pending.
  const [tab, setTab] = useState('all');
  const [volume, setVolume] = useState(62);
  // One value for three overlays, so at most one is open. Picking Rename… from the menu inside the
  // dialog sets 'prompt', which takes the dialog away and puts the prompt in its place.
  const [overlay, setOverlay] = useState<'prompt' | 'dialog' | 'popover'>();
  // Where the context menu opens, or undefined while it is closed. It is kept apart from
  // `overlay`, so closing one leaves the other alone. A press at 0, 0 still opens the menu, since
  // the test is for the object and not its numbers.
  const [point, setPoint] = useState<{ x: number; y: number }>();
  // The popover receives this ref as its anchor. Its button is rendered whether or not the popover
  // is open, so `current` is already filled when a press opens it.
  const popoverButton = useRef<HTMLButtonElement>(null);
  const close = () => setOverlay(undefined);

  // The same items serve the More button, the context menu and the More button within the dialog.
  // These are only element descriptions, so each place mounts its own copies. They are built anew
  // on every render, which keeps `checked` and the `!on` in the handler in step with the current
  // state.
  const menuItems = (
    <>
      <MenuItem icon={<Reply />} onSelect={() => {}}>
        Reply
      </MenuItem>
      <MenuItem icon={<Bell />} onSelect={() => setOn(!on)} checked={on}>
        Notifications
      </MenuItem>
      <MenuItem icon={<Check />} onSelect={() => {}} disabled>
        Mark as read
      </MenuItem>
      <MenuItem icon={<Pencil />} onSelect={() => setOverlay('prompt')}>
        Rename…
      </MenuItem>
      <MenuRule />
      <MenuLabel>Careful</MenuLabel>
      <MenuItem icon={<Trash2 />} onSelect={() => {}} danger>
        Delete
      </MenuItem>
    </>
  );

  // The context menu and the overlays stand beside `main`, not inside it. React passes events up
  // its component tree, even out of a portal, so as children of `main` their right-clicks would
  // reach its handler and move the menu. Each is mounted only while open and loses its inner state
  // on closing. The prompt's `onSubmit` rejects after 800 ms, to show how a failed submit looks.
  return (
    <div className="screen app">
      <div className="backdrop" aria-hidden>
        <i />
        <i />
        <i />
        <i />
      </div>
      <main
        className="panel main"
        onContextMenu={(event) => {
          // Keeps the browser's own menu from opening along with this one, for any right-click
          // that bubbles up to the panel.
          event.preventDefault();
          // Measured from the window's edge, so scrolling the content does not enter into it.
          // Another right-click replaces the point, and the open menu gets the new `x` and `y`.
          setPoint({ x: event.clientX, y: event.clientY });
        }}
      >
        <div
          className="scroll"
          style={{
            display: 'grid',
            gridTemplateColumns: 'repeat(auto-fit, minmax(300px, 1fr))',
            gap: '28px 44px',
            padding: 24,
          }}
        >
          <Section title="Buttons">
            <div className="wrap">
              <Button variant="primary">Create poll</Button>
              <Button>Cancel</Button>
              <Button variant="quiet">Not now</Button>
              <Button variant="danger">Leave server</Button>
              <Button variant="primary" busy>
                Create poll
              </Button>
              <Button variant="primary" disabled>
                Disabled
              </Button>
              <Button size="s">Invite</Button>
            </div>
            <div className="wrap">
              <IconButton label="Notifications" icon={<Bell />} />
              <IconButton label="Members" icon={<Users />} pressed />
              <IconButton label="Unmute" icon={<MicOff />} danger />
              <IconButton label="Pinned" icon={<Pin />} size="s" />
              <MenuButton trigger={<IconButton label="More" icon={<Ellipsis />} />}>{menuItems}</MenuButton>
            </div>
            <div className="wrap">
              <Button onClick={() => setOverlay('prompt')}>Prompt</Button>
              <Button onClick={() => setOverlay('dialog')}>Dialog</Button>
              <Button ref={popoverButton} onClick={() => setOverlay(overlay ? undefined : 'popover')}>
                Popover
              </Button>
            </div>
          </Section>
          <Section title="Fields">
            <Field
              label="Display name"
              placeholder="How friends see you"
              hint="You can change it at any time."
            />
            <Field
              label="Invite code"
              defaultValue="SUNDAY-77"
              error="This invite has expired. Ask for a new one."
              end={<IconButton label="Clear" icon={<Trash2 />} size="s" />}
            />
            <TextArea label="About me" placeholder="Will trade soup for board games." />
          </Section>
          <Section title="Choices">
            <div className="row">
              <span className="two grow">
                <b>Show section labels</b>
                <small>Names above each group of channels</small>
              </span>
              <Switch on={on} onChange={setOn} label="Show section labels" />
            </div>
            <Segmented
              label="Show"
              fill
              value={tab}
              onChange={setTab}
              options={[
                { value: 'all', label: 'All', count: 12 },
                { value: 'online', label: 'Online', count: 5 },
                { value: 'pending', label: 'Pending' },
              ]}
            />
            <div className="wrap">
              <Chip on={on} onClick={() => setOn(!on)}>
                1 day
              </Chip>
              <Chip on={false}>1 week</Chip>
            </div>
            <Slider label="Volume" value={volume} onChange={setVolume} />
          </Section>
          <Section title="People, places, badges">
            <div className="wrap" style={{ gap: 18 }}>
              {(['online', 'idle', 'dnd', 'offline'] as const).map((status, index) => (
                <Avatar
                  key={status}
                  {...PEOPLE[index]}
                  name={PEOPLE[index]?.name ?? ''}
                  size={40}
                  status={status}
                />
              ))}
              <Avatar name="Broken" url="/nowhere.png" size={40} className="speaking" />
              <Faces people={PEOPLE} />
            </div>
            <div className="wrap">
              <PlaceIcon name="Sunday Supper" color="#e2a23b" />
              <Badge count={3} />
              <Badge count={12} />
              <Badge count={250} max={99} />
              <span className="tag">BOT</span>
              <span className="tag live">LIVE</span>
              <i className="pulse" />
              <ProductLogo />
              <ProductLogo size={24} />
            </div>
          </Section>
          <Section title="Notices">
            <p className="note">
              <BellOff />
              <span>We emailed a code to robin@home.example. Enter it to finish.</span>
            </p>
            <ErrorNote onRetry={() => {}}>Cannot reach the Velmora server.</ErrorNote>
            <Bones />
          </Section>
          <Section title="Empty">
            <EmptyState
              title="Pick a channel"
              text="Choose a channel on the left to start chatting or hop into voice."
              action={<Button variant="primary">Browse</Button>}
            />
          </Section>
        </div>
      </main>
      {point && (
        <ContextMenu
          {...point}
          label="Message"
          mark="channel-ctx-backdrop"
          onClose={() => setPoint(undefined)}
        >
          {menuItems}
        </ContextMenu>
      )}
      {overlay === 'prompt' && (
        <PromptDialog
          title="Create a server"
          note="You’ll be its owner. You can add text and voice channels right away."
          placeholder="Server name"
          submitLabel="Create"
          onSubmit={() =>
            new Promise((_, reject) => setTimeout(() => reject(new Error('That name is taken.')), 800))
          }
          onClose={close}
        />
      )}
      {overlay === 'dialog' && (
        <Dialog
          title="Quality settings"
          mark="sp-overlay"
          closeLabel="Close quality settings"
          onClose={close}
          wide
        >
          <Field label="Question" />
          <DialogActions>
            <MenuButton trigger={<Button>More</Button>}>{menuItems}</MenuButton>
            <Button variant="danger" onClick={close}>
              Restart
            </Button>
          </DialogActions>
        </Dialog>
      )}
      {overlay === 'popover' && (
        <Popover anchor={popoverButton} label="Connection" onClose={close}>
          <div style={{ padding: 14 }}>
            <b>Connected</b>
            <p className="dim">Ping 24 ms</p>
            <Button size="s">Copy diagnostics</Button>
          </div>
        </Popover>
      )}
    </div>
  );
}

/**
 * `get` gives null when the address names no theme, and only then does 'dark' apply.
 */
const theme = new URLSearchParams(location.search).get('theme') ?? 'dark';
// Runs before the first render, so the page is drawn in the chosen theme from the start. `theme`
// comes after the spread in order to override the default. The cast checks nothing at run time:
// the address has to hold a real theme name.
applyAppearance({ ...DEFAULT_SETTINGS, theme: theme as typeof DEFAULT_SETTINGS.theme });
const root = document.getElementById('root');
// On a page without a `root` element nothing is drawn and no error is thrown.
if (root) createRoot(root).render(<Gallery />);

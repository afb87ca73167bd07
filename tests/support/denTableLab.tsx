/*
 * Mounts a page of its own that lays the table panel or the turn note, together with the music
 * pill, in the visit's layout, with made-up data and no server. Hiding the panel brings up the
 * note, and the note brings the panel back; opening the pill removes it until a reload.
 */
import '@/core/ui/styles/index.css';
import { type ComponentProps, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { NowPlayingPill } from '@/den/room/NowPlayingPill';
import { TablePanel } from '@/visit/tableGames/TablePanel';
import { TurnNote } from '@/visit/tableGames/TurnNote';
import room from '@/visit/Visit.module.css';

// What lies over a Den while music plays and its visitor is in a game, without the room.

const replica = { myPlayerIndex: 0, turn: 0, table: { moveSeconds: 30 }, deadline: () => null };
const game = { games: { clockOffset: 0 }, replica, players: [{ name: 'Ada', isSelf: true }] };
/**
 * Holds just the fields given above. The cast through `unknown` silences the compiler about the
 * rest, so a component that begins to read another field gets undefined at run time without a type
 * error.
 */
const note = game as unknown as ComponentProps<typeof TurnNote>;
const panel = { number: 1, actions: { error: '' } } as unknown as ComponentProps<typeof TablePanel>;
const track = { title: 'Last Tram Home', requestedByName: 'Ben' } as ComponentProps<typeof NowPlayingPill>;

function Lab() {
  const [hasPanel, setHasPanel] = useState(true);
  const [hasMusic, setHasMusic] = useState(true);
  return (
    <div className={room.room}>
      {hasPanel ? (
        <TablePanel {...panel} onHide={() => setHasPanel(false)} />
      ) : (
        <TurnNote {...note} onBack={() => setHasPanel(true)} />
      )}
      {hasMusic && <NowPlayingPill {...track} onOpen={() => setHasMusic(false)} />}
    </div>
  );
}

createRoot(document.body.appendChild(document.createElement('div'))).render(<Lab />);

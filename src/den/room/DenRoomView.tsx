/*
 * Puts the 3D room of a visit together with the Den's header, panels, music pill and loader.
 * useDen supplies the saved den, useDecorating a draft that is shown in its place while the owner
 * furnishes, and useDrawnDen prepares whichever is shown for Visit. Until den, drawing and voice
 * are ready there is just the loader, and an error replaces the whole screen. Visit hands its
 * session back through onSession; the ref that keeps it then serves voice, effects and the check
 * for a running game.
 */
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { denGameTables } from '@/core/den/denSeats';
import { Button } from '@/core/ui/Button';
import { Dialog, DialogActions } from '@/core/ui/Dialog';
import { lazyScreen } from '@/core/ui/lazyPanel';
import type { VisitSession } from '@/rooms/session/visitSession';
import { replaceMemories, useVisitStore } from '@/visit/visitStore';
import { useMusicStore } from '@/voice/musicStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { useDenDashboardData } from '../dashboard/useDenDashboardData';
import { requestLeave } from '../leaveRequest';
import { DenHeader } from './DenHeader';
import { DenLoader } from './DenLoader';
import { useDenNotice } from './DenNotice';
import { type DenPanel, DenPanels } from './DenPanels';
import type { DenRoomProps } from './DenRoom';
import { movePin } from './movePin';
import { NowPlayingPill } from './NowPlayingPill';
import { saveWork } from './saveWork';
import { useDecorating } from './useDecorating';
import { useDen } from './useDen';
import { useDenVoice } from './useDenVoice';
import { useDrawnDen } from './useDrawnDen';

const Visit = lazyScreen(() => import('@/visit/Visit').then((module) => module.Visit));

const PANEL_OF_ACTION: Record<string, DenPanel> = { guestbook: 'guestbook', stargaze: 'stars' };

const GAME_RUNS = 'Room changes can’t be saved while a game is being played.';

const leaveFor = (goOn: () => void) => requestLeave(goOn, true);
const resumeLook = () => useVisitStore.getState().scene?.resumeMouseLook();

/** The screen of a visit: the 3D room, and what the Den adds to it. */
export function DenRoomView(props: DenRoomProps) {
  const { ownerId, ownerName, userId, usersById, onClose } = props;
  const isOwner = ownerId === userId;
  const title = isOwner ? 'My Room' : `${ownerName}'s den`;

  const { den, photos, stats, versions, like, follow, showDen, showPhotos, ...loading } = useDen(ownerId);
  const session = useRef<VisitSession>(null);
  const voice = useDenVoice(ownerId, title, session);
  const isDrawn = useVisitStore((state) => state.isDrawn);
  // Visit is rendered only once den and voice are ready, so asking for its module at mount lets
  // both waits overlap.
  useEffect(Visit.preload, []);
  const { editor, start } = useDecorating({ ownerId, onSaved: showDen, onEnd: endDecorating });
  const shown = editor?.data ?? den;
  const drawn = useDrawnDen(shown, photos, !!editor);
  // Taken from the saved den, not from the draft, so furniture moved while decorating leaves the
  // game tables alone until it is saved.
  const tables = useMemo(() => den && denGameTables(den), [den]);

  const [panel, setPanel] = useState<DenPanel | null>(null);
  const notice = useDenNotice();
  const dashboard = useDenDashboardData(isOwner);
  const music = useMusicStore((state) => state.byChannel[ownerId]);
  // Paused music counts as none: the pill disappears, and room and header are told that nothing
  // plays.
  const track = music && !music.paused ? music.current : null;

  const hasLeft = useRef(false);
  function leaveNow() {
    // The end of decorating and a request to leave can both get here, and onClose must run once.
    if (hasLeft.current) return;
    hasLeft.current = true;
    onClose();
  }
  /** Voice, and with it the room, may have moved to another window while the work still had to be saved. */
  function endDecorating() {
    // Read from the store at this moment, since the values from the last render could predate the
    // move. While voice is still connecting, the visitor stays.
    const { channelId, connecting } = useVoiceStore.getState();
    if (channelId === ownerId || connecting) resumeLook();
    else leaveNow();
  }
  // With an editor open, leaving has to go through requestLeave, which gets leaveNow as what to go
  // on with. Without one there is nothing to settle first.
  const leave = editor ? () => requestLeave(leaveNow) : leaveNow;

  const onSession = useCallback(
    (opened: VisitSession) => {
      // A ref, so that a new session causes no render by itself; handlers read the current one
      // when they are used.
      session.current = opened;
      follow(opened);
    },
    [follow],
  );
  const openPanel = useCallback((next: DenPanel) => {
    // Left open below it, the memories would close by the press that is to show them again, and drop a photo that isn't
    // pinned yet.
    replaceMemories();
    setPanel(next);
  }, []);
  function closePanel() {
    setPanel(null);
    resumeLook();
  }
  function onAction(kind: string, index: number) {
    const opened = PANEL_OF_ACTION[kind];
    if (opened) openPanel(opened);
    else {
      // Any kind that opens no panel ends up here, and whatever isn't confetti is sent as feed.
      const effect = kind === 'confetti' ? 'confetti' : 'feed';
      // Without a session the whole chain is skipped, and a failed effect is dropped silently
      // because nothing depends on it.
      session.current?.connection.invoke('DenEffect', effect, index).catch(() => undefined);
    }
  }
  async function movePhoto(board: number, from: number, to: number) {
    // The den on screen serves as the state before the move, so that saveWork can merge if the
    // server has a newer revision. What the server returns is then shown; a failure passes to
    // whoever called onMovePin.
    if (den) showDen(await saveWork(ownerId, movePin(den, board, from, to), den));
  }

  const openDashboard = isOwner && !editor;
  const board = useMemo(
    () => ({
      text: dashboard.boardText,
      onOpen: openDashboard ? () => openPanel('dashboard') : undefined,
    }),
    [dashboard.boardText, openDashboard, openPanel],
  );

  const error = loading.error || voice.error;
  // Checked before the loading state, so an error also replaces a room that is already open.
  // Closing still uses leave, and with it the question about an open editor.
  if (error) return <DenError {...{ title, error }} onClose={leave} />;
  // Used while Visit can't be mounted yet, and again on top of it until isDrawn. The null in the
  // first fragment holds Visit's position, so React keeps this loader mounted across the change.
  const loader = <DenLoader name={title} onCancel={leave} />;
  // In the same place as below, so that it stays one and the same.
  if (!den || !drawn || !voice.isReady)
    return (
      <>
        {null}
        {loader}
      </>
    );
  return (
    <>
      <Visit
        channelId={ownerId}
        channelName={title}
        roomTheme="Den"
        {...{ userId, usersById }}
        onClose={leave}
        onRequestLeave={leave}
        den={{
          data: drawn,
          tables,
          dashboard: board,
          musicPlaying: !!track,
          decorating: !!editor,
          onLeaveFor: leaveFor,
          onSession,
          // The index counts the items as drawn, which during decorating are those of the draft,
          // so it must not be looked up in den. An index without an item closes the panel.
          onBoard: (index) => setPanel(drawn.layout.items[index] ?? null),
          onMusic: () => openPanel('music'),
          onAction,
          onMemories: (memories) => showPhotos(memories.photos),
        }}
        headerExtras={
          <DenHeader
            {...{ ownerId, ownerName, isOwner, usersById, stats }}
            isPlaying={!!track}
            isDecorating={!!editor}
            onNotice={notice.say}
            onLike={like}
            onOpen={openPanel}
            onDecorate={() => {
              // Between a move that is due and a room that can't be saved, one of the two would be lost.
              if (session.current?.games.isPlaying) return notice.say(GAME_RUNS);
              // Panel and memories go before the editor opens, which starts from the saved den.
              setPanel(null);
              replaceMemories();
              start(den);
            }}
          />
        }
      >
        {notice.line}
        {track && !editor && panel !== 'music' && (
          <NowPlayingPill {...track} onOpen={() => openPanel('music')} />
        )}
        <DenPanels
          open={panel}
          onClose={closePanel}
          {...{ ownerId, isOwner, den, versions, dashboard, editor }}
          onMovePin={movePhoto}
        />
      </Visit>
      {!isDrawn && loader}
    </>
  );
}

function DenError({ title, error, onClose }: { title: string; error: string; onClose: () => void }) {
  const close = useRef<HTMLButtonElement>(null);
  // Runs once on mount, so a later render with another error doesn't pull the focus back.
  useEffect(() => close.current?.focus(), []);
  return (
    <Dialog title={title} mark="prompt-overlay" onClose={onClose} initialFocus={close}>
      <p role="alert">{error}</p>
      <DialogActions>
        <Button ref={close} onClick={onClose}>
          Close
        </Button>
      </DialogActions>
    </Dialog>
  );
}

/*
 * Holds what a player does with their tiles between moves, and gives the view its values and
 * actions. The hand comes from the state and is split into staged groups and the rack; picks and
 * groups are filtered against it at each render, so tiles that left it drop out without any
 * clean-up. Actions that make a move go through attempt, which asks the rules first and then
 * either sends the move or shows the refusal. Groups and rack order are stored under the same key.
 */
import { useEffect, useMemo, useState } from 'react';
import type { Okey101State } from '@/core/tableGames/okey/okey101';
import type { OkeyOverlayProps } from '../okeyOverlayProps';
import { useLetGo } from '../useLetGo';
import { keptTiles } from './keptTiles';
import { type AnyOkeyMove, checkOkeyMove, findLayMove, finishingTiles } from './okeyMoves';
import { autoArrangeRack, moveRackTile, syncOkeyRack } from './rackSlots';
import { evaluateStagedOpening } from './stagedMelds';
import { useRackSlots } from './useRackSlots';

const TOAST_MS = 3500;
/**
 * One shared array, so that an empty hand is the same value at each render and the memos that
 * depend on it do not run again.
 */
const NO_TILES: number[] = [];

/** The melds that people are putting together. */
const stagings = keptTiles<number[][]>('velmora:melds');

const without = (groups: readonly number[][], gone: (tile: number) => boolean): number[][] =>
  groups.map((group) => group.filter((tile) => !gone(tile))).filter((group) => group.length);

/** What the player does with their tiles: standing them in order, choosing, putting melds together, moving. */
export function useOkeyHand({ game, state, playerIndex, myTurn, result, onMove }: OkeyOverlayProps) {
  const hand = (playerIndex !== null && state.hands[playerIndex]) || NO_TILES;
  const [picked, setPicked] = useState(NO_TILES);
  // With the indicator in the key, tiles kept from a game with another indicator are not taken up.
  const key = `${game}:${state.indicator}:${playerIndex}`;
  const [groups, setGroups] = useState(() => stagings.get(key) ?? []);
  // A result empties the stored groups, so they do not come back with the next mount.
  useEffect(() => void stagings.set(key, result ? [] : groups), [key, groups, result]);
  const [toast, setToast] = useState<{ text: string } | null>(null);

  const selected = picked.filter((tile) => hand.includes(tile));
  const selectedTile = selected.length === 1 ? (selected[0] as number) : null;
  // Derived, while groups itself keeps the tiles that left the hand: if they return to it, they
  // stand in their old group again.
  const staged = useMemo(() => without(groups, (tile) => !hand.includes(tile)), [groups, hand]);
  const onRack = useMemo(() => hand.filter((tile) => !staged.flat().includes(tile)), [hand, staged]);
  const [slots, setSlots] = useRackSlots(key, onRack);

  const canAct = myTurn && playerIndex !== null && !result;
  const canDraw = canAct && state.phase === 'draw';
  const canPlay = canAct && state.phase !== 'draw';

  // Both search through many melds, so they ask once for each state.
  const finishing = useMemo(
    () => ('allowPairs' in state ? finishingTiles(state, playerIndex) : NO_TILES),
    [state, playerIndex],
  );
  const opening = useMemo(
    () => ('table' in state ? evaluateStagedOpening(state, playerIndex, staged) : null),
    [state, playerIndex, staged],
  );

  useEffect(() => {
    if (!toast) return;
    const timer = setTimeout(() => setToast(null), TOAST_MS);
    return () => clearTimeout(timer);
  }, [toast]);

  // This render's selected is read, so the answer still tells whether there was a choice to clear.
  useLetGo(() => {
    setPicked(NO_TILES);
    return selected.length > 0;
  });

  const refusal = (move: AnyOkeyMove) => checkOkeyMove(game, state, playerIndex, move);

  function attempt(move: AnyOkeyMove): boolean {
    const text = refusal(move);
    if (text) {
      setToast({ text });
      return false;
    }
    setPicked(NO_TILES);
    setToast(null);
    onMove(move);
    return true;
  }

  // Asks the rules without a toast, unlike discard, so it can be called just to find out.
  const canDiscard = (tile: number | null): tile is number =>
    canPlay && tile !== null && refusal({ type: 'discard', tile }) === null;
  const discard = (tile: number) => attempt({ type: 'discard', tile });
  // Built from staged, not groups, so tiles no longer in the hand are forgotten here as well.
  const unstage = (tile: number) => setGroups(without(staged, (other) => other === tile));

  return {
    hand,
    slots,
    selected,
    selectedTile,
    staged,
    finishing: canPlay ? finishing : NO_TILES,
    opening,
    toast: toast?.text,
    canDraw,
    canPlay,
    canDiscard,
    discard,
    unstage,
    draw: (from: 'pile' | 'discard') => attempt({ type: 'draw', from }),
    finish: (tile: number) => attempt({ type: 'finish', tile }),
    arrange: () => setSlots(autoArrangeRack(onRack, state.joker)),

    // With isKey set, picking the only chosen tile again discards it if the rules allow; otherwise
    // it is just let go. Okey holds one chosen tile at most, while okey101 collects several in the
    // order they were picked.
    pick(tile: number, isKey: boolean) {
      const isPicked = selected.includes(tile);
      if (isKey && isPicked && selectedTile === tile && canDiscard(tile)) discard(tile);
      else if (game === 'okey') setPicked(isPicked ? NO_TILES : [tile]);
      else setPicked(isPicked ? selected.filter((other) => other !== tile) : [...selected, tile]);
    },

    /** A tile of the rack or a staged one was put into a slot. */
    place(tile: number, slot: number) {
      if (!hand.includes(tile)) return;
      // Unstaging shows in onRack only at the next render, so the tile is added to the list by
      // hand; the Set keeps one that is already there from counting twice. It needs a slot before
      // moveRackTile can move it, and syncOkeyRack gives it one.
      if (!onRack.includes(tile)) unstage(tile);
      const all = syncOkeyRack(slots, [...new Set([...onRack, tile])]);
      setSlots(moveRackTile(all, all.indexOf(tile), slot));
    },

    stage() {
      // Nothing is checked here: opening tells whether the group is a meld. An empty choice adds
      // an empty group, which without drops again.
      setGroups([...staged, selected]);
      setPicked(NO_TILES);
    },

    open() {
      // What lies on the table is staged no more; if the server refuses it, it is again.
      if (opening?.move) attempt(opening.move);
    },

    lay(meld: number, tile: number, onTile?: number) {
      const table = state as Okey101State;
      const move = findLayMove(table, playerIndex, meld, tile, onTile);
      // findLayMove gives no reason when nothing fits, so the text comes from trying the tile at
      // the meld's end. It is shown only if no move was found.
      const text = refusal({ type: 'addToMeld', meld, tile, position: 'end' });
      // A joker that this takes back from the table goes to the rack.
      setGroups(staged);
      if (move) attempt(move);
      else setToast({ text: text ?? 'Tile does not fit that meld' });
    },
  };
}

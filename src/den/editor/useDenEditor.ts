import { createContext, useContext } from 'react';
import { useStore } from 'zustand';
import type { DenEditorState, DenEditorStore } from './denEditorStore';

export const DenEditorContext = createContext<DenEditorStore | null>(null);

/** The store of the editor around a component, for handlers that need its newest state. */
export function useDenEditorStore(): DenEditorStore {
  const store = useContext(DenEditorContext);
  if (!store) throw new Error('Only parts of the Den editor can use its state.');
  return store;
}

/** Part of the state of the editor around a component. Its actions never change. */
export const useDenEditor = <T>(select: (state: DenEditorState) => T): T =>
  useStore(useDenEditorStore(), select);

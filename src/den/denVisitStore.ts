import { create } from 'zustand';

interface DenVisitState {
  /** The owner of the Den being visited. */
  open: { id: string; name: string } | null;
  /** Knocks at a person's Den. */
  visit(ownerId: string, ownerName: string): void;
  close(): void;
}

export const useDenVisitStore = create<DenVisitState>()((set) => ({
  open: null,
  visit: (id, name) => set({ open: { id, name } }),
  close: () => set({ open: null }),
}));

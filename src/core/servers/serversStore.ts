import { create } from 'zustand';
import { api } from '@/core/api/api';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { addOnce } from '@/core/messages/addOnce';
import { createListLoader } from '@/core/state/listLoader';
import { keepSame } from '@/core/state/records';
import type { BodyOf } from '@/core/wire/endpoints';
import type { Server } from '@/core/wire/servers';

interface ServersState {
  /** In the server's order; created and joined ones are added at the end. */
  servers: Server[];
  currentId: string | null;
  /** The first load has finished. */
  loaded: boolean;

  /** These change nothing when the request fails, and the failure reaches the caller. */
  load: () => Promise<void>;
  create: (name: string, iconColor?: string) => Promise<Server>;
  join: (inviteCode: string) => Promise<Server>;
  update: (id: string, changes: BodyOf<'updateServer'>) => Promise<void>;
  remove: (id: string) => Promise<void>;

  select: (id: string | null) => void;
}

/** The servers that the person belongs to, and the one that is open. */
export const useServersStore = create<ServersState>()((set, get) => {
  const list = createListLoader(
    () => api.servers(),
    (servers) =>
      set((state) => ({
        ...keepingSelection(keepSame(state.servers, servers), state.currentId),
        loaded: true,
      })),
  );

  const change = (edit: (servers: Server[]) => Server[], currentId = get().currentId) => {
    list.changedHere();
    set((state) => keepingSelection(edit(state.servers), currentId));
  };
  const addAndSelect = (server: Server) => {
    change(
      (servers) => (servers.some(({ id }) => id === server.id) ? servers : [...servers, server]),
      server.id,
    );
    return server;
  };
  /** @param isThis whether one that was not there before is the one wanted */
  const addNew = async (add: () => Promise<Server>, isThis: (server: Server) => boolean = () => true) =>
    addAndSelect(
      await addOnce(add, {
        known: get().loaded ? get().servers : undefined,
        load: () => api.servers(),
        isThis,
      }),
    );

  return {
    servers: [],
    currentId: null,
    loaded: false,

    load: list.load,
    create: (name, iconColor) =>
      addNew(
        () => api.createServer(name, iconColor),
        (server) => server.name === name && server.role === 'Owner',
      ),
    join: (inviteCode) => addNew(() => api.joinServer(inviteCode)),
    update: async (id, changes) => {
      const updated = await api.updateServer(id, changes);
      change((servers) => servers.map((server) => (server.id === id ? updated : server)));
    },
    remove: async (id) => {
      await api.deleteServer(id);
      change((servers) => servers.filter((server) => server.id !== id));
    },

    select: (currentId) => set({ currentId }),
  };
});

const reload = () =>
  useServersStore
    .getState()
    .load()
    .catch(() => undefined);

addLiveFeature({
  attach: (hub) => {
    hub.on('ServersChanged', reload);
    // What the person is in a server follows from roles.
    hub.on('RolesChanged', reload);
  },
  catchUp: reload,
});

function keepingSelection(servers: Server[], currentId: string | null) {
  const isListed = servers.some(({ id }) => id === currentId);
  return { servers, currentId: isListed ? currentId : (servers[0]?.id ?? null) };
}

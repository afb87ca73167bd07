import { create } from 'zustand';
import { applyAppearance } from './appearance';
import { changesFromRecord, loadSettings, SETTINGS_KEY, saveSettings } from './settingsRecord';
import { DEFAULT_SETTINGS, type UserSettings } from './userSettings';

const KNOWN_ACTIVITIES_MAX = 50;

interface SettingsActions {
  /** Merges shallowly: a list or object in the patch replaces the old one whole. */
  update: (patch: Partial<UserSettings>) => void;
  setCustomColor: (variable: string, color: string) => void;
  toggleMuteChannel: (id: string) => void;
  setUserVolume: (key: string, volume: number) => void;
  toggleUserMute: (userId: string) => void;
  toggleUserVideo: (userId: string) => void;
  toggleHiddenActivity: (name: string) => void;
  rememberActivity: (name: string) => void;
  reset: () => void;
  /** Puts the current appearance on the page without saving anything. */
  apply: () => void;
}

type SettingsStore = UserSettings & SettingsActions;

const toggled = (list: string[], value: string) =>
  list.includes(value) ? list.filter((entry) => entry !== value) : [...list, value];

export const useSettingsStore = create<SettingsStore>()((set, get) => {
  const save = (patch: Partial<UserSettings>) => {
    set(patch);
    saveSettings(get());
  };
  const saveAndApply = (patch: Partial<UserSettings>) => {
    save(patch);
    applyAppearance(get());
  };

  return {
    ...loadSettings(),

    update: saveAndApply,
    setCustomColor: (variable, color) =>
      saveAndApply({ customColors: { ...get().customColors, [variable]: color } }),
    toggleMuteChannel: (id) => {
      save({ mutedChannels: toggled(get().mutedChannels, id) });
      for (const listener of muteToggleListeners) listener(id);
    },
    setUserVolume: (key, volume) => save({ userVolumes: { ...get().userVolumes, [key]: volume } }),
    toggleUserMute: (userId) => save({ mutedUsers: toggled(get().mutedUsers, userId) }),
    toggleUserVideo: (userId) => save({ hiddenVideoUsers: toggled(get().hiddenVideoUsers, userId) }),
    toggleHiddenActivity: (name) => save({ hiddenActivities: toggled(get().hiddenActivities, name) }),
    rememberActivity: (name) => {
      const { knownActivities } = get();
      if (knownActivities.includes(name)) return;
      save({ knownActivities: [name, ...knownActivities].slice(0, KNOWN_ACTIVITIES_MAX) });
    },
    // All devices share the muted list: emptied here, the next change would empty it everywhere. And friends would at
    // once see the games that were hidden from them.
    reset: () => {
      const { mutedChannels, hiddenActivities } = get();
      saveAndApply({ ...DEFAULT_SETTINGS, mutedChannels, hiddenActivities });
    },
    apply: () => applyAppearance(get()),
  };
});

const muteToggleListeners = new Set<(id: string) => void>();

/** Lets the muted list be sent to the server without this store, which sign-in loads, knowing the API. */
export function onMuteToggled(listener: (id: string) => void): void {
  muteToggleListeners.add(listener);
}

/** Takes over the server's muted list, which is neither a change to send back nor one of looks. */
export function replaceMutedChannels(ids: string[]): void {
  useSettingsStore.setState({ mutedChannels: ids });
  saveSettings(useSettingsStore.getState());
}

// Every write replaces the whole record, so a page that missed another page's change would undo it.
window.addEventListener('storage', ({ key, newValue }) => {
  if (key !== SETTINGS_KEY || !newValue) return;
  useSettingsStore.setState(changesFromRecord(useSettingsStore.getState(), newValue));
  useSettingsStore.getState().apply();
});

import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { useAuthStore } from '@/core/auth/authStore';
import { showOnPage } from '@/core/notifications/pageNotices';
import { themeSongEmbedUrl } from '@/core/social/themeSong';
import { lastChoice } from '@/core/state/lastChoice';
import { ownChanges } from '@/core/state/ownChanges';
import { windowStore } from '@/core/ui/settings/windowStore';
import type { BodyOf } from '@/core/wire/endpoints';
import {
  type EditableExtras,
  knownProfileExtras,
  loadProfileExtras,
  pickEditableExtras,
} from '@/people/profile/profileExtras';
import { type AccountEdits, accountEdits, differs } from './accountEdits';
import { IMAGE_KINDS, type ImageKind } from './imageKinds';

interface ProfileEdits {
  account: AccountEdits;
  /** None until something of the customisation is changed. */
  customization: EditableExtras | null;
  /** What that began with. */
  customizedFrom: EditableExtras | null;
  saving: boolean;
  saveError: string | null;
  uploading: Readonly<Record<ImageKind, boolean>>;
  cropping: { kind: ImageKind; file: File } | null;
  imageError: string | null;
  /** Saves the picture that was refused. */
  retryImage: (() => void) | undefined;

  edit(fields: Partial<AccountEdits>): void;
  customize(value: EditableExtras): void;
  revert(): void;
  isUnsaved(): boolean;
  onWindowClose(): void;
  save(): Promise<void>;

  /** Asks which part of the picture to use, except for animations, which cropping would still. */
  chooseImage(kind: ImageKind, file: File): void;
  cancelCrop(): void;
  uploadImage(kind: ImageKind, file: File): Promise<void>;
  removeImage(kind: Exclude<ImageKind, 'badge'>): Promise<void>;
}

export function isThemeSongValid(customization: EditableExtras | null): boolean {
  const link = customization?.themeSongUrl.trim();
  return !link || themeSongEmbedUrl(link) !== null;
}

/** What of the customisation has been changed but not saved; nothing when it is as it was loaded. */
export function unsavedCustomization(
  customization: EditableExtras | null,
  stored: EditableExtras | null,
): EditableExtras | null {
  return JSON.stringify(customization) === JSON.stringify(stored) ? null : customization;
}

function storedExtras(userId: string): EditableExtras | null {
  const extras = knownProfileExtras(userId);
  return extras ? pickEditableExtras(extras) : null;
}

async function saveAccount(fields: BodyOf<'updateProfile'>, failure: string): Promise<void> {
  if (await useAuthStore.getState().updateProfile(fields)) return;
  throw new Error(useAuthStore.getState().error ?? failure);
}

function saveExtras({ themeSongUrl, themeSongTitle, nowText, ...rest }: EditableExtras) {
  return api.saveProfileExtras({
    ...rest,
    themeSongUrl: themeSongUrl.trim() || null,
    themeSongTitle: themeSongTitle.trim() || null,
    nowText: nowText.trim() || null,
  });
}

/** The profile as it is being edited. It outlives looks at other pages, and ends with the settings window. */
export const useProfileEdits = windowStore<ProfileEdits>((set, get) => {
  const signedInUser = () => useAuthStore.getState().user;

  /** Runs one change of a picture, which is saved at once. */
  const changeImage = async (kind: ImageKind, change: () => Promise<void>, failure: string) => {
    const setUploading = (on: boolean) =>
      set(({ uploading }) => ({ uploading: { ...uploading, [kind]: on } }));
    setUploading(true);
    set({ imageError: null });
    try {
      await change();
    } catch (error) {
      const text = failureText(error, failure);
      set({ imageError: text, retryImage: () => void changeImage(kind, change, failure) });
      if (!isOpen) showOnPage({ title: `Your ${kind} was not changed`, body: text });
    } finally {
      setUploading(false);
    }
  };

  /** As edited, before the newest account was laid under it. */
  let edited = accountEdits(signedInUser());

  let isOpen = true;
  const stopFollowing = useAuthStore.subscribe(({ user }, { user: before }) => {
    edited = get().account;
    // Another device may have changed the profile: what is unedited here must not undo that.
    set({ account: { ...accountEdits(user), ...ownChanges(edited, accountEdits(before)) } });
  });

  return {
    onWindowClose() {
      isOpen = false;
      stopFollowing();
    },
    account: accountEdits(signedInUser()),
    customization: null,
    customizedFrom: null,
    saving: false,
    saveError: null,
    uploading: { avatar: false, banner: false, nameplate: false, badge: false },
    cropping: null,
    imageError: null,
    retryImage: undefined,

    edit: (fields) => set(({ account }) => ({ account: { ...account, ...fields } })),
    customize: (next) =>
      set(({ customization, customizedFrom }) => ({
        customization: next,
        customizedFrom: customization ? customizedFrom : storedExtras(signedInUser()?.id ?? ''),
        saveError: null,
      })),
    revert: () => set({ account: accountEdits(signedInUser()), customization: null, saveError: null }),

    isUnsaved() {
      const user = signedInUser();
      if (!user) return false;
      const { account, customization, uploading } = get();
      // A badge's picture has yet to be saved with the rest.
      if (uploading.badge) return true;
      return differs(account, user) || unsavedCustomization(customization, storedExtras(user.id)) !== null;
    },

    async save() {
      const user = signedInUser();
      const { account, customization, customizedFrom, saving } = get();
      if (!user || saving) return;
      const stored = storedExtras(user.id);
      const accountChanged = differs(account, user);
      const changedExtras = unsavedCustomization(customization, stored);
      if (!(accountChanged || changedExtras) || !isThemeSongValid(customization ?? stored)) return;

      /** Said before the reason when only the first of the two saves went through. */
      let halfDone = '';
      set({ saving: true, saveError: null });
      try {
        if (accountChanged) {
          await saveAccount(ownChanges(account, accountEdits(user)), 'Could not save profile details.');
          // The server tidies what it stores; without its version the page would go on to count as changed. What was
          // edited meanwhile stays, also if it is back at what it was before.
          set({ account: { ...accountEdits(signedInUser()), ...ownChanges(edited, account) } });
          halfDone = 'Profile details saved, but customization could not finish saving. ';
        }
        if (changedExtras) {
          // All of it is sent, also what another device has changed since it was loaded.
          if (!(await loadProfileExtras(user.id))) throw new Error('Could not load profile customization.');
          const own = ownChanges<Partial<EditableExtras>>(
            changedExtras,
            customizedFrom ?? {},
            ['nowType', 'nowText'],
            ['themeSongUrl', 'themeSongTitle'],
          );
          await saveExtras({ ...changedExtras, ...storedExtras(user.id), ...own });
          halfDone = '';
          if (!(await loadProfileExtras(user.id))) {
            throw new Error('Customization was saved, but could not be refreshed. Try again.');
          }
          // What was edited while this ran is not saved yet.
          set((now) =>
            now.customization === customization ? { customization: null } : { customizedFrom: customization },
          );
        }
      } catch (error) {
        set({ saveError: halfDone + failureText(error, 'Could not save your profile.') });
      } finally {
        set({ saving: false });
      }
    },

    chooseImage(kind, file) {
      if (file.type === 'image/gif') void get().uploadImage(kind, file);
      else set({ cropping: { kind, file } });
    },
    cancelCrop: () => set({ cropping: null }),

    async uploadImage(kind, file) {
      set({ cropping: null });
      const upload = async () => {
        const { badgeIcon } = get().account;
        const { field } = IMAGE_KINDS[kind];
        await lastChoice(`own ${kind}`, api.upload(file), async ({ url }) => {
          if (!field) {
            // An emoji that was chosen meanwhile is the later wish.
            if (get().account.badgeIcon === badgeIcon) get().edit({ badgeIcon: url });
            return;
          }
          await saveAccount({ [field]: url }, 'Could not save your image.');
          await useAuthStore.getState().refreshUser();
        });
      };
      await changeImage(kind, upload, 'Could not upload your image.');
    },

    async removeImage(kind) {
      const failure = kind === 'nameplate' ? 'Could not remove nameplate.' : 'Could not remove your image.';
      const { field } = IMAGE_KINDS[kind];
      const remove = async () => {
        if (field) await lastChoice(`own ${kind}`, '', (url) => saveAccount({ [field]: url }, failure));
        await useAuthStore.getState().refreshUser();
      };
      await changeImage(kind, remove, failure);
    },
  };
});

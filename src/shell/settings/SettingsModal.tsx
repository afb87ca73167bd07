import { useEffect, useState } from 'react';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { SettingsNav } from '@/core/ui/settings/SettingsNav';
import { SettingsPage } from '@/core/ui/settings/SettingsPage';
import { SettingsWindow } from '@/core/ui/settings/SettingsWindow';
import { WindowStoresProvider } from '@/core/ui/settings/windowStore';
import { useProfileEdits } from './profile/profileEdits';
import { SettingsFooter } from './SettingsFooter';
import { findSettingsPage, SETTINGS_PAGES, type SettingsPageId } from './settingsPages';
import { useMediaDevices } from './voice/mediaDevices';

interface SettingsModalProps {
  onClose: () => void;
  /** The id of the page shown first. Without one, phones begin with the list of pages. */
  initialTab?: string;
}

/** The user settings. */
export function SettingsModal(props: SettingsModalProps) {
  return (
    <WindowStoresProvider>
      <OpenWindow {...props} />
    </WindowStoresProvider>
  );
}

const FIRST_PAGE: SettingsPageId = 'appearance';

function OpenWindow({ onClose, initialTab }: SettingsModalProps) {
  const wanted = findSettingsPage(initialTab);
  const [active, setActive] = useState(wanted?.id ?? FIRST_PAGE);
  const imageError = useProfileEdits((state) => state.imageError);
  const retryImage = useProfileEdits((state) => state.retryImage);
  const page = findSettingsPage(active);

  const listDevices = useMediaDevices((state) => state.list);

  useEffect(() => {
    for (const { Page } of SETTINGS_PAGES) Page.preload();
    void listDevices();
  }, [listDevices]);

  if (!page) return null;
  const { Page, Bar } = page;
  // On every page: a picture is still on its way when its owner has turned to the next one.
  const pictureRefused = imageError && (
    <ErrorNote className={page.fills ? undefined : 'stays'} onRetry={retryImage}>
      {imageError}
    </ErrorNote>
  );
  return (
    <SettingsWindow
      label="User Settings"
      mark="settings-overlay"
      onClose={onClose}
      nav={
        <SettingsNav
          items={SETTINGS_PAGES}
          active={active}
          onSelect={setActive}
          onBack={onClose}
          navClass="settings-tabs"
          backClass="settings-back"
          startOnPage={wanted !== undefined}
          footer={<SettingsFooter />}
        />
      }
    >
      {/* A new element for each page starts at the top and drops what the last page held. */}
      {page.fills ? (
        <>
          {pictureRefused}
          <Page key={active} />
        </>
      ) : (
        <SettingsPage
          key={active}
          title={page.label}
          description={page.description}
          icon={page.icon}
          className={`settings-page-${active}`}
        >
          {pictureRefused}
          <Page />
        </SettingsPage>
      )}
      {Bar && <Bar />}
    </SettingsWindow>
  );
}

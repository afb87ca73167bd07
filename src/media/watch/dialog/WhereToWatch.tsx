/*
 * Lists where a title can be watched in one country. Opening the fold mounts `Countries`, which
 * loads the countries and settles on one; `Providers` then loads the offers for it, and
 * `ProviderGroups` sorts them by how they are paid for. Each of the two requests has its own
 * loading text and its own retry, so a failure of the second leaves the choice of country in
 * place.
 */
import { ChevronDown } from 'lucide-react';
import { Fragment, useCallback, useState } from 'react';
import { JUSTWATCH_URL } from '@/core/config';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { usePicture } from '@/core/ui/hooks/usePicture';
import { OutsideLink } from '@/core/ui/OutsideLink';
import { SelectBox } from '@/core/ui/SelectBox';
import { safeHttpUrl } from '@/core/ui/safeHttpUrl';
import { PROVIDER_GROUPS, type WatchKind, type WatchProviders, type WatchRegion } from '@/core/wire/watch';
import { watchApi } from '../watchApi';
import styles from './WhereToWatch.module.css';

interface WhereToWatchProps {
  kind: WatchKind;
  id: number;
}

/**
 * `ProviderGroups` looks labels up by the names in `PROVIDER_GROUPS`, so a group added there needs
 * a label here.
 */
const GROUP_LABELS = {
  subscription: 'Subscription',
  free: 'Free',
  ads: 'With ads',
  rent: 'Rent',
  buy: 'Buy',
};

/** The person's own country if it is listed, by their browser's language. */
function firstRegion(regions: readonly WatchRegion[]): string {
  // Takes two letters after the last hyphen: `de-AT` gives `AT` and `en-us` gives `US`. A plain
  // `en` gives undefined, and the fallbacks below decide.
  const own = /-([a-z]{2})$/i.exec(navigator.language)?.[1]?.toUpperCase();
  const has = (code: string | undefined) => regions.some((region) => region.code === code);
  if (own && has(own)) return own;
  // Without a listed country of their own, people get the US, or else the first in the list. An
  // empty list gives an empty string, which `Countries` takes as nothing to show.
  return has('US') ? 'US' : (regions[0]?.code ?? '');
}

/** Asks for nothing until it is opened. */
export function WhereToWatch(title: WhereToWatchProps) {
  // Follows the browser's own fold. Closing it unmounts the content, so opening it again mounts a
  // new `Countries`.
  const [open, setOpen] = useState(false);
  // Kept out here, so the chosen country is still there when the fold is closed and opened again.
  const [chosen, setChosen] = useState('');
  return (
    <details
      className={styles.where}
      aria-label="Where to watch"
      onToggle={(event) => setOpen(event.currentTarget.open)}
    >
      <summary>
        <b>Where to watch</b>
        <small>Streaming, rent & buy</small>
        <ChevronDown className="s" aria-hidden />
      </summary>
      {open && <Countries {...title} chosen={chosen} onChoose={setChosen} />}
    </details>
  );
}

interface CountriesProps extends WhereToWatchProps {
  chosen: string;
  onChoose: (code: string) => void;
}

function Countries({ kind, id, chosen, onChoose }: CountriesProps) {
  // The function is passed as it is, and so stays the same between renders; an arrow function here
  // would be a new one each time.
  const regions = useLoaded(watchApi.regions);
  if (regions.state === 'loading') return <p role="status">Checking viewing options...</p>;
  if (regions.state === 'failed') {
    return (
      <ErrorNote retryLabel="Retry watch providers" onRetry={regions.reload}>
        {regions.error}
      </ErrorNote>
    );
  }
  // A choice counts only if it is in the list. At first `chosen` is empty and matches none, so the
  // browser's language decides until the person picks a country.
  const region = regions.value.find(({ code }) => code === chosen)?.code ?? firstRegion(regions.value);
  if (!region) return <p>No watch-provider countries are currently listed.</p>;
  return (
    <>
      <SelectBox
        label="Watch country"
        options={regions.value.map(({ code, name }) => [code, name])}
        value={region}
        onChange={onChoose}
      />
      <Providers
        kind={kind}
        id={id}
        region={region}
        country={regions.value.find(({ code }) => code === region)?.name || region}
      />
    </>
  );
}

function Providers({ kind, id, region, country }: WhereToWatchProps & { region: string; country: string }) {
  // The loader changes with the title or the country, and only then, so a new choice of country
  // asks for its own offers.
  const loaded = useLoaded(useCallback(() => watchApi.providers(kind, id, region), [kind, id, region]));
  // Undefined until the offers are there, or if `safeHttpUrl` gives nothing back; the link is then
  // left out and the credit stands alone.
  const link = loaded.state === 'ready' ? safeHttpUrl(loaded.value.link) : undefined;
  return (
    <>
      {loaded.state === 'loading' && <p role="status">Checking viewing options...</p>}
      {loaded.state === 'failed' && (
        <ErrorNote retryLabel="Retry watch providers" onRetry={loaded.reload}>
          {loaded.error}
        </ErrorNote>
      )}
      {loaded.state === 'ready' && <ProviderGroups providers={loaded.value} country={country} />}
      <small className={styles.credit}>
        {link && (
          <>
            <OutsideLink href={link} aria-label="See viewing options on TMDB">
              All viewing options ↗
            </OutsideLink>
            {' · '}
          </>
        )}
        Availability by <OutsideLink href={JUSTWATCH_URL}>JustWatch</OutsideLink> via TMDB; it varies by
        country.
      </small>
    </>
  );
}

function ProviderGroups({ providers, country }: { providers: WatchProviders; country: string }) {
  // Keeps the order of `PROVIDER_GROUPS` and drops groups without providers. If only `rent` and
  // `buy` have some, just those two headings appear; if none has, the text below takes the list's
  // place.
  const groups = PROVIDER_GROUPS.filter((group) => providers[group].length > 0);
  if (groups.length === 0) {
    return (
      <p>
        No viewing options listed for {country}. This does not necessarily mean it is unavailable. Try another
        country or check the service directly.
      </p>
    );
  }
  return (
    <dl className={styles.groups}>
      {groups.map((group) => (
        <Fragment key={group}>
          <dt>{GROUP_LABELS[group]}</dt>
          <dd>
            {providers[group].map(({ id, name, logo }) => (
              <span key={id} className={styles.provider}>
                <ProviderLogo src={logo} />
                {name}
              </span>
            ))}
          </dd>
        </Fragment>
      ))}
    </dl>
  );
}

/** Without a picture the name says enough. */
function ProviderLogo({ src }: { src: string }) {
  // The `alt` is empty because the name stands right beside the logo, and a screen reader would
  // otherwise say it twice.
  const picture = usePicture(src);
  return picture && <img {...picture} alt="" loading="lazy" />;
}

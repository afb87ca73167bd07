/** By address. Those of the page itself are there already. */
const loads = new Map<string, Promise<unknown>>();

for (const element of document.querySelectorAll('script[src], link[href]')) {
  loads.set((element as HTMLScriptElement).src || (element as HTMLLinkElement).href, Promise.resolve());
}

/**
 * Runs an `import()` once all its files are there. Many browsers remember for good that a module, or one that it
 * needs, could not be loaded, so an import that was tried too early could never be repeated. A built client
 * passes each of its imports through here: see `scripts/repeatableImports.ts`.
 */
export async function importWhenLoaded<Module>(
  importModule: () => Promise<Module>,
  files: string[] = [],
  importer: string = document.baseURI,
): Promise<Module> {
  await Promise.all(files.map((file) => loadOnce(new URL(file, importer).href)));
  return importModule();
}

function loadOnce(address: string): Promise<unknown> {
  const load = loads.get(address) ?? (address.endsWith('.css') ? addStyles(address) : fetchScript(address));
  loads.set(address, load);
  load.catch(() => loads.delete(address));
  return load;
}

/** Into the browser's cache, where the import finds it. Failed preload links are remembered just as imports are. */
async function fetchScript(address: string): Promise<void> {
  // A shell that brings its files along under a scheme of its own need not let pages fetch them, and has them all.
  if (!address.startsWith('http')) return;
  const answer = await fetch(address);
  if (!answer.ok) throw new Error(`Could not load ${address}: ${answer.status}`);
  await answer.arrayBuffer();
}

function addStyles(address: string): Promise<unknown> {
  const link = document.createElement('link');
  link.rel = 'stylesheet';
  link.crossOrigin = '';
  link.href = address;
  return new Promise((resolve, reject) => {
    link.onload = resolve;
    link.onerror = () => {
      link.remove();
      reject(new Error(`Could not load ${address}`));
    };
    document.head.append(link);
  });
}

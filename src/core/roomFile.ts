/** Told by the build: another one for each change of any of these files. */
const version: string | undefined = import.meta.env?.ROOM_FILES_VERSION;

/** Address of a model, surface or sound of the 3D rooms. A new version has new ones, so that browsers keep them for good. */
export const roomFile = (path: string): string => `./lounge/${path}${version ? `?v=${version}` : ''}`;

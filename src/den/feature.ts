// What the shell places of Dens.
export { DenHost } from './DenHost';

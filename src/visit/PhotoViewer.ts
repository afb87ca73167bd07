// For Dens, which know the visit's screen and not the chat that the viewer belongs to.
export { ImageLightbox as PhotoViewer } from '@/chat/lazyPieces';

import { MeshoptDecoder } from 'three/addons/libs/meshopt_decoder.module.js';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';

/** Reads the app's own models. They are packed to half their size, which a plain loader refuses. */
export const createModelLoader = () => new GLTFLoader().setMeshoptDecoder(MeshoptDecoder);

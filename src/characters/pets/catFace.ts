/*
 * Builds a small face from scaled spheres and thin tubes, then hands it to the head bone. All
 * positions are written in the coordinates of the scene, not of the bone, so the group is first
 * added to the scene and only then attached to the head. The paired parts come from one loop over
 * both sides, mirrored about the middle of the face.
 */
import {
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  QuadraticBezierCurve3,
  SphereGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import type { Vec3 } from '@/core/three/vec3';

/** The middle of the model's face is not quite at 0. */
const MIDDLE = 0.00072;

/** Gives the cat eyes, nose and whiskers, which its file leaves out. `scene` faces +z, at its final size. */
export function addCatFace(scene: Object3D): void {
  // Looked up before anything is built, so a model without this bone fails with the scene
  // unchanged.
  const head = scene.getObjectByName('Bone003');
  if (!head) throw new Error('Cat model is missing its head bone');
  const face = new Group();
  face.name = 'CatFace';

  const matt = (color: string, roughness: number) => new MeshStandardMaterial({ color, roughness });
  const rim = matt('#42434b', 0.85);
  const iris = matt('#88bd9e', 0.65);
  const pupil = matt('#182b2b', 0.6);
  const shine = new MeshBasicMaterial({ color: '#ffffff' });
  const muzzle = matt('#eee8df', 0.95);
  const nose = matt('#d88f9d', 0.8);
  const whisker = matt('#d6d3ce', 0.95);

  // One unit sphere serves all balls; the scale of each mesh is therefore its radius along each
  // axis.
  const sphere = new SphereGeometry(1, 16, 12);
  const ball = (
    name: string,
    material: MeshStandardMaterial | MeshBasicMaterial,
    at: Vec3,
    size: Vec3,
    yaw = 0,
  ) => {
    const mesh = new Mesh(sphere, material);
    mesh.name = name;
    mesh.position.set(...at);
    mesh.scale.set(...size);
    mesh.rotation.y = yaw;
    face.add(mesh);
  };
  const line = (
    name: string,
    material: MeshStandardMaterial,
    radius: number,
    ...points: [Vec3, Vec3, Vec3]
  ) => {
    const [from, by, to] = points.map((point) => new Vector3(...point)) as [Vector3, Vector3, Vector3];
    const mesh = new Mesh(new TubeGeometry(new QuadraticBezierCurve3(from, by, to), 8, radius, 4), material);
    mesh.name = name;
    face.add(mesh);
  };

  for (const side of [-1, 1]) {
    // Mirrors about `MIDDLE`, not 0: the eyes sit at 0.02172 and -0.02028.
    const x = (out: number) => MIDDLE + out * side;
    const eye = x(0.021);
    // Turns each eye outwards by about 32 degrees, along the curve of the head.
    const yaw = 0.55 * side;
    // From rim to shine, z grows from 0.158 to 0.163, so that each layer shows in front of the one
    // before.
    ball(`CatEye${side}`, rim, [eye, 0.189, 0.158], [0.0102, 0.0076, 0.0025], yaw);
    ball(`CatIris${side}`, iris, [eye + 0.0007 * side, 0.189, 0.16], [0.009, 0.0067, 0.0019], yaw);
    const sight = eye + 0.001 * side;
    ball(`CatPupil${side}`, pupil, [sight, 0.189, 0.1618], [0.0038, 0.005, 0.001], yaw);
    // The offset is not mirrored: both eyes catch the light on the same side.
    ball(`CatEyeShine${side}`, shine, [sight - 0.002, 0.1915, 0.163], [0.0018, 0.0018, 0.0008], yaw);
    ball(`CatEyeGlimmer${side}`, shine, [sight + 0.002, 0.187, 0.163], [0.0008, 0.0008, 0.0005], yaw);
    ball(`CatMuzzle${side}`, muzzle, [x(0.006), 0.1695, 0.179], [0.008, 0.0055, 0.0035]);
    line(
      `CatMouth${side}`,
      rim,
      0.00045,
      [MIDDLE, 0.169, 0.183],
      [x(0.0025), 0.1645, 0.1825],
      [x(0.0055), 0.168, 0.182],
    );
    for (const row of [0, 1])
      line(
        `CatWhisker${side}-${row}`,
        whisker,
        0.0003,
        [x(0.012), 0.171 - 0.003 * row, 0.18],
        [x(0.025), 0.172 - 0.005 * row, 0.176],
        [x(0.035), 0.175 - 0.008 * row, 0.168],
      );
  }
  ball('CatNose', nose, [MIDDLE, 0.175, 0.183], [0.0038, 0.0023, 0.0015]);
  scene.add(face);
  scene.updateMatrixWorld(true);
  // `attach` keeps the place in the world while changing the parent, so the face stays where it
  // was laid out and from now on moves with the bone.
  head.attach(face);
}

import { CircleGeometry, MeshStandardMaterial, PlaneGeometry } from 'three';
import { disc } from '@/core/three/paint';
import type { RoomKit } from '../kit/bakedRoomKit';

const QUARTER = Math.PI / 2;

/** What hangs on the walls, besides the game zone and the card corner. */
export function prints(kit: RoomKit) {
  const hang = (
    x: number,
    y: number,
    z: number,
    turn: number,
    [w, h]: [number, number],
    paint: (c: CanvasRenderingContext2D) => void,
  ) => {
    const group = kit.group(x, z, turn, y);
    kit.box([w, h, 0.06], [0, 0, 0], '#86604a', 0.008, group);
    const map = kit.srgbTexture(256, Math.round((256 * h) / w), (c) => {
      c.scale(2, 2);
      paint(c);
    });
    kit.mesh(
      new PlaneGeometry(w - 0.12, h - 0.12),
      kit.track(new MeshStandardMaterial({ map, roughness: 0.9 })),
      [0, 0, 0.035],
      group,
    );
    kit.root.userData.bakedLamps.push({
      at: [x - 0.35 * Math.sin(-turn), y + h / 2 + 0.35, z + 0.35 * Math.cos(turn)],
      colour: '#ffd2a4',
      intensity: 0.9,
      range: 2.6,
    });
  };
  const fill = (c: CanvasRenderingContext2D, colour: string) => {
    c.fillStyle = colour;
    c.fillRect(0, 0, 128, 200);
  };
  const ring = (c: CanvasRenderingContext2D) => {
    fill(c, '#cfe3ea');
    c.strokeStyle = '#d06a48';
    c.lineWidth = 6;
    c.beginPath();
    c.arc(64, 80, 34, 0, 7);
    c.stroke();
    disc(c, '#4f7fd0', 64, 132, 20);
  };
  hang(11.94, 3.2, -1.2, -QUARTER, [0.75, 1.05], ring);
  hang(11.94, 3.3, 0.9, -QUARTER, [0.55, 0.55], (c) => {
    fill(c, '#f7ead8');
    c.fillStyle = '#dc6a8c';
    c.beginPath();
    for (const [x, y] of [
      [64, 26],
      [100, 98],
      [28, 98],
    ] as const)
      c.lineTo(x, y);
    c.fill();
  });
  hang(11.94, 3.1, 3.2, -QUARTER, [0.75, 1.05], (c) => {
    fill(c, '#f4ead6');
    for (const [x, y, colour] of [
      [30, 50, '#4f9c90'],
      [64, 90, '#7fae6a'],
      [40, 140, '#4f9c90'],
      [70, 175, '#e6c25a'],
    ] as const) {
      c.fillStyle = colour;
      c.fillRect(x - 15, y - 15, 30, 30);
    }
  });
  hang(-3.5, 3.1, 9.94, Math.PI, [0.75, 1.05], ring);
  dartboard(kit);
}

function dartboard(kit: RoomKit) {
  const map = kit.srgbTexture(512, 512, (c) => {
    c.fillStyle = '#2c2830';
    c.fillRect(0, 0, 512, 512);
    c.translate(256, 256);
    const field = (k: number, from: number, to: number, colours: [string, string]) => {
      c.fillStyle = colours[k % 2] as string;
      c.beginPath();
      c.arc(0, 0, to, ((k - 0.5) * Math.PI) / 10, ((k + 0.5) * Math.PI) / 10);
      c.arc(0, 0, from, ((k + 0.5) * Math.PI) / 10, ((k - 0.5) * Math.PI) / 10, true);
      c.fill();
    };
    for (let k = 0; k < 20; k++) {
      field(k, 22, 205, ['#efe2c4', '#38343c']);
      for (const [from, to] of [
        [190, 205],
        [112, 127],
      ] as const)
        field(k, from, to, ['#4f8a5c', '#c2504a']);
    }
    for (const [r, colour] of [
      [22, '#4f8a5c'],
      [10, '#c2504a'],
    ] as const) {
      disc(c, colour, 0, 0, r);
    }
  });
  kit.cylinder(0.62, 0.62, 0.03, [-11.97, 2.5, 5.9], '#86604a').rotation.z = QUARTER;
  kit.cylinder(0.45, 0.45, 0.05, [-11.95, 2.5, 5.9], '#3c3a48').rotation.z = QUARTER;
  kit.mesh(
    new CircleGeometry(0.44, 40),
    kit.track(new MeshStandardMaterial({ map, roughness: 0.9 })),
    [-11.92, 2.5, 5.9],
  ).rotation.y = QUARTER;
  for (const [y, z] of [
    [2.58, 5.86],
    [2.49, 5.97],
    [2.66, 5.72],
  ] as const) {
    kit.cylinder(0.005, 0.005, 0.14, [-11.85, y, z], '#c8ccd4').rotation.z = QUARTER;
    kit.box([0.05, 0.05, 0.006], [-11.77, y, z], '#d8574e');
    kit.box([0.05, 0.006, 0.05], [-11.77, y, z], '#d8574e');
  }
  kit.root.userData.bakedLamps.push({ at: [-11.3, 3.4, 5.9], colour: '#ffd2a4', intensity: 1.6, range: 3 });
}

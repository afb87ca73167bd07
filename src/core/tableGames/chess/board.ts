/** A letter as in chess notation: white's pieces are upper case. */
export type ChessPiece = string;
/** From a1, b1 … to h8. */
export type ChessBoard = readonly (ChessPiece | null)[];

type Step = readonly [file: number, rank: number];

const KNIGHT_STEPS: Step[] = [
  [1, 2],
  [2, 1],
  [2, -1],
  [1, -2],
  [-1, -2],
  [-2, -1],
  [-2, 1],
  [-1, 2],
];
const KING_STEPS: Step[] = [
  [1, 0],
  [1, 1],
  [0, 1],
  [-1, 1],
  [-1, 0],
  [-1, -1],
  [0, -1],
  [1, -1],
];
const ROOK_DIRECTIONS: Step[] = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
];
const BISHOP_DIRECTIONS: Step[] = [
  [1, 1],
  [1, -1],
  [-1, 1],
  [-1, -1],
];

/** The squares reached from each square by going on in that direction. */
const rays = (steps: Step[], length = 7): number[][][] =>
  Array.from({ length: 64 }, (_, square) =>
    steps.map(([fileStep, rankStep]) => {
      const ray: number[] = [];
      for (let n = 1; n <= length; n++) {
        const file = (square % 8) + fileStep * n;
        const rank = (square >> 3) + rankStep * n;
        if (file < 0 || file > 7 || rank < 0 || rank > 7) break;
        ray.push(rank * 8 + file);
      }
      return ray;
    }),
  );

const ROOK_RAYS = rays(ROOK_DIRECTIONS);
const BISHOP_RAYS = rays(BISHOP_DIRECTIONS);

/** How the pieces other than pawns go, by lower-case letter. */
export const PIECE_RAYS: Record<string, number[][][]> = {
  n: rays(KNIGHT_STEPS, 1),
  k: rays(KING_STEPS, 1),
  r: ROOK_RAYS,
  b: BISHOP_RAYS,
  q: ROOK_RAYS.map((ray, square) => [...ray, ...(BISHOP_RAYS[square] ?? [])]),
};

/** The squares from which a pawn of white, or of black, attacks. */
const PAWN_ATTACKERS = [-1, 1].map((rankStep) =>
  rays(
    [
      [-1, rankStep],
      [1, rankStep],
    ],
    1,
  ),
);

export const isWhite = (piece: ChessPiece): boolean => piece < 'a';

export const squareName = (square: number): string => `${'abcdefgh'[square % 8]}${(square >> 3) + 1}`;

const firstPiece = (board: ChessBoard, ray: number[]): ChessPiece | null => {
  for (const square of ray) {
    const piece = board[square];
    if (piece) return piece;
  }
  return null;
};

/** Whether a piece of that colour could take on the square. */
export function isSquareAttacked(board: ChessBoard, square: number, byWhite: boolean): boolean {
  const own = (letter: string) => (byWhite ? letter.toUpperCase() : letter);
  const queen = own('q');
  const comesBy = (rays: number[][] | undefined, piece: string, other = piece) => {
    for (const ray of rays ?? []) {
      const first = firstPiece(board, ray);
      if (first === piece || first === other) return true;
    }
    return false;
  };
  return (
    comesBy(PAWN_ATTACKERS[byWhite ? 0 : 1]?.[square], own('p')) ||
    comesBy(PIECE_RAYS.n?.[square], own('n')) ||
    comesBy(PIECE_RAYS.k?.[square], own('k')) ||
    comesBy(ROOK_RAYS[square], own('r'), queen) ||
    comesBy(BISHOP_RAYS[square], own('b'), queen)
  );
}

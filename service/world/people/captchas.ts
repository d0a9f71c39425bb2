import { createCipheriv, createDecipheriv, randomBytes, randomInt } from 'node:crypto';
import { BusinessError } from '../../business-error';
import { drawPuzzle, PUZZLE } from '../../pictures/puzzle';
import { SingleUse } from '../single-use';
import { worldPart } from '../world';

interface Puzzle {
  /** Where the gap is: known here and nowhere else. */
  readonly x: number;
  readonly secretKey: string;
}

const PUZZLE_LIFE_MS = 2 * 60_000;
const PROOF_LIFE_MS = 3 * 60_000;
/** How far beside the gap the piece may lie. */
const TOLERANCE = 5;
const CIPHER = 'aes-128-ecb';

/** Proves that somebody is a person before a message is sent. Each puzzle can be tried once, each proof used once. */
export class Captchas {
  private readonly puzzles = new SingleUse<Puzzle>(PUZZLE_LIFE_MS);
  private readonly proofs = new SingleUse<true>(PROOF_LIFE_MS);
  private readonly newest = new Map<string, number>();

  async create(device: string) {
    const puzzle = {
      x: randomInt(50, PUZZLE.width - PUZZLE.pieceWidth - 5),
      secretKey: randomBytes(8).toString('hex'),
    };
    const { scene, piece } = await drawPuzzle(puzzle.x);
    this.newest.set(device, puzzle.x);
    return {
      originalImageBase64: scene.toString('base64'),
      jigsawImageBase64: piece.toString('base64'),
      token: this.puzzles.keep(puzzle),
      secretKey: puzzle.secretKey,
    };
  }

  /** `point` is what the app has encrypted with the puzzle's key. */
  isSolved(token: string, point: string): boolean {
    const puzzle = this.puzzles.take(token);
    const plain = puzzle && decrypt(point, puzzle.secretKey);
    if (!puzzle || !plain || !(Math.abs(xIn(plain) - puzzle.x) <= TOLERANCE)) return false;
    this.proofs.keep(true, encrypt(`${token}---${plain}`, puzzle.secretKey));
    return true;
  }

  /** `proof`: the token and the point together, encrypted the same way. */
  spendProof(proof: string): void {
    if (!this.proofs.take(proof)) throw new BusinessError('A00014', '请先完成安全验证');
  }

  /** For tests, which have no eyes: where the gap is that this phone was shown last. */
  gapOf(device: string): number | null {
    return this.newest.get(device) ?? null;
  }
}

function encrypt(text: string, key: string): string {
  const cipher = createCipheriv(CIPHER, key, null);
  return Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]).toString('base64');
}

function decrypt(text: string, key: string): string | null {
  try {
    const decipher = createDecipheriv(CIPHER, key, null);
    return Buffer.concat([decipher.update(text, 'base64'), decipher.final()]).toString('utf8');
  } catch {
    return null;
  }
}

function xIn(point: string): number {
  try {
    return Number(JSON.parse(point).x);
  } catch {
    return Number.NaN;
  }
}

export const captchas = worldPart('captchas', () => new Captchas());

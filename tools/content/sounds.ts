/*
 * Turns the sound index into build output: the bytes of each take become a file, and one audio
 * entry per name holds its takes, their lengths and the loop points.
 */
import { readBytes, readJson } from './files';
import type { Step } from './Output';

interface SoundSource {
  name: string;
  takes: string[];
  seconds: number[];
  loopStart?: number;
  loopEnd?: number;
}

export const soundStep = (): Step => ({
  name: 'sounds',
  inputs: ['content/sounds', 'tools/content/sounds.ts'],
  run(output) {
    for (const { name, takes, seconds, loopStart, loopEnd } of readJson<SoundSource[]>('content/sounds/index.json')) {
      // Lengths belong to takes by position, so both lists must keep the same order.
      const shipped = takes.map((take, index) => ({
        file: output.file(`sound/${take}`, readBytes(`content/sounds/${take}`)),
        seconds: seconds[index],
      }));
      output.add(`sound/${name}`, { kind: 'audio', takes: shipped, loopStart, loopEnd });
    }
  },
});

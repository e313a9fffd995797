#!/usr/bin/env python3
"""Makes the game's sounds under Assets/Res/Audios and checks what it wrote. Needs numpy and ffmpeg.

    tools/sounds/make.py            all of them
    tools/sounds/make.py combo Bg/  those whose path contains one of the words
"""

import subprocess
import sys
from pathlib import Path

import numpy as np

from ambience import AMBIENCE
from effects import EFFECTS
from music import MUSIC
from story import STORY_MUSIC, STORY_SOUNDS
from synth import RATE, db, equalise, fade, loudness, playing_level, seed

FOLDER = Path(__file__).resolve().parents[2] / "Assets/Res/Audios"
LOOPS = {**MUSIC, **STORY_MUSIC}
SHORT_SOUNDS = {**EFFECTS, **AMBIENCE, **STORY_SOUNDS}
MUSIC_LEVEL = -24  # Leaves room for several effects at once.
HIGHEST_PEAK = db(-4)
SHARPEST_SEAM = db(-52)


def master_music(signal):
    return signal * db(MUSIC_LEVEL - playing_level(signal))


def master_effect(level, signal):
    """Takes off rumble and hiss, sets the level, and ends the sound as soon as it is inaudible."""
    signal = equalise(signal, lambda f: f**2 / (f**2 + 35**2) / np.sqrt(1 + (f / 10000) ** 4))
    signal = signal * db(level - loudness(signal, 0.1).max())
    signal = HIGHEST_PEAK * np.tanh(signal / HIGHEST_PEAK)
    end = np.nonzero(np.abs(signal) > np.abs(signal).max() * db(-48))[0][-1]
    return fade(signal[:end], 0.0005, 0.02)[None, :]


def encode(signal, file):
    file.parent.mkdir(parents=True, exist_ok=True)
    subprocess.run(["ffmpeg", "-v", "error", "-y", "-f", "f32le", "-ar", str(RATE), "-ac", str(len(signal)), "-i", "-",
                    "-c:a", "libvorbis", "-q:a", "3", "-fflags", "+bitexact", "-flags", "+bitexact", file],
                   input=signal.T.astype("<f4").tobytes(), check=True)


def decode(file, channels):
    raw = subprocess.run(["ffmpeg", "-nostdin", "-v", "error", "-c:a", "libvorbis", "-i", file, "-f", "f32le", "-"],
                         capture_output=True, check=True)
    return np.frombuffer(raw.stdout, "<f4").reshape(-1, channels).T


def seam_kink(signal):
    """How sharply the wave bends where a loop's end meets its start."""
    return np.abs(np.diff(np.concatenate([signal[:, -2:], signal[:, :2]], axis=1), 2)).max()


def encode_loop(signal, file):
    """The codec leaves another small error at each end, which would tick once a round. So the cut is moved through the
    lead-in until the two happen to agree."""
    for shift in range(0, 2000, 31):
        encode(np.roll(signal, -shift, axis=1), file)
        if seam_kink(decode(file, 2)) < SHARPEST_SEAM:
            return


def faults(signal, loops):
    """What a listener would object to in the decoded file."""
    if np.abs(signal).max() > db(-1):
        yield "clips"
    if loudness(signal, 0.1).max() < -40:
        yield "is silent"
    if loops:
        if seam_kink(signal) >= SHARPEST_SEAM:
            yield "clicks at the seam"
        if loudness(signal[:, :-RATE], 1).min() < MUSIC_LEVEL - 18:
            yield "has a hole"


def make(path):
    seed(path)
    loops, file = path in LOOPS, FOLDER / f"{path}.ogg"
    if loops:
        encode_loop(master_music(LOOPS[path]()), file)
    else:
        level, recipe = SHORT_SOUNDS[path]
        encode(master_effect(level, recipe()), file)
    written = decode(file, 2 if loops else 1)
    found = list(faults(written, loops))
    print(f"{path:40}{written.shape[1] / RATE:7.2f} s  peak {20 * np.log10(np.abs(written).max()):5.1f} dB"
          f"{file.stat().st_size / 1024:6.0f} KB  {', '.join(found)}")
    return not found


if __name__ == "__main__":
    paths = [path for path in [*LOOPS, *SHORT_SOUNDS] if any(word in path for word in sys.argv[1:] or [""])]
    sys.exit(0 if all([make(path) for path in paths]) else 1)

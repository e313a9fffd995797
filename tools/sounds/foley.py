"""The materials that effects are put together from: air, water, stone, wood, glass, metal and fairy dust."""

import numpy as np

from instruments import chime, drum, knock
from synth import RATE, TAU, curve, decay, fade, glide, hz, mix, modes, noise, phase, pick, rand, scatter, times, unit


def run(instrument, notes, step, length=0.3):
    """Notes one after the other; "+" joins those that sound together, "." is a rest."""
    return unit(mix(*[(index * step, instrument(hz(note), length))
                      for index, chord in enumerate(notes.split()) if chord != "." for note in chord.split("+")]))


def cut(signal, seconds):
    """Damps a ringing sound so that it is over after `seconds`."""
    return fade(signal[:round(seconds * RATE)], 0.0005, seconds * 0.6)


def whoosh(seconds, centres, peak=0.5, octaves=1.3):
    return fade(noise(seconds, centres, octaves), seconds * peak, seconds * (1 - peak))


def flutter(signal, per_second):
    """Chops a sound like wings do; `per_second` may be a line."""
    return signal * (0.55 + 0.45 * np.sin(phase(curve(len(signal) / RATE, per_second))))


def bubble(frequency, seconds=0.09):
    return decay(np.sin(phase(glide(seconds, [frequency, frequency * 1.9]))), seconds / 3.5, 0.002)


def splash(seconds):
    drops = scatter(seconds, round(seconds * 35), lambda p: bubble(rand(500, 1900), rand(0.03, 0.08)) * (1 - p * 0.8))
    return mix(decay(noise(seconds, [2600, 1300], 2), seconds / 4, 0.012), 0.5 * drops, 0.6 * bubble(240, 0.14))


def sparkle(seconds, count, rising=None):
    """Fairy dust on the five notes that fit every chord of the board's music."""
    notes = "C6 D6 E6 G6 A6 C7 D7 E7 G7".split()

    def grain(progress):
        if rising is None:
            return chime(hz(pick(notes)), 0.3) * (1 - 0.7 * progress)
        return chime(hz(notes[int((progress if rising else 1 - progress) * 8.99)]), 0.3)

    return unit(scatter(seconds, count, grain))


def boom(seconds, pitch=55):
    body = mix(drum(pitch * 3.2, pitch, seconds / 6), 1.2 * decay(noise(seconds, [700, 220, 110], 2.4), seconds / 4.5),
               0.5 * decay(noise(0.15, 2200, 2.5), 0.025))
    return np.tanh(1.4 * unit(body))


def crackle(seconds, count, centre):
    def grain(progress):
        return decay(noise(0.03, centre * rand(0.6, 1.6), 1.4), rand(0.002, 0.007)) * (1 - 0.85 * progress)

    return unit(scatter(seconds, count, grain, 1.5))


def rustle(seconds, centre=3800):
    return mix(0.6 * whoosh(seconds, [centre * 0.7, centre], 0.2, 1.6), crackle(seconds, round(seconds * 90), centre))


def rock(pitch, rubble):
    chips = scatter(0.28, rubble, lambda p: knock(pitch * rand(3, 8), 0.006) * (1 - 0.7 * p), 1.4)
    return mix(0.8 * drum(pitch, pitch / 2.5, 0.035), decay(noise(0.2, pitch * 5, 2.5), 0.03), (0.03, 0.45 * chips))


def crate(pitch, boards):
    falling = scatter(0.22, boards, lambda p: knock(pitch * rand(1.2, 2.6), 0.018) * (1 - 0.5 * p))
    return mix(knock(pitch, 0.04), 0.7 * crackle(0.07, 7, 2200), (0.06, 0.5 * falling))


def shatter(low, high, count, life):
    def shard(progress):
        partials = [(1, 1, life), (1.47, 0.6, life * 0.7), (2.32, 0.4, life / 2)]
        return modes(rand(low, high), partials, life * 6) * (1 - 0.75 * progress)

    return mix(0.9 * decay(noise(0.12, high, 2), 0.018), unit(scatter(0.28, count, shard, 1.8)))


def coin(note):
    partials = [(1, 1, 0.07), (1.007, 0.5, 0.09), (2.42, 0.4, 0.04), (3.9, 0.2, 0.02)]
    return unit(modes(hz(note), partials, 0.35))


def gong(note, seconds):
    partials = [(ratio, 1 / (i + 1), seconds / (4 + i)) for i, ratio in enumerate((1, 2.0, 2.01, 2.98, 4.16, 5.43))]
    return unit(modes(hz(note), partials, seconds, attack=0.004))


def spring(seconds, frequencies, per_second=16):
    t = times(seconds)
    line = glide(seconds, frequencies) * (1 + 0.14 * np.sin(TAU * per_second * t) * np.exp(-2 * t / seconds))
    return decay(np.sin(phase(line)) + 0.25 * np.sin(2 * phase(line)), seconds / 3, 0.006)

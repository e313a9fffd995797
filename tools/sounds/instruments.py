"""The orchestra. Each instrument takes a frequency and the note's length in seconds, and gives a mono signal."""

import numpy as np

from synth import TAU, decay, fade, glide, harmonics, mix, modes, noise, phase, rand, times, wobble


def _string(frequency, life, place, slope, stiffness=0.0):
    """The partials of a string that is set going at `place` along its length. Low strings ring longer."""
    life *= (262 / frequency) ** 0.45
    return [(n * np.sqrt(1 + stiffness * n * n), abs(np.sin(np.pi * n * place)) / n**slope, life / n**0.8)
            for n in range(1, 15)]


def harp(frequency, seconds):
    return modes(frequency, _string(frequency, 0.9, 0.37, 1.7), seconds + 1.6, attack=0.004)


def guitar(frequency, seconds):
    return mix(modes(frequency, _string(frequency, 0.8, 0.21, 1.6), seconds + 0.7, attack=0.003),
               0.04 * knock(190))


def pizzicato(frequency, seconds):
    partials = _string(frequency, 0.14, 0.27, 1.3)
    return modes(frequency, partials, 0.7, attack=0.005) + 0.5 * modes(frequency * 1.003, partials, 0.7, attack=0.012)


def bass(frequency, seconds):
    return modes(frequency, _string(frequency, 0.45, 0.24, 1.6), seconds + 0.15, attack=0.009)


def piano(frequency, seconds):
    """Played softly, with felt: one string dies fast, its slightly sharp twin carries the tone."""
    length = seconds + 0.6
    return mix(modes(frequency, _string(frequency, 0.5, 0.13, 2.0, 0.0003), length, attack=0.003),
               0.6 * modes(frequency * 1.0009, _string(frequency, 2.4, 0.13, 2.2, 0.0003), length, attack=0.006),
               0.015 * knock(240))


def celesta(frequency, seconds):
    partials = [(1, 1, 0.7), (1.002, 0.2, 1.0), (2, 0.1, 0.35), (4, 0.1, 0.12), (6.27, 0.03, 0.04)]
    return modes(frequency, partials, seconds + 1.6, attack=0.002)


def marimba(frequency, seconds):
    life = 0.26 * (440 / frequency) ** 0.6
    return modes(frequency, [(1, 1, life), (3.98, 0.25, life / 5), (9.6, 0.05, life / 16)], life * 6, attack=0.002)


def kalimba(frequency, seconds):
    return modes(frequency, [(1, 1, 0.4), (2, 0.08, 0.2), (5.9, 0.16, 0.035)], seconds + 1.2, attack=0.002)


def chime(frequency, seconds):
    """A small bar of metal; unlike the others it is over after `seconds`."""
    return modes(frequency, [(1, 1, seconds / 4), (2.76, 0.22, seconds / 9), (5.4, 0.07, seconds / 20)], seconds)


def _wind(frequency, seconds, strengths, vibrato, breath):
    length = seconds + 0.07
    t = times(length)
    shake = np.sin(TAU * rand(4.7, 5.3) * t) * np.clip((t - 0.22) / 0.5, 0, 1)
    scoop = -0.006 * np.exp(-t / 0.04)
    opening = 1 - np.exp(-t / 0.08)  # The overtones come a little after the fundamental.
    tone = harmonics(frequency * (1 + vibrato * shake + scoop + 0.0008 * wobble(length, 9)),
                     [s * opening ** min(n, 2) for n, s in enumerate(strengths)])
    air = breath * noise(length, frequency * 2.5, 1.6) * (1 + 1.5 * np.exp(-t / 0.05))
    swell = (0.8 + 0.2 * np.sin(np.pi * t / length)) * np.exp(-t / 5) * (1 + 12 * vibrato * shake)
    return fade((tone + air) * swell, 0.05, min(0.22, 0.1 + seconds / 10))


def flute(frequency, seconds):
    return _wind(frequency, seconds, [1, 0.26, 0.11, 0.03, 0.012], 0.0045, 0.04)


def clarinet(frequency, seconds):
    return _wind(frequency, seconds, [1, 0.04, 0.4, 0.05, 0.16, 0.02, 0.05], 0.0012, 0.015)


def strings(frequency, seconds):
    """A muted section: five players, none quite in tune with the next."""
    length = seconds + 0.6
    t, cycle = times(length), np.linspace(0, TAU, 2048)
    wave = sum(np.sin(n * cycle) / n / (1 + (n * frequency / 1300) ** 2) for n in range(1, 17))
    out = np.zeros_like(t)
    for detune in (-0.004, -0.0017, 0, 0.002, 0.0038):
        line = frequency * (1 + detune + 0.002 * np.sin(TAU * rand(4.2, 5.8) * t + rand(0, TAU)))
        out += np.interp((phase(line) + rand(0, TAU)) % TAU, cycle, wave)
    return fade(out / 5, min(0.5, seconds / 2), 0.8)


def knock(frequency, life=0.025):
    """A piece of wood."""
    body = modes(frequency, [(1, 1, life), (1.58, 0.5, life * 0.7), (2.71, 0.35, life / 2), (4.3, 0.15, life / 3)],
                 life * 7)
    return mix(body, 0.4 * decay(noise(0.03, frequency * 3, 2), 0.004))


def drum(high=140, low=60, life=0.07):
    t = times(life * 6)
    return decay(np.tanh(1.5 * np.sin(phase(low + (high - low) * np.exp(-t / (life / 2))))), life, 0.002)


def shaker():
    return decay(noise(0.12, 6500, 1.0), 0.022, attack=0.014)


def brush():
    return decay(noise(0.3, 3500, 1.8), 0.06, attack=0.02)


def whistle(seconds, frequencies):
    """A pure sliding tone, for birds and for things that fly."""
    return fade(harmonics(glide(seconds, frequencies), [1, 0.06]), seconds * 0.25, seconds * 0.45)

"""Signal building blocks. A signal is a numpy array of samples at RATE: one row is mono, two rows are stereo."""

import re
import zlib

import numpy as np

RATE = 44100
TAU = 2 * np.pi

_generator = np.random.default_rng(0)


def seed(name):
    """Starts the random numbers anew from a sound's name, so that changing one sound leaves the others alone."""
    global _generator
    _generator = np.random.default_rng(zlib.crc32(name.encode()))


def rand(low, high):
    return _generator.uniform(low, high)


def pick(items):
    return items[_generator.integers(len(items))]


def db(decibels):
    return 10 ** (decibels / 20)


def key(name):
    """The key number of a note name such as "F#4" or "Bb3"; C4 is 60."""
    letter, sign, octave = re.fullmatch(r"([A-G])([#b]?)(\d)", name).groups()
    return "C D EF G A B".index(letter) + {"#": 1, "b": -1, "": 0}[sign] + 12 * (int(octave) + 1)


def hz(note):
    """The frequency of a note name or key number."""
    return 440 * 2 ** (((key(note) if isinstance(note, str) else note) - 69) / 12)


def times(seconds):
    return np.arange(round(seconds * RATE)) / RATE


def curve(seconds, points):
    """A line through values that are spread evenly over the time; a single number stays constant."""
    points = np.atleast_1d(points)
    return np.interp(times(seconds), np.linspace(0, seconds, len(points)), points)


def glide(seconds, frequencies):
    """Like curve, but even to the ear: straight in pitch."""
    return np.exp(curve(seconds, np.log(frequencies)))


def phase(frequencies):
    return TAU * np.cumsum(frequencies) / RATE


def fade(signal, attack=0.002, release=0.01):
    """Rounds off both ends, so that nothing clicks."""
    t = np.arange(signal.shape[-1]) / RATE
    rise, fall = np.clip(t / attack, 0, 1), np.clip((t[-1] - t) / release, 0, 1)
    return signal * (np.sin(rise * np.pi / 2) * np.sin(fall * np.pi / 2)) ** 2


def decay(signal, seconds, attack=0.001):
    """A struck sound: it falls to a third every `seconds`."""
    return fade(signal * np.exp(-np.arange(len(signal)) / RATE / seconds), attack)


def unit(signal):
    return signal / np.abs(signal).max()


def _band(frequencies, centre, octaves):
    return np.exp(-0.5 * (np.log2(np.maximum(frequencies, 1) / centre) / (octaves / 2)) ** 2)


def _power_of_two(count):
    return 1 << int(count - 1).bit_length()


def equalise(signal, gain_at):
    """Filters by a function from frequency to gain."""
    count = signal.shape[-1]
    size = _power_of_two(count + RATE // 10)
    return np.fft.irfft(np.fft.rfft(signal, size) * gain_at(np.fft.rfftfreq(size, 1 / RATE)))[..., :count]


def noise(seconds, centre, octaves=1.5):
    """A band of noise with a peak of 1. With a list of centres it sweeps through them."""
    count, size, hop = round(seconds * RATE), 1024, 256
    frames = count // hop + 5
    centres = np.exp(np.interp(np.linspace(0, 1, frames), np.linspace(0, 1, np.size(centre)),
                               np.log(np.atleast_1d(centre))))
    bands = _band(np.fft.rfftfreq(size, 1 / RATE)[None, :], centres[:, None], octaves)
    bands /= np.sqrt((bands**2).sum(axis=1, keepdims=True))
    grains = np.fft.irfft(bands * np.exp(1j * _generator.uniform(0, TAU, bands.shape))) * np.hanning(size)
    out = np.zeros(frames * hop + size)
    for index, grain in enumerate(grains):
        out[index * hop:index * hop + size] += grain
    return unit(out[size:size + count])


def wobble(seconds, per_second):
    """A random line between -1 and 1 that turns about `per_second` times a second."""
    return curve(seconds, _generator.uniform(-1, 1, max(2, round(seconds * per_second))))


def modes(frequency, partials, seconds, attack=0.001):
    """A struck or plucked body: each partial is (frequency ratio, strength, decay time)."""
    t = times(seconds)
    out = np.zeros_like(t)
    for ratio, strength, life in partials:
        if frequency * ratio < 15000:
            out += strength * np.sin(TAU * frequency * ratio * t) * np.exp(-t / life)
    return fade(out, attack, min(0.15, seconds / 3))


def harmonics(frequencies, strengths):
    """A held tone that follows a line of frequencies."""
    angle = phase(frequencies)
    return sum(s * np.sin(n * angle) for n, s in enumerate(strengths, 1) if n * frequencies.max() < 15000)


def throat(seconds, pitch, formants, rough=0.0):
    """An animal's call: a buzz on the pitch line, shaped by resonances that are lines too."""
    frequencies = glide(seconds, pitch) * (1 + 0.006 * wobble(seconds, 30) + 0.08 * rough * wobble(seconds, 400))
    angle, centres = phase(frequencies), [glide(seconds, line) for line in formants]
    out = np.zeros_like(angle)
    for n in range(1, int(7000 / frequencies.min())):
        out += np.sin(n * angle) * sum(_band(n * frequencies, c, 0.6) / (i + 1) for i, c in enumerate(centres))
    return unit(out * (1 + rough * np.sin(phase(curve(seconds, 70) * (1 + 0.3 * wobble(seconds, 50))))))


def mix(*layers):
    """Adds mono signals; a layer is a signal or (start time, signal)."""
    placed = [(round(x[0] * RATE), x[1]) if isinstance(x, tuple) else (0, x) for x in layers]
    out = np.zeros(max(start + len(signal) for start, signal in placed))
    for start, signal in placed:
        out[start:start + len(signal)] += signal
    return out


def scatter(seconds, count, make, thinning=1.0):
    """Many small sounds; make(progress) gives each. With thinning above 1 they crowd at the start."""
    places = [((i + rand(0, 1)) / count) ** thinning for i in range(count)]
    return mix(*[(place * seconds, make(place) * rand(0.5, 1)) for place in places])


def room(signal, seconds, amount):
    """Adds the echo of a room that rings for `seconds`, highs dying first. The result is longer by that much."""
    t = times(seconds)
    count = signal.shape[-1] + len(t)
    size = _power_of_two(count)
    rows = []
    for row in np.atleast_2d(signal):
        response = sum(noise(seconds, centre, 1.8) * gain * db(-60 * t / (seconds * life))
                       for centre, gain, life in ((350, 0.6, 1), (1200, 1, 0.85), (4200, 0.8, 0.45)))
        response *= np.clip((t - 0.012) / 0.03, 0, 1)
        response *= amount * 0.4 / np.sqrt((response**2).sum())
        response[0] = 1
        rows.append(np.fft.irfft(np.fft.rfft(row, size) * np.fft.rfft(response, size))[:count])
    return np.array(rows) if signal.ndim == 2 else rows[0]


def loudness(signal, window):
    """The level in dB of each stretch of `window` seconds, with the lows counted less, as the ear does."""
    heard = equalise(np.atleast_2d(signal), lambda f: f / np.hypot(f, 120) * (1 + 0.6 * f**2 / (f**2 + 2000**2)))
    power, size = (heard**2).mean(axis=0), round(window * RATE)
    power = np.pad(power, (0, -len(power) % size))
    return 10 * np.log10(power.reshape(-1, size).mean(axis=1) + 1e-12)


def playing_level(signal):
    """The mean level in dB of the stretches in which something sounds."""
    levels = loudness(signal, 0.4)
    return 10 * np.log10((10 ** (levels[levels > levels.max() - 15] / 10)).mean())

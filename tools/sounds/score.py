"""Turns written melodies and chords into a piece of music that loops.

A melody is notes with their lengths in beats (1 unless given), "r" a rest: "C5 F5:.5 G5:.5 r | A5:3".
Chords are symbols that share their bar evenly: "G | D/F# | Am7 D7".
"""

import re

import numpy as np

from synth import RATE, db, hz, key, playing_level, rand, room

CHORD_KINDS = {
    "": (0, 4, 7), "m": (0, 3, 7), "sus": (0, 5, 7), "6": (0, 4, 7, 9), "m6": (0, 3, 7, 9),
    "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11),
}


def _from(lowest, note):
    """The first octave of a note that is not below `lowest`."""
    return key(lowest) + (note - key(lowest)) % 12


class Chord:
    def __init__(self, symbol):
        root, kind, bass = re.fullmatch(r"([A-G][#b]?)([^/]*)(?:/(.+))?", symbol).groups()
        self.root, self.steps = key(root + "0"), CHORD_KINDS[kind]
        self.bass = key((bass or root) + "0")

    def spread(self):
        """Five notes as a harpist lays them out: bass, fifth, octave or seventh, tenth, twelfth."""
        root = _from("G2", self.root)
        middle = self.steps[3] if len(self.steps) > 3 else 12
        lowest = root + (self.bass - root + 6) % 12 - 6
        return [lowest, root + 7, root + middle, root + 12 + self.steps[1], root + 19]

    def close(self):
        """Three notes within one octave, so that each voice moves little from chord to chord."""
        return sorted(_from("G3", self.root + step) for step in self.steps[-3:])

    def low(self):
        """What a bass plays: its note and the fifth."""
        return [_from("D2", self.bass), _from("D2", self.root + 7)]


class Part:
    """One player: an instrument, its level in dB against the melody, and its place from left (-1) to right (1)."""

    def __init__(self, piece, instrument, level, pan):
        self.piece, self.instrument, self.level, self.pan = piece, instrument, level, pan
        self.samples = np.zeros(piece.length)

    def melody(self, first_bar, text, octave=0, force=1.0):
        for bar, notes in enumerate(text.split("|"), first_bar):
            beat = 0
            for note in notes.split():
                name, _, length = note.partition(":")
                length = float(length or 1)
                if name != "r":
                    phrase = 0.85 + 0.15 * np.sin(np.pi * ((bar - first_bar) % 4 + beat / self.piece.metre) / 4)
                    self._note(bar, beat, key(name) + 12 * octave, length, force * phrase)
                beat += length
            if beat != self.piece.metre:
                raise ValueError(f"{beat} beats in the bar '{notes.strip()}'")

    def accompany(self, first_bar, chords, voicing, pattern, force=1.0):
        """Repeats a pattern in every bar. Its steps share the bar: digits choose notes of the voicing, "-" holds,
        "." rests. A note ends when the chord changes."""
        steps = pattern.split()
        step_length = self.piece.metre / len(steps)
        for bar, symbols in enumerate(chords.split("|"), first_bar):
            bar_chords = [Chord(symbol) for symbol in symbols.split()]
            per_chord = len(steps) // len(bar_chords)
            for index, step in enumerate(steps):
                if not step.isdigit():
                    continue
                held = 1
                while (index + held) % per_chord and steps[index + held] == "-":
                    held += 1
                notes = voicing(bar_chords[index // per_chord])
                for order, digit in enumerate(step):
                    self._note(bar, index * step_length, notes[int(digit)], held * step_length, force, order * 0.011)

    def hold(self, first_bar, chords, force=1.0):
        for bar, symbols in enumerate(chords.split("|"), first_bar):
            length = self.piece.metre / len(symbols.split())
            for index, symbol in enumerate(symbols.split()):
                for note in Chord(symbol).close():
                    self._note(bar, index * length, note, length, force, -0.1)

    def beat(self, first_bar, bars, pattern):
        """For percussion: "x" is a stroke, "o" a light one, "." none."""
        for bar in range(first_bar, first_bar + bars):
            for index, step in enumerate(pattern):
                if step != ".":
                    start = self.piece.seconds_at(bar, index * self.piece.metre / len(pattern))
                    self._add(start, self.instrument() * (1 if step == "x" else 0.5))

    def _note(self, bar, beat, note, beats, force, delay=0.0):
        start = self.piece.seconds_at(bar, beat)
        accent = 1 if beat == 0 else 0.9 if beat % 1 == 0 else 0.8
        tone = self.instrument(hz(note), self.piece.seconds_at(bar, beat + beats) - start)
        self._add(start + delay, tone * force * accent)

    def _add(self, start, signal):
        # Nobody plays quite evenly. What rings past the end goes on at the start, so the loop has no seam.
        places = round((start + rand(0, 0.012)) * RATE) + np.arange(len(signal))
        self.samples[places % len(self.samples)] += signal * rand(0.88, 1)


class Piece:
    LEAD_IN = 0.06  # The file begins just before the first beat, so the cut never goes through an attack.

    def __init__(self, tempo, metre, bars, swing=0.0):
        self.tempo, self.metre, self.swing = tempo, metre, swing
        self.length = round(bars * metre * 60 / tempo * RATE)
        self.parts = []

    def part(self, instrument, level, pan=0.0):
        self.parts.append(Part(self, instrument, level, pan))
        return self.parts[-1]

    def seconds_at(self, bar, beat):
        late = self.swing if beat % 1 == 0.5 else 0
        return self.LEAD_IN + (bar * self.metre + beat + late) * 60 / self.tempo

    def render(self, ring, echo):
        dry = np.zeros((2, self.length))
        for part in self.parts:
            angle = (part.pan + 1) * np.pi / 4
            dry += np.outer([np.cos(angle), np.sin(angle)], part.samples) * db(part.level - playing_level(part.samples))
        wet = room(dry, ring, echo)
        loop, tail = wet[:, :self.length], wet[:, self.length:]
        loop[:, :tail.shape[1]] += tail
        return loop

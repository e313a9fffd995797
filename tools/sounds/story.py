"""The sounds of the stories: two pieces of music, their effects, and a wordless voice for each speaker."""

from functools import partial

from effects import CLEAR, SOFT, hall
from foley import boom, bubble, crackle, cut, flutter, gong, run, rustle, sparkle, splash, whoosh
from instruments import bass, celesta, chime, clarinet, drum, flute, harp, knock, piano, strings
from score import Chord, Piece
from synth import equalise, fade, hz, mix, noise, pick, rand, room, scatter, throat


def tender():
    """A lullaby in G for what is remembered. It leaves room for the voices."""
    a_chords = "G | Bm | Cmaj7 | G | Em7 | Am7 | Dsus | D"
    a_tune = "B4:1.5 A4:.5 G4 | F#4 B4 D5 | E5:2 G5 | D5:3 | G5:1.5 F#5:.5 E5 | C5 E5 B4 | A4:3 | r:2 D4"
    b_chords = "Cmaj7 | D | Bm7 | Em | Am7 | Cm6 | G/D | D7"
    b_tune = "E5 G5 B5 | A5:2 F#5 | D5 F#5 A5 | G5:2 E5 | C5:1.5 D5:.5 E5 | Eb5:2 C5 | B4 D5 G5 | F#5:2 r"
    close_chords = "G | Bm | Cmaj7 | G | Am7 | D7 | G | G"
    close_tune = "B4:1.5 A4:.5 G4 | F#4 B4 D5 | E5:1.5 G5:.5 B5 | G5:2 D5 | E5:1.5 C5:.5 A4 | F#4 A4 C5 | G4:3 | r:3"

    piece = Piece(tempo=72, metre=3, bars=24)
    keys, reed, bells = piece.part(piano, 0, -0.1), piece.part(clarinet, -3, 0.2), piece.part(celesta, -9, 0.4)
    arpeggio, pad = piece.part(harp, -5, -0.35), piece.part(strings, -12, 0.25)

    keys.melody(0, a_tune)
    reed.melody(8, b_tune, octave=-1)
    keys.melody(16, close_tune)
    bells.melody(16, close_tune, octave=1)
    arpeggio.accompany(0, a_chords, Chord.spread, "0 1 3 - 2 -", 0.8)
    arpeggio.accompany(8, f"{b_chords} | {close_chords}", Chord.spread, "0 1 2 3 4 2")
    pad.hold(0, a_chords, 0.5)
    pad.hold(8, f"{b_chords} | {close_chords}")
    return piece.render(ring=3, echo=0.6)


def finale():
    """The sunrise: the garden's own tune, out of one held chord and then by everybody."""
    dawn_chords = "Cmaj7 | G/B | Am7 | Dsus D"
    dawn_tune = "E5:2 G5:2 | D5:2 G5 B5 | C6:2 B5 G5 | A5:4"
    chords = "G | D/F# | Em | Bm | C | G/B | Am7 D7 | G"
    tune = """B4 D5:.5 E5:.5 D5:1.5 B4:.5 | A4 D5:.5 E5:.5 F#5:2 | G5 A5:.5 B5:.5 G5:1.5 E5:.5 | F#5:2 D5 r |
              E5 G5:.5 A5:.5 G5 E5 | D5:1.5 G5:.5 B5 G5 | A5 C6 B5 A5 | G5:3 r"""
    second = "G4:4 | F#4:2 A4:2 | B4:2 G4:2 | B4:3 A4 | G4:2 C5:2 | B4:2 D5:2 | C5:2 D5 C5 | B4:3 r"
    high_chords = "C | D | Bm7 | Em | C | D | Eb F | G"
    high_tune = """G5:1.5 E5:.5 G5 C6 | A5:1.5 F#5:.5 A5 D6 | B5:2 A5 F#5 | G5:3 E5 |
                   G5:1.5 A5:.5 C6 E6 | D6:2 A5 F#5 | G5 Bb5 A5 C6 | B5:4"""

    piece = Piece(tempo=92, metre=4, bars=20)
    lead, reed, bells = piece.part(flute, 0, -0.1), piece.part(clarinet, -6, 0.3), piece.part(celesta, -5, 0.4)
    bows, pad = piece.part(strings, -4, 0.1), piece.part(strings, -8, -0.2)
    arpeggio, low, kettle = piece.part(harp, -4, -0.4), piece.part(bass, -8), piece.part(partial(drum, 110, 73, 0.2), -14)

    bells.melody(0, dawn_tune)
    lead.melody(4, f"{tune} | {high_tune}")
    reed.melody(4, second)
    bows.melody(12, high_tune, octave=-1)
    bells.melody(12, high_tune, force=0.7)
    arpeggio.accompany(0, dawn_chords, Chord.spread, "0 1 2 3 4 - - -", 0.8)
    arpeggio.accompany(4, f"{chords} | {high_chords}", Chord.spread, "0 1 2 3 4 3 2 1")
    pad.hold(0, dawn_chords, 0.6)
    pad.hold(4, f"{chords} | {high_chords}")
    low.accompany(4, f"{chords} | {high_chords}", Chord.low, "0 - - 0 0 - - -")
    kettle.beat(11, 1, "....oooo")
    kettle.beat(12, 7, "x......o")
    kettle.beat(19, 1, "x")
    return piece.render(ring=3, echo=0.55)


def snore():
    def breath():
        return mix(fade(throat(0.8, [62, 74], [[380, 520], 1100], 0.8), 0.35, 0.2),
                   (0.95, 0.35 * whoosh(0.8, [1900, 900], 0.25)))

    return mix(breath(), (2, 0.8 * breath()))


def drops(seconds, count, low, high):
    return scatter(seconds, count, lambda p: bubble(rand(0.7, 1.4) * (low + (high - low) * p), rand(0.03, 0.08)))


EFFECTS = {
    "story_magic": (CLEAR, lambda: hall(run(harp, "G3 D4 G4 A4 B4 D5 E5 G5", 0.06), 0.3 * whoosh(0.7, [700, 4500], 0.8),
                                        (0.45, mix(run(celesta, "B5 D6 G6", 0.1), 0.5 * sparkle(1.3, 20))))),
    "story_wind": (SOFT, lambda: mix(whoosh(3, [300, 800, 500, 1000, 350], 0.35, 0.9), (0.7, 0.2 * rustle(1.8)))),
    "story_wings": (SOFT, lambda: flutter(flutter(whoosh(1.1, [600, 1500, 800], 0.3, 1.8), [11, 7]), [11, 7])),
    "story_paper": (SOFT, lambda: mix(rustle(0.22, 3000), (0.3, 0.7 * rustle(0.3, 4200)), (0.55, 0.3 * knock(900, 0.008)))),
    "story_pour": (SOFT, lambda: mix(0.3 * whoosh(1.7, [900, 2300], 0.15), drops(1.5, 70, 450, 1100),
                                     (1.85, 0.6 * chime(hz("D7"), 0.6)))),
    "story_rumble": (CLEAR, lambda: mix(flutter(whoosh(2.2, [110, 190, 100], 0.3, 1.6), [13, 8]), 0.5 * boom(1, 48),
                                        (0.4, 0.12 * crackle(1.5, 26, 900)))),
    "story_water": (CLEAR, lambda: mix(0.7 * drops(0.5, 9, 220, 500), (0.4, splash(1)),
                                       (0.5, mix(0.45 * whoosh(2.4, [2200, 1500], 0.2, 2), 0.4 * drops(2, 60, 900, 1300))))),
    "story_snore": (SOFT, snore),
    "story_knock": (SOFT, lambda: room(mix(knock(330), (0.22, 0.9 * knock(345)), (0.44, knock(320))), 0.5, 0.3)),
    "story_bloom": (CLEAR, lambda: hall(0.5 * gong("G3", 3), 0.7 * run(strings, "G3+D4+B4+G5", 0, 2.2), 0.2 * rustle(1.2),
                                        run(harp, "G3 B3 D4 G4 B4 D5 G5 B5 D6 G6", 0.11), (1, 0.4 * sparkle(1.8, 26, True)))),
    "story_pop": (SOFT, lambda: mix(bubble(340, 0.12), (0.05, 0.5 * cut(run(celesta, "D6 G6", 0.06), 0.5)))),
}

# The two resonances that make a vowel, in a grown man's throat.
VOWELS = {"a": (760, 1250), "e": (500, 1800), "i": (320, 2200), "o": (500, 880), "u": (350, 760), "m": (260, 520)}

# Pitch in Hz, the size of the throat against that man's, the pace, how rough, and the vowels that the speaker likes.
SPEAKERS = {
    "gardener": (310, 1.2, 1, 0, "aeo"),
    "puff": (560, 1.5, 0.75, 0, "iuea"),
    "pigeon": (340, 1.0, 0.9, 0.45, "u"),
    "panda": (128, 0.9, 1.45, 0.12, "oau"),
    "hazel": (228, 1.1, 1.2, 0.1, "oea"),
    "rowan": (142, 1.0, 1.05, 0.03, "ame"),
    "fairy": (470, 1.35, 1.25, 0, "aui"),
}

# A mood is a tune: for each syllable its length, and its line in semitones from the speaker's pitch.
MOODS = {
    "": [(0.11, [0, 1]), (0.1, [3, 2]), (0.19, [1, 0, -1])],
    "_happy": [(0.09, [2, 4]), (0.09, [5, 6]), (0.09, [4, 5]), (0.2, [7, 9, 7])],
    "_sad": [(0.2, [1, 0]), (0.4, [-1, -2, -5])],
    "_surprised": [(0.08, [0, 1]), (0.26, [2, 8, 11])],
}
# No line asks for these.
UNSPOKEN = {"fairy", "fairy_surprised", "hazel_surprised", "panda_sad", "pigeon", "pigeon_sad", "pigeon_surprised",
            "rowan_sad"}


def voice(speaker, mood):
    pitch, size, pace, rough, vowels = SPEAKERS[speaker]
    start, syllables = 0, []
    for length, steps in MOODS[mood]:
        seconds, line = length * pace, [pitch * 2 ** (step / 12) for step in steps]
        # Each syllable opens out of a hum, as "ma" and "nu" do.
        formants = [[closed * size, held * size, held * size, held * size]
                    for closed, held in zip(VOWELS["m"], VOWELS[pick(vowels)])]
        tone = throat(seconds, line, [line, *formants], rough) + 0.03 * noise(seconds, 2000 * size)
        syllables.append((start, fade(tone, 0.025, seconds * 0.5)))
        start += seconds + 0.025 * pace
    said = equalise(mix(*syllables), lambda f: 1 / (1 + (f / 3200) ** 2))
    return hall(said, 0.12 * sparkle(0.5, 5)) if speaker == "fairy" else room(said, 0.3, 0.15)


STORY_MUSIC = {"Story/StoryBGM/story_tender": tender, "Story/StoryBGM/story_finale": finale}
STORY_SOUNDS = {
    **{f"Story/StoryEffect/{name}": sound for name, sound in EFFECTS.items()},
    **{f"Story/StoryConversation/voice_{speaker}{mood}": (SOFT + 1, partial(voice, speaker, mood))
       for speaker in SPEAKERS for mood in MOODS if speaker + mood not in UNSPOKEN},
}

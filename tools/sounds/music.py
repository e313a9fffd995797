"""The four pieces of music. Each passes its tunes from one instrument to the next and thins out once, so that the ear
gets a rest."""

from instruments import (bass, brush, celesta, clarinet, drum, flute, guitar, harp, kalimba, knock, marimba, piano,
                         pizzicato, shaker, strings)
from score import Chord, Piece


def login():
    """A music-box waltz in F."""
    a_chords = "F | Am | Bb | F | Gm | Dm | Bb | C | F | Am | Bb | Gm | F/C | C7 | F | F"
    a_tune = """C5 F5 A5 | G5:1.5 E5:.5 C5 | D5 F5 Bb5 | A5:3 | Bb5:1.5 A5:.5 G5 | F5 A5 D5 | D5 F5:1.5 G5:.5 | G5:2 r |
                C5 F5 A5 | C6:1.5 A5:.5 E5 | D5 F5 Bb5 | D6:2 Bb5 | A5:1.5 G5:.5 F5 | G5 Bb5 E5 | F5:3 | r:3"""
    a_second = """A4:3 | C5:2 A4 | Bb4:3 | C5 A4 F4 | G4:2 Bb4 | A4:2 F4 | Bb4:3 | C5 G4 Bb4 |
                  A4:3 | A4:2 C5 | Bb4:2 D5 | Bb4:2 D5 | C5:3 | Bb4:2 G4 | A4:3 | r:3"""
    b_chords = "Dm | Am | Bb | F | Gm | C | Am | Dm | Bb | C | Am | Dm | Gm | Bb | Csus | C7"
    b_tune = """A4 D5 E5:.5 F5:.5 | E5:2 C5 | Bb4 D5 F5:.5 G5:.5 | F5:2 C5 | Bb4 D5 G5 | E5:1.5 F5:.5 G5 |
                A5:1.5 G5:.5 E5 | F5:2 r | F5:1.5 G5:.5 F5 | E5:1.5 D5:.5 C5 | C5 E5 A5 | A5:2 F5 |
                G5:1.5 F5:.5 D5 | Bb4 D5 F5 | G5:3 | E5:2 r"""
    flourish = "r:.5 F5:.5 A5:.5 C6:.5 F6:.5 C6:.5"

    piece = Piece(tempo=96, metre=3, bars=48)
    bells, lead, second = piece.part(celesta, -1, 0.2), piece.part(flute, -1, -0.15), piece.part(clarinet, -8, 0.35)
    arpeggio, pad, low = piece.part(harp, -4, -0.35), piece.part(strings, -11, 0.25), piece.part(bass, -10)

    bells.melody(0, a_tune)
    arpeggio.accompany(0, a_chords, Chord.spread, "0 23 34", 0.8)
    lead.melody(16, b_tune)
    lead.melody(32, a_tune)
    second.melody(32, a_second)
    arpeggio.accompany(16, f"{b_chords} | {a_chords}", Chord.spread, "0 1 2 3 4 3")
    bells.melody(15, flourish, force=0.5)
    bells.melody(47, "r:.5 F5:.5 A5:.5 r:1.5", force=0.5)
    pad.hold(0, a_chords, 0.5)
    pad.hold(16, f"{b_chords} | {a_chords}")
    low.accompany(16, f"{b_chords} | {a_chords}", Chord.low, "0 - -")
    return piece.render(ring=2.8, echo=0.55)


def garden():
    """A slow walk in G, for the place where the player spends most of the time."""
    a_chords = "G | D/F# | Em | Bm | C | G/B | Am7 | D"
    a_tune = """B4 D5:.5 E5:.5 D5:1.5 B4:.5 | A4 D5:.5 E5:.5 F#5:2 | G5 F#5:.5 E5:.5 B4:1.5 E5:.5 | D5:3 r |
                E5 G5:.5 A5:.5 G5 E5 | D5:1.5 B4:.5 G4 B4 | C5 E5:.5 D5:.5 C5 B4 | A4:3 r"""
    close_chords = "G | D/F# | Em | Bm | C | G/B | Am7 D7 | G"
    close_tune = """B4 D5:.5 E5:.5 D5:1.5 B4:.5 | A4 D5:.5 E5:.5 F#5:2 | G5 A5:.5 B5:.5 G5:1.5 E5:.5 | F#5:2 D5 r |
                    E5 G5:.5 A5:.5 G5 E5 | D5:1.5 G5:.5 D5 B4 | C5 E5 D5 F#4:.5 A4:.5 | G4:3 r"""
    close_second = "G4:4 | F#4:2 A4:2 | B4:2 G4:2 | B4:3 A4 | G4:2 C5:2 | B4:2 G4:2 | E4:2 F#4 C4 | B3:3 r"
    b_chords = "Cmaj7 | D | Bm7 | Em | Am7 | Bm7 | Cmaj7 | Dsus D"
    b_tune = """r:.5 E5:.5 G5:.5 A5:.5 B5:2 | A5:1.5 F#5:.5 D5:2 | r:.5 D5:.5 F#5:.5 G5:.5 A5:2 | G5:1.5 E5:.5 B4:2 |
                r:.5 C5:.5 E5:.5 F#5:.5 G5 E5 | F#5:1.5 D5:.5 B4 D5 | E5:1.5 G5:.5 B5 G5 | A5:3 r"""
    rest_chords = "Em7 | Cmaj7 | G | D | Em7 | Cmaj7 | Am7 | Dsus D"
    rest_tune = "B5:2 G5:2 | r E5 G5 B5 | D6:3 B5 | A5:4 | B5:2 G5:2 | r E5 G5 E6 | C6:2 B5 G5 | A5:4"
    end_chords = "Cmaj7 | G/B | Am7 | Em | Cmaj7 | G/B | Am7 | Dsus D"
    end_tune = """G4 E4:.5 G4:.5 B4:2 | G4 D4:.5 G4:.5 B4 D5 | C5:1.5 B4:.5 A4 E4 | G4:3 r |
                  G4 E4:.5 G4:.5 B4:2 | D5 B4:.5 A4:.5 G4 D4 | E4 G4 C5 B4 | A4:3 r"""

    piece = Piece(tempo=84, metre=4, bars=48)
    thumb, lead, reed = piece.part(kalimba, -1, 0.15), piece.part(flute, -1, -0.1), piece.part(clarinet, -3, 0.3)
    bells, arpeggio = piece.part(celesta, -5, 0.4), piece.part(harp, -4, -0.35)
    pad, low, sand = piece.part(strings, -12, 0.2), piece.part(bass, -10), piece.part(shaker, -25, 0.5)

    thumb.melody(0, a_tune)
    reed.melody(8, b_tune, octave=-1)
    lead.melody(16, close_tune)
    bells.melody(24, rest_tune)
    lead.melody(32, close_tune)
    reed.melody(32, close_second, force=0.5)
    reed.melody(40, end_tune, force=0.9)
    for bar in (23, 39):
        bells.melody(bar, "r:1.5 D5:.5 G5:.5 A5:.5 B5", force=0.6)
    thumb.melody(43, "r:2 E5:.5 G5:.5 B5", force=0.5)
    for bar, chords in ((0, a_chords), (16, close_chords)):
        arpeggio.accompany(bar, chords, Chord.spread, "0 1 2 3 4 - 3 -")
    arpeggio.accompany(8, b_chords, Chord.spread, "0 1 3 2 4 2 3 1")
    arpeggio.accompany(24, rest_chords, Chord.spread, "01 - 2 - 34 - - -", 0.8)
    arpeggio.accompany(32, close_chords, Chord.spread, "0 1 2 3 4 3 2 1")
    arpeggio.accompany(40, end_chords, Chord.spread, "0 1 2 - 3 - 2 -", 0.9)
    pad.hold(8, f"{b_chords} | {close_chords} | {rest_chords} | {close_chords}")
    pad.hold(40, end_chords, 0.6)
    low.accompany(8, f"{b_chords} | {close_chords}", Chord.low, "0 - - - 0 - - -")
    low.accompany(32, close_chords, Chord.low, "0 - - 0 0 - - -")
    sand.beat(8, 8, "..xo..x.")
    sand.beat(32, 7, "o.xoo.xo")
    return piece.render(ring=2.5, echo=0.5)


def match():
    """A light bounce in C. The board's effects are tuned to the same key."""
    a_chords = "C | Am | F | G | C | Am | Dm7 G | C"
    a_tune = """E5:.5 G5:.5 r:.5 E5:.5 C5 D5:.5 E5:.5 | A4:.5 C5:.5 r:.5 E5:1.5 r |
                F5:.5 A5:.5 r:.5 F5:.5 C5 D5:.5 E5:.5 | D5:1.5 B4:.5 G4 r |
                E5:.5 G5:.5 r:.5 E5:.5 C5 D5:.5 E5:.5 | A5:.5 G5:.5 r:.5 E5:1.5 C5 |
                D5:.5 F5:.5 A5 G5:.5 F5:.5 D5 | C5:2 r:2"""
    a_answers = "r:4 | r:3 C6:.5 A5:.5 | r:4 | r:2.5 G5:.5 B5:.5 D6:.5 | r:4 | r:4 | r:4 | r:2 G5:.5 A5:.5 C6"
    b_chords = "F | G | Em7 | Am | Dm7 | Em7 | F | G7"
    b_tune = """A5:1.5 G5:.5 F5 C5 | D5 G5 B5:1.5 A5:.5 | G5:1.5 E5:.5 B4 D5 | C5 E5:2 r |
                F5:1.5 E5:.5 D5 A4 | G5:1.5 E5:.5 D5 B4 | A4:.5 C5:.5 F5 A5 F5 | G5:2 r:2"""
    c_chords = "Am | F | C | G | Am | F | Dm7 | Gsus G"
    c_calls = """A4:.5 C5:.5 E5:.5 C5:.5 A4 r | r:4 | G4:.5 C5:.5 E5:.5 C5:.5 G4 r | r:4 |
                 A4:.5 C5:.5 E5:.5 G5:.5 E5 r | r:4 | F4:.5 A4:.5 C5:.5 D5:.5 F5 D5 | r:4"""
    c_answers = "r:4 | A5 G5:.5 F5:.5 C5:2 | r:4 | G5 E5:.5 D5:.5 B4:2 | r:4 | C6 A5:.5 G5:.5 F5:2 | r:4 | G5:2 D5 B4"

    piece = Piece(tempo=108, metre=4, bars=56, swing=0.08)
    mallets, lead, reed = piece.part(marimba, 0, -0.15), piece.part(flute, -2, 0.15), piece.part(clarinet, -3, 0.2)
    bells, plucks, pad = piece.part(celesta, -6, 0.45), piece.part(pizzicato, -7, -0.4), piece.part(strings, -14, 0.3)
    low, sand = piece.part(bass, -7), piece.part(shaker, -22, 0.5)
    thump, block = piece.part(drum, -15), piece.part(lambda: knock(880, 0.014), -22, -0.5)

    for bar, chords in zip(range(0, 56, 8), (a_chords, b_chords, c_chords, a_chords, b_chords, a_chords, c_chords)):
        calm = chords is c_chords
        plucks.accompany(bar, chords, Chord.close, ". . 012 . . . 12 ." if calm else ". . 012 . . 0 012 .")
        low.accompany(bar, chords, Chord.low, "0 - - - 0 - . ." if calm else "0 - . 0 1 - . .")
        sand.beat(bar, 8, "..x...x." if calm else "o.xoo.xo")
        if chords is not a_chords:
            pad.hold(bar, chords)
        if bar > 0 and not calm:
            thump.beat(bar, 8, "x...o...")
            block.beat(bar, 7, "..x...xo")
    mallets.melody(0, a_tune)
    lead.melody(8, b_tune)
    mallets.melody(16, c_calls)
    bells.melody(16, c_answers)
    mallets.melody(24, a_tune)
    bells.melody(24, a_answers)
    reed.melody(32, b_tune, octave=-1)
    mallets.melody(32, b_tune, force=0.6)
    reed.melody(40, a_tune, octave=-1)
    mallets.melody(40, a_answers, octave=-1, force=0.8)
    bells.melody(48, c_calls)
    lead.melody(48, c_answers, force=0.85)
    return piece.render(ring=1.6, echo=0.35)


def indoor():
    """Piano and guitar by the fire, in G."""
    a_chords = "Gmaj7 | Em7 | Am7 | D7 | Bm7 | Em7 | Cmaj7 D7 | G6"
    a_tune = """B4:1.5 D5:.5 F#5 D5 | E5:1.5 D5:.5 B4:2 | C5:1.5 E5:.5 G5 E5 | F#5 E5:.5 D5:.5 A4:2 |
                r:.5 B4:.5 D5:.5 F#5:.5 A5 F#5 | G5:1.5 F#5:.5 E5 B4 | E5 G4:.5 B4:.5 A4 C5 | B4:3 r"""
    a_varied = """r:.5 D4:.5 G4:.5 B4:.5 D5 B4 | r:.5 E4:.5 G4:.5 B4:.5 D5:.5 E5:.5 B4 | C5:1.5 B4:.5 A4 E4 |
                  F#4:.5 A4:.5 C5 D5:2 | D5:.5 C#5:.5 D5:.5 F#5:.5 D5 A4 | B4:.5 A4:.5 B4:.5 D5:.5 G4:2 |
                  E4:.5 G4:.5 B4 A4 F#4 | G4:3 r"""
    b_chords = "Cmaj7 | Cm6 | Bm7 | Em7 | Am7 | Bm7 | Cmaj7 | Dsus D7"
    b_tune = """E4 G4 B4:2 | A4:1.5 G4:.5 Eb4:2 | D4 F#4 A4:1.5 B4:.5 | G4:3 r |
                E4:.5 G4:.5 A4 C5 E5 | D5:1.5 B4:.5 F#4:2 | G4 B4 E5:1.5 D5:.5 | D5:2 C5 A4"""

    piece = Piece(tempo=76, metre=4, bars=32, swing=0.1)
    keys, reed, bells = piece.part(piano, 0, 0.15), piece.part(clarinet, -2, -0.1), piece.part(celesta, -4, 0.35)
    chords, pad = piece.part(guitar, -5, -0.35), piece.part(strings, -14, 0.3)
    low, sweep = piece.part(bass, -9), piece.part(brush, -26, 0.4)

    keys.melody(0, a_tune)
    reed.melody(8, b_tune)
    keys.accompany(8, b_chords, Chord.close, ". . 012 - . . . .", 0.3)
    keys.melody(16, a_varied)
    bells.melody(24, b_tune, octave=1)
    keys.melody(24, b_tune, force=0.6)
    for bar in (0, 16):
        chords.accompany(bar, a_chords, Chord.spread, "0 - 23 - 1 234 - -")
        chords.accompany(bar + 8, b_chords, Chord.spread, "0 1 2 3 4 - 2 -")
        pad.hold(bar + 8, b_chords)
    low.accompany(0, f"{a_chords} | {b_chords} | {a_chords} | {b_chords}", Chord.low, "0 - - - 0 - - .")
    sweep.beat(8, 16, "..x...xo")
    return piece.render(ring=1.8, echo=0.4)


MUSIC = {"Bg/bgm_login": login, "Bg/bgm_scene": garden, "Bg/bgm_match": match, "Bg/bgm_indoor": indoor}

"""The effects of the board and the UI: path -> (level in dB at the loudest moment, recipe).

A sound of the group "Match" cannot start again while it still plays, so the frequent ones are kept short.
"""

from functools import partial

from foley import (boom, bubble, coin, crackle, crate, cut, flutter, gong, rock, run, rustle, shatter, sparkle, splash,
                   spring, whoosh)
from instruments import (celesta, chime, clarinet, drum, flute, harp, kalimba, knock, marimba, pizzicato, strings,
                         whistle)
from synth import hz, key, mix, pick, room, scatter, unit

FAINT, SOFT, CLEAR, LOUD = -25, -20, -17, -14


def hall(*layers):
    return room(mix(*layers), 1.2, 0.4)


def combo(step):
    """Each link of a chain pops one note higher. The first is heard at nearly every move, so it is plain; the others
    are answered by a second note, and from the fourth on they glitter."""
    scale = "C5 D5 E5 G5 A5 C6 D6 E6 G6".split()
    note, above = scale[step], scale[step + 2]
    pop = mix(0.7 * bubble(hz(note) * 0.7), marimba(hz(note), 0))
    if step == 0:
        return cut(pop, 0.25)
    return cut(mix(pop, (0.055, 0.6 * kalimba(hz(above), 0)), (0.08, 0.1 * max(0, step - 2) * sparkle(0.15, 5, True))),
               0.4)


def collect(note):
    return cut(mix(0.4 * bubble(hz(note) / 2, 0.05), (0.015, chime(hz(note), 0.35)),
                   (0.06, 0.4 * chime(hz(key(note) + 12), 0.25))), 0.3)


def forming(sound):
    """Pieces rush together, and the special piece that they make rings out."""
    return cut(mix(0.4 * whoosh(0.14, [700, 3200], 0.85), (0.1, sound)), 0.75)


def fuse(notes):
    """A bomb is made: the more notes, the bigger."""
    return forming(mix(run(marimba, notes, 0.05), 0.5 * drum(), (0.1, 0.3 * crackle(0.35, 30, 5000))))


def shuffle():
    """The pieces flutter up and rattle into new cells, for the half second of their glide. The two last notes say that
    there is a move again."""
    tiles = scatter(0.42, 11, lambda p: cut(marimba(hz(pick("C5 D5 E5 G5 A5".split())), 0), 0.12))
    return mix(1.5 * flutter(whoosh(0.6, [700, 2800, 1200], 0.25), [14, 24]), 0.8 * unit(tiles),
               (0.52, cut(run(kalimba, "G5 C6", 0.1), 0.55)))


def win():
    step = 0.15
    return hall(run(flute, "G5 C6 E6 . D6 E6", step, 0.13), (6 * step, 0.9 * run(flute, "C6+E6+G6", step, 0.9)),
                0.8 * run(harp, "C4+G4 E4 G4 F4+A4+C5 G4+B4+D5 . C3+G3+E4+C5", step),
                (6 * step, mix(0.5 * run(strings, "C4+G4+E5", step, 1), 0.4 * sparkle(1, 14), 0.4 * drum())))


BOARD = {
    "match_click": (FAINT, lambda: cut(mix(bubble(620, 0.06), 0.3 * knock(1300, 0.007)), 0.08)),
    "match_tips": (FAINT, lambda: hall(cut(run(celesta, "E6 G6 . E6 A6", 0.09), 0.9))),
    "match_reorganize": (SOFT, shuffle),
    "match_disappear_common": (SOFT, lambda: mix(bubble(480), (0.035, 0.8 * bubble(640)), (0.07, 0.7 * bubble(800)))),
    "match_Gold": (SOFT, lambda: cut(mix(coin("G6"), (0.06, coin("C7"))), 0.3)),
    **{f"match_combo{i + 1}": (CLEAR - 2 + i * 0.5, partial(combo, i)) for i in range(7)},
    **{f"match_target{i}_collect": (SOFT, partial(collect, note)) for i, note in enumerate(("G5", "A5", "C6"), 1)},
}

LEVEL = {
    "match_exchange_fail": (SOFT, lambda: cut(mix(marimba(hz("G4"), 0), 0.4 * knock(520, 0.012),
                                                  (0.11, 0.9 * marimba(hz("D4"), 0)), (0.11, 0.3 * knock(390, 0.012))),
                                              0.3)),
    "match_fail": (CLEAR, lambda: hall(run(clarinet, "G5 E5 D5", 0.2, 0.25), (0.8, 0.9 * run(clarinet, "A4", 0, 0.9)),
                                       (0.8, 0.45 * run(harp, "C4 G4 D5", 0.07)),
                                       (0.8, 0.3 * run(strings, "C4+G4", 0, 0.9)))),
    "match_start1": (CLEAR, lambda: room(mix(crate(130, 1), drum(120, 55, 0.08), (0.13, 0.5 * knock(620)),
                                             (0.14, 0.15 * coin("E6"))), 0.7, 0.4)),
    "match_start2": (CLEAR, lambda: hall(0.6 * knock(520), (0.05, 0.6 * whoosh(0.8, [250, 1500], 0.4)),
                                         (0.12, cut(run(harp, "C4 G4 C5 D5 E5 G5 A5 C6", 0.055), 1.3)))),
    "match_win": (LOUD, win),
    "match_reward": (CLEAR, lambda: hall(run(harp, "F4 A4 C5 G4 B4 D5 C4+G4+E5", 0.08),
                                         (0.48, mix(run(celesta, "C6 E6 G6 C7", 0.07), 0.4 * sparkle(0.9, 14))))),
}

OBSTACLES = {
    "match_china": (CLEAR, lambda: mix(0.6 * knock(950, 0.03), shatter(1500, 3400, 13, 0.03))),
    "match_ice": (SOFT, lambda: mix(crackle(0.1, 14, 2800), (0.05, 0.7 * shatter(3200, 5600, 16, 0.016)))),
    "match_pool": (CLEAR, lambda: splash(0.5)),
    "match_snailidle": (SOFT, lambda: mix(0.6 * bubble(210, 0.12), (0.07, spring(0.35, [300, 520, 440], 11)))),
    "match_grassland": (SOFT, lambda: mix(rustle(0.3, 3000), 0.4 * drum(200, 110, 0.025))),
    **{f"match_Stone{i}": (CLEAR, partial(rock, *shape))
       for i, shape in enumerate(((190, 8), (225, 12), (165, 15), (255, 6)), 1)},
    **{f"match_Box{i}": (CLEAR, partial(crate, *shape))
       for i, shape in enumerate(((220, 3), (262, 4), (196, 6), (294, 5)), 1)},
}

SPECIAL_PIECES = {
    "match_Cross_create": (CLEAR, lambda: forming(mix(run(kalimba, "G5 C6", 0.07),
                                                      0.4 * flutter(whoosh(0.3, 2400), 28)))),
    "match_Whole_create": (CLEAR, lambda: forming(mix(run(pizzicato, "C5 E5 G5 C6", 0.035),
                                                      0.4 * whistle(0.2, [700, 2100])))),
    "match_Bigbomb_create": (CLEAR, lambda: fuse("C4 G4 C5+E5")),
    "match_Yurbel_create": (CLEAR, lambda: forming(mix(bubble(260, 0.16), (0.05, run(celesta, "A4+E5 C6 E6", 0.07))))),
    "match_Color_create": (CLEAR, lambda: forming(mix(run(harp, "C5 D5 E5 G5 A5 C6 E6", 0.03),
                                                      0.6 * sparkle(0.35, 10, True)))),

    "match_Cross_fly": (SOFT, lambda: mix(flutter(whoosh(0.65, [1100, 2800], 0.3), [18, 32]),
                                          0.25 * sparkle(0.45, 7, True))),
    "match_Cross_blast1": (CLEAR, lambda: mix(0.7 * boom(0.3, 110), bubble(350), (0.04, 0.4 * chime(hz("G6"), 0.3)))),
    "match_Cross_blast2": (CLEAR, lambda: mix(boom(0.4, 85), 0.5 * knock(500), (0.05, 0.35 * sparkle(0.2, 5, False)))),
    "match_Whole_blast": (CLEAR, lambda: mix(0.6 * boom(0.2, 100), 1.3 * whoosh(0.55, [900, 4200, 2600], 0.12),
                                             0.3 * whistle(0.4, [500, 2400]))),
    "match_bigbomb_blast": (LOUD, lambda: mix(boom(0.85), (0.1, 0.25 * crackle(0.55, 25, 2600)))),
    "match_Yurbel_blast": (LOUD, lambda: mix(boom(0.7, 65), 0.6 * splash(0.5),
                                             (0.08, 0.5 * cut(run(celesta, "A5 C6 E6 A6", 0.05), 0.9)))),
    "match_Color_blast": (CLEAR, lambda: mix(flutter(whistle(0.8, [390, 1570]), [14, 34]) * 0.5,
                                             sparkle(0.7, 20, True), 0.3 * whoosh(0.8, [1500, 6000], 0.8))),
    "match_lantern_blast": (CLEAR, lambda: mix(0.8 * gong("G4", 0.9), whoosh(0.35, [400, 1400], 0.2),
                                               (0.15, 0.5 * crackle(0.55, 22, 3800)))),
    "match_SuperBigBigBomb_blast": (LOUD + 1, lambda: hall(0.6 * boom(0.4, 75), (0.14, boom(1.6, 44)),
                                                           (0.3, 0.3 * crackle(1.1, 50, 2000)))),
    "match_SuperColorColorBomb_blast": (LOUD + 1, lambda: hall(
        0.5 * whoosh(0.5, [400, 5000], 0.9), 0.5 * cut(run(harp, "C4 E4 G4 A4 C5 E5 G5 A5 C6", 0.05), 1),
        (0.45, mix(boom(1.2, 49), 0.6 * gong("C4", 1.8), 0.6 * sparkle(1.3, 32))))),
    "match_prop": (CLEAR, lambda: hall(0.5 * cut(run(harp, "G4 C5 D5 E5 G5 A5", 0.06), 0.9), 0.4 * sparkle(0.8, 16, True),
                                       (0.3, 0.35 * flutter(whoosh(0.7, [900, 3800], 0.7), [10, 22])),
                                       (0.5, cut(run(celesta, "E6 . G6 . C6+C7", 0.11), 1.2)))),
    "match_hammer": (LOUD, lambda: mix(0.5 * whoosh(0.14, [500, 1800], 0.8),
                                       (0.12, mix(knock(180, 0.05), drum(), 0.4 * gong("E5", 0.45))))),
    "match_fan": (CLEAR, lambda: mix(whoosh(0.45, [350, 1300, 600]), (0.3, whoosh(0.8, [450, 2000, 500], 0.35)),
                                     (0.45, 0.25 * rustle(0.6)))),
}

INTERFACE = {
    "Effect/ui_click": (FAINT + 2, lambda: cut(mix(marimba(hz("A5"), 0), 0.6 * bubble(420, 0.05)), 0.11)),
    "Effect/task_new": (SOFT, lambda: hall(0.3 * rustle(0.12), (0.06, cut(run(celesta, "D5 G5 B5+D6", 0.11), 1.1)))),
    "Effect/task_finish": (CLEAR, lambda: hall(run(harp, "G3 D4 G4 B4 D5 G5", 0.05),
                                               (0.25, run(celesta, "B5 D6 . B5+G6", 0.09)))),
    "Effect/gold_out": (SOFT, lambda: scatter(0.3, 8, lambda p: coin(pick(["E6", "G6", "A6", "D7"])), 1.3)),
    "Effect/gold_fly": (FAINT, lambda: mix(whoosh(0.5, [1500, 4500], 0.6), 0.2 * run(chime, "G6 A6 D7 E7", 0.09))),
    "Effect/gold_in": (SOFT, lambda: mix(0.6 * knock(420), coin("D7"), (0.05, 0.7 * coin("A6")), (0.11, coin("G7")))),
    "Effect/flower_out": (SOFT, lambda: mix(bubble(330, 0.12), (0.04, cut(run(harp, "D5 G5 A5", 0.05), 0.6)))),
    "Effect/flower_fly": (FAINT, lambda: mix(flutter(whoosh(0.55, [800, 2400]), 13), 0.3 * sparkle(0.4, 5, True))),
    "Effect/flower_in": (SOFT, lambda: hall(0.5 * bubble(590, 0.06), cut(run(celesta, "D6 G6", 0.05), 0.6))),
    "Effect/furniture_gather": (SOFT, lambda: hall(run(harp, "G3 B3 D4 G4 A4 B4 D5 G5 A5", 0.11),
                                                   (0.2, 0.3 * whoosh(0.9, [600, 4000], 0.9)))),
    "Effect/furniture_arrive": (CLEAR, lambda: hall(0.7 * drum(170, 80, 0.05), 0.6 * knock(240),
                                                    (0.06, cut(run(celesta, "G5 B5 D6+G6", 0.07), 0.9)))),
    "Effect/seed_sow": (SOFT - 2, lambda: cut(mix(0.5 * rustle(0.12), (0.04, bubble(300, 0.1))), 0.2)),
    "Plant/plant_compound": (CLEAR, lambda: hall(0.4 * rustle(0.2), 0.7 * spring(0.3, [220, 590]),
                                                 (0.18, cut(run(kalimba, "G5 B5 D6", 0.06), 0.8)))),
}

EFFECTS = {
    **{f"Match/{name}": sound for name, sound in {**BOARD, **LEVEL, **OBSTACLES, **SPECIAL_PIECES}.items()},
    **INTERFACE,
}

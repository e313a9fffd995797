"""The animals and the weather of the garden: path -> (level in dB at the loudest moment, recipe)."""

import numpy as np

from foley import boom, bubble, crackle, flutter, splash, whoosh
from instruments import whistle
from synth import RATE, curve, fade, glide, harmonics, mix, noise, pick, rand, room, scatter, throat, wobble


def calls(*notes):
    """One call after the other; a number between them is a pause in seconds."""
    layers, now = [], 0.0
    for note in notes:
        if np.isscalar(note):
            now += note
        else:
            layers.append((now, note))
            now += len(note) / RATE
    return mix(*layers)


def repeated(count, pause, make):
    return calls(*[part for index in range(count) for part in (make(index), pause * rand(0.85, 1.15))])


def sparrow():
    return repeated(3, 0.16, lambda i: whistle(0.09, np.array([2900, 4400, 3900, 3000]) * rand(0.94, 1.06)))


def finch():
    return calls(repeated(7, 0.03, lambda i: whistle(0.045, [4600 - i * 130, 3200 - i * 90]) * (0.5 + i / 14)), 0.05,
                 whistle(0.24, [2500, 4100, 3500, 2300]))


def oriole():
    return calls(whistle(0.14, [1250, 1500]), 0.03, whistle(0.12, [1900, 1650]), 0.02,
                 whistle(0.38, [1400, 2150, 2000, 1300]))


def swallow():
    return calls(repeated(11, 0.035, lambda i: whistle(rand(0.03, 0.07), [rand(2600, 5400) for _ in range(3)])),
                 0.6 * flutter(whistle(0.3, [3600, 4300]), 55))


def coo(seconds, pitch):
    return fade(harmonics(glide(seconds, pitch), [1, 0.16, 0.04]) + 0.06 * noise(seconds, 600), 0.05, seconds / 2)


def dove():
    return calls(coo(0.22, [420, 470]), 0.06, flutter(coo(0.55, [460, 560, 500, 440]), 26), 0.2, coo(0.3, [450, 420]),
                 0.15, coo(0.34, [440, 400]))


def owl():
    return calls(coo(0.5, [350, 400, 385, 350]), 0.7, 0.6 * coo(0.12, [350, 370]), 0.12,
                 flutter(coo(0.9, [370, 405, 380, 330]), [12, 6]))


def cat():
    return fade(throat(0.85, [520, 720, 760, 690, 480], [[600, 1100, 1400, 1000, 650], [2600, 2500, 2000, 1500, 1200]]),
                0.12, 0.3)


def cock():
    def cry(seconds, pitch):
        return fade(throat(seconds, pitch, [[1100, 1500, 1200], 2600], 0.2), 0.025, seconds / 3)

    return calls(cry(0.15, [480, 560]), 0.05, cry(0.13, [600, 660]), 0.04, cry(0.22, [620, 740, 700]), 0.05,
                 cry(0.95, [660, 760, 750, 730, 700, 520]))


def crow():
    return repeated(3, 0.24, lambda i: fade(throat(0.3, [330, 420, 400, 300], [[1000, 1400, 1100], 1900], 0.8),
                                            0.03, 0.12))


def duck():
    return repeated(4, 0.1, lambda i: (1 - i * 0.17) * fade(
        throat(0.17, np.array([230, 270, 200]) - i * 10, [[750, 1250, 1000], 2400], 0.3), 0.015, 0.07))


def frog():
    def croak(_):
        return calls(fade(throat(0.12, [55, 70], [650, 1700]), 0.01, 0.03), 0.05,
                     fade(throat(0.2, [75, 105], [[700, 950], 2000]), 0.01, 0.06))

    return repeated(3, 0.45, croak)


def buzz(seconds, pitch, strengths):
    """An insect that flies past."""
    line = glide(seconds, pitch) * (1 + 0.05 * wobble(seconds, 7))
    return fade(harmonics(line, strengths) * (1 + 0.4 * wobble(seconds, 4)), seconds * 0.4, seconds * 0.5)


def chorus(*birds):
    """Several that call across one another."""
    return scatter(4.5, 8, lambda p: pick(birds)() * rand(0.4, 1))


def lake():
    waves = scatter(4.2, 5, lambda p: whoosh(rand(1.4, 2), [350, rand(800, 1200), 450], 0.4, 2))
    return mix(waves, (0.5, 0.14 * scatter(4.5, 30, lambda p: bubble(rand(400, 1300), rand(0.04, 0.1)))))


def night():
    def cricket(pitch, pause, count):
        return repeated(count, pause, lambda i: repeated(4, 0.012, lambda j: whistle(0.02, [pitch, pitch * 0.97])))

    return fade(mix(cricket(4300, 0.36, 11), (0.2, 0.45 * cricket(3750, 0.53, 8)), 0.1 * noise(5.6, 400, 2)), 0.8, 1.2)


def thunder():
    rumble = noise(4.5, [260, 150, 110, 80], 2.2) * (1 + 0.7 * wobble(4.5, 9)) * curve(4.5, [1, 0.9, 0.5, 0.2, 0])
    return mix(0.3 * crackle(0.5, 40, 1100), (0.1, 0.5 * fade(boom(1.5, 40), 0.08)), (0.1, fade(rumble, 0.25)))


_CALLS = {
    "bird": (-25, lambda: calls(sparrow(), 0.6, sparrow())),
    "bird2": (-25, finch),
    "cat": (-24, cat),
    "cock": (-24, cock),
    "crow": (-25, crow),
    "dove": (-24, dove),
    "dove_fly": (-25, lambda: repeated(11, 0.035, lambda i: whoosh(0.08, [1500, 600], 0.2, 2) * (1 - i / 12))),
    "duck": (-24, duck),
    "fish": (-24, lambda: mix(bubble(300, 0.13), (0.35, splash(0.55)))),
    "flys": (-30, lambda: buzz(2.6, [190, 225, 205, 175], [1 / n for n in range(1, 16)])),
    "frog": (-25, frog),
    # The garden plays the recordings of these two in turn.
    "garden_birds": (-26, lambda: chorus(sparrow, finch, oriole, swallow)),
    "garden_birds2": (-26, lambda: chorus(sparrow, finch)),
    "garden_birds3": (-26, lambda: chorus(oriole, swallow, finch)),
    "lake": (-26, lake),
    "lake2": (-26, lake),
    "lake3": (-26, lake),
    "mosquito": (-33, lambda: buzz(2.2, [580, 660, 610, 690], [1, 0.7, 0.45, 0.3, 0.15, 0.1])),
    "mouse": (-28, lambda: repeated(5, 0.08, lambda i: flutter(whistle(0.06, [4300, rand(5200, 6200), 4800]), 90))),
    "night": (-30, night),
    "owl": (-24, owl),
    "oriole": (-25, lambda: calls(oriole(), 0.8, 0.8 * oriole())),
    "swallow": (-26, swallow),
    "thunder": (-20, thunder),
}

AMBIENCE = {f"Effect/scene_{name}": (level, lambda make=make: room(make(), 0.9, 0.25))
            for name, (level, make) in _CALLS.items()}

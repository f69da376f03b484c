#!/usr/bin/python3
"""Draws the soft shadow under units, the grain and seam of burning bodies, and the dust that a strike throws up, into
content/art/Models/."""
import math
import random

import draw_interface_art as kit

ART = kit.ART.parent / "Models"


def shadow():
    def alpha(x, y):
        near = max(0, 1 - math.hypot(x - 31.5, y - 31.5) / 31)
        return round(150 * near * near * (3 - 2 * near))
    return [[(0, 0, 0, alpha(x, y)) for x in range(64)] for y in range(64)]


def grain():
    dice = random.Random(1)
    return [[(*[dice.randrange(20, 236)] * 3, 255) for _ in range(8)] for _ in range(8)]


def seam():
    return [[(255, 240 - 11 * x, max(170 - 30 * x, 20), 255) for x in range(16)]]


def dust_crown():
    """Each row sees it from further to the side, from straight above at first; along a row it widens and thins out.
    The picture stands in the ground, which would cut off the front of the crown: it is left out."""
    dice, side = random.Random(4), 128
    puffs = [(math.radians(15 * i), dice.uniform(.75, 1.1), dice.uniform(.6, 1.2), dice.random()) for i in range(24)]
    picture = [[(150, 102, 84, 0)] * (4 * side) for _ in range(4 * side)]

    def puff(left, top, cx, cy, radius, alpha):
        for y in range(max(int(cy - radius), 0), min(int(cy + radius) + 2, side)):
            for x in range(max(int(cx - radius), 0), min(int(cx + radius) + 2, side)):
                if math.hypot(x - cx, y - cy) < radius:
                    is_lit = cy - y + cx - x > radius * .2
                    picture[top + y][left + x] = (*((204, 146, 108) if is_lit else (160, 110, 88)), alpha)

    for row in range(4):
        down, up = math.cos(row * math.pi / 6), math.sin(row * math.pi / 6)
        for stage in range(4):
            reach, rise = 24 + 9 * stage, 8 + 6 * stage
            seen = [one for one in puffs if math.sin(one[0]) > up - 1.05]
            for angle, far, size, height in sorted(seen, key=lambda one: -math.sin(one[0])):
                puff(stage * side, row * side, 64 + reach * far * math.cos(angle),
                     64 - reach * far * math.sin(angle) * down - rise * height * up, (12 - 1.6 * stage) * size, 240 - 15 * stage * (stage + 1))
    return picture


ART.mkdir(parents=True, exist_ok=True)
kit.write_png(ART / "Shadow.png", shadow())
kit.write_png(ART / "Grain.png", grain())
kit.write_png(ART / "Seam.png", seam())
kit.write_png(ART / "DustCrown.png", dust_crown())

#!/usr/bin/python3
"""Draws the soft shadow under units, and the grain and seam of burning bodies, into content/art/Models/."""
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


ART.mkdir(parents=True, exist_ok=True)
kit.write_png(ART / "Shadow.png", shadow())
kit.write_png(ART / "Grain.png", grain())
kit.write_png(ART / "Seam.png", seam())

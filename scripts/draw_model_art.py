#!/usr/bin/python3
"""Draws the soft shadow under the units of forms into content/art/Models/."""
import math

import draw_interface_art as kit

ART = kit.ART.parent / "Models"


def shadow():
    def alpha(x, y):
        near = max(0, 1 - math.hypot(x - 31.5, y - 31.5) / 31)
        return round(150 * near * near * (3 - 2 * near))
    return [[(0, 0, 0, alpha(x, y)) for x in range(64)] for y in range(64)]


ART.mkdir(parents=True, exist_ok=True)
kit.write_png(ART / "Shadow.png", shadow())

#!/usr/bin/python3
"""Draws what models are covered with, into content/art/Models/: armour plates, and the soft shadow under units."""
import math
import random

import draw_interface_art as kit

ART = kit.ART.parent / "Models"
SIZE = 128
# Plates: left, top, right, bottom in eighths; how bright
PLATES = [(0, 0, 5, 3, 1.0), (5, 0, 8, 2, 0.9), (5, 2, 8, 5, 0.97), (0, 3, 2, 8, 0.92), (2, 3, 5, 6, 0.99), (2, 6, 8, 8, 0.94),
          (5, 5, 8, 6, 0.88)]


def plates():
    source = random.Random(5)
    rows = [[255] * SIZE for _ in range(SIZE)]
    for left, top, right, bottom, light in PLATES:
        x0, y0, x1, y1 = (edge * SIZE // 8 for edge in (left, top, right, bottom))
        for y in range(y0, y1):
            for x in range(x0, x1):
                depth = min(x - x0, y - y0, x1 - 1 - x, y1 - 1 - y)
                shade = light * (0.62 if depth == 0 else 1.06 if depth == 1 and (x - x0 == 1 or y - y0 == 1) else 1)
                near_corner = min(abs(x - x0 - 5), abs(x1 - 6 - x)) + min(abs(y - y0 - 5), abs(y1 - 6 - y))
                shade *= 0.7 if near_corner == 0 and x1 - x0 > 24 and y1 - y0 > 24 else 1
                rows[y][x] = max(0, min(255, round(236 * shade + source.uniform(-4, 4))))
    return [[(value, value, value, 255) for value in row] for row in rows]


def shadow():
    def alpha(x, y):
        near = max(0, 1 - math.hypot(x - 31.5, y - 31.5) / 31)
        return round(150 * near * near * (3 - 2 * near))
    return [[(0, 0, 0, alpha(x, y)) for x in range(64)] for y in range(64)]


ART.mkdir(parents=True, exist_ok=True)
kit.write_png(ART / "Plates.png", plates())
kit.write_png(ART / "Shadow.png", shadow())

#!/usr/bin/python3
"""Draws what the game's own interface is made of: panels, buttons, bars and the sky behind the loading screen, into
content/art/UI/. Coordinates count from a cell's middle, x right, y down."""
import json
import math
import random
from pathlib import Path

import draw_interface_art as kit
from draw_interface_art import line, polygon, write_png

ART = Path(__file__).resolve().parent.parent / "content/art/UI"
CELL = 96
CYAN, DEEP, NAVY = (92, 200, 255), (9, 17, 33), (20, 37, 66)


def plate(half, cut, both=False):
    """A rectangle with a cut top left and bottom right corner, or all four."""
    h, c, d = half, cut, cut if both else 0
    corners = [(-h + c, -h), (h - d, -h), (h, -h + d), (h, h - c), (h - c, h), (-h + d, h), (-h, h - d), (-h, -h + c)]
    return polygon(*dict.fromkeys(corners))


def mix(a, b, share):
    share = max(0, min(1, share))
    return tuple(x + (y - x) * share for x, y in zip(a, b))


def cover(distance):
    return max(0.0, min(1.0, 0.5 - distance))


def over(base, color, alpha):
    r, g, b, a = base
    total = alpha + a * (1 - alpha)
    if total == 0:
        return base
    return *((t * alpha + u * a * (1 - alpha)) / total for t, u in zip(color, (r, g, b))), total


def framed(shape, top, bottom, rim, rim_width=2.0, rim_alpha=1.0, alpha=1.0, gloss=0.0):
    """A plate that grows darker downwards, with a line along its edge."""
    def pixel(x, y):
        d, height = shape(x, y), (y + CELL / 2) / CELL
        color = mix(top, bottom, height)
        if gloss:
            color = mix(color, (255, 255, 255), gloss * max(0, 1 - height * 2.2))
        result = (*color, cover(d) * alpha)
        edge = cover(abs(d + rim_width / 2) - rim_width / 2) * rim_alpha
        return over(result, rim, edge)
    return pixel


def outline(shape, width, glow=0.0):
    def pixel(x, y):
        d = shape(x, y)
        edge = cover(abs(d + width / 2 + 1) - width / 2)
        inner = glow * max(0, 1 + d / 16) ** 2 if d < 0 else 0
        return 255, 255, 255, max(edge, inner)
    return pixel


def soft(radius):
    return lambda x, y: (255, 255, 255, max(0, 1 - math.hypot(x, y) / radius) ** 2)


def fade_down(x, y):
    return 255, 255, 255, max(0, min(1, (y + CELL / 2) / CELL)) ** 1.5


def sheen(x, y):
    """For what a bar is filled with: brighter to the right, lit from above."""
    along, height = (x + CELL / 2) / CELL, (y + CELL / 2) / CELL
    return *((0.55 + 0.35 * along + 0.1 * (height < 0.45)) * 255,) * 3, 1


def stripes(x, y):
    return 255, 255, 255, 0.5 + 0.5 * max(-1, min(1, 3 * math.sin((x + y) * math.pi / 24)))


def draw_parts():
    panel, button, field = plate(46, 16), plate(46, 14), plate(46, 8, True)
    white = (255, 255, 255)
    parts = {  # name: picture, border
        "Panel": (framed(panel, NAVY, DEEP, CYAN, 2.2, 0.75, 0.97), 30),
        "Card": (framed(plate(46, 10), (36, 62, 102), (23, 41, 72), (126, 180, 226), 1.6, 0.45), 22),
        "CardLit": (framed(plate(46, 10), (52, 92, 146), (30, 55, 96), CYAN, 3.2, 1.0), 22),
        "Field": (framed(field, (5, 10, 20), (9, 17, 32), (86, 134, 180), 1.8, 0.6, 0.95), 18),
        "ButtonTile": (framed(button, (255, 255, 255), (168, 172, 180), white, 0.1, 0, 1.0, 0.35), 26),
        "ButtonBorder": (outline(button, 2.6, 0.10), 26),
        "ButtonBorderLit": (outline(button, 4.0, 0.38), 26),
        "ButtonBorderPressed": (outline(button, 2.0, 0.0), 26),
        "BarBack": (framed(plate(46, 12, True), (4, 8, 16), (10, 18, 32), (110, 165, 210), 2.6, 0.7), 20),
        "BarFill": (framed(plate(46, 10, True), white, (176, 190, 205), white, 1.5, 0.5, 1.0, 0.5), 16),
        "Tab": (framed(polygon((-30, -46), (46, -46), (46, 46), (-46, 46), (-46, -30)), (255, 255, 255), (150, 160, 176),
                       white, 2.0, 0.5), 24),
        "Glow": (soft(46), 0), "FadeDown": (fade_down, 0), "Stripes": (stripes, 0), "Sheen": (sheen, 0),
        "Frame": (outline(panel, 2.4), 30),
        "Chevron": (lambda x, y: (*white, cover(line(10, (-10, -22), (12, 0), (-10, 22))(x, y))), 0)}
    kit.CELL = CELL
    places = kit.draw_sheet(ART / "Parts.png", [cell for cell, _ in parts.values()], 4)
    for (name, (_, border)), place in zip(parts.items(), places):
        sprite = {"Picture": "UI/Parts", "Pixels": place, "Pivot": [CELL / 2, CELL / 2], "PixelsPerUnit": 200}
        if border:
            sprite["Border"] = [border] * 4
        (ART / f"{name}.sprite").write_text(json.dumps(sprite) + "\n")


def cloud(seed, size):
    """Smooth noise over a grid of cells."""
    source = random.Random(seed)
    grid = [[source.random() for _ in range(size + 2)] for _ in range(size + 2)]

    def value(x, y):
        x, y = x * size, y * size
        i, j, fx, fy = int(x), int(y), x % 1, y % 1
        fx, fy = fx * fx * (3 - 2 * fx), fy * fy * (3 - 2 * fy)
        upper = grid[j][i] + (grid[j][i + 1] - grid[j][i]) * fx
        lower = grid[j + 1][i] + (grid[j + 1][i + 1] - grid[j + 1][i]) * fx
        return upper + (lower - upper) * fy
    return value


def draw_space(width=800, height=450):
    octaves = [(cloud(7, 4), 0.5), (cloud(8, 8), 0.27), (cloud(9, 17), 0.15), (cloud(10, 35), 0.08)]
    tint, stars = cloud(21, 3), random.Random(4)
    rows = []
    for j in range(height):
        y, row = j / height, []
        for i in range(width):
            x = i / width
            mist = sum(noise(x, y) * share for noise, share in octaves)
            band = math.exp(-((y - 0.62 + 0.35 * (x - 0.5)) * 3.1) ** 2)
            light = max(0, mist - 0.36) * 1.9 * (0.25 + band)
            color = mix((38, 92, 170), (140, 74, 170), tint(x, y) * 1.3 - 0.2)
            base = mix((5, 9, 20), (10, 22, 46), band)
            row.append([b + c * light for b, c in zip(base, color)])
        rows.append(row)
    for _ in range(900):
        i, j, power = stars.randrange(2, width - 2), stars.randrange(2, height - 2), stars.random() ** 5
        for di, dj, share in ((0, 0, 1), (1, 0, 0.35), (-1, 0, 0.35), (0, 1, 0.35), (0, -1, 0.35)):
            pixel = rows[j + dj][i + di]
            for c in range(3):
                pixel[c] += (60 + 330 * power) * share * (1 if power > 0.08 or share == 1 else 0)
    write_png(ART / "Space.png", [[(*(max(0, min(255, round(c))) for c in pixel), 255) for pixel in row] for row in rows])


def draw_cursor(size=32):
    arrow = polygon((1.5, 1.5), (1.5, 25), (8.2, 19.6), (17.5, 19.2))
    pixels = []
    for j in range(size):
        row = []
        for i in range(size):
            x, y = i + 0.5, j + 0.5
            d = arrow(x, y)
            r, g, b, a = over((*mix((70, 130, 190), (18, 40, 74), y / 24), cover(d)), (220, 244, 255), cover(abs(d) - 1.1))
            shade = 0.35 * max(0, 1 - max(0, arrow(x - 1.5, y - 2)) / 3) * (1 - a)
            row.append((round(r), round(g), round(b), round(255 * a)) if a > shade else (4, 8, 16, round(255 * shade)))
        pixels.append(row)
    write_png(ART / "Cursor.png", pixels)


ART.mkdir(parents=True, exist_ok=True)
draw_cursor()
draw_parts()
draw_space()

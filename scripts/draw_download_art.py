#!/usr/bin/python3
"""Draws the pictures of content/downloads/: the icons of resources and crystals, and the ground of an asteroid.

Each comes in two sizes: name.png for large devices, name.low.png for small ones."""
import json
import math
import random
from pathlib import Path

from draw_interface_art import WHITE, box, circle, coin, draw, gem, line, lit, polygon, write_png

DOWNLOADS = Path(__file__).resolve().parent.parent / "content/downloads"


def resources():
    gold, red = (255, 199, 46), (235, 84, 72)
    bolt = polygon((6, -27), (-17, 4), (-2, 4), (-7, 27), (17, -6), (2, -6))
    return {
        ("ui_icon_minerals_small", "ui_icon_minerals_big"): gem((70, 190, 235), (0, -29), (17, -8), (12, 26), (-12, 26), (-17, -8)),
        ("ui_icon_ruby_small", "ui_icon_ruby_big"): gem((240, 62, 92), (-16, -22), (16, -22), (28, -5), (0, 28), (-28, -5)),
        ("ui_icon_gold_ore_small", "ui_icon_gold_ore_big"): gem(gold, (-8, -24), (14, -20), (28, 2), (18, 24), (-16, 24), (-28, 4)),
        ("ui_icon_uranium_small", "ui_icon_uranium_big"): [
            ((30, 70, 20), circle(30)), (lit((140, 230, 60)), circle(27)),
            *[((30, 70, 20), polygon((0, 0), *[(24 * math.sin(a + b), -24 * math.cos(a + b)) for b in (-.5, .5)]))
              for a in (0, 2.094, 4.189)], ((140, 230, 60), circle(7)), ((30, 70, 20), circle(4))],
        ("ui_larva_small",): [
            ((40, 90, 30), circle(15, -13, 10)), ((40, 90, 30), circle(18, 2, 4)), ((40, 90, 30), circle(15, 15, -9)),
            (lit((150, 220, 90)), circle(12, -13, 10)), (lit((170, 235, 105)), circle(15, 2, 4)),
            (lit((190, 245, 125)), circle(12, 15, -9)), ((30, 40, 20), circle(3, 19, -12))],
        ("ui_icon_energy_capacity",): [((20, 70, 110), circle(30)), (lit((60, 160, 230)), circle(27)), ((255, 240, 150), bolt)],
        ("ui_icon_christmas_ball",): [
            (gold, box(7, 2)), ((120, 20, 20), circle(25, 0, 5)), (lit(red), circle(22, 0, 5)),
            ((255, 210, 200), circle(5, -9, -4)), (gold, line(8, (0, -28), (0, -22)))],
        ("ui_icon_dark_matter_big",): [
            ((120, 70, 220), circle(24)), (lit((48, 20, 92)), circle(21)), ((205, 160, 255), line(4, (-30, 10), (30, -10))),
            ((48, 20, 92), circle(12))],
        ("ui_icon_zo_coin", "ui_icon_zo_coin_34", "ui_icon_zo_coin_small"):
            coin(gold, line(6, (-9, -10), (9, -10), (-9, 10), (9, 10)))}


def crystals():
    colors = {"green": (90, 220, 110), "magent": (224, 84, 214), "blue": (76, 150, 255), "orange": (255, 150, 50)}
    shard = [(0, -30), (10, -12), (8, 26), (-8, 26), (-10, -12)]
    sizes = {"small": [0], "medium": [-13, 12], "big": [-18, 17, 0]}
    return {(f"ui_crystal_{name}_{size}",): [layer for x in places for layer in gem(color, *[(px + x, py * (1 if x == 0 else .72) + (0 if x == 0 else 7)) for px, py in shard])]
            for name, color in colors.items() for size, places in sizes.items()}


def draw_icons(size, suffix, columns=8):
    icons = {**resources(), **crystals()}
    rows = -(-len(icons) // columns)
    sheet = [[(*WHITE, 0)] * (columns * size) for _ in range(rows * size)]
    sprites = []
    for index, (names, layers) in enumerate(icons.items()):
        left, top = index % columns * size, index // columns * size
        for y in range(size):
            for x in range(size):
                *color, alpha = draw(layers, (x + 0.5) * 68 / size - 34, (y + 0.5) * 68 / size - 34)
                sheet[top + y][left + x] = (*(round(c) for c in color), round(alpha * 255))
        sprites += [{"Name": name, "Pixels": [left, (rows - 1) * size - top, size, size]} for name in names]
    write_png(DOWNLOADS / f"icons/Icons/Resources{suffix}.png", sheet)
    lines = ",\n".join("    " + json.dumps(sprite) for sprite in sprites)
    (DOWNLOADS / f"icons/atlas/resources{suffix}.atlas").write_text(
        '{ "Tag": "resources", "Picture": "Icons/Resources", "Sprites": [\n' + lines + "] }\n")


def draw_ground(size, suffix):
    """Rock that repeats: noise of several sizes, and craters."""
    dice = random.Random(11)
    waves = [(1 << step, [[dice.random() for _ in range(1 << step)] for _ in range(1 << step)]) for step in range(2, 9)]
    craters = [(dice.random(), dice.random(), dice.uniform(0.015, 0.07)) for _ in range(40)]

    def height(x, y):
        total, weight = 0.0, 0.5
        for cells, values in waves:
            px, py = x * cells, y * cells
            ix, iy = int(px), int(py)
            fx, fy = px - ix, py - iy
            fx, fy = fx * fx * (3 - 2 * fx), fy * fy * (3 - 2 * fy)
            a, b = values[iy % cells], values[(iy + 1) % cells]
            left, right = ix % cells, (ix + 1) % cells
            total += weight * ((a[left] * (1 - fx) + a[right] * fx) * (1 - fy) + (b[left] * (1 - fx) + b[right] * fx) * fy)
            weight *= 0.58
        for cx, cy, radius in craters:
            dx, dy = abs(x - cx), abs(y - cy)
            away = math.hypot(min(dx, 1 - dx), min(dy, 1 - dy)) / radius
            if away < 1.3:
                total += 0.14 * (away * away - 1) if away < 1 else 0.1 * (1.3 - away)
        return total

    heights = [[height(x / size, y / size) for x in range(size)] for y in range(size)]
    rows = []
    for y in range(size):
        row = []
        for x in range(size):
            slope = (heights[y][x] - heights[(y + 1) % size][(x + 1) % size]) * size / 64
            light = max(0.25, min(1.25, 0.42 + 0.42 * heights[y][x] + slope))
            row.append((*(min(255, round(c * light)) for c in (150, 132, 120)), 255))
        rows.append(row)
    write_png(DOWNLOADS / f"land/Lands/Rock{suffix}.png", rows)


if __name__ == "__main__":
    for folder in ("icons/Icons", "icons/atlas", "land/Lands"):
        (DOWNLOADS / folder).mkdir(parents=True, exist_ok=True)
    draw_icons(96, "")
    draw_icons(48, ".low")
    draw_ground(512, "")
    draw_ground(256, ".low")

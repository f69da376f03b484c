#!/usr/bin/python3
"""Draws the ground of an asteroid into content/downloads/.

It comes in two sizes: name.png for large devices, name.low.png for small ones."""
import math
import random
from pathlib import Path

from draw_interface_art import write_png

DOWNLOADS = Path(__file__).resolve().parent.parent / "content/downloads"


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
    draw_ground(512, "")
    draw_ground(256, ".low")

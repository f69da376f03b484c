#!/usr/bin/python3
"""Draws the pictures of plain interface elements and the inline icons of texts: content/art/Interface/.

Each picture is a cell of 64 x 64 pixels, made of shapes given as signed distances from its middle (x right, y down).
Goods and signs look in texts as they do everywhere: run this again after `scripts/models icons` has rendered them, or
`scripts/draw_glyphs.py` has drawn them. Needs python3-pil."""
import json
import math
import struct
import zlib
from pathlib import Path

from PIL import Image

ART = Path(__file__).resolve().parent.parent / "content/art/Interface"
CELL = 64
WHITE = (255, 255, 255)


def circle(radius, cx=0, cy=0):
    return lambda x, y: math.hypot(x - cx, y - cy) - radius


def ring(radius, width, cx=0, cy=0):
    return lambda x, y: abs(math.hypot(x - cx, y - cy) - radius) - width / 2


def line(width, *points):
    def distance(x, y):
        nearest = 1e9
        for (ax, ay), (bx, by) in zip(points, points[1:]):
            share = ((x - ax) * (bx - ax) + (y - ay) * (by - ay)) / ((bx - ax) ** 2 + (by - ay) ** 2)
            share = max(0, min(1, share))
            nearest = min(nearest, math.hypot(x - ax - share * (bx - ax), y - ay - share * (by - ay)))
        return nearest - width / 2
    return distance


def polygon(*points, round_by=0):
    def distance(x, y):
        nearest, inside, (px, py) = 1e9, False, points[-1]
        for qx, qy in points:
            share = max(0, min(1, ((x - px) * (qx - px) + (y - py) * (qy - py)) / ((qx - px) ** 2 + (qy - py) ** 2)))
            nearest = min(nearest, math.hypot(x - px - share * (qx - px), y - py - share * (qy - py)))
            if (py > y) != (qy > y) and x < (qx - px) * (y - py) / (qy - py) + px:
                inside = not inside
            px, py = qx, qy
        return (-nearest if inside else nearest) - round_by
    return distance


def star(outer, inner, count=5):
    return polygon(*[((outer, inner)[i % 2] * math.sin(i * math.pi / count), -(outer, inner)[i % 2] * math.cos(i * math.pi / count))
                     for i in range(2 * count)], round_by=2)


def box(half, radius):
    def distance(x, y):
        qx, qy = abs(x) - half + radius, abs(y) - half + radius
        return math.hypot(max(qx, 0), max(qy, 0)) + min(max(qx, qy), 0) - radius
    return distance


def lit(color, strength=0.3):
    """A colour that is lighter above and darker below."""
    return lambda x, y: tuple(max(0, min(255, c * (1 - strength * y / 32))) for c in color)


def draw(layers, x, y):
    """The layers at a point, each over the one before: (colour, distance)."""
    red = green = blue = alpha = 0.0
    for color, shape in layers:
        cover = max(0.0, min(1.0, 0.5 - shape(x, y)))
        if cover == 0:
            continue
        top = color(x, y) if callable(color) else color
        total = cover + alpha * (1 - cover)
        red, green, blue = ((t * cover + b * alpha * (1 - cover)) / total for t, b in zip(top, (red, green, blue)))
        alpha = total
    return red, green, blue, alpha


def write_png(path, rows):
    def chunk(kind, data):
        return struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))
    raw = b"".join(b"\0" + bytes(value for pixel in row for value in pixel) for row in rows)
    header = struct.pack(">IIBBBBB", len(rows[0]), len(rows), 8, 6, 0, 0, 0)
    path.write_bytes(b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", header) + chunk(b"IDAT", zlib.compress(raw, 9)) + chunk(b"IEND", b""))


def draw_sheet(path, cells, columns):
    rows = -(-len(cells) // columns)
    sheet = [[(255, 255, 255, 0)] * (columns * CELL) for _ in range(rows * CELL)]
    for index, cell in enumerate(cells):
        left, top = index % columns * CELL, index // columns * CELL
        for y in range(CELL):
            for x in range(CELL):
                *color, alpha = cell(x + 0.5 - CELL / 2, y + 0.5 - CELL / 2)
                sheet[top + y][left + x] = (*(round(c) for c in color), round(alpha * 255))
    write_png(path, sheet)
    return [[index % columns * CELL, (rows - 1 - index // columns) * CELL, CELL, CELL] for index in range(len(cells))]


def plate(x, y):
    distance = box(31, 14)(x, y)
    shade = 1 if distance > -3 and y < -8 else 0.9 - 0.06 * (y + 32) / 64  # a lighter upper rim
    return *(255 * shade,) * 3, max(0, min(1, 0.5 - distance))


def shadow(x, y):
    near = max(0, min(1, 1 - (box(16, 10)(x, y) + 2) / 18))
    return *WHITE, near * near * (3 - 2 * near)


def white(*shapes):
    return lambda x, y: draw([(WHITE, shape) for shape in shapes], x, y)


def draw_parts():
    frame = box(29.5, 13)
    parts = {
        "Plate": (plate, 18), "Frame": (white(lambda x, y: abs(frame(x, y)) - 1.5), 18), "Disc": (white(circle(30)), 0),
        "Check": (white(line(10, (-20, 2), (-6, 16), (20, -14))), 0),
        "Cross": (white(line(9, (-16, -16), (16, 16)), line(9, (-16, 16), (16, -16))), 0),
        "Arrow": (white(line(9, (-8, -18), (10, 0), (-8, 18))), 0), "Shadow": (shadow, 30), "Ring": (white(ring(27, 6)), 0)}
    places = draw_sheet(ART / "Parts.png", [cell for cell, _ in parts.values()], len(parts))
    for (name, (_, border)), place in zip(parts.items(), places):
        sprite = {"Picture": "Interface/Parts", "Pixels": place, "Pivot": [32, 32], "PixelsPerUnit": 200}
        if border:
            sprite["Border"] = [border] * 4
        (ART / f"{name}.sprite").write_text(json.dumps(sprite) + "\n")


def digit(number):
    strokes = {1: [(-5, -7), (1, -12), (1, 12)], 2: [(-7, -8), (0, -12), (7, -7), (-7, 12), (8, 12)],
               3: [(-7, -11), (6, -11), (-1, -2), (7, 5), (0, 12), (-7, 9)], 4: [(4, 12), (4, -12), (-8, 5), (8, 5)],
               5: [(7, -12), (-6, -12), (-6, -2), (3, -3), (7, 4), (2, 12), (-7, 10)]}
    return line(5, *strokes[number])


def coin(color, *marks):
    dark = tuple(c * 0.55 for c in color)
    return [(dark, circle(30)), (lit(color), circle(27)), (dark, ring(21, 2)), *[(dark, mark) for mark in marks]]


def picture(file):
    """A picture that is also seen elsewhere, as a cell."""
    icon = Image.open(ART.parent / file).convert("RGBA")
    pixels = icon.resize((CELL, CELL), Image.LANCZOS).load()

    def pixel(x, y):
        *color, alpha = pixels[int(x + CELL / 2), int(y + CELL / 2)]
        return *color, alpha / 255
    return pixel


def draw_icons():
    goods = {"minerals": "Minerals", "deduva": "Ruby", "gold_ore": "GoldOre", "uranium": "Uranium",
             "dark_matter": "DarkMatter", "christmas_ball": "Bauble", "zo_coin": "Coin", "larva": "Larva"}
    glyphs = {"time": "clock", "blue_star": "experience", "arrow_right": "right", "lock": "lock"}
    green, red, gold = (87, 214, 92), (235, 84, 72), (255, 199, 46)
    up = polygon((0, -28), (24, -2), (10, -2), (10, 26), (-10, 26), (-10, -2), (-24, -2))
    icons = {
        "points": [((150, 100, 10), star(30, 14)), (lit(gold), star(25, 11))],
        "buff": [((20, 90, 30), lambda x, y: up(x, y) - 2.5), (lit(green), up)],
        "debuff": [((110, 20, 20), lambda x, y: up(x, -y) - 2.5), (lit(red), lambda x, y: up(x, -y))],
        "accept": [(green, line(10, (-20, 2), (-6, 16), (20, -14)))],
        "star": [((70, 80, 105), star(30, 14)), (lit((232, 238, 248)), star(25, 11))],
        "upgrade": [((20, 90, 30), circle(30)), (lit(green), circle(27)), (WHITE, lambda x, y: up(x / 0.62, y / 0.62) * 0.62)]}
    for place, color in enumerate([gold, (205, 215, 225), (222, 140, 80), (110, 170, 220), (110, 170, 220)], 1):
        icons[f"place_{place}"] = coin(color, digit(place))

    def grey(cell):
        def pixel(x, y):
            r, g, b, alpha = cell(x, y)
            return *(0.3 * r + 0.59 * g + 0.11 * b,) * 3, alpha
        return pixel
    cells = {name: picture(f"Icons/Goods/{title}.webp") for name, title in goods.items()}
    cells.update({name: picture(f"Glyphs/{title}.png") for name, title in glyphs.items()})
    cells.update({name: lambda x, y, layers=layers: draw(layers, x, y) for name, layers in icons.items()})
    cells.update({f"{name}_grayscale": grey(cell) for name, cell in list(cells.items())})
    places = draw_sheet(ART / "Icons.png", list(cells.values()), 8)
    sprites = [{"Name": name, "Pixels": place} for name, place in zip(cells, places)]
    lines = ",\n".join("    " + json.dumps(sprite) for sprite in sprites)
    (ART.parent / "TextSprites.atlas").write_text(
        '{ "Tag": "text", "Picture": "Interface/Icons", "Sprites": [\n' + lines + "] }\n")


if __name__ == "__main__":
    draw_parts()
    draw_icons()

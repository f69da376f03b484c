#!/usr/bin/python3
"""Draws what the game's own interface is made of: panels, buttons and bars, into content/art/UI/. Coordinates count from a
cell's middle, x right, y down. Needs python3-pil."""
import json
import math
from pathlib import Path

from PIL import Image, ImageChops, ImageDraw, ImageFilter, ImageFont

from draw_interface_art import line, polygon, write_png

ART = Path(__file__).resolve().parent.parent / "content/art/UI"
CELL = 128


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


def plate(top, bottom, rim, lip=None, cut=9, alpha=255, edge="070B1AE0"):
    """A plate with two cut corners, and the width of its border: a dark edge, a light rim, a face that goes from `top`
    to `bottom`, and a lip under what can be pressed."""
    k, size = 8, CELL // 2

    def shape(inset, raised=0):
        a, b, c, s = inset * k, (size - inset) * k - 1, (cut - inset * .6) * k, 1.5 * k
        low, mask = b - raised * k, Image.new("L", (size * k,) * 2)
        corners = [(a + c, a), (b - s, a), (b, a + s), (b, low - c), (b - c, low), (a + s, low), (a, low - s), (a, a + c)]
        ImageDraw.Draw(mask).polygon(corners, 255)
        return mask

    def blend(upper, lower, opacity=255):
        flat = [Image.new("RGBA", picture.size, f"#{color}{opacity:02X}") for color in (lower, upper)]
        return Image.composite(*flat, Image.linear_gradient("L").resize(picture.size))

    picture, raised = Image.new("RGBA", (size * k,) * 2, f"#{edge[:6]}00"), 4 if lip else 0
    picture.paste("#" + edge, mask=shape(0))
    if lip:
        picture.paste("#" + lip, mask=shape(1.5))
    picture.paste(blend(rim, top if alpha == 255 else rim), mask=shape(1.5, raised))
    picture.paste(blend(top, bottom, alpha), mask=shape(3, raised))
    return narrow(picture.resize((CELL,) * 2, Image.LANCZOS), 2 * (cut + raised + 1))


def narrow(picture, border, middle=8):
    """A plate's middle is stretched, never squeezed: squeezed on a small button, it would show seams."""
    for _ in "xy":
        parts = [picture.crop((left, 0, right, picture.height))
                 for left, right in ((0, border), (border, picture.width - border), (picture.width - border, picture.width))]
        parts[1] = parts[1].resize((middle, picture.height), Image.BOX)
        joined = Image.new("RGBA", (2 * border + middle, picture.height))
        for part, left in zip(parts, (0, border, border + middle)):
            joined.paste(part, (left, 0))
        picture = joined.transpose(Image.TRANSPOSE)
    return picture, border


def painted(pixel):
    """A picture without a border, from a function of the place that gives colour and opacity."""
    picture = Image.new("RGBA", (CELL,) * 2)
    for j in range(CELL):
        for i in range(CELL):
            *color, alpha = pixel(i + .5 - CELL / 2, j + .5 - CELL / 2)
            picture.putpixel((i, j), (*map(round, color), round(255 * alpha)))
    return picture, 0


def white(opacity):
    return painted(lambda x, y: (255, 255, 255, max(0, min(1, opacity(x, y)))))


def spot(x, y):
    """The dark beyond the cut corners of a frame, which stands around what a lesson speaks of."""
    return cover((CELL - 18 - abs(x + y)) / math.sqrt(2))


def rays(x, y):
    near = max(0, 1 - math.hypot(x, y) / (CELL / 2 - 1))
    return near * (0.25 + near * near + 0.4 * max(-.6, min(1, 2 * math.sin(12 * math.atan2(y, x)))))


def sheen(x, y):
    """What a bar is filled with is lit from above."""
    return *(255 - 80 * (y + CELL / 2) / CELL,) * 3, 1


def draw_parts():
    """All parts share one picture, so that the plates of a form are one draw."""
    parts = {
        "Panel": plate("22315A", "141C38", "5878B8"),
        "Card": plate("4272B4", "1D2F5E", "8DBDF5"),
        "CardLit": plate("5590DC", "27428A", "D8F2FF"),
        "Row": plate("2F4478", "24345F", "4E6CAC", cut=6),
        "Well": plate("0B1124", "16203F", "0B1124", cut=5),
        "Gauge": plate("18234A", "0E1530", "6A8CD0", cut=5),
        "Fill": plate("FFFFFF", "A8A8A8", "FFFFFF", cut=4),
        "Frame": plate("FFFFFF", "FFFFFF", "FFFFFF", alpha=0, edge="FFFFFFFF"),
        "Blue": plate("3D9BFF", "1F62D0", "A8DCFF", "143C8C"),
        "Green": plate("6FD84A", "2E9E38", "D0FAB0", "1A6428"),
        "Orange": plate("FFBE3D", "F07F1C", "FFEDB0", "A0480E"),
        "Gold": plate("FFDE6A", "D99A22", "FFF6D0", "8A5A10"),
        "Red": plate("F4674E", "C62F2C", "FFC0B0", "7C1A20"),
        "Slate": plate("44588C", "2A3862", "8AA4DC", "182142"),
        "Grey": plate("3F4C74", "2F3A5C", "7080B0", "1A2138"),
        "Lit": plate("FFFFFF", "FFFFFF", "FFFFFF", alpha=36, edge="FFFFFF00"),
        "Clear": white(lambda x, y: 0),
        "Glow": white(lambda x, y: max(0, 1 - math.hypot(x, y) / (CELL / 2 - 2)) ** 2),
        "Rays": white(rays),
        "FadeDown": white(lambda x, y: ((y + CELL / 2) / CELL) ** 1.5),
        "Spot": (white(spot)[0], 24),
        "Sheen": painted(sheen),
        "Chevron": white(lambda x, y: cover(line(14, (-13, -30), (16, 0), (-13, 30))(x, y))),
        "FadeRight": white(lambda x, y: min(1, 1.6 * (x + CELL / 2) / CELL) ** 1.5)}
    step, columns = CELL + 8, 5
    sheet = Image.new("RGBA", (step * columns, step * math.ceil(len(parts) / columns)), "#070B1A00")
    for number, (name, (picture, border)) in enumerate(parts.items()):
        x, y = number % columns * step + 4, number // columns * step + 4
        if picture.width == CELL:  # its edge goes on into the gap, where filtering reads too
            sheet.paste(picture.resize((step, step)), (x - 4, y - 4))
        sheet.paste(picture, (x, y))
        size = picture.width
        sprite = {"Picture": "UI/Parts", "Pixels": [x, sheet.height - y - size, size, size], "PixelsPerUnit": 200,
                  "Pivot": [size // 2] * 2, "Border": [border] * 4}
        (ART / f"{name}.sprite").write_text(json.dumps(sprite).replace(', "Pivot"', ',\n "Pivot"') + "\n")
    sheet.save(ART / "Parts.png", optimize=True)


def draw_wheel(size=512, finer=4):
    """The prize wheel: eight fields between a golden rim with lamps and a hub."""
    middle, wheel = size * finer / 2, Image.new("RGBA", (size * finer,) * 2, "#D99A2200")
    draw = ImageDraw.Draw(wheel)

    def disc(radius, color, x=0.0, y=0.0):
        x, y, radius = middle + x * middle, middle + y * middle, radius * middle
        draw.ellipse([x - radius, y - radius, x + radius, y + radius], f"#{color}")

    for radius, color in (0.995, "070B1A"), (0.98, "8A5A10"), (0.968, "FFDE6A"), (0.945, "D99A22"), (0.885, "8A5A10"):
        disc(radius, color)
    for field in range(8):
        begin = field * 45 - 112.5  # The first lies at the top.
        for step in range(24):
            edge, colors = 0.872 * (1 - step / 24), [("2A4A8A", "4272B4"), ("1D2F5E", "2C4C8C")][field % 2]
            box = [middle - edge * middle, middle - edge * middle, middle + edge * middle, middle + edge * middle]
            upper, lower = (tuple(bytes.fromhex(color)) for color in colors)
            draw.pieslice(box, begin, begin + 45, tuple(map(round, mix(lower, upper, step / 23))))
    for seam in range(8):
        angle = math.radians(seam * 45 + 22.5)
        ends = [(middle + math.sin(angle) * middle * far, middle + math.cos(angle) * middle * far) for far in (0, 0.872)]
        draw.line(ends, "#141C38", round(5 * finer))
    for lamp in range(16):
        angle = math.radians(lamp * 22.5 + 11.25)
        disc(0.026, "8A5A10", math.sin(angle) * 0.915, math.cos(angle) * 0.915)
        disc(0.019, "FFF6D0", math.sin(angle) * 0.915, math.cos(angle) * 0.915)
    for radius, color in (0.3, "070B1A"), (0.285, "FFDE6A"), (0.265, "D99A22"), (0.24, "22315A"), (0.225, "141C38"):
        disc(radius, color)
    wheel.resize((size,) * 2, Image.LANCZOS).save(ART / "Wheel.png", optimize=True)


def draw_season(number, hero, size=256, finer=4):
    """The emblem of a season: its great prize, a hero's skin, in a golden ring."""
    middle, emblem = size * finer / 2, Image.new("RGBA", (size * finer,) * 2, "#D99A2200")
    draw, prize = ImageDraw.Draw(emblem), Image.new("RGBA", (size * finer,) * 2)
    for radius, color in (0.99, "070B1A"), (0.97, "8A5A10"), (0.95, "FFDE6A"), (0.92, "D99A22"), (0.85, "070B1A"):
        draw.ellipse([middle - radius * middle] * 2 + [middle + radius * middle] * 2, f"#{color}")
    for step in range(32):
        radius = 0.83 * (1 - step / 32) * middle
        color = tuple(map(round, mix((29, 47, 94), (85, 144, 220), step / 31)))
        draw.ellipse([middle - radius] * 2 + [middle + radius] * 2, color)
    hero = Image.open(ART.parent / f"Icons/Heroes/{hero}.webp").convert("RGBA")
    hero = hero.resize((round(middle * 1.6),) * 2, Image.LANCZOS)
    prize.paste(hero, (round(middle * 0.22), round(middle * 0.24)))
    inside = Image.new("L", emblem.size)
    ImageDraw.Draw(inside).ellipse([middle * 0.17] * 2 + [middle * 1.83] * 2, 255)
    emblem = Image.composite(Image.alpha_composite(emblem, prize), emblem, inside)
    emblem.resize((size,) * 2, Image.LANCZOS).save(ART / f"Season{number}.png", optimize=True)


def draw_cracks(size=256, finer=4):
    """The cracks between a card's fragments, whose outlines `models/Shapes/Cards.shapes` has. They are a little wider
    than the gaps, and so smooth the fragments' edges."""
    side = [(-.7, .35), (-.7, .7), (.13, .7), (.13, .5), (.16, .4), (.11, .3), (.18, .18), (.08, .2), (-.03, .15),
            (-.17, .21), (-.3, .13), (-.4, .19), (-.5, .15), (-.7, .15)]
    middle = [(.18, .16), (.08, .18), (-.03, .12), (-.16, .18)]
    turns = [lambda x, y: (x, y), lambda x, y: (y, -x), lambda x, y: (-x, -y), lambda x, y: (-y, x)]
    mask = Image.new("L", (size * finer,) * 2, 255)
    draw = ImageDraw.Draw(mask)
    shards = [[turn(*point) for point in side] for turn in turns]
    shards.append([turn(*point) for turn in turns for point in middle])
    for shard in shards:
        draw.polygon([((0.5 + x) * size * finer, (0.5 - y) * size * finer) for x, y in shard], 0)
    mask = mask.filter(ImageFilter.MaxFilter(2 * finer - 1)).resize((size,) * 2, Image.LANCZOS)
    cracks = Image.new("RGBA", mask.size, "#141F42")
    cracks.putalpha(mask)
    cracks.save(ART / "Cracks.png", optimize=True)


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


def draw_logo():
    """The game's name: thick white letters on a blue edge, and a planet with its orbit in the first one."""
    scale, width, height, slant = 2, 1060, 280, 0.12
    font = ImageFont.truetype("Play-Bold.ttf", 172 * scale)
    size = (width * scale, height * scale)

    def letters(stroke=0):
        mask = Image.new("L", size)
        pen, place = ImageDraw.Draw(mask), 78 * scale
        for letter in "ORVANTA":
            pen.text((place, 40 * scale), letter, 255, font, stroke_width=stroke * scale)
            place += font.getlength(letter) + (28 if letter == "O" else 14) * scale
        return mask.transform(size, Image.AFFINE, (1, slant, -slant * size[1] / 2, 0, 1, 0), Image.BICUBIC)

    def fade(top, bottom, begin, end):
        column = Image.new("RGB", (1, size[1]))
        for y in range(size[1]):
            column.putpixel((0, y), tuple(map(round, mix(bytes.fromhex(top), bytes.fromhex(bottom), (y / scale - begin) / (end - begin)))))
        return column.resize(size)

    def lay(picture, mask, down=0):
        logo.paste(picture, (0, down * scale), mask)

    def orbit(begin, end):
        ring = Image.new("RGBA", size)
        for thick, color in (16, "#0A1230"), (8, "#59E0FF"):
            wide, high = (88 + thick / 2) * scale, (28 + thick / 2) * scale
            ImageDraw.Draw(ring).arc((middle[0] - wide, middle[1] - high, middle[0] + wide, middle[1] + high),
                                     begin, end, color, thick * scale)
        return ring.rotate(18, Image.BICUBIC, center=middle)

    face, edge = letters(), letters(7)
    middle = 145 * scale, 139 * scale
    logo = orbit(0, 360)
    for down in range(14, -1, -2):
        lay(Image.new("RGB", size, "#0A1230"), letters(15), down)
    for down in range(12, -1, -1):
        lay(fade("3D9BFF", "1A4FB4", 60, 250), edge, down)
    lay(fade("FFFFFF", "A9C4EC", 90, 240), face)
    lit = ImageChops.subtract(face, ImageChops.offset(face, 0, 5 * scale))
    lay(Image.new("RGB", size, "#FFFFFF"), lit)

    for radius, color in (30, "#0A1230"), (24, "#F07F1C"), (19, "#FFA022"), (12, "#FFC860"):
        x, y = (place - (24 - min(radius, 24)) * scale / 2 for place in middle)
        ImageDraw.Draw(logo).ellipse((x - radius * scale, y - radius * scale, x + radius * scale, y + radius * scale),
                                     color)
    logo.alpha_composite(orbit(-4, 184))
    logo.resize((width, height), Image.LANCZOS).save(ART / "Logo.png")


ART.mkdir(parents=True, exist_ok=True)
draw_cursor()
draw_parts()
draw_wheel()
for season, prize in enumerate(("Anubis", "Amon", "Haron"), 1):
    draw_season(season, prize)
draw_cracks()
draw_logo()

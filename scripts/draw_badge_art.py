#!/usr/bin/python3
"""Draws the parts of squad badges: shapes and the pictures on them, white, to be tinted, into content/art/Badges/.
Coordinates count from a part's middle, x right, y down."""
import json
import math

import draw_interface_art as kit
from draw_interface_art import circle, line, polygon, ring, star

ART = kit.ART.parent / "Badges"
CELL = 128


def mirrored(*points):
    return polygon(*points, *[(-x, y) for x, y in reversed(points) if x])


def both(*shapes):
    return lambda x, y: min(shape(x, y) for shape in shapes)


def without(shape, *holes):
    return lambda x, y: max(shape(x, y), *(-hole(x, y) for hole in holes))


def turned(shape, degrees):
    c, s = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
    return lambda x, y: shape(x * c + y * s, y * c - x * s)


def wheel(shape, count):
    return both(*[turned(shape, i * 360 / count) for i in range(count)])


def shade_at(d, *steps):
    """The shade at a distance from a shape's edge. Each step is a distance and the shade that begins there."""
    shade = steps[0][1]
    for start, following in steps[1:]:
        shade += (following - shade) * max(0, min(1, start - d + 0.5))
    return shade


def back(shape):
    """A shape that is lighter above, with a dark edge, a bright rim and a dark line inside it."""
    def pixel(x, y):
        d = shape(x, y)
        inner = 0.84 - 0.3 * (y + 60) / 120
        shade = shade_at(d, (0, 0.12), (-3, 1 - 0.08 * (y + 60) / 120), (-9, inner * 0.45), (-12, inner))
        return *(255 * shade,) * 3, max(0, min(1, 0.5 - d))
    return pixel


def front(shape):
    """A picture with a dark edge around it."""
    def pixel(x, y):
        d = shape(x, y)
        shade = shade_at(d, (3, 0.1), (0, min(1, 1 - 0.2 * (y + 32) / 64)))
        return *(255 * shade,) * 3, max(0, min(1, 3 - d + 0.5))
    return pixel


BACKS = [
    mirrored((0, -58), (24, -48), (48, -48), (48, 4), (34, 34), (0, 58)),                               # shield
    polygon(*[(56 * math.sin(i * math.pi / 3), -56 * math.cos(i * math.pi / 3)) for i in range(6)]),    # cell
    both(circle(47), wheel(polygon((-6, -57), (6, -57), (8, -42), (-8, -42)), 10)),                    # gear
    mirrored((0, -40), (56, -56), (44, 6), (20, 30), (0, 58))]                                          # wings

BOLT = polygon((6, -32), (-16, 6), (-3, 6), (-8, 32), (16, -8), (3, -8))
PLANET = both(without(circle(18), turned(polygon((-40, -4), (40, -4), (40, 4), (-40, 4)), -20)),
              turned(lambda x, y: abs(math.hypot(x, y * 3.2) - 31) / 1.4 - 2.2, -20))
ROCKET = without(both(mirrored((0, -34), (9, -20), (9, 14), (0, 14)), mirrored((9, 0), (20, 16), (20, 24), (0, 16)),
                      mirrored((0, 18), (6, 18), (0, 34))), circle(4, 0, -12))
SKULL = without(both(circle(22, 0, -6), polygon((-11, 8), (11, 8), (11, 26), (-11, 26))), circle(6, -9, -4), circle(6, 9, -4),
                polygon((0, 4), (4, 11), (-4, 11)), line(2, (-4, 18), (-4, 28)), line(2, (4, 18), (4, 28)))
CROWN = both(polygon((-28, -16), (-14, 2), (0, -24), (14, 2), (28, -16), (22, 16), (-22, 16)),
             polygon((-22, 20), (22, 20), (22, 26), (-22, 26)))
FIGHTER = mirrored((0, -32), (7, -8), (30, 16), (30, 24), (9, 18), (7, 30), (0, 26))
EYE = without(lambda x, y: max(circle(38, 0, 20)(x, y), circle(38, 0, -20)(x, y)), without(circle(13), circle(6)))
SWORD = both(polygon((0, -34), (5, -26), (5, 12), (-5, 12), (-5, -26)), line(6, (-14, 15), (14, 15)), line(6, (0, 18), (0, 30)))
CLAW = both(*[polygon((x - 3, -30 + abs(x) / 2), (x + 7, -6), (x + 1, 30 - abs(x) / 3), (x - 1, -2)) for x in (-18, 0, 18)])
ATOM = both(circle(6), *[turned(lambda x, y: abs(math.hypot(x, y * 2.6) - 31) / 1.5 - 1.9, angle) for angle in (0, 60, 120)])
TARGET = both(ring(22, 5), circle(5), *[turned(line(5, (0, -34), (0, -14)), angle) for angle in (0, 90, 180, 270)])
HEART = without(both(circle(15, -12, -9), circle(15, 12, -9), polygon((-25, -1), (25, -1), (0, 31))), BOLT)
PIRATES = both(lambda x, y: SKULL(x * 1.2, (y + 7) * 1.2) / 1.2,
               without(both(*[turned(both(line(7, (-30, 0), (30, 0)), circle(6, -32, -4), circle(6, -32, 4), circle(6, 32, -4),
                                          circle(6, 32, 4)), angle) for angle in (28, -28)]), circle(25, 0, -9)))
IMAGES = {1: star(33, 15), 2: BOLT, 3: PLANET, 4: ROCKET, 5: SKULL, 6: CROWN, 7: FIGHTER, 8: EYE,
          9: both(turned(SWORD, 40), turned(SWORD, -40)), 10: CLAW, 11: ATOM, 12: TARGET, 13: PIRATES, 14: HEART}


def draw():
    parts = {f"back_{i + 1}": back(shape) for i, shape in enumerate(BACKS)}
    parts |= {f"image_{number}": front(shape) for number, shape in IMAGES.items()}
    kit.CELL = CELL
    ART.mkdir(parents=True, exist_ok=True)
    places = kit.draw_sheet(ART / "Parts.png", list(parts.values()), 6)
    for name, place in zip(parts, places):
        (ART / f"{name}.sprite").write_text(
            json.dumps({"Picture": "Badges/Parts", "Pixels": place, "Pivot": [CELL / 2, CELL / 2]}) + "\n")
    lists = {"BackSpriteArray": "back_", "FrontSpriteArray": "image_"}
    holder = {"Class": "BadgeTextureAssetHolder"} | {
        field: [f"@Badges/{name}" for name in parts if name.startswith(kind)] for field, kind in lists.items()}
    (ART.parents[1] / "settings/Other/GUI_BadgeTextureHolder.json").write_text(json.dumps(holder, indent=2) + "\n")


if __name__ == "__main__":
    draw()

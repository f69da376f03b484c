#!/usr/bin/python3
"""Draws the bars over the objects of a map, in two sizes, and writes the settings that place their parts:
content/art/Bubbles/ and content/settings/Other/. The bars are shown pixel by pixel, so nothing here is scaled. Draws
the noise of damaged displays, too: content/art/Glitch/."""
import json
import math
import random
import shutil
from pathlib import Path

from draw_badge_art import IMAGES
from draw_interface_art import write_png

CONTENT = Path(__file__).resolve().parent.parent / "content"
ART, OTHER = CONTENT / "art/Bubbles", CONTENT / "settings/Other"
SHEET = 256
DARK, RIM = (8, 14, 26), (126, 158, 190)
GREEN, RED, AMBER, WHITE = (98, 222, 92), (240, 78, 66), (255, 214, 92), (255, 255, 255)
DIGITS = ["111101101101111", "010110010010111", "111001111100111", "111001111001111", "101101111001001",
          "111100111001111", "111100111101111", "111001010010010", "111101111101111", "111101111001111"]
BARS = {"Short": 26, "Small": 34, "Middle": 46, "Large": 60}  # inner widths at scale 1
TYPES = {  # bar, whether there is a level
    "MAP_LITE": ("Small", False), "MAP_MID": ("Middle", False), "MAP_HEAVY": ("Large", False), "HERO": ("Short", True),
    "TOWER": ("Middle", False), "TOWER_HEAVY": ("Large", False), "LIFETIME": ("Middle", False)}


def back(width, height):
    def pixel(x, y):
        edge = min(x, y, width - 1 - x, height - 1 - y)
        corner = min(x, width - 1 - x) + min(y, height - 1 - y) == 0
        return (*RIM, 0 if corner else 210) if edge == 0 else (*DARK, 215)
    return pixel


def fill(color, height):
    def pixel(x, y):
        light = 1.18 - 0.42 * y / max(1, height - 1)
        return *(min(255, round(c * light + (40 if y == 0 else 0))) for c in color), 255
    return pixel


def disc(size, color):
    def pixel(x, y):
        distance = math.hypot(x + 0.5 - size / 2, y + 0.5 - size / 2) - size / 2
        cover = max(0, min(1, -distance))
        return *(color if distance > -2 else DARK), round(255 * cover)
    return pixel


def digit(number, scale):
    def pixel(x, y):
        column, row = (x - scale) // scale, (y - scale) // scale
        near = any(0 <= c < 3 and 0 <= r < 5 and DIGITS[number][r * 3 + c] == "1"
                   for c in (column - 1, column, column + 1) for r in (row - 1, row, row + 1))
        on = 0 <= column < 3 and 0 <= row < 5 and DIGITS[number][row * 3 + column] == "1"
        return (*WHITE, 255) if on else (*DARK, 230 if near else 0)
    return pixel


def badge(size, shape):  # a squad's picture on a disc of the same colour
    unit = 80 / size  # of the shape, in a pixel

    def pixel(x, y):
        x, y = (x + 0.5) * unit - 40, (y + 0.5) * unit - 40
        picture = max(0, min(1, 0.5 - shape(x * 0.95, y * 0.95) / unit))
        return *(round(95 + 160 * picture),) * 3, round(255 * max(0, min(1, 0.5 - (math.hypot(x, y) - 39) / unit)))
    return pixel


class Sheet:
    def __init__(self, name):
        self.name, self.x, self.y, self.row = name, 1, 1, 0
        self.pixels = [[(255, 255, 255, 0)] * SHEET for _ in range(SHEET)]
        shutil.rmtree(ART / name, ignore_errors=True)
        (ART / name).mkdir(parents=True)

    def add(self, name, width, height, pixel):
        if self.x + width + 1 > SHEET:
            self.x, self.y, self.row = 1, self.y + self.row + 1, 0
        for y in range(height):
            for x in range(width):
                self.pixels[self.y + y][self.x + x] = pixel(x, y)
        place = [self.x, SHEET - self.y - height, width, height]
        (ART / self.name / f"{name}.sprite").write_text(
            json.dumps({"Picture": f"Bubbles/{self.name}", "Pixels": place}) + "\n")
        self.x, self.row = self.x + width + 1, max(self.row, height)


def draw(name, scale):
    def big(pixels):
        return round(pixels * scale)

    def sprite(part):
        return f"@Bubbles/{name}/{part}"
    sheet, height, dot = Sheet(name), big(4), big(2)
    for bar, width in BARS.items():
        sheet.add(f"{bar}Back", big(width) + 4, height + 4, back(big(width) + 4, height + 4))
        for part, color in {"Ally": GREEN, "Enemy": RED, "Lost": AMBER, "Blink": WHITE}.items():
            sheet.add(bar + part, big(width), height, fill(color, height))
    plate = big(20)
    sheet.add("PlateAlly", plate, plate, disc(plate, GREEN))
    sheet.add("PlateEnemy", plate, plate, disc(plate, RED))
    for number in range(10):
        sheet.add(f"Digit{number}", 5 * dot, 7 * dot, digit(number, dot))
    for number, shape in IMAGES.items():
        sheet.add(f"Badge{number}", big(18), big(18), badge(big(18), shape))
    write_png(ART / f"{name}.png", sheet.pixels)
    (ART / f"Look{name}.material").write_text(json.dumps({"Shader": "Plain/Screen", "_MainTex": f"Bubbles/{name}"}) + "\n")

    def scheme(bar, side):
        return {"Background": sprite(bar + "Back"), "Progress": sprite(bar + side), "Inertion": sprite(bar + "Lost"),
                "Blink": sprite(bar + "Blink"), "LvlPlate": sprite("Plate" + side)}
    (OTHER / "ProgressBbl").mkdir(parents=True, exist_ok=True)
    wrappers = []
    for kind, (bar, has_level) in TYPES.items():
        width = big(BARS[bar]) + 4
        params = {"Class": "ProgressBblParams", "BubbleSettings": {
            "MainOffset": [-((width - plate * has_level) // 2), -big(12)], "BackgroundOffset": [0, 0], "ProgressOffset": [2, 2],
            "LvlCounterExist": has_level, "LvlCounterPlateOffset": [-plate + 2, -(plate - height - 4) // 2],
            "LvlNumberGroupOffset": [-(plate // 2) + 2, (height + 4) // 2 - 7 * dot // 2],
            "BageGroupCenterOffcet": [width // 2, -big(10)]},
            "ColorSchemeAlly": scheme(bar, "Ally"), "ColorSchemeEnemy": scheme(bar, "Enemy")}
        if kind == "LIFETIME":  # one colour for both sides
            params["ColorSchemeAlly"]["Progress"] = params["ColorSchemeEnemy"]["Progress"] = sprite(bar + "Blink")
            params.update(UseLifetimeOverrideColor=True, LifetimeOverrideColor=[120, 196, 255, 255])
        if kind == "HERO":
            params.update(UseBoostedLevelOverrideColor=True, BoostedLevelOverrideColor=[255, 214, 92, 255])
        (OTHER / f"ProgressBbl/{kind}_{name}.json").write_text(json.dumps(params, indent=1) + "\n")
        wrappers.append({"ProgressType": kind, "ProgressBubbleParams": f"@Other/ProgressBbl/{kind}_{name}"})
    holder = {"Class": "ProgressBblPropHolder", "InertionTimelenght": 1.2, "BlinkTimelenght": 0.25,
              "FedeoutTimelenght": 0.5, "WaitBeforeStartHide": 3, "BubbleMaterial": f"@Bubbles/Look{name}",
              "LvlFirstOffset": 0, "LvlColorAlly": [255, 255, 255, 255], "LvlColorEnemy": [255, 255, 255, 255],
              "LvlDigitalDescList": [{"Advance": 4 * dot, "DigitSprite": sprite(f"Digit{n}")} for n in range(10)],
              "BageIconsList": [sprite(f"Badge{number}") for number in IMAGES], "ProgressBubbles": wrappers}
    (OTHER / f"ProgressBblPropHolder_{name}.json").write_text(json.dumps(holder, indent=1) + "\n")


def draw_noise(size):  # flat blocks of different lengths
    random.seed(7)
    rows = []
    for _ in range(size // 4):
        row = []
        while len(row) < size:
            row += [(*(random.randrange(256),) * 3, 255)] * random.choice([4, 8, 8, 16, 24])
        rows += [row[:size]] * 4
    write_png(CONTENT / "art/Glitch/Noise.png", rows)


draw("720", 1)
draw("1080", 1.5)
draw_noise(64)

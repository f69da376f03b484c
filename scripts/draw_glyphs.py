#!/usr/bin/python3
"""Draws the glyphs of content/art/glyphs.txt, each with a dark edge, into a picture of its own, and the digits
of large numbers. Needs python3-pil, fonts-play and fonts-materialdesignicons-webfont."""
import difflib
import json
import re
import sys
from pathlib import Path

from PIL import Image, ImageDraw, ImageFont

ART = Path(__file__).resolve().parent.parent / "content/art"
STYLES = Path("/usr/share/fonts-materialdesignicons-webfont/css/materialdesignicons.css").read_text()
CODES = dict(re.findall(r'\.mdi-([\w-]+):before \{\s*content: "\\(\w+)"', STYLES))
SIZE, FINER = 96, 4
FONT = ImageFont.truetype("materialdesignicons-webfont.ttf", SIZE * FINER)


def draw(letter, color):
    picture = Image.new("RGBA", (SIZE * FINER * 2,) * 2, "#070B1A00")
    middle = (SIZE * FINER,) * 2
    ImageDraw.Draw(picture).text(middle, letter, "#" + color, FONT, "mm", stroke_width=4 * FINER, stroke_fill="#070B1A")
    left, top, right, bottom = picture.getbbox()
    half = max(SIZE * FINER * .42, max(right - left, bottom - top) * .52)  # small signs stay smaller than large ones
    x, y = (left + right) / 2, (top + bottom) / 2
    return picture.resize((SIZE, SIZE), Image.LANCZOS, (x - half, y - half, x + half, y + half))


def draw_frame(color):  # It goes around a card, with its corners cut as those of plates.
    fine = FINER * 2  # Cards are larger than what has a glyph.
    side, cut = SIZE * fine, 10 * fine
    picture = Image.new("RGBA", (side, side), "#070B1A00")
    for width, inset, paint in ((7, 5, "#070B1A"), (4, 5, "#" + color)):  # The outermost pixels stay clear.
        low, high = inset * fine, side - inset * fine
        corners = [(low + cut, low), (high, low), (high, high - cut), (high - cut, high), (low, high), (low, low + cut)]
        ImageDraw.Draw(picture).line(corners + corners[:2], paint, width * fine, "curve")
    return picture.resize((SIZE * 2, SIZE * 2), Image.LANCZOS)


def draw_letters(name, color):  # what stands for a language: the first two letters of its code
    side = SIZE * FINER
    picture = Image.new("RGBA", (side, side), "#070B1A00")
    pen = ImageDraw.Draw(picture)
    pen.rounded_rectangle((2 * FINER, 14 * FINER, side - 2 * FINER, side - 14 * FINER), 12 * FINER, "#" + color,
                          "#070B1A", 4 * FINER)
    pen.text((side / 2, side / 2), name[:2].upper(), "white", ImageFont.truetype("Play-Bold.ttf", 46 * FINER), "mm",
             stroke_width=3 * FINER, stroke_fill="#070B1A")
    return picture.resize((SIZE, SIZE), Image.LANCZOS)


(ART / "Digits").mkdir(exist_ok=True)
for digit in "0123456789":
    picture = Image.new("RGBA", (128, 160), "#070B1A00")
    ImageDraw.Draw(picture).text((64, 134), digit, "white", ImageFont.truetype("Play-Bold.ttf", 168), "ms",
                                 stroke_width=7, stroke_fill="#070B1A")
    picture.save(ART / f"Digits/{digit}.png", optimize=True)

mistakes = []
for number, line in enumerate((ART / "glyphs.txt").read_text().splitlines(), 1):
    if not line.strip() or line.startswith("#"):
        continue
    name, glyph, color = (line.split() + ["FFFFFF"])[:3]
    if glyph not in CODES and glyph not in ("frame", "letters"):
        mistakes.append(f"glyphs.txt:{number}: no glyph {glyph}; near are {difflib.get_close_matches(glyph, CODES)}")
        continue
    prefixes = ("ui_", "icon_", "sub_", "diamond_", "harvester_", "top_", "ast_", "social_")
    is_asked_for = glyph == "letters" or name.startswith(prefixes)
    folder = ART / ("Art/FallbackSprites" if is_asked_for else "Glyphs")
    folder.mkdir(parents=True, exist_ok=True)
    drawn = (draw_frame(color) if glyph == "frame" else draw_letters(name, color) if glyph == "letters" else
             draw(chr(int(CODES[glyph], 16)), color))
    if glyph == "frame":  # What is no square stretches it between its corners.
        (ART / "Frames").mkdir(exist_ok=True)
        drawn.save(ART / f"Frames/{name}.png", optimize=True)
        sprite = {"Picture": f"Frames/{name}", "PixelsPerUnit": 185, "Border": [44] * 4}
        (folder / f"{name}.sprite").write_text(json.dumps(sprite) + "\n")
        continue
    drawn.save(folder / f"{name}.png", optimize=True)
sys.exit("\n".join(mistakes) or 0)

#!/usr/bin/python3
"""contact_sheet.py SHEET PICTURE...: puts the pictures side by side, each above its name. Needs python3-pil."""
import math
import sys
from pathlib import Path

from PIL import Image, ImageDraw

WIDTH, HEIGHT, CAPTION = 480, 270, 20

sheet_path, *paths = sys.argv[1:]
columns = math.ceil(math.sqrt(len(paths)) / 2) * 2  # pairs stay together
sheet = Image.new("RGB", (columns * WIDTH, math.ceil(len(paths) / columns) * (HEIGHT + CAPTION)))
for place, path in enumerate(paths):
    picture = Image.open(path)
    picture.thumbnail((WIDTH - 4, HEIGHT))
    x, y = place % columns * WIDTH, place // columns * (HEIGHT + CAPTION)
    sheet.paste(picture, (x + 2, y))
    ImageDraw.Draw(sheet).text((x + 6, y + HEIGHT + 4), Path(path).stem)
sheet.save(sheet_path)

#!/usr/bin/python3
"""Draws the skies behind the maps into content/art/Skies/, each with its material, and into content/art/Space/ the ground
and the clouds of the asteroid map's planets. Needs python3-numpy and python3-pil."""
from pathlib import Path

import numpy as np
from PIL import Image

ART = Path(__file__).resolve().parent.parent / "content/art/Skies"
WIDTH, HEIGHT = 1920, 1080
Y, X = np.mgrid[0:HEIGHT, 0:WIDTH] / HEIGHT

# A sky is its seed, the colours of two nebulae, and perhaps a planet: place, radius, colour and the colour of its air.
SKIES = {
    "Home": (7, "17699C", "6A2C94", (.12, .33, .19, "6FC7DA", "4AA8F0")),
    "Map": (11, "1B4F9C", "2C6A94", None),
    "Hive": (5, "6A1F7A", "2C7A3C", (1.55, .25, .26, "B04A8A", "D9449A")),
    "War": (3, "9C3A17", "4A2C94", (1.6, .8, .22, "DA8A5F", "F08A4A")),
}


def tint(share, color):
    return share[..., None] * np.array([int(color[i:i + 2], 16) / 255 for i in (0, 2, 4)])


def clouds(chance, cells):
    layers = [Image.fromarray(chance.random((cells * 2**i, cells * 2**(i + 1)), np.float32)) for i in range(6)]
    return sum(np.array(layer.resize((WIDTH, HEIGHT), Image.BICUBIC)) * .55**i for i, layer in enumerate(layers)) / 2.16


def nebula(chance, x, y, radius):
    return np.exp(-((X - x)**2 + (Y - y)**2) / radius**2) * clouds(chance, 3)**2


def add_stars(chance, sky):
    dy, dx = np.mgrid[-4:5, -4:5]
    for _ in range(900):
        x, y, size = chance.integers(4, WIDTH - 4), chance.integers(4, HEIGHT - 4), chance.random()**5
        light = np.exp(-(dx * dx + dy * dy) / (.7 + 2.5 * size)) * (.2 + .7 * size)
        sky[y - 4:y + 5, x - 4:x + 5] += tint(light, "D8E8FF")


def with_planet(chance, sky, x, y, radius, color, air):
    px, py = (X - x) / radius, (Y - y) / radius
    far = np.hypot(px, py)
    pz = np.sqrt(np.clip(1 - far**2, 0, 1))
    lit = np.clip(-.55 * px - .6 * py + .4 * pz + .1, 0, 1)
    bands = .8 + .12 * np.sin((py + .35 * px + .25 * pz) * 13 + clouds(chance, 5) * 7)
    planet = tint(lit * bands, color) + tint(1 - lit, "0D1838") + tint((1 - pz)**3 * (.15 + lit) * .8, air)
    inside = np.clip((1 - far) * 150, 0, 1)[..., None]
    return (sky + tint(np.exp(-np.abs(far - 1) * 14) * (.08 + .4 * lit), air)) * (1 - inside) + planet * inside


def draw(seed, left, right, planet):
    chance = np.random.default_rng(seed)
    sky = tint(np.ones_like(X), "0A0E26") + tint(nebula(chance, .05, .25, .6) * 1.7, left)
    sky += tint(nebula(chance, 1.75, .75, .6) * 1.5, right) + tint(nebula(chance, .2, 1, .5), "2A2A80")
    add_stars(chance, sky)
    if planet:
        sky = with_planet(chance, sky, *planet)
    return Image.fromarray((np.clip(sky, 0, .93) * 255 + chance.random(sky.shape)).astype(np.uint8))  # It must not glow.


def around(chance, cells, width, height):  # clouds that close behind the planet
    sky = 0
    for i in range(5):
        layer = np.pad(chance.random((cells * 2**i, cells * 2**(i + 1)), np.float32), ((2, 2), (2, 2)), "wrap")
        rows, columns = layer.shape
        box = (2, 2, columns - 2, rows - 2)
        sky = sky + np.array(Image.fromarray(layer).resize((width, height), Image.BICUBIC, box)) * .55**i
    return sky / 2.1


def draw_planet(width=512, height=256):
    chance = np.random.default_rng(17)
    land = np.clip((around(chance, 4, width, height) - .5) * 9 + .5, 0, 1)
    grain = .8 + .4 * around(chance, 16, width, height)[..., None]
    ground = (tint(land, "B98A6C") + tint(1 - land, "3F6FA8")) * grain
    Image.fromarray((np.clip(ground, 0, .9) * 255).astype(np.uint8)).save(ART.parent / "Space/Ground.jpg", quality=90)
    cover = np.clip((around(chance, 5, width, height) - .52) * 6, 0, .9)
    clouds = np.dstack([np.full((height, width, 3), 232), cover * 255]).astype(np.uint8)
    Image.fromarray(clouds).save(ART.parent / "Space/Clouds.webp", quality=80)


draw_planet()
ART.mkdir(exist_ok=True)
for name, description in SKIES.items():
    draw(*description).save(ART / f"{name}.jpg", quality=93)
    (ART / f"{name}.material").write_text(f'{{ "Shader": "Models/Backdrop", "_MainTex": "Skies/{name}" }}\n')

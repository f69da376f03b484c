#!/usr/bin/python3
"""Makes the game's own sounds and music into content/sounds/Sounds/, the template that names them, and their labels.

  make_sounds.py [NAME…]     makes the clips that are missing, and these anew

Every clip is a function below; content/sounds.txt says which sounds of the game choose from which clips.
Needs libsndfile."""
import ctypes
import json
import math
import random
import re
import sys
from array import array
from pathlib import Path
from typing import NamedTuple

CONTENT = Path(__file__).resolve().parent.parent / "content"
RATE = 44100
TABLE = 4096


# ---- What sounds are made of: lists of samples, one channel


def wave(*partials):
    """One period with these strengths of the harmonics."""
    total = sum(abs(p) for p in partials)
    return [sum(p * math.sin(2 * math.pi * i * (n + 1) / TABLE) for n, p in enumerate(partials)) / total
            for i in range(TABLE)]


SINE, SOFT, BELL, HOLLOW = wave(1), wave(1, 0.4, 0.15, 0.05), wave(1, 0, 0.5, 0, 0.2, 0.1), wave(1, 0, 0.33, 0, 0.2)
BRIGHT = wave(*(1 / n for n in range(1, 9)))


def tone(pitch, seconds, shape=SINE, to=None, attack=0.004, fade=None, rate=None):
    """From one pitch to another; it dies away with the time constant `fade`, and ends without a click."""
    rate = rate or RATE
    count = int(seconds * rate)
    glide = ((to or pitch) / pitch) ** (1 / count)
    step, place, level = pitch * TABLE / rate, 0.0, 1.0
    dying = math.exp(-1 / (fade * rate)) if fade else 1.0
    samples = []
    for _ in range(count):
        samples.append(shape[int(place) % TABLE] * level)
        place += step
        step *= glide
        level *= dying
    return edged(samples, attack, min(0.03, seconds / 4), rate)


def edged(samples, attack, release, rate=None):
    rate = rate or RATE
    for i in range(min(len(samples), int(attack * rate))):
        samples[i] *= i / (attack * rate)
    tail = min(len(samples), int(release * rate))
    for i in range(tail):
        samples[-1 - i] *= i / tail
    return samples


def hiss(seconds, low, high, to=None, attack=0.01, fade=None):
    """Noise between two pitches; the upper one moves to `to`."""
    dice, count = random.Random(7), int(seconds * RATE)
    dark = deep = 0.0
    samples = []
    for i in range(count):
        top = high * ((to or high) / high) ** (i / count)
        dark += (dice.uniform(-1, 1) - dark) * min(1, 2 * math.pi * top / RATE)
        deep += (dark - deep) * min(1, 2 * math.pi * low / RATE)
        samples.append((dark - deep) * (math.exp(-i / (fade * RATE)) if fade else 1))
    return edged(samples, attack, seconds / 3)


def mix(*parts):
    """(start, strength, samples)…; starts in seconds."""
    return mix_at(RATE, *parts)


def mix_at(rate, *parts):
    samples = [0.0] * max(int(start * rate) + len(part) for start, _, part in parts)
    for start, strength, part in parts:
        first = int(start * rate)
        for i, sample in enumerate(part):
            samples[first + i] += sample * strength
    return samples


def echo(samples, delay, strength, times, rate=None):
    return mix_at(rate or RATE, *((n * delay, strength ** n, samples) for n in range(times + 1)))


def melody(pitches, gap, seconds, shape=BELL, fade=0.15):
    return mix(*((i * gap, 1, tone(pitch, seconds, shape, fade=fade)) for i, pitch in enumerate(pitches)))


def pitch(name):
    """"A4" is 440 Hz."""
    step = {"C": -9, "D": -7, "E": -5, "F": -4, "G": -2, "A": 0, "B": 2}[name[0]] + name.count("#")
    return 440 * 2 ** ((step + 12 * (int(name[-1]) - 4)) / 12)


def pitches(names):
    return [pitch(name) for name in names.split()]


# ---- The clips


def button_click():
    return mix((0, 1, tone(1300, 0.06, HOLLOW, to=800, attack=0.001, fade=0.015)), (0, 0.5, hiss(0.02, 2000, 9000)))


def open():
    return mix((0, 0.8, hiss(0.28, 300, 700, to=5000, attack=0.08)),
               (0.04, 0.6, tone(330, 0.25, SOFT, to=660, attack=0.05)))


def close():
    return mix((0, 0.8, hiss(0.22, 300, 4000, to=500)), (0, 0.6, tone(600, 0.2, SOFT, to=300)))


def star():
    return echo(melody(pitches("E6 B6"), 0.06, 0.5), 0.09, 0.4, 3)


def chest_open():
    return mix((0, 1, tone(70, 0.4, SOFT, to=45, fade=0.12)), (0.05, 0.7, hiss(0.9, 400, 800, to=7000, attack=0.3)),
               (0.35, 0.5, echo(melody(pitches("C5 E5 G5 C6 E6"), 0.07, 0.7, fade=0.25), 0.11, 0.4, 3)))


def card_fly_start():
    return mix((0, 1, hiss(0.25, 500, 900, to=3500, attack=0.06)), (0.02, 0.25, tone(500, 0.2, SINE, to=1100)))


def message_sent():
    return melody(pitches("G5 D6"), 0.07, 0.25, SOFT, 0.07)


def message_recd():
    return melody(pitches("D6 A5"), 0.1, 0.35, SOFT, 0.1)


def text_output():
    return mix(*((i * 0.045, 0.7, tone(1500 + 250 * (i % 3), 0.03, HOLLOW, fade=0.01)) for i in range(5)))


def coins():
    dice = random.Random(3)
    return mix(*((i * 0.045, 0.8, tone(2600 + dice.uniform(-300, 900), 0.3, BELL, attack=0.001, fade=0.05))
                 for i in range(5)))


def level_up():
    return echo(melody(pitches("C5 G5 C6 E6 G6"), 0.09, 0.8, BRIGHT, 0.25), 0.13, 0.35, 3)


def upgrade():
    return mix((0, 0.7, tone(220, 0.6, BRIGHT, to=880, attack=0.1)),
               (0.45, 0.8, echo(melody(pitches("A5 E6"), 0.08, 0.5), 0.1, 0.4, 2)))


def claim():
    return echo(melody(pitches("G5 B5 D6"), 0.06, 0.45), 0.1, 0.35, 2)


def ready():
    return mix((0, 0.6, tone(440, 0.16, BRIGHT, fade=0.1)), (0.14, 0.6, tone(660, 0.3, BRIGHT, fade=0.12)),
               (0, 0.4, hiss(0.08, 500, 3000)))


def take():
    return mix((0, 1, tone(180, 0.16, SOFT, to=320, fade=0.08)), (0, 0.5, hiss(0.12, 400, 2500)))


def placed():
    return mix((0, 1, tone(120, 0.3, SOFT, to=55, attack=0.001, fade=0.07)), (0, 0.6, hiss(0.2, 200, 2500, to=400)))


def denied():
    return mix((0, 1, tone(150, 0.11, BRIGHT)), (0.14, 1, tone(120, 0.16, BRIGHT)))


def select():
    return mix((0, 0.7, tone(520, 0.14, SOFT, to=700, fade=0.06)), (0.03, 0.4, tone(1050, 0.14, SINE, fade=0.05)))


def work_started():
    return mix(*((i * 0.12, 1 - i * 0.2, mix((0, 1, hiss(0.08, 600, 4000, fade=0.03)),
                                             (0, 0.6, tone(240, 0.08, BRIGHT, fade=0.03)))) for i in range(4)))


def explosion():
    return mix((0, 1, hiss(1.1, 30, 3000, to=150, attack=0.002, fade=0.3)),
               (0, 1, tone(90, 0.7, SOFT, to=30, attack=0.002, fade=0.2)))


def rifle():
    return mix((0, 1, hiss(0.12, 500, 7000, to=1500, attack=0.001, fade=0.025)),
               (0, 0.6, tone(420, 0.1, SOFT, to=120, attack=0.001, fade=0.03)))


def burst():
    return mix(*((0.065 * i, 1 - 0.1 * i, rifle()) for i in range(4)))


def rattle():
    return burst()[:int(0.26 * RATE)] * 2


def cannon():
    return mix((0, 1, tone(150, 0.4, SOFT, to=42, attack=0.001, fade=0.09)),
               (0, 1.2, hiss(0.45, 90, 4500, to=300, attack=0.001, fade=0.08)))


def laser():
    return mix((0, 1, tone(1900, 0.22, HOLLOW, to=260, attack=0.001, fade=0.07)),
               (0, 0.4, tone(2850, 0.15, SINE, to=500, attack=0.001, fade=0.04)))


def zap():
    arcs = (tone(pitch, 0.35, BRIGHT, to=pitch * 0.8, fade=0.14) for pitch in (118, 123, 361))
    return mix(*((0, 0.6, arc) for arc in arcs), (0, 0.7, hiss(0.3, 2500, 9000, fade=0.08)))


def rocket():
    return mix((0, 1, hiss(0.7, 250, 1200, to=4500, attack=0.02, fade=0.25)), (0, 0.4, tone(110, 0.15, SOFT, to=60)))


def flame():
    return mix((0, 1, hiss(0.6, 80, 700, to=1800, attack=0.06, fade=0.4)), (0, 0.15, hiss(0.5, 3000, 8000, attack=0.1)))


def blaze():
    return hiss(1.5, 80, 1300, attack=0)[RATE // 10:RATE]


def hum():
    """Whole periods of both tones fit, so that it loops without a click."""
    return mix((0, 1, tone(110, 3, BRIGHT)), (0, 0.7, tone(166, 3, HOLLOW)))[RATE:2 * RATE]


def clang():
    return mix(*((0, 1, tone(pitch, 0.3, SINE, attack=0.001, fade=0.06)) for pitch in (410, 655, 1090, 1730)),
               (0, 2, hiss(0.05, 800, 8000, attack=0.001)))


def ricochet():
    return mix((0, 1, tone(2900, 0.14, SINE, to=1300, attack=0.001, fade=0.04)), (0, 1, hiss(0.03, 1500, 7000, attack=0.001)))


def collapse():
    rubble = ((0.2 + 0.11 * i, 0.35 - 0.04 * i, hiss(0.1, 300 + 170 * (i % 3), 2500, attack=0.002)) for i in range(7))
    return mix((0, 1.6, hiss(1.3, 40, 2600, to=120, attack=0.002, fade=0.35)),
               (0, 0.8, tone(85, 0.9, SOFT, to=30, attack=0.002, fade=0.25)), *rubble)


def fall():
    return mix((0, 0.6, tone(520, 0.25, HOLLOW, to=140, fade=0.1)), (0.14, 1, hiss(0.14, 80, 900, attack=0.002)))


def bite():
    return mix((0, 1, hiss(0.07, 900, 5000, to=1500, attack=0.02)), (0.06, 0.8, tone(260, 0.08, BRIGHT, to=90, fade=0.03)))


def splat():
    bubbles = ((0.05 * i, 0.5, tone(180 + 70 * (i % 3), 0.09, SINE, to=520, fade=0.04)) for i in range(5))
    return mix((0, 1, hiss(0.35, 150, 2800, to=400, attack=0.003, fade=0.1)), *bubbles)


def roar():
    throats = ((0, 0.6, tone(pitch, 1, BRIGHT, to=pitch * 0.6, attack=0.12, fade=0.5)) for pitch in (92, 101, 147))
    return mix(*throats, (0, 0.9, hiss(1, 200, 1600, to=500, attack=0.15, fade=0.5)))


def whoosh():
    return hiss(0.45, 200, 500, to=3000, attack=0.2)


def engine():
    return mix((0, 1, hiss(1.8, 50, 300, to=900, attack=0.6)), (0, 0.25, tone(70, 1.8, BRIGHT, to=115, attack=0.6, fade=0.7)))


def servo():
    return mix((0, 0.6, tone(240, 0.16, BRIGHT, to=380, attack=0.02)), (0.15, 1, hiss(0.04, 600, 5000, attack=0.001)))


def beep():
    return melody([1480, 1480], 0.11, 0.07, HOLLOW, fade=0.2)


def chime():
    return echo(melody(pitches("A5 E6"), 0.05, 0.4, SINE, fade=0.12), 0.1, 0.35, 2)


def shatter():
    return mix((0, 1, hiss(0.2, 2500, 11000, attack=0.001, fade=0.05)),
               (0, 0.35, melody(pitches("B6 F7 D7 A7 E7"), 0.035, 0.3, SINE, fade=0.07)))


def charge():
    return mix((0, 1, tone(160, 0.7, SOFT, to=1100, attack=0.3)), (0, 0.5, tone(163, 0.7, HOLLOW, to=1130, attack=0.4)))


def power_up():
    return echo(mix((0, 1, tone(220, 0.35, BRIGHT, to=660, attack=0.05)), (0.3, 0.8, chime())), 0.12, 0.3, 2)


def power_down():
    return tone(700, 0.6, SOFT, to=70, fade=0.3)


def teleport():
    return echo(mix((0, 0.7, tone(300, 0.4, BELL, to=2400, attack=0.1)), (0, 0.6, whoosh())), 0.07, 0.5, 4)


def HQ9_activation():
    return mix((0, 0.8, tone(60, 1.3, BRIGHT, to=180, attack=0.4)), (0.2, 0.4, hiss(1, 300, 500, to=5000, attack=0.5)),
               (1.15, 1, placed()), (1.2, 0.4, tone(720, 0.5, HOLLOW, fade=0.15)))


def victory():
    return echo(mix((0, 0.9, melody(pitches("C5 E5 G5"), 0.16, 0.8, BRIGHT, 0.4)),
                    *((0.55, 0.5, tone(p, 2.2, BRIGHT, fade=0.9)) for p in pitches("C4 G4 C5 E5 G5 C6"))), 0.21, 0.3, 3)


def defeat():
    return echo(mix((0, 0.9, melody(pitches("E5 C5 A4"), 0.28, 1.0, SOFT, 0.5)),
                    *((0.85, 0.5, tone(p, 2.4, SOFT, attack=0.1, fade=0.9)) for p in pitches("A2 E3 A3 C4"))), 0.3, 0.3, 3)


MUSIC_RATE = 24000  # soft sounds need no more


def pad(names, seconds, shape=SOFT):
    """A slow chord; two slightly different pitches for each tone make it live."""
    voices = [tone(p * off, seconds, shape, rate=MUSIC_RATE) for p in pitches(names) for off in (0.998, 1.002)]
    return edged(mix_at(MUSIC_RATE, *((0, 1 / len(voices), voice) for voice in voices)), seconds * 0.3, seconds * 0.35,
                 MUSIC_RATE)


def bells(places, shape=SINE):
    """"second tone"…, far away"""
    parts = [(float(second), 0.2, tone(pitch(name), 2.5, shape, fade=0.6, rate=MUSIC_RATE))
             for second, name in (place.split() for place in places)]
    return echo(mix_at(MUSIC_RATE, *parts), 0.75, 0.45, 4, MUSIC_RATE)


def round_and_round(samples, seconds):
    """What still rings at the end sounds over the beginning."""
    end = round(seconds * MUSIC_RATE)
    return mix_at(MUSIC_RATE, (0, 1, samples[:end]), (0, 1, samples[end:]))


def base_theme():
    chords = "A2 E3 A3 C4 G4", "F2 C3 A3 C4 E4", "C3 G3 B3 E4 G4", "G2 D3 A3 B3 D4", "A2 E3 A3 B3 E4", "F2 C3 G3 A3 C4"
    parts = [(i * 7, 1, pad(chord, 10)) for i, chord in enumerate(chords)]
    tune = bells(["3 E5", "4.5 G5", "6 A5", "11 E5", "12.5 C5", "18 D5", "19.5 E5", "21 B4", "25 A4", "26.5 D5",
                  "31 E5", "32.5 G5", "34 C6", "35.5 B5", "39 A5"])
    return round_and_round(mix_at(MUSIC_RATE, *parts, (0, 1, tune)), len(chords) * 7)


def ambience():
    chords = "A1 E2 A2 E3", "G1 D2 A2 D3", "F1 C2 A2 C3"
    parts = [(i * 8, 1, pad(chord, 12, HOLLOW)) for i, chord in enumerate(chords)]
    tune = bells(["5 A5", "13.5 D6", "20 E5"])
    return round_and_round(mix_at(MUSIC_RATE, *parts, (0, 0.6, tune)), len(chords) * 8)


def pulse(chords, beats, beat, tune=()):
    """Chords over a beating bass: for everything that is in a hurry."""
    kick = tone(110, 0.2, SOFT, to=45, attack=0.002, fade=0.06, rate=MUSIC_RATE)
    parts = []
    for i, chord in enumerate(chords):
        start = i * beats * beat
        root = pitch(chord.split()[0])
        parts.append((start, 0.7, pad(chord, beats * beat * 1.3)))
        for n in range(beats * 2):
            parts.append((start + n * beat / 2, 0.22, tone(root * (2 if n % 4 == 3 else 1), beat / 2, BRIGHT, fade=0.1,
                                                           rate=MUSIC_RATE)))
            if n % 4 == 0:
                parts.append((start + n * beat / 2, 0.5, kick))
    if tune:
        parts.append((0, 0.8, bells(tune, BELL)))
    return round_and_round(mix_at(MUSIC_RATE, *parts), len(chords) * beats * beat)


def scan():
    return pulse(["A2 E3 A3 C4", "A2 E3 G3 B3"] * 2, 8, 0.5, ["2 E6", "6 D6", "10 E6", "14 B5"])


def battle():
    chords = ["A2 E3 A3 C4", "F2 C3 A3 C4", "G2 D3 G3 B3", "E2 B2 G#3 B3"] * 2
    return pulse(chords, 8, 0.44, ["1 A5", "4.5 C6", "8 B5", "11.5 G#5", "15 A5", "18.5 F5", "22 D6", "25.5 E6"])


# ---- The table


class Sound(NamedTuple):
    section: str
    clips: list
    loop: bool
    most: int
    volume: float


def spelt_out(word, sets):
    """All names that a word with braces stands for."""
    brace = re.search(r"\{([^}]*)\}", word)
    if not brace:
        return sets[word] if word.startswith("$") else [word]
    choices = [name for choice in brace[1].split(",") for name in spelt_out(choice, sets)]
    return [name for choice in choices for name in spelt_out(word[:brace.start()] + choice + word[brace.end():], sets)]


def read_table():
    sounds, sets, section = {}, {}, "main"
    for number, line in enumerate((CONTENT / "sounds.txt").read_text().splitlines(), 1):
        if not line.strip() or line.startswith("#"):
            continue
        if line.startswith("["):
            section = line.strip("[]")
            continue
        left, right = line.split(" = ")
        if left.startswith("$"):
            sets[left] = [name for word in right.split() for name in spelt_out(word, sets)]
            continue
        numbers = dict(re.findall(r" (most|volume) (\S+)", right))
        clips = re.sub(r" (most|volume) \S+| loop", "", right).split()
        if unknown := [clip for clip in clips if not callable(globals().get(clip.split("*")[0]))]:
            sys.exit(f"sounds.txt:{number}: there is no clip {unknown[0]}")
        for name in (name for word in left.split() for name in spelt_out(word, sets)):
            sounds[name] = Sound(section, clips, " loop" in right, int(numbers.get("most", 3)),
                                 float(numbers.get("volume", 1)))
    return sounds


QUIET = {"button_click": 0.6, "text_output": 0.35, "select": 0.7, "open": 0.7, "close": 0.6, "coins": 0.7,
         "base_theme": 0.45, "ambience": 0.35, "scan": 0.55, "battle": 0.65,
         "rifle": 0.45, "burst": 0.5, "laser": 0.45, "zap": 0.45, "cannon": 0.7, "rocket": 0.55, "flame": 0.5,
         "clang": 0.5, "bite": 0.5, "fall": 0.45, "beep": 0.5, "servo": 0.6, "chime": 0.6, "hum": 0.35, "blaze": 0.4,
         "rattle": 0.4, "ricochet": 0.25}  # beside the others


class SoundInfo(ctypes.Structure):
    _fields_ = [("frames", ctypes.c_int64), *((name, ctypes.c_int) for name in
                                              ("samplerate", "channels", "format", "sections", "seekable"))]


def levelled(samples, rate, share):
    """All clips are equally loud in their loudest tenth of a second, apart from that share."""
    window = rate // 10
    power = max(sum(sample * sample for sample in samples[start:start + window]) / window
                for start in range(0, len(samples), window // 2))
    level = min(0.16 * share / math.sqrt(power), 0.9 / max(map(abs, samples)))
    return array("f", (sample * level for sample in samples))


def write_ogg(path, data, rate, quality):
    library = ctypes.CDLL("libsndfile.so.1")
    library.sf_open.restype = ctypes.c_void_p
    library.sf_write_float.restype = ctypes.c_int64
    info = SoundInfo(samplerate=rate, channels=1, format=0x200060)  # Ogg, Vorbis
    file = library.sf_open(str(path).encode(), 0x20, ctypes.byref(info))
    if not file:
        sys.exit(f"{path} cannot be written")
    file = ctypes.c_void_p(file)
    library.sf_command(file, 0x1300, ctypes.byref(ctypes.c_double(quality)), 8)
    for start in range(0, len(data), 4096):
        part = data[start:start + 4096]
        library.sf_write_float(file, (ctypes.c_float * len(part)).from_buffer(part), ctypes.c_int64(len(part)))
    library.sf_close(file)


def file_of(clip):
    return clip.replace("*", "_").replace(".", "")


def faster(samples, speed):
    places = (i * speed for i in range(int((len(samples) - 1) / speed)))
    return [samples[int(place)] * (1 - place % 1) + samples[int(place) + 1] * (place % 1) for place in places]


def write_clips(sounds, wanted):
    folder = CONTENT / "sounds/Sounds"
    files = {folder / f"{file_of(clip)}.ogg": clip for sound in sounds.values() for clip in sound.clips}
    for stale in set(folder.glob("*.ogg")) - set(files):
        stale.unlink()
    for file, clip in files.items():
        name, _, speed = clip.partition("*")
        if file.exists() and name not in wanted:
            continue
        rate = MUSIC_RATE if name in ("base_theme", "ambience", "scan", "battle") else RATE
        samples = faster(globals()[name](), float(speed)) if speed else globals()[name]()
        write_ogg(file, levelled(samples, rate, QUIET.get(name, 1)), rate, 0.2)


def template_lines(name, sound):
    if sound.section == "music":
        loop = '"loop": true, "fadeBetweenTracks": false' if sound.loop else '"loop": false'
        yield f'  "+{name}": {{ "AudioSource": {{ "Output": "@Audio/Music" }},'
        yield f'    "ZoPlaylist": {{ {loop} }},'
        clips = [f'"+{clip}": {{ "ZoMusicClip": {{ "clipReference": "@Sounds/{clip}" }} }}' for clip in sound.clips]
    else:
        loops = ', "loop": true' if sound.loop else ""
        yield f'  "+{name}": {{ "ZoAudioGroup": {{ "instancesMaxCount": {sound.most}{loops},'
        yield '    "defaultMixerGroup": "@Audio/LoPrioritySounds" },'
        volume = f', "volume": {sound.volume}' if sound.volume != 1 else ""
        clips = [f'"+{clip}": {{ "ZoAudioClip": {{ "clip_name": "{clip}"{volume} }} }}'
                 for clip in map(file_of, sound.clips)]
    yield "    " + ",\n    ".join(clips) + " },"


def write_template(sounds):
    lines = [line for name in sorted(sounds) for line in template_lines(name, sounds[name])]
    text = "\n".join(["// Written by scripts/make_sounds.py", "{", *lines, '  "Name": "Sounds" }', ""])
    (CONTENT / "templates/Audio/AllSounds.json").write_text(text)


def write_labels(sounds):
    path = CONTENT / "labels.json"
    lines = path.read_text().splitlines()
    comments = [line for line in lines if line.startswith("//")]
    labels = json.loads("".join(line for line in lines if not line.startswith("//")))
    listed = set()
    for section, label in {"start": "sounds_start", "main": "sounds_main", "music": "music"}.items():
        clips = {clip for sound in sounds.values() if sound.section == section for clip in sound.clips} - listed
        labels[label] = sorted(f"Sounds/{file_of(clip)}" for clip in clips)
        listed |= clips
    path.write_text("\n".join([*comments, json.dumps(labels, indent=2), ""]))


if __name__ == "__main__":
    table = read_table()
    write_clips(table, sys.argv[1:])
    write_template(table)
    write_labels(table)

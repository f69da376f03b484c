#!/usr/bin/python3
"""Fails when a source includes a header through a closed door. Folders are rooms; ARCHITECTURE.md tells why."""
import re
import sys
from pathlib import Path

SOURCES = Path(sys.argv[1])
SHARED_UI = tuple(f"ui/{room}/" for room in "forms text controls scroll graphics motion widgets mvvm".split())


def is_feature_ui(path):
    return path.startswith("ui/") and not path.startswith(SHARED_UI)


# Who is inside, and which headers they may not include. Tests may open every door but the engine's.
DOORS = [
    (("engine/base/",), lambda header: not header.startswith("engine/base/")),
    (("engine/outside/",), lambda header: not header.startswith(("engine/base/", "engine/outside/"))),
    (("engine/",), lambda header: not header.startswith("engine/")),
    (("core/",), lambda header: not header.startswith(("core/", "engine/"))),
    (("config/", "localisation/", "model/", "sync/", "net/"), lambda header: header.startswith(("ui/", "tools/", "visuals/"))),
    (("battle/", "render/", "assets/", "visuals/"), lambda header: header.startswith("tools/") or is_feature_ui(header)),
    (SHARED_UI, is_feature_ui),
]


def read_exceptions():
    lines = (Path(__file__).parent / "open_doors.txt").read_text().splitlines()
    return {tuple(line.split()) for line in lines if line.strip() and not line.startswith("#")}


def closed_doors(name):
    if re.search(r"(Test|Bench)\w*\.(h|cpp)$", name) and not name.startswith("engine/") or name.startswith("ui/mvvm/views/"):
        return []
    return [is_closed for rooms, is_closed in DOORS if name.startswith(rooms)]


exceptions, wrong = read_exceptions(), []
for path in sorted(path for path in SOURCES.rglob("*") if path.suffix in (".h", ".cpp")):
    name = str(path.relative_to(SOURCES))
    doors = closed_doors(name)
    for header in re.findall(r'^#include "([^"]+)"', path.read_text(), re.M) if doors else []:
        if any(is_closed(header) for is_closed in doors) and (name, header) not in exceptions:
            wrong.append(f"{name} {header}")
if wrong:
    sys.exit("These includes go through a closed door. Move what is needed into a lower room, or, where the game's "
             "design demands the call, add the line to scripts/open_doors.txt:\n" + "\n".join(wrong))

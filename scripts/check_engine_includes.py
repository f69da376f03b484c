#!/usr/bin/python3
"""Fails when a file of the engine includes a header from outside it, or from an engine folder it may not know."""
import re
import sys
from pathlib import Path

SOURCES = Path(sys.argv[1])
MAY_USE = {
    "base": {"base"},
    "outside": {"base", "outside"},
}
wrong = []
for path in sorted((SOURCES / "engine").rglob("*")):
    if path.suffix not in (".h", ".cpp"):
        continue
    folder = path.relative_to(SOURCES / "engine").parts[0]
    for number, line in enumerate(path.read_text().split("\n"), 1):
        match = re.match(r'\s*#include "([^"]+)"', line)
        if not match:
            continue
        parts = match[1].split("/")
        allowed = MAY_USE.get(folder)
        if parts[0] != "engine" or (allowed and parts[1] not in allowed):
            wrong.append(f"{path}:{number}: {folder} may not include {match[1]}")
if wrong:
    sys.exit("\n".join(wrong))

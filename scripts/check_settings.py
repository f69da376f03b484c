#!/usr/bin/python3
"""Fails when the program reads a setting that SETTINGS.md does not tell of."""
import re
import sys
from pathlib import Path

SOURCES = Path(sys.argv[1])
told = set(re.findall(r"`(\w+)`", (SOURCES.parent / "SETTINGS.md").read_text()))
read = set(re.findall(r"^text (\w+) @$", (SOURCES / "config/constants.txt").read_text(), re.M))
for path in SOURCES.rglob("*.cpp"):
    if not path.stem.endswith("Test"):
        read.update(re.findall(r'StartSettings::\w+\(\s*"(\w+)"', path.read_text()))
if read - told:
    sys.exit("SETTINGS.md lacks " + ", ".join(sorted(read - told)))

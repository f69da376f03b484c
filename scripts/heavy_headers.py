#!/usr/bin/python3
"""Prints the ten headers of src/ that cost a full build most: seconds to parse one, times the objects that include it."""
import json
import re
import subprocess
import sys
import time
from collections import Counter
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

build = Path(sys.argv[1])
deps = subprocess.run(["ninja", "-C", str(build), "-t", "deps"], capture_output=True, text=True).stdout
source = build.resolve().parent / "src"
users = Counter(m for m in re.findall(r"^    (\S+\.h)$", deps, re.M))
command = next(e["command"] for e in json.loads((build / "compile_commands.json").read_text()) if "/src/engine/" in e["file"])
flags = command[:command.index(" -o ")].split(" clang++-16 ")[-1].split()
flags = [f for f in flags if not f.startswith(("GLIBC_", "CCACHE_")) and not f.endswith(("ccache", "clang++-16"))]


def cost(entry):
    header, count = entry
    start = time.monotonic()
    subprocess.run(["clang++-16", *flags, "-w", "-fsyntax-only", "-x", "c++", header], capture_output=True, cwd=build)
    return (time.monotonic() - start) * count, count, header


start = time.monotonic()
subprocess.run(["clang++-16", *flags, "-fsyntax-only", "-x", "c++", "/dev/null"], capture_output=True, cwd=build)
base = time.monotonic() - start
own = [(h, n) for h, n in users.items() if str(source) in str((build / h).resolve())]
with ThreadPoolExecutor(4) as pool:
    rows = sorted(((total - base * n, n, h) for total, n, h in pool.map(cost, sorted(own, key=lambda e: -e[1])[:60])), reverse=True)
for total, count, header in rows[:10]:
    print(f"{total:7.1f} s  in {count:4} objects  {(build / header).resolve().relative_to(source)}")

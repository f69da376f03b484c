#!/usr/bin/python3
"""Fails when a closure with a bare `this` leaves its function without an owner. CONTRIBUTING.md tells how to name him."""
import re
import sys
from pathlib import Path

# What comes and goes while one plays lives here. Services stay as long as the game does.
ROOMS = "tools ui views visuals battle".split()

# These run a closure before they return, or give it its owner themselves.
SAFE = set("""
    Owned Subscribe SetupUIForm GetUIForm RegisterProxy ShowFormModal SetupFormDeploy WithHud
    Until FindChange FirstOf LookUpOnce
""".split())

HIDDEN = re.compile(r'//[^\n]*|/\*.*?\*/|"(?:\\.|[^"\\\n])*"|(?<!\w)\'(?:\\.|[^\'\\\n])+\'', re.S)
BRACKET = re.compile(r"[][(){}]")
CAPTURES_THIS = re.compile(r"(?<=[\[,])\s*this\s*(?=[\],])")
BINDS_THIS = re.compile(r"std::bind_front\([^()]*, this\b")
# A closure may also hold its object itself, or ask whether the life of a helper has ended.
HELD = re.compile(r"[,\s](self|life)\b")


def without_texts(source):
    """Comments and quoted texts become blanks, so that every place stays where it is."""
    return HIDDEN.sub(lambda found: re.sub(r"[^\n\"]", " ", found[0]), source)


def opening(text, end):
    """Gives the bracket that is open at `end`, or -1."""
    depth = 0
    for place in range(end - 1, -1, -1):
        if text[place] in ")]}":
            depth += 1
        elif text[place] in "([{":
            if not depth:
                return place
            depth -= 1
    return -1


def closing(text, begin):
    """Gives the end of the brackets that open at `begin`."""
    depth = 0
    for found in BRACKET.finditer(text, begin):
        depth += 1 if found[0] in "([{" else -1
        if not depth:
            return found.end()
    return len(text)


def called(text, bracket):
    """Gives the function whose arguments begin at `bracket`, without its template arguments."""
    head = text[:bracket].rstrip()
    if head.endswith(">"):
        depth, place = 0, len(head)
        while place and (depth or place == len(head)):
            place -= 1
            depth += {">": 1, "<": -1}.get(head[place], 0)
        head = head[:place]
    return re.search(r"[\w:]*$", head)[0]


def stays(text, place):
    """Whether the expression that begins at `place` goes nowhere, or has an owner."""
    before = text[:place].rstrip()
    if before[-1] not in "(,{":
        return bool(re.search(r"[;}]$|\bauto&? \w+ =$", before))
    name = called(text, opening(text, place)) if text[opening(text, place)] == "(" else ""
    return name.startswith("std::") or name.split("::")[-1] in SAFE


def leaving(text):
    """Gives begin and end of each closure, or of its name, that goes away without an owner."""
    for found in BINDS_THIS.finditer(text):
        if not stays(text, found.start()):
            yield found.start(), closing(text, text.find("(", found.start()))
    for found in CAPTURES_THIS.finditer(text):
        begin = opening(text, found.start())
        if HELD.search(text, begin, closing(text, begin)):
            continue
        body = text.find("{", closing(text, begin))
        if not re.match(r"\s*[({<m]|\s*->", text[closing(text, begin):]):
            continue
        if not stays(text, begin):
            yield begin, closing(text, body)
        named = re.search(r"\bauto&? (\w+) =\s*$", text[max(0, begin - 80):begin])
        if not named:
            continue
        scope = closing(text, opening(text, begin))
        for use in re.compile(rf"(?<![\w.>:]){named[1]}\b(?!\s*[(=])").finditer(text, closing(text, body), scope):
            if text[opening(text, use.start())] == "[":
                if not CAPTURES_THIS.search(text, opening(text, use.start()), closing(text, opening(text, use.start()))):
                    yield use.span()
            elif not stays(text, use.start()):
                yield use.span()


def sources(root):
    for room in ROOMS:
        for path in sorted((root / room).rglob("*")):
            if path.suffix in (".h", ".cpp") and not re.search(r"(Test|Bench)\.|^Test\w+\.h$", path.name):
                yield path


if __name__ == "__main__":
    root, texts = Path(sys.argv[1]), {}
    for path in sources(root):
        source = path.read_text()
        if re.search(r"\[[^]]*this|, this\)", source):
            texts[path] = without_texts(source)

    def told(path, begin):
        line = texts[path].count("\n", 0, begin) + 1
        return f"{path.relative_to(root)}:{line}: {path.read_text()[begin:].splitlines()[0]}"

    closures = [told(path, begin) for path, text in texts.items() for begin, _ in leaving(text)]
    if closures:
        sys.exit("These closures may run when their `this` is gone. Name him as the owner: Owned(this, [this] { … }). "
                 "A function that runs them before it returns belongs to SAFE in scripts/check_closures.py.\n" +
                 "\n".join(closures))

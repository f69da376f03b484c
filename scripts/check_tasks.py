#!/usr/bin/python3
"""Fails when a function that waits goes on with what may be gone by then: an object that nobody counts, a parameter that
only looks at a value, or the captures of a closure. A counted object is kept by the task itself.

It goes by names, and knows no types. Routines are not its business: whoever starts a job ends it in his destructor."""
import re
import sys
from collections import defaultdict
from functools import cache
from pathlib import Path
from typing import NamedTuple

from check_closures import closing, without_texts

# How the sources are written.
CLASS = re.compile(r"^ *(?:template <.*> )?(?:class|struct) (?:\w+::)*(\w+)(?: final)?(?:\s*:\s([^;{}()]*))?\s*\{", re.M)
ALIAS = re.compile(r"^ *using (\w+) = (?:\w+::)*(\w+);", re.M)
FUNCTION = re.compile(r"^(?![ #/}]).*?\b(\w+)(?:<[\w, ]*>)?::~?\w+\(", re.M)
TASK = re.compile(r"^ *(?:template <.*>\s+)?(?:virtual |static )?Task<[^;={}()]*>\s+((?:\w+(?:<[\w, ]*>)?::)*)(\w+)\(", re.M)
BODY = re.compile(r"(?: const)?(?: override)?(?: final)?\s*\{")
# Not a member of each object.
SHARED = re.compile(r"\s*(?:template\s*)?(?:static|using|friend|enum|class|struct)\b")
WAIT = "co_await"
WORD = re.compile(r"(?<![\w.:])(?<!->)[A-Za-z_]\w*")
LOOP = re.compile(r"\b(?:while|for|do)\b")
# What takes the result of a wait: a place, or the function around it.
TAKER = re.compile(r"(?<![\w.:])(?<!->)([A-Za-z_]\w*)(?:(?:\.|->)\w+|\[[^]]*\])*(?: = |\((?=(?:[^()]|\([^()]*\))*$))")
OPERAND = re.compile(r"[\w\s:.>-]*(?=\()")
# One that reaches its object by itself, with its name.
CLOSURE = re.compile(r"(?:\bauto (\w+) =\s*|(?<!Owned\(this, ))\[(?:[&=]|[^]]*\bthis\b)[^]]*\]"
                     r"(?:\([^{}]*?\))?(?: mutable)?(?: -> \w+)?\s*\{")
WAITING_CLOSURE = re.compile(r"\[([^]]*)\]\([^{}]*?\)(?: mutable)? -> Task<[^{;]*> \{")

# An object that is not counted stays as long as the program, or ends its tasks in its destructor.
SERVICE = re.compile(r"\b(?:RegisteredService|Bind|To)<(?:\w+::)*(\w+)")
ENDS_OR_STAYS = re.compile(r"\b[iI]nstance\(\)|~\w+\(\)(?!(?: override)? = default)")
# Parameters that only look at a value.
LOOKS = re.compile(r"(?:std::string_view|std::span<[^<>]*>|const (?:std::|Ref<|Handle<|Callback<|CancellationToken)[^&]*&|&&) (\w+)")


class Task(NamedTuple):  # a function that waits
    path: str
    place: int
    owner: str  # the class
    name: str
    parameters: str
    body: str


texts = {}  # of all sources but tests, without comments
folders = defaultdict(list)  # the sources in each
classes = defaultdict(list)  # by name: where one begins, and its bases
bodies = defaultdict(list)  # by source: the classes in it
tasks = defaultdict(list)  # by name
services = set()


def read(root):
    for path in sorted(root.rglob("*")):
        text = path.read_text() if re.search(r"(?<!Test)(?<!Bench)\.(h|cpp)$", path.name) else ""
        if path.suffix == ".h" or re.search(r"Task<|Forget\(|Bind<", text):
            texts[str(path.relative_to(root))] = without_texts(text)
    for path, text in texts.items():
        folders[path.rpartition("/")[0]].append(path)
        services.update(SERVICE.findall(text))
        aliases = dict(ALIAS.findall(text))
        for found in CLASS.finditer(text):
            bases = re.findall(r"(\w+)\s*(?:,|$)", without_templates(found[2] or ""))
            classes[found[1]].append((path, found.end() - 1, [aliases.get(base, base) for base in bases]))
            bodies[path].append((found.end() - 1, found[1]))
    for path, text in texts.items():
        for task in find_tasks(path, text) if WAIT in text else ():
            tasks[task.name].append(task)


def find_tasks(path, text):
    for found in TASK.finditer(text):
        head = closing(text, found.end() - 1)
        if begin := BODY.match(text, head):
            body = text[begin.end() - 1:closing(text, begin.end() - 1)]
            if WAIT in body:
                owner = re.findall(r"(\w+)(?:<[\w, ]*>)?::", found[1]) or [class_at(path, found.start())]
                yield Task(path, found.start(2), owner[-1], found[2], text[found.end():head], body)


def without_templates(text):
    while (shorter := re.sub(r"<[^<>;{}]*>", "", text)) != text:
        text = shorter
    return text


def class_at(path, place):
    """Gives the class whose function stands there."""
    inside = [name for begin, name in bodies[path] if begin < place < closing(texts[path], begin)]
    before = [found[1] for found in FUNCTION.finditer(texts[path], 0, place)]
    return (inside or before or [""])[-1]


@cache
def family(name):
    """Gives a class and all that it derives from."""
    return {name}.union(*(family(base) for _, _, bases in classes.get(name, ()) for base in bases if base != name))


@cache
def own_members(name):
    """Gives what each object of a class has."""
    members = set()
    for path, begin, _ in classes.get(name, ()):
        text, parts, place, end = texts[path], [], begin + 1, closing(texts[path], begin) - 1
        while found := re.compile(r"[([{]").search(text, place, end):
            parts += text[place:found.start()], ";" if found[0] == "{" else "()"
            place = closing(text, found.start())
        for part in re.split(r";|\b(?:public|protected|private):", without_templates("".join(parts) + text[place:end])):
            if not SHARED.match(part):
                part = re.sub(r"=[^,]*", "", part)
                members.update(re.findall(r"(\w+)\(\)", part)[:1] or re.findall(r"(\w+)\s*(?=,|\[|$)", part))
    return members


@cache
def members(name):
    return set().union(*map(own_members, family(name)))


@cache
def words_after_wait(body):
    """Gives what is named after the first wait: in the rest, in a loop around it, and in closures that are used there."""
    used = rest = body.find(WAIT)
    while operand := OPERAND.match(body, rest):
        rest = closing(body, operand.end())
    for loop in LOOP.finditer(body, 0, used):
        head = loop.end() if loop[0] == "do" else closing(body, loop.end() + 1)
        end = closing(body, head + 1) if body.startswith(" {", head) else body.find(";", head)
        if end > used:
            walks = re.match(r" \([^;]* : ", body[loop.end():head])
            used = rest = head if walks else loop.end()
            break
    words = set(WORD.findall(body, rest)).union(TAKER.findall(re.split(r"[;{}]", body[:body.find(WAIT)])[-1]))
    for closure in CLOSURE.finditer(body, 0, rest):
        if closure.start() > used or closure[1] and re.search(rf"\b{closure[1]}\b", body[used:]):
            words.update(WORD.findall(body, closure.end(), closing(body, closure.end() - 1)))
    return words


def needs_owner(task, *callers):
    """Whether it uses an object after a wait that is not counted, or awaits a function that does."""
    if task.name not in own_members(task.owner) or "RefCounted" in family(task.owner):
        return False
    own = members(task.owner) | {"this"}
    # A reference may lead there, too.
    own.update(re.findall(r"&\s*(\w+)", task.parameters))
    own.update(name for name, place in re.findall(r"&\s*(\w+) = (\w+)[\[.;]", task.body) if place in own)
    if not own.isdisjoint(words_after_wait(task.body)):
        return True
    awaited = re.findall(rf"{WAIT} (?:\w+::)*(\w+)\(", task.body)
    return any(needs_owner(other, task, *callers) for name in awaited for other in tasks.get(name, ())
               if other.owner in family(task.owner) and other not in (task, *callers))


def mentions(task):
    """Gives what stands before and behind the name of a function, wherever its family names it."""
    heirs = {name for name in classes if task.owner in family(name)}
    homes = {path.rpartition("/")[0] for name in heirs for path, _, _ in classes[name]}
    for path in (path for home in homes for path in folders[home] if task.name in texts[path]):
        text = texts[path]
        for found in re.finditer(rf"\b{task.name}\b", text):
            if class_at(path, found.start()) in heirs | family(task.owner):
                yield text[max(0, found.start() - 200):found.start()], text[closing(text, found.end()):][:9]


def outlives(task):
    """Whether it may go on without its object, which neither lives as long as the program nor ends its tasks itself."""
    if task.owner in services or any(ENDS_OR_STAYS.search(texts[path], begin, closing(texts[path], begin))
                                     for name in family(task.owner) for path, begin, _ in classes.get(name, ())):
        return False
    return any(behind.startswith(".Forget") and not before.endswith((".", "->")) for before, behind in mentions(task))


def waiting_closures():
    """Gives the place of each closure that captures something and waits itself."""
    for path, text in texts.items():
        for found in WAITING_CLOSURE.finditer(text):
            end = closing(text, found.end() - 1)
            inner = WAITING_CLOSURE.search(text, found.end(), end)
            if found[1] and WAIT in text[found.end():inner.start() if inner else end]:
                yield path, found.start()


def report(rule, places):
    lines = []
    for path, place in sorted(places):
        number = texts[path].count("\n", 0, place)
        lines.append(f"{path}:{number + 1}: {texts[path].splitlines()[number].strip()}")
    return [rule, *lines] if lines else []


if __name__ == "__main__":
    read(Path(sys.argv[1]))
    every = [task for same in tasks.values() for task in same]
    errors = report("Nobody can hold the objects of these tasks. End them in the destructor, or make them static.",
                    [task[:2] for task in every if needs_owner(task) and outlives(task)])
    errors += report("These use a parameter after a wait that only looks at a value. Take the value itself.",
                     [task[:2] for task in every if words_after_wait(task.body) & set(LOOKS.findall(task.parameters))])
    errors += report("The captures of these closures end with the first wait. Take them as parameters.", waiting_closures())
    sys.exit("\n".join(errors) or 0)

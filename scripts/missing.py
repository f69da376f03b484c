#!/usr/bin/python3
"""Gives every function that is declared and used but not written yet a body, so that the program links.

  missing.py SOURCES BUILD PROGRAM [COMPILER FLAGS…]

Reads the object files listed in BUILD/PROGRAM.objects and writes BUILD/PROGRAM.missing.o; the names go to
BUILD/PROGRAM.missing.txt. A body throws "not built yet: <name>". With a compiler, functions whose type has an
empty value give that instead, and the program counts the calls.
"""
import os
import pickle
import re
import subprocess
import sys
import zlib
from array import array
from pathlib import Path

SOURCES, BUILD, PROGRAM = Path(sys.argv[1]), Path(sys.argv[2]), sys.argv[3]
COMPILER = sys.argv[4:]
OWN = re.compile(r"^(?:\S+:|\s*)?\s*(?:[0-9a-f]+ )?([A-Z]) (_Z\S*7orvanta\S*)$")


def run(command, **more):
    return subprocess.run(command, capture_output=True, text=True, **more)


def mark(symbol):
    """64 bits that stand for a symbol: the store of their names would take ten times as long to read."""
    text = symbol.encode()
    return zlib.crc32(text) << 32 | zlib.crc32(text[::-1])


def symbols():
    """Our symbols that are used but not defined, and the marks of the defined ones. Only changed objects are read."""
    store = BUILD / f"{PROGRAM}.marks"
    try:
        known = pickle.loads(store.read_bytes())
    except (OSError, pickle.PickleError, EOFError):
        known = {}
    now = {}
    for name in (BUILD / f"{PROGRAM}.objects").read_text().split():
        stat = os.stat(BUILD / name)
        old = known.get(name)
        now[name] = old if old and old[0] == (stat.st_mtime_ns, stat.st_size) else ((stat.st_mtime_ns, stat.st_size), None, None)
    changed = [name for name, entry in now.items() if entry[1] is None]
    if changed:
        listing = BUILD / f"{PROGRAM}.changed"
        listing.write_text("\n".join(changed))
        output = run(["llvm-nm-16", "--print-file-name", f"@{listing}"], cwd=BUILD).stdout
        found = {name: (set(), array("Q")) for name in changed}
        for line in output.splitlines():
            place, _, rest = line.partition(": ")
            if "7orvanta" in rest:
                kind, symbol = rest.split()[-2:]
                if kind == "U":
                    found[place][0].add(symbol)
                elif kind.isupper():
                    found[place][1].append(mark(symbol))
        for name in changed:
            now[name] = (now[name][0], *found[name])
        store.write_bytes(pickle.dumps(now))
    used, defined = set(), set()
    for _, uses, defines in now.values():
        used |= uses
        defined.update(defines)
    return {symbol for symbol in used if mark(symbol) not in defined}, defined


def demangled(names):
    text = run(["llvm-cxxfilt-16"], input="\n".join(names)).stdout
    return re.sub(r"\[abi:\w+\]", "", text).splitlines()


def throwing(symbol, name):
    """Assembler text: a body, a table or a variable for one symbol. The jump leaves no frame, so a throw gets through."""
    text = name.replace("\\", "\\\\").replace('"', '\\"')
    if name.startswith("typeinfo for "):
        return f"""
.section .data.rel.ro,"aw"
.weak {symbol}
.p2align 3
{symbol}: .quad _ZTVN10__cxxabiv117__class_type_infoE+16
.quad 1f
.section .rodata
1: .string "{symbol[4:]}"
"""
    if name.startswith(("vtable for ", "VTT for ")):
        return f"""
.text
.p2align 4
1: leaq 2f(%rip), %rdi
jmp orvanta_not_built
.section .rodata
2: .string "{text}"
.section .data.rel.ro,"aw"
.weak {symbol}
.p2align 3
{symbol}: .quad 0, 0
.rept 510
.quad 1b
.endr
"""
    if not re.search(r"\)(?: const| volatile)?(?: &{1,2})?(?: \[clone .*\])?$", name):
        return f"""
.bss
.weak {symbol}
.p2align 4
{symbol}: .zero 4096
"""
    # A destructor must not throw: it says its name and returns.
    target = "orvanta_destructor_not_built" if "::~" in name else "orvanta_not_built"
    return f"""
.text
.weak {symbol}
.p2align 4
{symbol}: leaq 1f(%rip), %rdi
jmp {target}
.section .rodata
1: .string "{text}"
"""


def split_arguments(text):
    """The top-level commas of a parameter list."""
    depth, start = 0, 0
    for at, letter in enumerate(text):
        if letter in "(<[{":
            depth += 1
        elif letter in ")>]}":
            depth -= 1
        elif letter == "," and depth == 0:
            yield text[start:at].strip()
            start = at + 1
    if text.strip():
        yield text[start:].strip()


def parameter_list(name):
    """(qualified name, parameters, qualifiers) of a demangled function, or none."""
    match = re.search(r"\)( const)?$", name)
    if not match or not name.startswith("orvanta::"):
        return None
    depth, at = 0, match.start()
    while at >= 0:
        depth += (name[at] == ")") - (name[at] == "(")
        if depth == 0:
            break
        at -= 1
    return name[len("orvanta::"):at], name[at + 1:match.start()], match[1] or ""


def answer(name):
    """One line of C++ that answers with the empty value of the function's own type."""
    found = parameter_list(name)
    if not found:
        return None
    called, parameters, const = found
    parts = called.split("::")
    if re.search(r"[<({~ ]", called) or (len(parts) > 1 and parts[-1] == parts[-2]) or "..." in parameters:
        return None
    values = ", ".join(f"std::declval<{p}>()" for p in split_arguments(parameters))
    result = f"decltype({parts[-1]}({values}))"
    text = name.replace('"', '\\"')
    return f'auto {called}({parameters}){const} -> {result} {{ return NotBuilt<{result}>("{text}"); }}'


def homes():
    """Where each class is defined and each free function declared."""
    kind = re.compile(r"^[ \t]*(?:template ?<.*> ?)?(?:class|struct|enum(?: class| struct)?) (?:\[\[\w+\]\] )?(\w+)\b[^;]*?(?:\{|$)", re.M)
    free = re.compile(r"^(?:[\w:<>,&* \[\]]+?)[ &*](\w+)\(", re.M)
    classes, functions = {}, {}
    for path in sorted(SOURCES.glob("src/**/*.h")):
        text, name = path.read_text(), str(path.relative_to(SOURCES / "src"))
        for found in kind.findall(text):
            classes.setdefault(found, name)
        for found in free.findall(text):
            functions.setdefault(found, name)
    return classes, functions


def answers(missing):
    """Compiles the answering bodies, dropping what the compiler refuses; gives the object file, or none."""
    lines = [line for line in (answer(name) for name in missing) if line]
    if not lines:
        return None
    classes, functions = homes()
    headers = {"engine/base/NotBuilt.h", "engine/base/tasks/Task.h"}
    for line in lines:
        headers |= {classes[word] for word in re.findall(r"\w+", line) if word in classes}
        called = re.match(r"auto (?:(\w+)::)*(\w+)\(", line)
        if called and called[1] not in classes and called[2] in functions:
            headers.add(functions[called[2]])
    headers = {name for name in headers if (SOURCES / "src" / name).exists()}
    source, target = BUILD / f"{PROGRAM}.answers.cpp", BUILD / f"{PROGRAM}.answers.o"
    for _ in range(12):
        front = [f'#include "{name}"' for name in sorted(headers)] + ["namespace orvanta {"]
        source.write_text("\n".join(front + lines + ["}", ""]))
        result = run([*COMPILER, "-w", "-g0", "-ferror-limit=0", "-c", str(source), "-o", str(target)], cwd=SOURCES)
        if result.returncode == 0:
            return target
        wrong, lacking = set(), set()
        for at, kind in re.findall(rf"{re.escape(source.name)}:(\d+):\d+: (error|note):", result.stderr):
            wrong.add(int(at) - 1 - len(front))
        for name in re.findall(r"(?:forward declaration of|incomplete type) '(?:const )?(?:class |struct )?(?:orvanta::)?(\w+)'", result.stderr):
            if name in classes and classes[name] not in headers:
                lacking.add(classes[name])
        if lacking:
            headers |= lacking
            continue
        kept = [line for at, line in enumerate(lines) if at not in wrong]
        if len(kept) == len(lines):
            print(f"{source.name} does not compile; missing functions throw:\n" + result.stderr[:2000], file=sys.stderr)
            return None
        lines = kept
    return None


def main():
    missing, defined = symbols()
    missing = sorted(missing)
    target, listing = BUILD / f"{PROGRAM}.missing.o", BUILD / f"{PROGRAM}.missing.txt"
    names = demangled(missing) if missing else []
    text = "".join(f"{name}\n" for name in names)
    if target.exists() and listing.exists() and listing.read_text() == text:
        return
    answering = answers(names) if COMPILER else None
    given = set()
    if answering:
        given = {line.split()[-1] for line in run(["llvm-nm-16", "--defined-only", str(answering)]).stdout.splitlines()}
    assembler = "".join(throwing(s, n) for s, n in zip(missing, names) if s not in given)
    if answering:  # the answers themselves may use what is missing: the destructor of an empty list
        used = {line.split()[-1] for line in run(["llvm-nm-16", "--undefined-only", str(answering)]).stdout.splitlines()}
        more = sorted(s for s in used - given - set(missing) if "7orvanta" in s and mark(s) not in defined)
        assembler += "".join(throwing(s, n) for s, n in zip(more, demangled(more) if more else []))
    plain = BUILD / f"{PROGRAM}.throwing.o"
    subprocess.run(["clang++-16", "-x", "assembler", "-c", "-", "-o", str(plain)], check=True, text=True,
                   input=assembler + '\n.section .note.GNU-stack,"",@progbits\n')
    parts = [str(plain)] + ([str(answering)] if answering else [])
    subprocess.run(["ld.lld-16", "-r", "-o", str(target), *parts], check=True)
    listing.write_text(text)
    print(f"missing definitions: {len(names)}" + (f" ({sum(s in given for s in missing)} answer)" if answering else ""))


main()

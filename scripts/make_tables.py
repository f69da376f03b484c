#!/usr/bin/python3
"""Makes the tables src/config/texts.txt, constants.txt, hints.txt and events.txt into C++: make_tables.py SOURCE_FOLDER TARGET_FOLDER"""
import re
import sys
from pathlib import Path

folder, target = Path(sys.argv[1]), Path(sys.argv[2])
source = folder / "texts.txt"
tables = []
for number, line in enumerate(source.read_text().split("\n"), 1):
    head = re.fullmatch(r"(table|fixed) (\w+)(?: \+ (\w+))?: (.*)", line)
    field = re.fullmatch(r'    (\w+) (-|[^ "]+|"[^"]*")(?: ("(?:[^"\\]|\\.)*"))?', line)
    if head:
        tables.append((*head.groups(), []))
    elif field:
        tables[-1][4].append((field[1], field[2].strip('"'), field[3]))
    elif line and not line.startswith("#"):
        sys.exit(f"{source}:{number}: neither a table nor a text: {line}")


def write(path, text):  # an unchanged header compiles nothing anew
    if not path.exists() or path.read_text() != text:
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_text(text)


bodies = ['#include "config/LocalizedText.h"\n']
for kind, name, part, purpose, fields in tables:
    keyed = [f for f in fields if f[1] != "-"]
    lines = [f"    static LocalizedText {field};" for field, _, _ in keyed]
    lines += [f"    static constexpr std::string_view {field} = {text};" for field, key, text in fields if key == "-"]
    include = '#include "config/TextTableParts.h"\n' if part else ""
    write(target / f"config/texts/{name}.h", f"""#pragma once

#include "config/LocalizedText.h"
{include}
namespace orvanta::GlobalConstants {{

struct {name}{f" : {part}" if part else ""} {{ // {purpose}
""" + "\n".join(lines) + "\n};\n\n} // namespace orvanta::GlobalConstants\n")
    bodies[0] += f'#include "config/texts/{name}.h"\n'
    bodies += [f'constinit LocalizedText {name}::{field}{{"{key}"{f", {text}" if text else ""}}};' for field, key, text in keyed]

listed = [(name, fields) for kind, name, _, _, fields in tables if kind == "table"]
write(target / "config/texts/All.cpp", bodies[0] + "\nnamespace orvanta {\nnamespace GlobalConstants {\n\n" + "\n".join(bodies[1:]) +
      "\n\n} // namespace GlobalConstants\n\nnamespace {\nusing namespace GlobalConstants;\n" +
      "".join(f"LocalizedText* const {name}Texts[] = {{{', '.join(f'&{name}::{f}' for f, key, _ in fields if key != '-')}}};\n"
              for name, fields in listed) +
      "const TextTable tables[] = {\n" + "".join(f'    {{"{name}", {name}Texts}},\n' for name, _ in listed) +
      "};\n} // namespace\n\nstd::span<const TextTable> LocalizedTables() {\n    return tables;\n}\n\n} // namespace orvanta\n")

# The client constants: members of a base class, and a list that says how each is read from the configuration.
source = folder / "constants.txt"
types = {"int": "int32_t", "number": "int32_t", "flag": "bool", "text": "std::string"}
members, definitions, rules, settings = [], [], [], []
for number, line in enumerate(source.read_text().split("\n"), 1):
    constant = re.fullmatch(r"([\w-]+) (\w+)(?: = (\S+))?(?: (.*))?", line)
    if not constant:
        if line and not line.startswith("#"):
            sys.exit(f"{source}:{number}: not a constant: {line}")
        members.append(line.replace("# ", "    // ").split(": ")[0] if number > 13 else "")
        continue
    kind, name, key, value = constant.groups()
    type_name = types.get(kind, "std::vector<std::string>")
    if kind.endswith("list"):
        value = (value or "").replace('" "', '", "')
    if value == "@":
        value = ""
        settings.append(f'    ConstantValues::{name} = StartSettings::Text("{name}");')
    members.append(f"    static {type_name} {name};")
    definitions.append(f"{type_name} ConstantValues::{name}{{{value}}};")
    rules.append(f'    {{"{key or name}", ConstantRule::{kind.replace("-", "_")}, &ConstantValues::{name}}},')
write(target / "config/ConstantValues.h", """#pragma once

namespace orvanta {

struct ConstantValues {
""" + re.sub(r"\n{3,}", "\n\n", "\n".join(members).strip("\n")) + """
};

enum class ConstantRule : uint8_t { int_, number, flag, text, list, keep_list, sure_list };
struct ConstantEntry {
    std::string_view Key;
    ConstantRule Rule;
    std::variant<int32_t*, bool*, std::string*, std::vector<std::string>*> Place;
};
std::span<const ConstantEntry> AllConstants();
void TakeConstantsFromStartSettings(); // addresses and keys of this installation

} // namespace orvanta
""")
write(target / "config/ConstantValues.cpp", '#include "config/ConstantValues.h"\n\n#include "core/settings/StartSettings.h"\n\nnamespace orvanta {\n\n' +
      "\n".join(definitions) + "\n\nstatic const ConstantEntry entries[] = {\n" + "\n".join(rules).replace("::int,", "::int_,") +
      "\n};\n\nstd::span<const ConstantEntry> AllConstants() {\n    return entries;\n}\n\n"
      "void TakeConstantsFromStartSettings() {\n" + "\n".join(settings) + "\n}\n\n} // namespace orvanta\n")

# The texts that are there before any locale: two maps, built at their first use.
source = folder / "hints.txt"
hints, messages = {}, {}
for number, line in enumerate(source.read_text().split("\n"), 1):
    language = re.fullmatch(r"\[(\w+)\]", line)
    message = re.fullmatch(r"(\w+) =(?: (.*))?", line)
    quote = lambda text: '"' + (text or "").replace("\\", "\\\\").replace('"', '\\"') + '"'
    if language:
        hints[language[1]], messages[language[1]] = [], []
        texts, pairs = hints[language[1]], messages[language[1]]
    elif line.startswith("- "):
        texts.append(quote(line[2:]))
    elif message:
        pairs.append(f'{{"{message[1]}", {quote(message[2])}}}')
    elif line and not line.startswith("#"):
        sys.exit(f"{source}:{number}: neither a language, a hint nor a text: {line}")


def table(languages):
    return "".join(f'\n        {{"{code}", {{{", ".join(texts)}}}}},' for code, texts in languages.items())


write(target / "config/HintsStrings.cpp", f"""#include "config/HintsStrings.h"

namespace orvanta::GlobalConstants {{

const OrderedMap<std::string, std::vector<std::string>>& HintsStrings::Hints() {{
    static const OrderedMap<std::string, std::vector<std::string>> hints{{{table(hints)}
    }};
    return hints;
}}

const OrderedMap<std::string, HintsStrings::Texts>& HintsStrings::PreloaderMessages() {{
    static const OrderedMap<std::string, Texts> messages{{{table(messages)}
    }};
    return messages;
}}

}} // namespace orvanta::GlobalConstants
""")

# The analytics events: for each a method that fills one, a method that sends one, and a record that reads one back.
source = folder / "events.txt"
events = []
for number, line in enumerate(source.read_text().split("\n"), 1):
    event = re.fullmatch(r"(\d+) (\w+): (.*)", line)
    enumeration = re.fullmatch(r"    (\w+): (.*)", line)
    if event:
        events.append((event[1], event[2], [tuple(part.split(" ")) for part in event[3].split(", ")], {}))
    elif enumeration:
        events[-1][3][enumeration[1]] = enumeration[2]
    elif line and not line.startswith("#"):
        sys.exit(f"{source}:{number}: not an event: {line}")

kinds = {"F": ("double", "double"), "I": ("int64_t", "int64_t"), "S": ("Text", "std::string")}
enums, methods, bodies = [], [], []
for number, name, places, choices in events:
    parameters, arguments, fields, fills, reads = [], [], [], [], []
    for place, parameter in places:
        taken, field = kinds[place[0]]
        member = parameter[0].upper() + parameter[1:]
        given = f"std::move({parameter})" if place[0] == "S" else parameter
        missing = f'"{place} is null, but expected a value for {member})"'
        if parameter in choices:
            taken = field = f"AnalyticsEvent{name}{member}"
            members = choices[parameter]
            enums.append(f"enum class {field} : int32_t {{ {members} }};\n"
                         f"BOOST_DESCRIBE_ENUM({field}, {re.sub(r' = -?[0-9]+', '', members)})")
            missing = f'"ev.{place} is null, but expected a value for {member}"'
        value = f"Read(event.{place}, {missing})"
        parameters.append(f"{taken} {parameter}")
        arguments.append(given)
        fields.append(f"        {field} {member};\n")
        fills.append(f"    event.{place} = {f'static_cast<int32_t>({parameter})' if parameter in choices else given};\n")
        reads.append(f"{member}({f'static_cast<{field}>({value})' if parameter in choices else value})")
    taken = ", ".join(parameters)
    methods.append(f"""    struct Event{name} {{
        explicit Event{name}(const IAnalyticsEvent& event);
{"".join(fields)}    }};
    static IAnalyticsEvent& Build{name}(IAnalyticsEvent& event, {taken});
    Task<> Send{name}({taken});
""")
    bodies.append(f"""AnalyticsEvents::Event{name}::Event{name}(const IAnalyticsEvent& event)
    : {", ".join(reads)} {{}}

IAnalyticsEvent& AnalyticsEvents::Build{name}(IAnalyticsEvent& event, {taken}) {{
    event.EventId = {number};
{"".join(fills)}    return event;
}}

Task<> AnalyticsEvents::Send{name}({taken}) {{
    IAnalyticsEvent event = _sender.BuildEvent();
    return _sender.SendEvent(Build{name}(event, {", ".join(arguments)}));
}}
""")
write(target / "platform/AnalyticsEvents.h", """#pragma once

#include "platform/statistics/IAnalyticsEventsSender.h"

namespace orvanta {

""" + "\n".join(enums) + """

// Everything that is counted for the analytics store. Send...: makes an event and hands it over. Build...: fills the
// caller's own, and leaves places that the event does not name. Event...: reads one back; InvalidOperationError when a
// place is empty.
class AnalyticsEvents {
public:
    using Text = std::optional<std::string>; // none leaves its place empty
    explicit AnalyticsEvents(IAnalyticsEventsSender& sender) : _sender(sender) {}

""" + "\n".join(methods) + """
private:
    IAnalyticsEventsSender& _sender;
};

} // namespace orvanta
""")
write(target / "platform/AnalyticsEvents.cpp", """#include "platform/AnalyticsEvents.h"

#include "engine/base/Error.h"
#include "net/messages/StatisticsMessages.h"

namespace orvanta {

template <class T> static const T& Read(const std::optional<T>& place, const char* missing) {
    if (!place) throw InvalidOperationError(std::string("Field ") + missing);
    return *place;
}

""" + "\n".join(bodies) + "\n} // namespace orvanta\n")

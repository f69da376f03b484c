/*
 * Reads text descriptions and turns each into a Kind with all that it inherits. ReadAll splits the
 * files into entries, collects every family first and completes the kinds afterwards, so a kind
 * may use a family from a later file. Completing puts the family's statements before the kind's
 * own and fills in variables last; Last and Setting then search from the end, so the latest
 * statement wins. Templates and IconNames work out names from ids, levels and looks. An entry that
 * breaks the format is logged and left out, and the others are still read.
 */
#include "assets/kinds/Kind.h"

namespace orvanta {

namespace {

constexpr int32_t MostAncestors = 16;

std::vector<std::string> WordsOf(std::string_view text) {
    std::vector<std::string> words = Strings::Split(text, ' ');
    std::erase(words, "");
    return words;
}

using Entry = std::vector<KindStatement>; // a family or a kind: its head, then what is said of it

// An entry begins at the left margin. A statement ends with its line or at a semicolon, but not inside a record.
std::vector<Entry> SplitEntries(std::string_view text, const std::string& file) {
    // Only a line that starts with a letter opens an entry, so each one has a head and entry[0]
    // can be used without a test. Text before the first such line is dropped. The line "oak Old
    // 12; scale 2" gives the statements "oak Old 12" and "scale 2".
    std::vector<Entry> entries;
    std::string statement;
    int32_t number = 0, firstLine = 0, depth = 0;
    const auto end = [&] {
        if (!statement.empty() && !entries.empty())
            entries.back().push_back({std::string(Strings::Trim(statement)), Format("{0}:{1}", file, firstLine)});
        statement.clear();
    };
    for (const std::string& whole : Strings::Split(text, '\n')) {
        ++number;
        const std::string_view line = std::string_view(whole).substr(0, whole.find("//"));
        if (!line.empty() && std::isalpha(uint8_t(line[0]))) {
            // A record that was left open does not swallow the next entry.
            end();
            depth = 0;
            entries.emplace_back();
        }
        for (const char c : line) {
            depth += (c == '{') - (c == '}');
            if (statement.empty()) firstLine = number;
            if (c == ';' && depth <= 0)
                end();
            else if (!statement.empty() || !std::isspace(uint8_t(c)))
                statement += c;
        }
        if (depth <= 0) end();
    }
    end();
    return entries;
}

class Families {
public:
    void Add(const Entry& entry) {
        const std::vector<std::string> names = entry[0].Arguments();
        if (names.empty()) entry[0].Fail("a family needs a name");
        if (!_entries.emplace(names[0], entry).second) entry[0].Fail("there is such a family already");
    }

    // The family of the view class that a kind names last comes in where that class is named.
    Kind Complete(const Kind& begun, const Entry& entry) {
        Kind kind;
        // The last view is known only when all statements are in, so the first pass finds it. If a
        // family has that name, the second pass starts again from begun, and Say brings the family
        // in just before the first statement that names the view. What is said after that still
        // overrides it.
        for (int32_t pass = 0; pass < 2; ++pass) {
            _awaitedView = kind.Setting("view");
            if (pass > 0 && !_entries.contains(_awaitedView)) break;
            kind = begun;
            Inherit(kind, std::string(entry[0].Word()), entry[0]);
            Say(kind, entry, /*isInherited=*/false, 0);
        }
        return kind;
    }

private:
    void Inherit(Kind& kind, const std::string& name, const KindStatement& asker, int32_t depth = 0) {
        const auto found = _entries.find(name);
        if (found == _entries.end()) asker.Fail("there is no family \"" + name + "\"");
        // A family that leads back to itself would recurse without end; here it stops at depth 17.
        if (depth > MostAncestors) asker.Fail("the family comes from itself");
        const Entry& entry = found->second;
        const std::vector<std::string> names = entry[0].Arguments();
        // Parents speak first, so the family's own statements and variables override theirs.
        for (size_t i = 1; i < names.size(); ++i) Inherit(kind, names[i], entry[0], depth + 1);
        Say(kind, entry, /*isInherited=*/true, depth);
    }

    void Say(Kind& kind, const Entry& entry, bool isInherited, int32_t depth) {
        for (KindStatement statement : std::span(entry).subspan(1)) {
            statement.IsInherited = isInherited;
            if (statement.Word() == "like") {
                for (const std::string& name : statement.Arguments()) Inherit(kind, name, statement, depth + 1);
            } else if (statement.Word() == "set") {
                // A later value replaces an earlier one. "set size .5" stores "0.5", and "set size
                // 1 2" stores "1 2".
                const std::vector<std::string> words = statement.Arguments();
                if (words.size() < 2) statement.Fail("set takes a name and a value");
                const std::string value = Strings::Join(" ", std::span(words).subspan(1));
                // Records know no number like ".5".
                kind.Variables[words[0]] = value[0] == '.' ? "0" + value : value;
            } else {
                // The awaited name is cleared as it is used, so the view's family comes in once
                // and may name the same view itself without recursing.
                if (statement.Word() == "view" && std::ranges::count(statement.Arguments(), _awaitedView) > 0)
                    Inherit(kind, std::exchange(_awaitedView, {}), statement, depth + 1);
                kind.Statements.push_back(std::move(statement));
            }
        }
    }

    std::map<std::string, Entry> _entries;
    std::string _awaitedView;
};

Kind MakeKind(const Entry& entry, const std::string& file, Families& families) {
    // "oak Old 12 13" has the title "Old" and the ids "12" and "13"; "oak Old" alone gets the id
    // "=Old".
    Kind kind{.File = file, .Ids = entry[0].Arguments()};
    if (kind.Ids.empty()) entry[0].Fail("a kind is its family, its title and its ids");
    kind.Title = kind.Ids[0];
    kind.Ids.erase(kind.Ids.begin());
    if (kind.Ids.empty()) kind.Ids.push_back("=" + kind.Title);
    kind = families.Complete(kind, entry);
    // Variables are filled in only now, so a value set by the kind also reaches the statements it
    // inherited.
    for (KindStatement& statement : kind.Statements) statement.Text = Kind::Filled(statement.Text, kind.Variables);
    for (const std::string& id : kind.Ids)
        if (id[0] != '=' && !std::isdigit(uint8_t(id[0]))) entry[0].Fail("an id is a class, or a name after \"=\"");
    return kind;
}

void Guarded(const std::function<void()>& read) {
    try {
        read();
    } catch (const FormatError& error) {
        Log::Write(LogKind::Error, nullptr, "{0}", error.Message());
    }
}

// A word that is no number counts as 1, and values are kept within 0 to 99: "1 x 120" gives 1, 1
// and 99.
std::vector<int32_t> NumbersOf(const KindStatement* statement) {
    std::vector<int32_t> numbers;
    if (!statement) return numbers;
    for (const std::string& word : statement->Arguments())
        numbers.push_back(std::clamp(Strings::ParseInt(word).value_or(1), 0, 99));
    return numbers;
}

} // namespace

std::string_view KindStatement::Word() const {
    return std::string_view(Text).substr(0, Text.find(' '));
}

std::string_view KindStatement::Head() const {
    return std::string_view(Text).substr(0, Text.find('{'));
}

// Word ends at a space and Head at a brace, so in box{"w":1} the word is longer than the head; the
// smaller size keeps substr from throwing.
std::vector<std::string> KindStatement::Arguments() const {
    return WordsOf(Head().substr(std::min(Word().size(), Head().size())));
}

Ref<Dictionary> KindStatement::Record() const {
    if (Head().size() == Text.size()) return New<Dictionary>();
    Value record;
    std::string error;
    if (!Json::TryRead(std::string_view(Text).substr(Head().size()), record, &error)) Fail(error);
    return Ref(record.AsDictionary());
}

bool KindStatement::IsShape() const {
    // Any word not listed counts as a shape, so a new setting has to be added here or Body() will
    // return it. Statements with "set" and "like" do not get this far, because Say uses them up.
    static const std::set<std::string_view> others{
        "add",   "bundle",   "clip",  "curve", "leaves", "event",    "folder", "icon",   "key",    "layer", "levels",
        "looks", "material", "needs", "node",  "plain",  "portrait", "scale",  "states", "suffix", "tag",   "view"};
    return !others.contains(Word());
}

void KindStatement::Fail(std::string_view why) const {
    throw FormatError(Place + ": " + std::string(why));
}

std::vector<Kind> Kind::ReadAll(std::span<const std::pair<std::string, std::string>> files) {
    Families families;
    std::vector<std::pair<std::string, Entry>> entries;
    for (const auto& [name, text] : files)
        for (Entry& entry : SplitEntries(text, "Kinds/" + name + ".kinds")) {
            if (entry[0].Word() == "family")
                Guarded([&] { families.Add(entry); });
            else
                entries.emplace_back(name, std::move(entry));
        }
    std::vector<Kind> kinds;
    std::set<std::string> titles;
    for (const auto& filed : entries)
        Guarded([&] {
            Kind kind = MakeKind(filed.second, filed.first, families);
            if (!titles.insert(kind.Title).second) filed.second[0].Fail("there is a kind of this title already");
            kinds.push_back(std::move(kind));
        });
    return kinds;
}

// A variable name is made of lowercase letters. With w as 3, "box $w $q" becomes "box 3 $q", as
// unknown names stay in place. Inserted values are not searched again, so they cannot cause an
// endless loop.
std::string Kind::Filled(std::string_view text, const Values& values) {
    std::string filled;
    for (size_t sign = text.find('$'); sign != text.npos; sign = text.find('$')) {
        size_t end = sign + 1;
        while (end < text.size() && std::islower(uint8_t(text[end]))) ++end;
        const auto found = values.find(text.substr(sign + 1, end - sign - 1));
        filled += text.substr(0, found == values.end() ? end : sign);
        if (found != values.end()) filled += found->second;
        text.remove_prefix(end);
    }
    return filled += text;
}

const KindStatement* Kind::Last(std::string_view word) const {
    const auto found = std::find_if(Statements.rbegin(), Statements.rend(),
                                    [word](const KindStatement& statement) { return statement.Word() == word; });
    return found == Statements.rend() ? nullptr : &*found;
}

// The result is also empty when the last such statement has no argument, so a bare word in a kind
// switches off its family's setting.
std::string Kind::Setting(std::string_view word) const {
    const KindStatement* statement = Last(word);
    const std::vector<std::string> arguments = statement ? statement->Arguments() : std::vector<std::string>();
    return arguments.empty() ? "" : arguments[0];
}

// A repaint holds for the whole body, also for the shapes of its family.
std::vector<KindStatement> Kind::Body() const {
    std::vector<KindStatement> body;
    std::ranges::copy_if(Statements, std::back_inserter(body), &KindStatement::IsShape);
    // The order within both groups is kept, so lines that were inherited first stay first.
    std::ranges::stable_partition(
        body, [](const KindStatement& line) { return line.Word() == "paint" || line.Word() == "level"; });
    return body;
}

int32_t Kind::LookCount() const {
    return std::max(int32_t(NumbersOf(Last("looks")).size()), 1);
}

std::vector<KindTemplateName> Kind::Templates() const {
    const std::string folder = Setting("folder") + "/", suffix = Setting("suffix");
    const std::vector<int32_t> levels = NumbersOf(Last("levels")), looks = NumbersOf(Last("looks"));
    // A single number is the last level, while several give the first and the last: "levels 3"
    // runs from 1 to 3, and "levels 2 4" from 2 to 4.
    const int32_t first = levels.size() > 1 ? levels[0] : 1, last = levels.empty() ? 1 : levels.back();
    // Each number in looks is the level where a look begins: with "looks 1 5", level 4 has look 1
    // and level 5 has look 2.
    const auto lookOf = [&](int32_t level) {
        return std::max(int32_t(std::ranges::count_if(looks, [level](int32_t from) { return from <= level; })), 1);
    };
    std::vector<KindTemplateName> names;
    for (const std::string& id : Ids) {
        // A name with "#" is repeated for each level, so "=Oak#" with "levels 2" gives Oak1 and
        // Oak2; without "#" there is one template. A name that contains a slash is used whole,
        // without folder and suffix.
        if (id[0] == '=') {
            const bool hasLevels = id.find('#') != id.npos;
            for (int32_t level = hasLevels ? first : 1; level <= (hasLevels ? last : 1); ++level) {
                const std::string name = Strings::Replace(id.substr(1), "#", std::to_string(level));
                names.push_back({name.find('/') == name.npos ? folder + name + suffix : name, name, "", level,
                                 hasLevels ? lookOf(level) : 1});
            }
            continue;
        }
        // The id "120b" splits into class "120" and tail "b". At level 2 the code is 122, and
        // "122b" stands between folder and suffix.
        const std::string classId = id.substr(0, id.find_first_not_of("0123456789")), tail = id.substr(classId.size());
        for (int32_t level = first; level <= last; ++level) {
            const std::string code = std::to_string(Strings::ParseInt(classId).value_or(0) + level);
            names.push_back({folder + code + tail + suffix, code, classId, level, lookOf(level)});
        }
    }
    return names;
}

std::vector<std::string> Kind::IconNames() const {
    const KindStatement* icon = Last("icon");
    if (!icon || Setting("icon") == "none") return {};
    std::vector<std::string> names = icon->Arguments();
    const bool withCodes = std::erase(names, "codeless") == 0;
    for (const KindTemplateName& name : Templates()) {
        // The class is added at level 1 only, so that it appears once for an id. With "levels 3",
        // the id 120 gives 120, 121, 122 and 123; with "codeless" it gives just 120.
        if (!name.ClassId.empty() && name.Level == 1) names.push_back(name.ClassId);
        if (withCodes && Strings::ParseInt(name.Code)) names.push_back(name.Code);
    }
    return names;
}

} // namespace orvanta

/*
 * Joins the JSON files of a folder into one tree and turns their short notation into the sections
 * that the client reads. The constructor does it all in a fixed order: join the files, lay the
 * variant over them, fill in dates and addresses, then write out each section with the help of
 * "kinds", which is itself left out. Text that cannot be understood throws a JsonError, while
 * files that contradict each other are only noted in the conflicts. The two static functions do
 * the arithmetic of weeks, which begin on Monday at midnight UTC.
 */
#include "practice/PracticeConfig.h"

#include "core/settings/StartSettings.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeFiles.h"
#include "practice/PracticeLevels.h"

namespace orvanta {
namespace {

constexpr int64_t secondsOfDay = 86400, secondsOfWeek = 7 * secondsOfDay;

// "week+2.5" is Wednesday noon of the running week, so that events come again.
Value DateFor(std::string_view written, int64_t startOfWeek) {
    const std::optional<double> days = Strings::ParseDouble(written);
    if (!days) throw JsonError("\"week+" + std::string(written) + "\" is no day of the week");
    // For "week+2.5" this adds 2.5 * 86400 = 216,000 seconds to Monday's midnight. The result has
    // 32 bits, like other moments in seconds.
    return static_cast<int32_t>(startOfWeek + static_cast<int64_t>(*days * secondsOfDay));
}

// What only the running server knows: dates, and addresses of its own ("server:/path").
void SetDatesAndAddresses(Dictionary& table, int64_t startOfWeek) {
    constexpr std::string_view week = "week+", server = "server:";
    for (const auto& [key, value] : table) {
        if (value.AsDictionary() != nullptr) SetDatesAndAddresses(*value.AsDictionary(), startOfWeek);
        // A copy, because the first Set below may replace the value before the second test reads
        // the text. Only tables are searched, so such words within a list stay as written.
        const std::string text = value.AsText() ? *value.AsText() : "";
        if (text.starts_with(week)) table.Set(key, DateFor(text.substr(week.size()), startOfWeek));
        if (text.starts_with(server)) table.Set(key, StartSettings::Text("server_url") + text.substr(server.size()));
    }
}

bool IsScript(const Value& written) {
    return written.AsText() != nullptr && written.AsText()->starts_with("rules.");
}

// ["subtract", "user/resources/minerals", "@cost"] stands for the record that names each of these, and
// "rules.build" for the modifier that calls this script.
Value ModifierFor(const Value& written) {
    if (IsScript(written)) return rules::Record({{"modifier", "lua"}, {"lua_function", written}});
    const List* words = written.AsList();
    // What is no list, such as a record written out in full, passes unchanged.
    if (words == nullptr) return written;
    if (words->Count() < 3) throw JsonError("a modifier in short has a name, a place in the world and a value");
    const std::vector<std::string> place = Strings::Split((*words)[1].ToText(), '/');
    // The example above splits into class "user", object "resources" and name "minerals". A place
    // with more or fewer than three parts is refused.
    if (place.size() != 3) throw JsonError("\"" + (*words)[1].ToText() + "\" is no place in the world");
    const auto modifier = New<Dictionary>();
    // A fourth word is the condition, and further ones are ignored.
    if (words->Count() > 3) modifier->Set("if", (*words)[3]);
    modifier->Set("modifier", (*words)[0]);
    modifier->Set("class", place[0]);
    modifier->Set("object", place[1]);
    modifier->Set("name", place[2]);
    modifier->Set("value", (*words)[2]);
    return modifier;
}

// Lists of modifiers, however deep they stand.
Value ActionsFor(const Value& written) {
    // Only the entries of a list are taken for modifiers; a script's name that stands directly
    // under a key stays text. The result is built anew, and the written tree is left as it is.
    if (const List* modifiers = written.AsList()) {
        const auto list = New<List>();
        for (const Value& modifier : *modifiers) list->Add(ModifierFor(modifier));
        return list;
    }
    if (written.AsDictionary() == nullptr) return written;
    const auto actions = New<Dictionary>();
    for (const auto& [key, value] : *written.AsDictionary()) actions->Set(key, ActionsFor(value));
    return actions;
}

// "constants" are written as key: value; the client wants a record of each.
Value SectionFor(std::string_view name, const Value& written, const PracticeLevels& levels) {
    if (written.AsDictionary() == nullptr) return written;
    if (name == "actions") return ActionsFor(written);
    const auto section = New<Dictionary>();
    for (const auto& [key, value] : *written.AsDictionary()) {
        // {"buffs_round": 2} becomes {"buffs_round": {"value": 2}}.
        if (name == "constants")
            section->Set(key, rules::Record({{"value", value}}));
        else if (value.AsDictionary() != nullptr)
            levels.Expand(key, *value.AsDictionary(), *section);
        else
            section->Set(key, value);
    }
    // Quests hold modifiers too, which are written out after the levels have been expanded.
    return name == "quests" ? ActionsFor(section) : Value(section);
}

} // namespace

int64_t PracticeConfig::StartOfWeek(int64_t now) {
    // Day 0 of 1970 was a Thursday, so the first Monday is day 4. For 1,800,000,000, a Friday at
    // 08:00, the remainder is 374,400 and the week begins at 1,799,625,600. The added week keeps
    // the remainder from being negative when now is 0.
    constexpr int64_t firstMonday = 4 * secondsOfDay;
    return now - (now + secondsOfWeek - firstMonday) % secondsOfWeek;
}

int64_t PracticeConfig::NextOf(int64_t weekly, int64_t now) {
    // The remainder is negative if the given moment is still to come: with weekly 100 and now 40
    // it is -60, and the result is 100. If now is exactly such a moment, the result is a whole
    // week later.
    const int64_t since = (now - weekly) % secondsOfWeek;
    return now - since + (since < 0 ? 0 : secondsOfWeek);
}

PracticeConfig::PracticeConfig(const std::string& folder, const Dictionary* variant, int64_t now) {
    Dictionary written;
    for (const std::string& path : PracticeFiles::Below(folder, ".json")) {
        Join(written, *PracticeFiles::Tree(path), path.substr(folder.size() + 1) + ": ");
    }
    // Laid over after the join, so that its changes are no conflicts, and before the dates, so
    // that it may use "week+" and "server:" as well.
    if (variant != nullptr) PracticeFiles::LayOver(written, *variant);
    SetDatesAndAddresses(written, StartOfWeek(now));
    const PracticeLevels levels(written["kinds"].AsDictionary());
    for (const auto& [name, section] : written) {
        if (name != "kinds") _sections->Set(name, SectionFor(name, section, levels));
    }
}

// Lists of words add up, such as the commands of an action type. Anything else may be said only once.
void PracticeConfig::Join(Dictionary& all, const Dictionary& file, const std::string& place) {
    // An empty list counts as words too. A list with a script's name does not, since it holds
    // modifiers, whose order and number matter to whoever wrote them.
    const auto isWords = [](const List* list) {
        return list != nullptr &&
               std::ranges::all_of(*list, [](const Value& word) { return word.AsText() && !IsScript(word); });
    };
    for (const auto& [key, value] : file) {
        if (all.Add(key, value)) continue;
        const Value& known = all[key];
        if (known.AsDictionary() != nullptr && value.AsDictionary() != nullptr) {
            Join(*known.AsDictionary(), *value.AsDictionary(), place + key + "/");
        } else if (isWords(known.AsList()) && isWords(value.AsList())) {
            for (const Value& word : *value.AsList()) {
                // ["a", "b"] and ["b", "c"] make ["a", "b", "c"].
                if (std::ranges::count(*known.AsList(), word) == 0) known.AsList()->Add(word);
            }
        } else if (Json::Write(known) != Json::Write(value)) {
            _conflicts.push_back(place + key);
        }
    }
}

} // namespace orvanta

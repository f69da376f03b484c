/*
 * Turns one written description of a class into the entries of its levels, each under its own
 * code. Expand has WithKinds merge the kinds named by "like" beneath the description, numbers the
 * levels, and has WriteLevel fill each entry. WriteLevel lays the changes for that level over a
 * copy and asks AfterSteps how far each value has grown. LayOver is the merge rule of both stages.
 * A description with neither "levels" nor "single", or under a key that is no number, is stored
 * merged but not expanded.
 */
#include "practice/PracticeLevels.h"

#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "model/modifiers/ModifierValues.h"

namespace orvanta {
namespace {

// Kinds that name each other in a circle would recurse without end, so WithKinds gives up beyond
// this depth.
constexpr int32_t deepestKind = 8;
constexpr std::string_view notation[] = {"levels", "from_level", "first_code", "first_level", "variants",
                                         "single", "times",      "plus",       "most",        "rising"};

// Players read 1250 and 43000 more easily than 1244 and 42998.
int32_t Rounded(double number) {
    // The step is half a unit of the second digit. For 1244 it is 100 / 2 = 50, and 24.88 steps
    // round to 25, which makes 1250. Below 100 the step is 1, which also keeps zero away from the
    // logarithm.
    const double size = std::abs(number);
    const double step = size < 100 ? 1 : std::pow(10, std::floor(std::log10(size)) - 1) / 2;
    return static_cast<int32_t>(std::clamp(std::round(number / step) * step, -2e9, 2e9));
}

// What is no list counts as empty, so a missing key can be joined without a check.
Ref<List> Joined(const Value& first, const Value& second) {
    const auto both = New<List>();
    for (const Value* part : {&first, &second}) {
        if (part->AsList() == nullptr) continue;
        for (const Value& element : *part->AsList()) both->Add(element);
    }
    return both;
}

// The first level has made no step yet.
Value AfterSteps(const Dictionary& description, std::string_view key, int32_t steps) {
    const Value& written = description[key];
    if (const Dictionary* table = written.AsDictionary()) {
        // The last element holds for all further levels: of three values, five steps read index 2.
        if (const List* each = (*table)["each"].AsList()) return (*each)[std::min(steps, each->Count() - 1)];
        const List* adds = (*table)["adds"].AsList();
        if (adds == nullptr) return written;
        Value sum = New<List>();
        // The lists pile up: two steps join the first three of them.
        for (int32_t step = 0; step <= steps && step < adds->Count(); ++step) sum = Joined(sum, (*adds)[step]);
        return sum;
    }
    if (!written.AsInt() || steps == 0) return written;
    int32_t grown = written.ToInt();
    // Growth starts from the first value, not from the rounded one of the level before, so
    // rounding errors do not add up. 100 with the factor 1.5 is 337.5 after three steps and
    // becomes 340.
    if (const Value* factor = FindPath(&description, {"times", key}))
        grown = Rounded(grown * std::pow(factor->ToDouble(), steps));
    // This is added after the rounding and cut to a whole number once: 0.5 a step gives 1 after
    // three steps.
    if (const Value* step = FindPath(&description, {"plus", key}))
        grown += static_cast<int32_t>(step->ToDouble() * steps);
    const Value* most = FindPath(&description, {"most", key});
    return most != nullptr ? std::min(grown, most->ToInt()) : grown;
}

// Later values replace earlier ones, and null takes one away. Class words, changes by level and tables add up.
void LayOver(Dictionary& entry, const Dictionary& later) {
    for (const auto& [key, value] : later) {
        const bool isTable = key == "times" || key == "plus" || key == "most" || key == "provides";
        if (value.IsNone()) {
            entry.Remove(key);
        } else if (key == "classes" || key == "rising") {
            entry.Set(key, Joined(entry[key], value));
        } else if (key == "from_level") {
            // Each layer's table becomes one more element, so the changes of a kind and of the
            // class both stay, the class's own last.
            entry.Set(key, Joined(entry[key], value.AsList() ? value : New<List>(std::initializer_list<Value>{value})));
        } else if (isTable && entry[key].AsDictionary() != nullptr && value.AsDictionary() != nullptr) {
            const Ref<Dictionary> both = entry[key].AsDictionary()->Copy();
            LayOver(*both, *value.AsDictionary());
            entry.Set(key, both);
        } else {
            entry.Set(key, value);
        }
    }
}

// Changes for all levels up to this one apply in rising order, then those at its place in
// "levels". Growth is worked out afterwards, so a changed factor counts for all steps since the
// first level, not just from here on.
void WriteLevel(const Dictionary& description, int32_t level, int32_t steps, Dictionary& entry) {
    const Ref<Dictionary> special = description.Copy();
    const auto change = [&](const Value* values) {
        if (values != nullptr && values->AsDictionary() != nullptr) LayOver(*special, *values->AsDictionary());
    };
    if (const List* tables = description["from_level"].AsList()) {
        for (int32_t since = 0; since <= level; ++since) {
            for (const Value& table : *tables) change(FindPath(table.AsDictionary(), {IntKey(since)}));
        }
    }
    if (const List* listed = description["levels"].AsList()) change(&(*listed)[steps]);
    for (const auto& [key, written] : *special) {
        if (std::ranges::count(notation, key) > 0) continue;
        if (Value value = AfterSteps(*special, key, steps); !value.IsNone()) entry.Set(key, std::move(value));
    }
}

} // namespace

Ref<Dictionary> PracticeLevels::WithKinds(const Dictionary& written, int32_t depth) const {
    const auto description = New<Dictionary>();
    for (const std::string& name : Strings::Split(written["like"].ToText(), ' ')) {
        if (name.empty()) continue;
        const Dictionary* kind = _kinds != nullptr ? (*_kinds)[name].AsDictionary() : nullptr;
        if (kind == nullptr) throw JsonError("there is no kind \"" + name + "\"");
        if (depth > deepestKind) throw JsonError("the kind \"" + name + "\" is like itself");
        // The kind comes with its own kinds already merged. Of several kinds the later one wins,
        // and the description itself, laid on last, wins over them all.
        LayOver(*description, *WithKinds(*kind, depth + 1));
    }
    LayOver(*description, written);
    description->Remove("like");
    return description;
}

void PracticeLevels::Expand(std::string_view key, const Dictionary& written, Dictionary& section) const {
    const int32_t id = Strings::ParseInt(key).value_or(0);
    const Ref<Dictionary> description = WithKinds(written, 0);
    const bool isSingle = description->Contains("single");
    const Value& levels = (*description)["levels"];
    if (id == 0 || (levels.IsNone() && !isSingle)) return section.Set(key, description);

    const int32_t count = isSingle ? 1 : levels.AsList() != nullptr ? levels.AsList()->Count() : levels.ToInt();
    const int32_t firstLevel = rules::Int(*description, "first_level", 1);
    // Without "first_code", class 300 with three levels from 1 gets the codes 301 to 303. A single
    // one keeps its id as code.
    const int32_t firstCode = rules::Int(*description, "first_code", isSingle ? id : id + firstLevel);
    const bool isChain = !description->Contains("variants");
    for (int32_t steps = 0; steps < count; ++steps) {
        const int32_t code = firstCode + steps, level = firstLevel + steps;
        // Variants all show the first level and get no links here, yet WriteLevel still counts on
        // through them.
        const auto entry = rules::Record({{"code", code}, {"class_id", id}, {"level", isChain ? level : firstLevel}});
        if (isChain && steps > 0) entry->Set("UpgradeFrom", code - 1);
        if (isChain && steps + 1 < count) entry->Set("UpgradeTo", code + 1);
        WriteLevel(*description, level, steps, *entry);
        // These words go only to entries that lead on to another. The test comes after WriteLevel,
        // as the description may set or replace "UpgradeTo" itself.
        if (description->Contains("rising") && entry->Contains("UpgradeTo"))
            entry->Set("classes", Joined((*entry)["classes"], (*description)["rising"]));
        if (!section.Add(IntKey(code), entry)) throw JsonError("two classes have the code " + std::to_string(code));
    }
}

} // namespace orvanta

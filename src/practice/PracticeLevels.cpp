#include "practice/PracticeLevels.h"

#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "model/modifiers/ModifierValues.h"

namespace orvanta {
namespace {

constexpr int32_t deepestKind = 8;

// Players read 1250 and 43000 more easily than 1244 and 42998.
int32_t Rounded(double number) {
    const double size = std::abs(number);
    const double step = size < 100 ? 1 : std::pow(10, std::floor(std::log10(size)) - 1) / 2;
    return static_cast<int32_t>(std::clamp(std::round(number / step) * step, -2e9, 2e9));
}

Value AtLevel(const Value& written, int32_t level) {
    const Dictionary* rule = written.AsDictionary();
    if (rule == nullptr) return written;
    if (const List* each = (*rule)["each"].AsList()) return (*each)[std::min(level, each->Count()) - 1];
    if (!rule->Contains("from")) return written;
    const Value &from = (*rule)["from"], &most = (*rule)["most"];
    int32_t grown = from.ToInt();
    if (rule->Contains("plus")) grown += static_cast<int32_t>((*rule)["plus"].ToDouble() * (level - 1));
    if (rule->Contains("times") && level > 1) grown = Rounded(grown * std::pow((*rule)["times"].ToDouble(), level - 1));
    return most.IsNone() ? grown : std::min(grown, most.ToInt());
}

// Later values replace earlier ones, and null takes one away. Only the words of "classes" add up.
void LayOver(Dictionary& entry, const Dictionary& later) {
    for (const auto& [key, value] : later) {
        const List* words = key == "classes" ? entry[key].AsList() : nullptr;
        if (value.IsNone()) {
            entry.Remove(key);
        } else if (words == nullptr || value.AsList() == nullptr) {
            entry.Set(key, value);
        } else {
            const auto both = New<List>(*words);
            for (const Value& word : *value.AsList()) both->Add(word);
            entry.Set(key, both);
        }
    }
}

Ref<Dictionary> DescriptionOfLevel(const Dictionary& description, int32_t level) {
    const Ref<Dictionary> merged = description.Copy();
    for (int32_t since = 1; since <= level; ++since) {
        const Value* change = FindPath(&description, {"from_level", IntKey(since)});
        if (change != nullptr && change->AsDictionary() != nullptr) LayOver(*merged, *change->AsDictionary());
    }
    const List* listed = description["levels"].AsList();
    if (listed != nullptr && (*listed)[level - 1].AsDictionary())
        LayOver(*merged, *(*listed)[level - 1].AsDictionary());
    for (const char* notation : {"levels", "from_level", "first_code", "variants"}) merged->Remove(notation);
    return merged;
}

} // namespace

Ref<Dictionary> PracticeLevels::WithKinds(const Dictionary& written, int32_t depth) const {
    const auto description = New<Dictionary>();
    for (const std::string& name : Strings::Split(written["like"].ToText(), ' ')) {
        if (name.empty()) continue;
        const Dictionary* kind = _kinds != nullptr ? (*_kinds)[name].AsDictionary() : nullptr;
        if (kind == nullptr) throw JsonError("there is no kind \"" + name + "\"");
        if (depth > deepestKind) throw JsonError("the kind \"" + name + "\" is like itself");
        LayOver(*description, *WithKinds(*kind, depth + 1));
    }
    LayOver(*description, written);
    description->Remove("like");
    return description;
}

void PracticeLevels::Expand(std::string_view key, const Dictionary& written, Dictionary& section) const {
    const Ref<Dictionary> description = WithKinds(written, 0);
    const int32_t id = Strings::ParseInt(key).value_or(0);
    const Value& levels = (*description)["levels"];
    if (id == 0 || levels.IsNone()) return section.Set(key, description);

    const int32_t count = levels.AsList() != nullptr ? levels.AsList()->Count() : levels.ToInt();
    const int32_t first = description->Contains("first_code") ? (*description)["first_code"].ToInt() : id + 1;
    const bool isChain = !description->Contains("variants");
    for (int32_t level = 1; level <= count; ++level) {
        const int32_t code = first + level - 1;
        const auto entry = rules::Record({{"code", code}, {"class_id", id}, {"level", level}});
        if (isChain && level > 1) entry->Set("UpgradeFrom", code - 1);
        if (isChain && level < count) entry->Set("UpgradeTo", code + 1);
        const Ref<Dictionary> special = DescriptionOfLevel(*description, level);
        for (const auto& [name, value] : *special) entry->Set(name, AtLevel(value, level));
        if (!section.Add(IntKey(code), entry)) throw JsonError("two classes have the code " + std::to_string(code));
    }
}

} // namespace orvanta

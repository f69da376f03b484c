/*
 * Turns a modifier record into a call of the function it names. ExecuteModifier resolves the
 * record's values, weighs "if" and "skip_on_client", and passes the result to Call, which
 * dispatches by name, fires the callback and converts exceptions into error dictionaries. Numbers
 * read from the configuration item are raised on the way by the percentages that GetBuff sums from
 * two sections of the world. An error while resolving a record arises before Call's try block, so
 * it leaves ExecuteModifier as an exception.
 */
#include "model/modifiers/LibModifiers.h"

#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/log/LogSecrets.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/Maths.h"
#include "engine/base/text/Strings.h"
#include "model/modifiers/ModifierValues.h"
#include "model/rules/ModifiersCaller.h"
#include "model/world/LibModel.h"

namespace orvanta {

using namespace rules;

// "$field", "@variable" and "#key" stand for a value; everything else stands for itself.
static Value Resolved(const LibModifiers& modifiers, const Value& value, Dictionary& cmd, const Dictionary* item) {
    const std::string* text = value.AsText();
    const char sign = text != nullptr && !text->empty() ? text->front() : ' ';
    if (sign != '$' && sign != '@' && sign != '#') {
        return value;
    }
    const std::string_view name = std::string_view(*text).substr(1);
    // "#state" with object_id 1 reads map/1/state; a command without object_id raises an error
    // here.
    if (sign == '#') {
        return std::to_string(
            StaticDependenciesHolder::LibModel->Get(WorldSections::Map, TextIn(cmd, "object_id"), name));
    }
    if (sign == '$' && item == nullptr) {
        throw InvalidOperationError(*text + " was asked for, but there is no configuration item");
    }
    const Value* found = sign == '$' ? item->Find(name) : cmd.Find(name);
    // An absent field or variable counts as 0, so a sum can start from a variable nobody has set,
    // and an "if" on it does not hold.
    if (found == nullptr) {
        return "0";
    }
    // Lists and dictionaries must keep their kind for the modifiers that walk them. Texts leave
    // here too, so a number written as text gets no buff.
    if (IsEnumerable(*found)) {
        return *found;
    }
    return sign == '$' ? modifiers.GetBufferedValue(*found, name, *item).ToText() : found->ToText();
}

// A number skips the record when it is 0, so 2 or -1 lets it run; what is no number is read as a
// boolean text.
static bool Skips(const Value& condition) {
    if (const auto number = TryInt(condition)) {
        return *number == 0;
    }
    return Strings::ParseBool(condition.ToText()) == false;
}

Ref<Dictionary> LibModifiers::ExecuteModifier(const Dictionary* modifier, Dictionary& cmd, const Dictionary* item) {
    if (modifier == nullptr) {
        throw Error("Modifier is blank");
    }
    std::string name;
    const auto params = New<Dictionary>();
    // Entries are resolved in the record's order, so "if" can shield just those that follow it.
    for (const auto& [key, value] : *modifier) {
        if (value.IsNone()) {
            throw ArgumentError(key, "the record's value is missing");
        }
        // The name is taken as written, before any sign in it is resolved.
        if (key == "modifier") {
            name = value.ToText();
        }
        params->Set(key, Resolved(*this, value, cmd, item));
        if (key == "if") {
            // The values behind a condition that does not hold may not even exist.
            const std::string* text = (*params)[key].AsText();
            // A text that reads as 0 ends the loop early, perhaps before the name is known; the
            // check below then returns before Call. A plain number 0 or a text such as "false"
            // skips the record too, but after the other values were resolved.
            if (text != nullptr && TryInt(*text) == 0) {
                break;
            }
        }
    }
    if (const Value* condition = params->Find("if"); condition != nullptr && Skips(*condition)) {
        return nullptr;
    }
    if (Bool(*params, "skip_on_client", false)) {
        return nullptr;
    }
    return Call(name, *params, cmd, item);
}

// PingCallback stands inside the try block: a handler that throws turns the modifier's result into
// an error, although the modifier has already run. The callback also fires when the modifier
// returned an error dictionary.
Ref<Dictionary> LibModifiers::Call(std::string_view method, Dictionary& params, Dictionary& cmd,
                                   const Dictionary* item) {
    try {
        auto result = ModifiersCaller::Call(method, params, cmd, item);
        PingCallback();
        return result;
    } catch (...) {
        zoLog::Error(std::current_exception());
        const Value variables(Ref<Dictionary>{&cmd}), record(Ref<Dictionary>{&params});
        // Secrets are gathered from both dictionaries before either is written, because a variable
        // may have been resolved into params under another key.
        std::vector<std::string> secrets = LogSecrets::SecretValuesOf(variables);
        std::ranges::copy(LogSecrets::SecretValuesOf(record), std::back_inserter(secrets));
        zoLog::Error(this, "method: " + std::string(method) + "  cmd: " + LogSecrets::ToLogText(variables, secrets) +
                               " params: " + LogSecrets::ToLogText(record, secrets));
        return Record({{"exception:", ErrorMessage(std::current_exception())}});
    }
}

void LibModifiers::PingCallback() {
    if (!StaticDependenciesHolder::LibModel->DryMode) {
        Callback();
    }
}

// Raises a whole number by its buff in percent and rounds down: 100 with 17 % gives 117. Other
// values come back unchanged.
Value LibModifiers::GetBufferedValue(const Value& val, std::string_view key, const Dictionary& item) const {
    const auto number = IsEnumerable(val) ? std::nullopt : TryInt(val);
    if (!number) {
        return val;
    }
    // Both ways differ by rounding alone (15 % of 100 gives 115 or 114), and the server says which one it takes.
    const double buff = GetBuff(key, TextIn(item, "class_id", ""));
    // Multiplying first keeps 115 * 100 / 100 at exactly 115, while 1.15 * 100 falls just below
    // 115 as a double and is floored to 114.
    return ConfigConstants::buffs_round == 1 ? Maths::FloorToInt((buff + 100) * *number / 100)
                                             : Maths::FloorToInt((buff + 100) / 100 * *number);
}

// The boost is taken out of the first sum and added by the second, so the cap applies to each part
// separately. A buff of 30 with a boost of 5 and a cap of 12 gives min(25, 12) + 5 = 17.
int32_t LibModifiers::GetBuff(std::string_view key, std::string_view classId) const {
    return GetBuffValueFromSection(WorldSections::Buffs, "buffs_boosts", key, classId) +
           GetBuffValueFromSection(WorldSections::BuffsBoosts, "", key, classId);
}

double LibModifiers::GetBuffAmp(std::string_view key, std::string_view classId) const {
    return 100.0 + GetBuff(key, classId);
}

// The real world, even in a dry run: only the boosts to subtract come from the dry copy.
int32_t LibModifiers::GetBuffValueFromSection(std::string_view section, std::string_view subtract_section,
                                              std::string_view key, std::string_view class_id) const {
    LibModel& model = *StaticDependenciesHolder::LibModel;
    const Dictionary* buffs = model.world ? (*model.world)[section].AsDictionary() : nullptr;
    if (buffs == nullptr) {
        return 0;
    }
    int32_t sum = 0;
    for (const auto& [code, data] : *buffs) {
        const Dictionary* config = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(Int(Value(code)));
        // The test for an empty key matters: a configuration without "amp_field" reads as "" and
        // would otherwise match it.
        if (config == nullptr || key.empty() || TextIn(*config, "amp_field", "") != key) {
            continue;
        }
        // Without a filled list of texts in "affect_class" the buff applies to every class.
        const List* classes = (*config)["affect_class"].AsListOf(ValueKind::Text);
        if (classes != nullptr && classes->Count() > 0 && !Lists((*config)["affect_class"], class_id)) {
            continue;
        }
        const int32_t boost = subtract_section.empty() ? 0 : model.Get(subtract_section, code, "value");
        sum += GetBuffValue(data, config, boost);
    }
    return sum;
}

// Never below 0, even when the boost exceeds the value; without "buff_cap" the value is its own
// limit.
int32_t LibModifiers::GetBuffValue(const Value& buffModelData, const Dictionary* buffConfig, int32_t subtractValue) {
    const Dictionary* data = buffModelData.AsDictionary();
    if (buffConfig == nullptr || data == nullptr) {
        return 0;
    }
    const int32_t value = std::max(Int(*data, "value", 0) - subtractValue, 0);
    return std::min(value, Int(*buffConfig, "buff_cap", value));
}

Ref<Dictionary> LibModifiers::nothing(Dictionary&, Dictionary&, const Dictionary*) {
    return nullptr;
}

static const RegisteredService<LibModifiers> service;

} // namespace orvanta

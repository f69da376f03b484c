/*
 * Builds commands from key and value pairs and turns the changes of a dry run into prices and
 * gains. The resource prices share one search, FirstResourceChange, and differ only in the value
 * they subtract from or compare with. Without a matching change they return null, so a caller has
 * to dry-run the command first and still check the result.
 */
#include "sync/commands/Command.h"

#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "model/world/CostValueType.h"
#include "model/world/CrystalCost.h"
#include "model/world/LibModel.h"

namespace orvanta {

Command::Command(int32_t code, int32_t state, int32_t objectId, int32_t at, CommandParameters parameters,
                 int32_t commandVersion)
    : ActionBase(code, state, objectId, at, commandVersion) {
    for (const auto& [key, value] : parameters) AddParameter(key, value);
}

int32_t Command::Written(std::string_view key, int32_t missing) const {
    const Value* value = Parameters->Find(key);
    return value ? value->ToInt() : missing;
}

static int32_t InWorld(const ChangeValue& change) {
    return StaticDependenciesHolder::LibModel->Get(change.Class, change.Object, change.Name);
}

static Ref<CostValueType> CostOf(int32_t value, const ChangeValue& change) {
    // The name is dereferenced unchecked; FirstResourceChange has already matched it to a
    // ResourceType.
    return New<CostValueType>(value, *EnumNamed<ResourceType>(change.Name));
}

Ref<ChangeValue> Command::FirstResourceChange(Kinds kinds) const {
    return DryChanges.FindChange([kinds](const ChangeValue& change) {
        if (change.Class != WorldSections::User || change.Object != "resources") return false;
        const auto kind = EnumNamed<ResourceType>(change.Name);
        // The lambda copies only a view of the list; its values live until the caller's full
        // expression ends, which covers this search.
        return kind && std::ranges::find(kinds, *kind) != kinds.end();
    });
}

Ref<CostValueType> Command::Spent(Kinds kinds) const {
    const Ref<ChangeValue> change = FirstResourceChange(kinds);
    // Old minus new makes a price positive: uranium falling from 100 to 75 costs 25.
    return change ? CostOf(change->OldValue - change->Value, *change) : nullptr;
}

Ref<CostValueType> Command::SpentFromWorld(Kinds kinds) const {
    const Ref<ChangeValue> change = FirstResourceChange(kinds);
    return change ? CostOf(InWorld(*change) - change->Value, *change) : nullptr;
}

Ref<CostValueType> Command::GainedToWorld(Kinds kinds) const {
    const Ref<ChangeValue> change = FirstResourceChange(kinds);
    // The sign is turned round for gains: 100 in the world and 108 after the run give 8.
    return change ? CostOf(change->Value - InWorld(*change), *change) : nullptr;
}

Ref<CrystalCost> Command::SpentCrystals() const {
    const Ref<ChangeValue> change = DryChanges.FindChange([](const ChangeValue& each) {
        return each.Class == WorldSections::User && each.Object == "resources" && EnumNamed<CrystalType>(each.Name);
    });
    return change ? New<CrystalCost>(change->OldValue - change->Value, *EnumNamed<CrystalType>(change->Name)) : nullptr;
}

int32_t Command::Gained(std::string_view object, std::string_view name) const {
    return DiffInPath(WorldSections::User, object, name, true);
}

} // namespace orvanta

/*
 * Turns the changes and parameters of building commands into the costs, gains and times that
 * callers ask for. A command is run first, usually dry, and its readers then look at what that run
 * left in the command: resource readers go through the shared spent and gained helpers, while
 * collecting and boosting search DryChanges themselves. Collecting also remembers that it has run
 * dry, since its readers have no answer before that.
 */
#include "sync/commands/BuildingActions.h"

#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "render/pools/MasterAudioHelper.h"

namespace orvanta {

using enum ResourceType;

BuildAction::BuildAction(int32_t code, int32_t objectId, int32_t x, int32_t y, int32_t newId, int32_t check_cc_lvl,
                         bool dryOnly, int32_t factory_id)
    : ObjectCommand(code, 0, objectId, 0, {{"x", x}, {"y", y}})
    , _dryOnly(dryOnly) {
    // The defaults, -1 for the factory and 0 for the level, fail these tests, so the parameters
    // are left out entirely instead of being sent as placeholders.
    if (factory_id > 0) AddParameter("factory_id", factory_id);
    if (check_cc_lvl > 0) AddParameter("check_cc_lvl", check_cc_lvl);
    AddParameter("new_id", newId);
}

std::string BuildAction::Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) {
    // A command made with `dryOnly` stays dry even when the caller passes false; the other flags
    // go through unchanged.
    return ActionBase::Execute(dry || _dryOnly, sendAndCommit, doNotLogGets, clearDryWorld);
}

Ref<CostValueType> BuildAction::BuildCost() const {
    return SpentFromWorld({minerals, uranium, gold_ore});
}

Ref<CostValueType> SellAction::SellCost() const {
    return GainedToWorld({minerals, uranium, spice, gold_ore});
}

Ref<CostValueType> UpgradeAction::UpgradeCost() const {
    return Spent({minerals, uranium, gold_ore});
}

Ref<CostValueType> UpgradeAction::GetUpgradeCost() const {
    // Both the amount and a known resource name are needed; if either is missing, the cost comes
    // from the changes instead.
    const auto amount = (*Parameters)["upgradeCost"].AsInt();
    const auto resource = EnumNamed<ResourceType>((*Parameters)["upgradeResource"].ToText());
    return amount && resource ? New<CostValueType>(*amount, *resource) : UpgradeCost();
}

std::string CollectAction::Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) {
    // Once set, the flag stays set, so a later real run doesn't shut the readers off.
    _hasRunDry |= dry;
    return ObjectCommand::Execute(dry, sendAndCommit, doNotLogGets, clearDryWorld);
}

std::string CollectAction::ExecuteCheckLimit() {
    AddParameter("check_limit", 1);
    return Execute(/*dry=*/true, /*sendAndCommit=*/false, /*doNotLogGets=*/true, /*clearDryWorld=*/true);
}

std::string CollectAction::ExecuteNoLimit() {
    AddParameter("check_limit", 0);
    return Execute(/*dry=*/true, /*sendAndCommit=*/false, /*doNotLogGets=*/true, /*clearDryWorld=*/true);
}

Ref<CostValueType> CollectAction::CollectValue() const {
    if (!_hasRunDry) return nullptr;
    // The last change counts, so the search runs backwards.
    for (size_t place = DryChanges.size(); place-- > 0;) {
        // The change holds the new total, so the stored amount is subtracted: 500 in the model and
        // 620 in the change give 120.
        const ChangeValue& change = *DryChanges[place];
        const auto kind = EnumNamed<ResourceType>(change.Name);
        if (change.Class != WorldSections::User || change.Object != "resources" || !kind) continue;
        return New<CostValueType>(change.Value - Holder::LibModel->Get(WorldSections::User, "resources", change.Name),
                                  *kind);
    }
    // No resource changed: the answer is 0 of the kind the config names for this building, or null
    // if it names none.
    const Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(Code);
    const auto kind = item ? EnumNamed<ResourceType>((*item)["Resource"].ToText()) : std::nullopt;
    return kind ? New<CostValueType>(0, *kind) : nullptr;
}

int32_t CollectAction::OutValue() const {
    if (!_hasRunDry) return 0;
    const Ref<ChangeValue> change = DryChanges.FindChange(
        [](const ChangeValue& each) { return each.Class == WorldSections::Map && each.Name == "out"; });
    return change ? change->Value : Holder::LibModel->Get(WorldSections::Map, IntKey(ObjectId), "out");
}

Ref<CostValueType> GatherAction::GatherCost() const {
    return Spent({minerals, uranium, gold_ore});
}

Ref<CostValueType> BoostAction::BoostCost() const {
    return SpentFromWorld({spice});
}

int32_t BoostAction::SpiceNeeded() const {
    const Ref<CostValueType> cost = Spent({spice});
    return cost ? cost->Value : 0;
}

int32_t BoostAction::BoostPeriod() const {
    const Ref<ChangeValue> change = DryChanges.FindChange(WorldSections::Map, IntKey(ObjectId), "boost_till");
    // `boost_till` is a point in time: 5000 with At 1400 gives 3600, and one already past gives 0.
    return change ? std::max(change->Value - At, 0) : 0;
}

std::string LevelUpAction::Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) {
    std::string result = ActionBase::Execute(dry, sendAndCommit, doNotLogGets, clearDryWorld);
    // The sound is for a real run that returned no text; dry tries stay silent.
    if (!dry && result.empty()) MasterAudioHelper::Play2DSound("gui", "level_up");
    return result;
}

} // namespace orvanta

/*
 * Runs the tech lab: reads the statue it holds and that statue's buff from the world, colours the
 * lab's view to match, and hints when a statue can be deployed or made. The view follows the lab's
 * state, so a new game object and the switching on or off of a state's effects lead to
 * SetTechLabControllerState. Whether a statue can be made is worked out on demand and kept until a
 * state change drops the answer.
 */
#include "battle/buildings/TechLabBuilderMapObject.h"

#include "battle/ai/BuildingStates.h"
#include "battle/buildings/scenery/Statue.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/Names.h"
#include "config/texts/BubblesStrings.h"
#include "engine/base/ClassInfo.h"
#include "features/army/AllStatues.h"
#include "features/army/StatueItemData.h"
#include "visuals/buildings/TechLabViewController.h"

namespace orvanta {

using namespace objects;

static const Registered<TechLabBuilderMapObject> registered;

TechLabBuilderMapObject::~TechLabBuilderMapObject() = default;

int32_t TechLabBuilderMapObject::GetStatuesCount() {
    if (Holder::AppGlobalState->BattleOrReplay())
        return Holder::LibModel->GetFromOpponentWorldNoDry(WorldSections::User, "resources", "statues");
    return Holder::LibModel->GetOurOrVisitValue(WorldSections::User, "resources", "statues");
}

int32_t TechLabBuilderMapObject::GetBuffCode() const {
    return OwnOrOpponentValue("statue_buff_code");
}

int32_t TechLabBuilderMapObject::GetBuffValue() const {
    return OwnOrOpponentValue("statue_buff_value");
}

Ref<StatueItemData> TechLabBuilderMapObject::GetCurrentStatue() const {
    return Statue::Describe(ShownWorldValue(WorldSections::Map, ObjectId(), "statue"), GetBuffCode(), GetBuffValue());
}

// The exchange clears the dirty flag as it reads it, so the scan runs once after each reset. One
// unlocked statue of any type is enough for true.
bool TechLabBuilderMapObject::CanBuildStatue() {
    if (!std::exchange(_canBuildDirty, false)) return _canBuildValue;
    _canBuildValue = false;
    for (const auto& [type, statues] : AllStatues::GetAllStatues(this))
        _canBuildValue |= std::ranges::any_of(statues, [](const auto& statue) { return !statue->Locked; });
    return _canBuildValue;
}

// While the lab works but no statue is found, neither branch applies and the view keeps the colour
// it had.
void TechLabBuilderMapObject::UpdateControllerState() {
    if (!ObjStateIs<WorkingProcessState>())
        SetTechLabControllerState(StatueType::None);
    else if (const auto statue = GetCurrentStatue())
        SetTechLabControllerState(statue->Type);
}

void TechLabBuilderMapObject::SetTechLabControllerState(StatueType type) {
    if (auto* view = ComponentBelow<TechLabViewController>(GameObject())) view->SetColorAndWorkingByCrystalType(type);
}

void TechLabBuilderMapObject::GameObjectChanged() {
    BuilderMapObject::GameObjectChanged();
    UpdateControllerState();
}

// The reset comes before the base call, so that a hint refreshed during that call would not use
// the old answer.
void TechLabBuilderMapObject::OnStateChanged() {
    ResetCanBuildValue();
    BuilderMapObject::OnStateChanged();
}

void TechLabBuilderMapObject::DisableCurrentStateEffects() {
    BuilderMapObject::DisableCurrentStateEffects();
    if (ObjStateIs<WorkingProcessState>()) SetTechLabControllerState(StatueType::None);
}

void TechLabBuilderMapObject::EnableCurrentStateEffects() {
    BuilderMapObject::EnableCurrentStateEffects();
    UpdateControllerState();
}

// The full state is tested first, so a statue ready to deploy wins over the hint to make one.
// CanBuildStatue stands last to spare its scan when the other conditions already fail.
void TechLabBuilderMapObject::UpdateHintBubble() {
    const bool mayHint = LibModel->TutorialCompleted() && MayHintAt(ObjectTransform());
    if (mayHint && ObjStateIs<FullState>())
        ShowHint(nullptr, GlobalConstants::BubblesStrings::Deploy, "create");
    else if (mayHint && ObjStateIsNormal() && CanBuildStatue())
        ShowHint(nullptr, GlobalConstants::BubblesStrings::Create, "create");
    else
        ReturnHintBubbleToPool();
}

} // namespace orvanta

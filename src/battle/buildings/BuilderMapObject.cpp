/*
 * Holds what buildings share: effects of the current state, hints and icons on their bubbles,
 * questions about levels, and the times and texts of recharging. Most answers are derived on each
 * call from the object's state and the world's values. The exception is the icon class last shown,
 * which ShowIconOfWork and ShowRecharging both use to avoid setting up the same icon again.
 */
#include "battle/buildings/BuilderMapObject.h"

#include "battle/ai/BuildingStates.h"
#include "battle/objects/ObjectHelpers.h"
#include "battle/paths/MapGeometry.h"
#include "config/Icons.h"
#include "config/Names.h"
#include "config/texts/BubblesStrings.h"
#include "engine/base/ClassInfo.h"
#include "render/managers/HighlightOnSelectMgr.h"
#include "sync/commands/BuildingActions.h"
#include "visuals/bubbles/ProgressBubble.h"

namespace orvanta {

using namespace objects;

static const Registered<BuilderMapObject> registered;

BuilderMapObject::~BuilderMapObject() = default;

void BuilderMapObject::DisableCurrentStateEffects() {
    if (ObjStateIs<WorkingProcessState>()) DisableWorkingTransforms();
}

void BuilderMapObject::EnableCurrentStateEffects() {
    EnableFreezeTransformsIfNeeded();
    if (ObjStateIs<WorkingProcessState>())
        EnableWorkingTransforms();
    else
        DisableFreezeTransformsIfNeeded();
}

int32_t BuilderMapObject::OwnOrOpponentValue(std::string_view key) const {
    // In a battle or replay the value is looked up by object id in the world that is shown, so it
    // also works for an opponent's building.
    return IsBattleOrReplay() ? ShownWorldValue(WorldSections::Map, ObjectId(), key) : WorldValue(key);
}

// Bubbles

bool BuilderMapObject::IsAtHome() const {
    return AppGlobalState->AppState == AppState::Builder;
}

bool BuilderMapObject::IsBusy() const {
    return ObjStateIs<BuildingProcessState, WorkingProcessState>();
}

bool BuilderMapObject::MayHintAt(const Transform* anchor) const {
    return anchor && !Selected() && IsAtHome();
}

void BuilderMapObject::ShowResearchHint(bool wanted, Transform* follow) {
    if (wanted)
        ShowHint(follow, GlobalConstants::BubblesStrings::Research, "upgrade_unit");
    else
        ReturnHintBubbleToPool();
}

// A unitClass of -1 means that there is no class to show.
void BuilderMapObject::ShowIconOfWork(int32_t unitClass) {
    ProgressBubble* bubble = ProgressWidget();
    if (!bubble) return;
    const bool isWorking = ObjStateIs<WorkingProcessState>();
    if (!isWorking)
        bubble->SwitchOffIcon();
    else if (unitClass != -1 && unitClass != _lastIconClassForProgress)
        bubble->SetupIcon(unitClass);
    // Forgetting the class when work stops makes the next work set up its icon again, even for the
    // same class. Without a bubble the field is left alone, so a bubble that appears later still
    // gets its icon.
    _lastIconClassForProgress = isWorking ? unitClass : -1;
}

void BuilderMapObject::StopSelectHighlight() const {
    if (GameObject()) HighlightOnSelectMgr::instance().StopHiglightSelectForObject(GameObject());
}

Int2 BuilderMapObject::Walkable(Int2 cell, bool setWithinWalkableBorders) {
    // The cell is a copy, so the caller's own one stays as it was.
    if (setWithinWalkableBorders) MapGeometry::SetPositionWithinWalkableBorders(cell);
    return cell;
}

// Levels

std::optional<MapObject::Names> BuilderMapObject::CanBuildClasses(bool isUpgrading) const {
    // During an upgrade the list comes from the item this one was upgraded from, so the classes of
    // the new level are not offered early. Without such an item the building's own properties
    // serve.
    const Dictionary* former = isUpgrading ? ItemOf(ItemInt("UpgradeFrom", Code())) : nullptr;
    return TextsIn(former ? former : Properties(), "CanBuildClasses");
}

std::string BuilderMapObject::FirstErrorOfUpgrade() const {
    // The conditions stay in UpgradeAction: it is built as for a real upgrade, but only its dry
    // run is made and its first error read.
    const auto upgrade = New<UpgradeAction>(Code(), State(), ObjectId());
    upgrade->DryRun();
    return FirstErrorCode(*upgrade);
}

bool BuilderMapObject::NewLevelIsApplied() const {
    return LibModel->GetOurOrVisitValue(WorldSections::Map, IntKey(ObjectId()), "not_upgraded") == 0;
}

std::string BuilderMapObject::CodeOfAppliedLevel() const {
    const int32_t next = NewLevelIsApplied() ? 0 : ItemInt("UpgradeTo");
    return std::to_string(next != 0 ? next : Code());
}

// Recharging

int32_t BuilderMapObject::BoostedRechargeTime() const {
    return GetProcessTimeWithTimeBoost(GetBuffedProperty("recharge_time"), IsOpponent());
}

int32_t BuilderMapObject::SecondsUntilRecharged(int32_t boostAmp) const {
    const int32_t left = At() - ServerTimeSec();
    if (!ObjStateIs<WorkingProcessState>() || left < 1) return 0;
    // The running recharge is in left already, hence the minus one. With 20 s left, 3 recharges
    // and 60 s for each, the answer is 20 + 120 = 140.
    const int32_t queued = GetRechargeTimeValue() * (WorldValue("recharges") - 1);
    // A boost shortens only the queued part: with boostAmp 2 the same case gives 20 + 60 = 80. The
    // test for 0 guards the division.
    return left + (BoostTill() > 0 && boostAmp != 0 ? queued / boostAmp : queued);
}

std::string BuilderMapObject::RechargeText(int32_t held) const {
    if (ObjStateIs<BuildingProcessState>()) return MapObject::GetProgressText();
    // Holding 3 with 2 recharges to come, the text gets 3 and 5.
    return FormatOrAsIs(GlobalConstants::BubblesStrings::BubbleEnergyProgress, held, held + WorldValue("recharges"));
}

void BuilderMapObject::ShowRecharging(std::string_view iconType, int32_t secondsLeft) {
    using namespace GlobalConstants;
    ProgressBubble* bubble = ProgressWidget();
    if (!bubble) return;
    // This switches the icon off and forgets the class, so the next recharge passes the comparison
    // below and sets the icon up again.
    if (!ObjStateIs<WorkingProcessState>()) return ShowIconOfWork(-1);
    // The exchange stores the class and compares the former one in a single step, so the icon is
    // looked up only when it changes, while the timer is updated on each call.
    if (std::exchange(_lastIconClassForProgress, ClassId()) != ClassId())
        bubble->SetupIcon(FindIcon(LineScaleWidgetConstants::IconsMapping, iconType)->Sprite);
    bubble->UpdateTimer(secondsLeft);
}

} // namespace orvanta

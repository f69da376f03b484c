/*
 * Works out how the player's larvae stand against the limit and shows it through hint and progress
 * bubbles. The larvae come from the user info and the limit from the config, while the recharge
 * time belongs to the incubator.
 */
#include "battle/buildings/IncubatorMapObject.h"

#include "battle/objects/ObjectHelpers.h"
#include "config/Icons.h"
#include "config/texts/BubblesStrings.h"
#include "engine/base/ClassInfo.h"
#include "platform/account/UserInfo.h"

namespace orvanta {

using namespace objects;

static const Registered<IncubatorMapObject> registered;

IncubatorMapObject::~IncubatorMapObject() = default;

// Static, so the limit is found through the class and not through a building on the map.
int32_t IncubatorMapObject::GetLarvaLimit() {
    return IntIn(ItemOf(CodeOfClass(ClassIds::Incubator)), "larva_limit");
}

int32_t IncubatorMapObject::UserLarva() {
    return Holder::UserInfo->larva;
}

int32_t IncubatorMapObject::GetTotalRechargeTime() const {
    return SecondsUntilRecharged(GetBuffedProperty("boost_amp", 1));
}

// Turns a remaining time into a moment: 90 seconds left at server second 1000 give 1090.
int32_t IncubatorMapObject::GetRechargeTime() const {
    return GetTotalRechargeTime() + ServerTimeSec();
}

void IncubatorMapObject::UpdateHintBubble() {
    Transform* anchor = GetBubblePositionTransform();
    // These cases come first, so an incubator that is busy, or a player still in the tutorial,
    // gets neither of the hints below.
    if (!LibModel->TutorialCompleted() || !MayHintAt(anchor) || IsBusy())
        ReturnHintBubbleToPool();
    else if (FullOrFullRechargeInProgress())
        ShowHint(anchor, GlobalConstants::BubblesStrings::IncubatorReady);
    else
        ShowHint(anchor, GlobalConstants::BubblesStrings::Recover,
                 std::string(GlobalConstants::SelectedObjectIcons::IncubatorRechargeIconId));
}

std::string IncubatorMapObject::GetProgressText() const {
    return RechargeText(UserLarva());
}

void IncubatorMapObject::SetupIconForProgress() {
    ShowRecharging("Larva", GetTotalRechargeTime());
}

} // namespace orvanta

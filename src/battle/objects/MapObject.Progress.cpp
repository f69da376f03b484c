/*
 * Decides whether a map object shows a progress bubble and what it says.
 * UpdateProgressBubbleInternal gathers the time left and the finished part, and either fills the
 * bubble or gives it back to the pool. The finished part is worked out by state and kind of
 * building, each with its own source for the full duration. Zero time left means there is nothing
 * to show, and a part outside 0 to 1 is not shown either.
 */
#include "battle/objects/MapObject.h"

#include "battle/ai/BuildingStates.h"
#include "battle/buildings/CCWithCannonBuilderMapObject.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "battle/buildings/TechLabBuilderMapObject.h"
#include "battle/defences/CCWithCannonMapObjectHelper.h"
#include "battle/heroes/Hero.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "features/army/StatueItemData.h"
#include "sync/records/SquadInfo.h"
#include "ui/forms/BubbleCanvases.h"
#include "visuals/bubbles/ProgressBubble.h"

namespace orvanta {

using namespace objects;

constexpr std::string_view ProgressBubbleCode = GlobalConstants::ProgressBubbleCode;
constexpr float FirstSliver = 0.01f; // The bar shows something from the first second on.

// The part that is done; 0 for what takes less than a second.
static float PartDone(int32_t timeLeft, int32_t duration) {
    // The cast forces a division with fractions: 30 seconds left of 120 give 0.75. More time left
    // than the duration gives a negative result, which the callers clamp or the bubble update
    // rejects.
    return duration >= 1 ? 1 - timeLeft / static_cast<float>(duration) : 0;
}

// The amplifier counts only while a boost end is set, and 0 is taken as 1 to keep the division
// valid. 600 seconds at an amplifier of 4 become 150.
static float Boosted(const MapObject& object, int32_t duration) {
    const int32_t amp = object.BoostTill() > 0 ? object.GetBuffedProperty("boost_amp", 1) : 1;
    return static_cast<float>(duration) / (amp != 0 ? amp : 1);
}

ProgressBubble* MapObject::ProgressWidget() const {
    return ComponentOf<ProgressBubble>(_progressBubble.Get());
}

void MapObject::UpdateProgressBubbleInternal(Transform* objTransform) {
    if (IsWall() || GetObjectType() == MapObjectType::Statue) return;
    const bool isStopped = WorldValue("stopped") == 1;
    bool isRequesting = false;
    if (auto* squad = As<SquadBuilderMapObject>(this)) {
        isRequesting = squad->HasActiveRequestAndNormalStateAndSameSquad() && !squad->Full();
        squad->RaiseRequestExpired();
    }
    const bool hasProcess =
        ObjStateIs<WorkingProcessState, BuildingProcessState>() || (IsHeroplace() && ObjStateIs<BrokenState>());
    int32_t timeLeft = 0;
    float percent = 0;
    // If this is skipped, timeLeft stays 0 and the next check returns the bubble, so stopped or
    // idle objects need no branch of their own.
    if (!isStopped && (isRequesting || hasProcess) && AppGlobalState->AppState == AppState::Builder)
        FillTimeLeftAndPercent(timeLeft, percent);
    if (timeLeft <= 0) return ReturnProgressBubbleToPool();

    Transform* anchor = objTransform ? objTransform : ObjectTransform();
    if (!anchor && m_buildsiteObj) anchor = &m_buildsiteObj->GetTransform();
    if (!anchor && ObjectTransformOverridenForBubbles()) return;
    // Written as a negated range so that a NaN, which fails both comparisons, is rejected as well.
    if (!(percent >= 0 && percent <= 1)) return ReturnProgressBubbleToPool();
    if (!_progressBubble) {
        // A new bubble starts with its icons off, so the remembered icon class must not carry over
        // from the one before.
        _lastIconClassForProgress = -1;
        _progressBubble = RequestBubble(ProgressBubbleCode, anchor ? anchor->Position() : GetFixedPosition());
        if (!_progressBubble) return;
        Holder::BubbleCanvases->AttachBubble(*_progressBubble, ProgressBubbleLayer());
        if (ProgressWidget()) ProgressWidget()->SwitchOffAllIcons();
    }
    SetupIconForProgress();
    SetBubbleRotationScript(_progressBubble.Get(), BubbleOffset(), /*autoScaling=*/true, anchor);
    const Ref<SquadBasicInfo> squad = isRequesting ? LibModel->m_ourSquadBasicInfo : nullptr;
    if (ProgressBubble* bubble = ProgressWidget())
        bubble->UpdateProgress(percent, timeLeft, squad ? squad->badge : nullptr, GetProgressText());
}

void MapObject::ReturnProgressBubbleToPool() {
    // Must come before ReturnBubble, while the handle still leads to the bubble.
    ResetBubblesRotation(_progressBubble.Get());
    ReturnBubble(_progressBubble, ProgressBubbleCode);
    _lastIconClassForProgress = -1;
}

void MapObject::FillTimeLeftAndPercent(int32_t& timeLeft, float& percent) const {
    percent = 0;
    // An overdue process gives 0 rather than a negative time, and the caller then removes the
    // bubble.
    timeLeft = std::max(GetDueTime(), 0);
    if (ObjStateIs<BuildingProcessState>()) {
        const int32_t duration = GetProcessTimeWithTimeBoost(ItemInt("BuildTime"), IsOpponent());
        if (duration >= 1) percent = std::max(FirstSliver, PartDone(timeLeft, duration));
    } else if (IsHeroplace()) {
        // Tested before the general working state, because a hero place takes its durations from
        // the linked hero.
        percent = HeroplaceProgress(timeLeft);
    } else if (ObjStateIs<WorkingProcessState>()) {
        percent = WorkProgress(timeLeft);
    } else if (const auto* squad = dynamic_cast<const SquadBuilderMapObject*>(this)) {
        // Leaves percent at 0 and timeLeft at the due time when the squad has no request running.
        if (!ObjStateIsNormal() || ClassId() != ClassIds::Squad || squad->GetLastRequestTime() < 1) return;
        timeLeft = squad->GetLastRequestTime();
        percent = 1 - squad->RequestTimePercent();
    }
}

float MapObject::HeroplaceProgress(int32_t timeLeft) const {
    const auto* place = dynamic_cast<const HeroplaceBuilderMapObject*>(this);
    const Hero* hero = place ? place->LinkedHero.Get() : nullptr;
    if (!hero) return 0;
    if (ObjStateIs<WorkingProcessState>()) return PartDone(timeLeft, hero->ItemInt("UpgradeTime"));
    if (!ObjStateIs<BrokenState>()) return 0;

    // Healing of a broken hero: the boost is applied first, then the squad level takes its
    // percentage off the rest. 1000 seconds at an amplifier of 2 are 500, and 20 percent less
    // leaves 400; with 100 seconds to go the bar stands at 0.75.
    float duration = Boosted(*this, hero->GetBuffedProperty("FullRegenTime"));
    if (const int32_t squadLevel = LibModel->GetSquadLevelCodeInModel(); squadLevel > 0) {
        const int32_t less =
            IntIn(ConfigQueryHelper->GetConfigSquadLevelByCode(squadLevel), "heroes_heal_time_decrease");
        if (less > 0) duration -= duration * less / 100;
    }
    return duration > 0 ? std::max(FirstSliver, 1 - timeLeft / duration) : 0;
}

// The first matching class decides, so the order of the branches matters for an object with
// several classes. 0 stands for unknown work.
float MapObject::WorkProgress(int32_t timeLeft) const {
    if (GetObjectType() == MapObjectType::Obstacle) return PartDone(timeLeft, GetBuffedProperty("gather_time"));
    if (HasClass(ObjectClasses::Factory) || HasClass(ObjectClasses::NewFactory)) {
        const Dictionary* unit = UnitOfClass(WorldValue("out"));
        if (!unit) return 0;
        const float duration = Boosted(*this, GetProcessTimeWithTimeBoost(IntIn(unit, "BuildTime"), IsOpponent()));
        // Clamped because the time left can exceed the boosted duration: 90 seconds left of 60
        // show an empty bar instead of a negative part that would remove the bubble.
        return duration > 0 ? 1 - Maths::Clamp01(timeLeft / duration) : 0;
    }
    // The boosted time is a fraction, so it is rounded to the whole seconds that PartDone takes.
    if (HasClass(ObjectClasses::Ship) || HasClass(ObjectClasses::Incubator))
        return PartDone(timeLeft, Maths::RoundToInt(Boosted(*this, GetRechargeTimeValue())));
    if (HasClass(ObjectClasses::Laboratory) || HasClass(ObjectClasses::EvolutionChamber)) {
        const Dictionary* unit = UnitOfClass(WorldValue("upgrade_class"));
        return unit ? PartDone(timeLeft, GetProcessTimeWithTimeBoost(IntIn(unit, "UpgradeTime"), IsOpponent())) : 0;
    }
    // Both the C++ type and the configured class must fit; otherwise the search goes on below.
    if (const auto* lab = dynamic_cast<const TechLabBuilderMapObject*>(this); lab && HasClass(ObjectClasses::TechLab)) {
        const Ref<StatueItemData> statue = lab->GetCurrentStatue();
        return statue ? PartDone(timeLeft, statue->BuildTime) : 0;
    }
    if (dynamic_cast<const CCWithCannonBuilderMapObject*>(this))
        return Maths::Clamp01(PartDone(timeLeft, CCWithCannonMapObjectHelper::GetCannonUpgradeTime(*this)));
    return 0;
}

} // namespace orvanta

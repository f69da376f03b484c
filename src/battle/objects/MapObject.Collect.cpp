/*
 * Shows what a building has to collect and what it has lost. IsReadyToCollect decides whether a
 * collect bubble is due and notes in _unableToCollect which of two looks it gets, so it has to run
 * before SetReadyToCollect. When the bubble is no longer wanted, one job makes it disappear while
 * a second floats up the text in ResourceCollected. Battle losses go through that same text and
 * second job. The bubbles are borrowed from a pool and go back under the code they were requested
 * with.
 */
#include "battle/objects/MapObject.h"

#include "battle/defences/CCWithCannonBattleMapObject.h"
#include "battle/defences/ResourceBattleMapObject.h"
#include "battle/defences/SquadBattleMapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/GlobalConstants.h"
#include "core/tasks/Job.h"
#include "features/army/CollectHelper.h"
#include "model/world/CrystalType.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/ObjectsPool.h"
#include "ui/forms/BubbleCanvases.h"
#include "views/base/BuilderMapView.h"
#include "visuals/bubbles/BubblesRotation.h"
#include "visuals/bubbles/ResourceBubble.h"
#include "visuals/bubbles/ResourceHintBubble.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/ViewInterfaces.h"

namespace orvanta {

using namespace objects;

namespace {

struct ResourceLook {
    ResourceType Kind;
    std::string_view Ready, Full; // the codes of its collect bubbles
    std::string_view Count;
};
// They stand in the order in which a battle reports losses.
constexpr std::array<ResourceLook, 3> Looks{{{ResourceType::minerals, GlobalConstants::MineralsToCollectPrefabCode,
                                              GlobalConstants::MineralsUnableToCollectPrefabCode, "#M+{0}##"},
                                             {ResourceType::uranium, GlobalConstants::UraniumToCollectPrefabCode,
                                              GlobalConstants::UraniumUnableToCollectPrefabCode, "#G+{0}##"},
                                             {ResourceType::gold_ore, GlobalConstants::GoldOreToCollectPrefabCode,
                                              GlobalConstants::GoldOreUnableToCollectPrefabCode, "#Y+{0}##"}}};

const ResourceLook* LookOf(ResourceType kind) {
    const auto found = std::ranges::find(Looks, kind, &ResourceLook::Kind);
    return found != Looks.end() ? &*found : nullptr;
}

} // namespace

// Fill

void MapObject::SetFill(int32_t percent) {
    percent = std::clamp(percent, 0, 100);
    // Clamped first, so 150 after 100 counts as no change and the view is not updated again.
    if (std::exchange(_fill, percent) != percent) UpdateStoragePrefab();
}

void MapObject::DisableAllStages() {
    if (auto* storage = As<IFillableResourceBuildingVC>(EffectsController.Get())) storage->SetFillValue(0);
}

void MapObject::UpdateCollectorPrefab() {
    const auto gathered = CollectHelper::GetCollectResult(*this, /*checkLimit=*/false);
    const int32_t most = GetBuffedProperty("ResourceMax", 1);
    if (most <= 0 || !gathered.Result()) return SetFill(0);
    // Multiplied before dividing, and in 64 bits so that a large amount cannot overflow: 2500 of
    // 10000 gives 25. The test of most above keeps the divisor from being zero.
    SetFill(static_cast<int32_t>(std::clamp<int64_t>(int64_t{gathered.Out} * 100 / most, 0, 100)));
}

// Readiness

int32_t MapObject::ResourcePerHour() const {
    // Below zero means not read yet. Later calls return the kept value, even if the property
    // changes, until the field is set below zero again.
    if (_resourcePerHour < 0) _resourcePerHour = GetBuffedProperty("ResourcePerHour");
    return _resourcePerHour;
}

int32_t MapObject::GetMinCollectResourceToShowBubble() const {
    // An hourly rate of 600 at level 3 needs 600 * 3 / 60 = 30. A rate of 10 at level 1 would come
    // to 0 and is raised to 1, so that an amount of zero does not count as ready.
    return std::max(ResourcePerHour() * GetLevel() / 60, 1);
}

bool MapObject::IsReadyToCollect() {
    if (!ObjStateIsNormal() || !CanHaveCollectAction()) return false;
    const auto limited = CollectHelper::GetCollectResult(*this, /*checkLimit=*/true);
    const Ref<CostValueType> amount = limited.CollectValue();
    if (!amount) return false;
    // ShowCollectBubble picks the look by this flag. When the limit stands in the way, the amount
    // is asked for again without it, so the bubble can still appear, in its other look.
    _unableToCollect = !limited.Result();
    if (!_unableToCollect) return amount->Value >= GetMinCollectResourceToShowBubble();
    const auto gathered = CollectHelper::GetCollectResult(*this, /*checkLimit=*/false);
    return gathered.Result() && gathered.Out >= GetMinCollectResourceToShowBubble();
}

bool MapObject::CollectChecked() {
    // The first call answers false and sets the flag. After that the answer is false only when the
    // counter is a multiple of COLLECTCHECK_INTERVAL.
    return std::exchange(_collectChecked, true) && RefreshCollectCounter % COLLECTCHECK_INTERVAL != 0;
}

// The collect bubble

void MapObject::SetReadyToCollect(bool value) {
    _readyToCollect = value;
    ShowCollectBubble();
}

void MapObject::ShowCollectBubble() {
    if (!BaseView() || BaseView()->Disposed) return;
    if (!_readyToCollect || AppGlobalState->AppState != AppState::Builder) {
        // With no bubble there is nothing to hide, and one that is already disappearing must not
        // start again from the beginning.
        if (!_resourceToCollect || JobHelper::is_running(_bubblesDisapperanceJob)) return;
        _bubblesDisapperanceJob = Job::make(BubbleDisappearRoutine());
        if (!JobHelper::is_running(_bubbleCountDisappearJob)) StartBubbleCount();
        return;
    }
    if (!ObjStateIsNormal() || (_resourceToCollect && _unableToCollect == _lastUnableToCollect)) return;
    // Has to come before _prefabCode changes, because the old bubble is given back under that
    // code.
    ReturnCollectBubbleToPool();
    if (const ResourceLook* look = LookOf(ResourceIn(Properties(), "Resource")))
        _prefabCode = _unableToCollect ? look->Full : look->Ready;
    if (_prefabCode.empty()) return;
    _resourceToCollect =
        RequestBubble(_prefabCode, Position().ToVector3_XZ() + Vector3{0, 2.5f, 0} + GetResourceBubbleOffset());
    if (auto* bubble = ComponentOf<ResourceBubble>(_resourceToCollect.Get()))
        bubble->OnResourceTouchCallback = {this, &MapObject::BubbleHitHandler};
    _lastUnableToCollect = _unableToCollect;
}

Routine MapObject::BubbleDisappearRoutine() {
    const Handle<ResourceBubble> bubble = ComponentOf<ResourceBubble>(_resourceToCollect.Get());
    if (!bubble) co_return DropCollectBubble();
    bubble->OnResourceTouchCallback = {};
    const Vector3 start = bubble->GetTransform().Position();
    if (!bubble->CollectFXName.empty()) {
        // Copied while the bubble is still held, since the wait comes after it has been given
        // back.
        const float seconds = bubble->CollectFXTimelenght;
        ObjectsPool::instance().request_effect_instantiation({.code = bubble->CollectFXName,
                                                              .asset_version = "1",
                                                              .position = start,
                                                              .rotation = bubble->GetTransform().Rotation(),
                                                              .target_id = 0,
                                                              .time_to_live_external = seconds});
        DropCollectBubble();
        co_yield Step::Seconds(seconds, TimeKind::Game);
        co_return;
    }
    // The bubble can vanish between two frames, so it is tested each time round. The height is
    // counted from start and not from the last position, so the curve gives the rise itself and
    // not a step.
    for (float elapsed = 0; bubble && elapsed < bubble->BubbleDisappearCurve.Length();) {
        elapsed += Time::SmoothDelta();
        bubble->GetTransform().SetPosition(start + Vector3{0, bubble->BubbleDisappearCurve.Evaluate(elapsed), 0});
        co_yield Step();
    }
    DropCollectBubble();
}

void MapObject::DropCollectBubble() {
    // A pooled bubble may serve another object next, and its touches must not reach this one.
    if (auto* bubble = ComponentOf<ResourceBubble>(_resourceToCollect.Get())) bubble->OnResourceTouchCallback = {};
    ReturnBubble(_resourceToCollect, _prefabCode);
}

void MapObject::ReturnCollectBubbleToPool() {
    if (!_resourceToCollect) return;
    DropCollectBubble();
    JobHelper::kill_job(std::exchange(_bubblesDisapperanceJob, nullptr));
}

// The amount that floats up

void MapObject::SetCollected(const CostValueType& res) {
    const ResourceLook* look = LookOf(res.Type);
    // 250 minerals give #M+250##. With an empty text BubbleCountDisappearRoutine ends without
    // showing a bubble.
    ResourceCollected = look && res.Value >= 1 ? Format(look->Count, res.Value) : "";
}

void MapObject::StartBubbleCount() {
    DisableResourcesCountBubble();
    JobHelper::kill_job(std::exchange(_bubbleCountDisappearJob, nullptr));
    if (CancellationToken view; CheckGameObjectCtsExists(view))
        _bubbleCountDisappearJob = Job::make(BubbleCountDisappearRoutine());
}

Routine MapObject::BubbleCountDisappearRoutine() {
    if (ResourceCollected.empty()) co_return;
    _resCountBubble = RequestBubble(ResourceBubbleCode, Position().ToVector3_XZ());
    if (!_resCountBubble) co_return;
    Holder::BubbleCanvases->AttachBubble(*_resCountBubble, GlobalConstants::MainBubblesLayer);
    const Handle<ResourceHintBubble> count = _resCountBubble->GetComponent<ResourceHintBubble>();
    const Handle<BubblesRotation> rotation = _resCountBubble->GetComponent<BubblesRotation>();
    if (!count || !rotation || count->ScaleDisappearCurve.IsEmpty()) co_return DisableResourcesCountBubble();

    const bool showsCrystal = Crystal && GetObjectType() == MapObjectType::Statue;
    count->UpdateHint(ResourceCollected, showsCrystal ? *Crystal : CrystalType::none);
    rotation->no_obj_transform_position = GetFixedPosition();
    rotation->bubble_offset = BubbleOffset();
    rotation->AutoScaling = false;
    // The last key sets how long the bubble lasts and the height that its scale is measured by,
    // which is why a curve without keys is turned away above.
    const CurveKey end = count->ScaleDisappearCurve.Keys().back();
    for (float elapsed = 0; count && rotation && elapsed < end.Time;) {
        elapsed += Time::SmoothDelta();
        const float height = count->ScaleDisappearCurve.Evaluate(elapsed);
        rotation->bubble_offset.y = height;
        // With an end value of 4, a height of 1 gives half the default size and a height of 4
        // gives twice. An end value of 0 cannot be divided by, so the scale is then left alone.
        if (end.Value != 0) count->GetTransform().SetLocalScale(count->DefaultScale * (2 * height / end.Value));
        count->SetOpacity(count->AlphaDisappearCurve.Evaluate(elapsed));
        co_yield Step();
    }
    DisableResourcesCountBubble();
}

void MapObject::DisableResourcesCountBubble() {
    ReturnBubble(_resCountBubble, ResourceBubbleCode);
}

// Stops the summing too, so losses still waiting for the end of their second are not shown.
void MapObject::ReturnCollectBubbleCountToPool() {
    JobHelper::kill_job(std::exchange(_resLostCountJob, nullptr));
    JobHelper::kill_job(std::exchange(_bubbleCountDisappearJob, nullptr));
    DisableResourcesCountBubble();
}

// Losses in a battle add up for a second, and are then shown as one amount.

void MapObject::UpdateResLost(const std::array<int32_t, 3>& resCollected) {
    for (size_t i = 0; i < Looks.size(); ++i) {
        if (resCollected[i] == 0) continue;
        // Comes before the adding, because a new window sets the totals to zero and would wipe out
        // this amount.
        StartResourcesLostCount();
        for (CostValueType* lost : {&ResourceLost, &ResLostForCC[i]}) {
            lost->Value += resCollected[i];
            lost->Type = Looks[i].Kind;
        }
    }
}

void MapObject::StartResourcesLostCount() {
    // An open window takes in the new amounts without being prolonged. A job that has been killed
    // but still counts as running must not block a new one.
    if (JobHelper::is_running(_resLostCountJob) && !_resLostCountJob->killed()) return;
    ResetResourceCollectedData();
    _resLostCountJob = Job::make(ResLostCountRoutine());
}

void MapObject::ResetResourceCollectedData() {
    ResourceCollected.clear();
    ResourceLost.Value = 0;
    for (CostValueType& lost : ResLostForCC) lost.Value = 0;
}

Routine MapObject::ResLostCountRoutine() {
    const Deadline window(1, TimeKind::Real);
    while (!window.IsReached() && !_isDestroyed) co_yield Step();
    // A destroyed building waits one frame more. Amounts that arrive before the routine goes on
    // still count, since its job is still running.
    if (_isDestroyed) co_yield Step();
    // These show each kind on a line of its own: 100 minerals and 30 gold ore give #M+100##, a
    // line break and #Y+30##.
    if (As<CommandCenterBattleMapObject>(this) || As<PirateCommandCenter>(this) ||
        As<CCWithCannonBattleMapObject>(this)) {
        ResourceCollected.clear();
        for (size_t i = 0; i < Looks.size(); ++i) {
            if (ResLostForCC[i].Value > 0)
                ResourceCollected += (i > 0 ? "\n" : "") + Format(Looks[i].Count, ResLostForCC[i].Value);
        }
    } else {
        SetCollected(ResourceLost);
    }
    StartBubbleCount();
}

} // namespace orvanta

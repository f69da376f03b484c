/*
 * Manages what lies under a map object: the plate on the ground, the flying platform shown in its
 * place, and the plates for buffs. Ground plates are registered with a render manager, and the
 * last type, state and position are remembered so that an unchanged plate is not registered twice.
 * The flying platform is loaded asynchronously, hung on the link transform and lifted, and a
 * delayed removal can be called off by showing it again.
 */
#include "battle/objects/MapObject.h"

#include "app/root/App.h"
#include "battle/objects/BackPlateBuffRenderHelper.h"
#include "battle/objects/ObjectHelpers.h"
#include "core/scene/TransformHelper.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/tasks/Frame.h"
#include "render/managers/BackPlateDescHolder.h"
#include "render/managers/BackPlateRenderMgr.h"
#include "visuals/buildings/BackplatePlatformViewController.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/selection/BackPlateBuffRenderMgr.h"

namespace orvanta {

using namespace objects;

BACKPLATE_TYPE_ENUM MapObject::BackplateType() const {
    return static_cast<BACKPLATE_TYPE_ENUM>(ItemInt("platform"));
}

bool MapObject::CanContainBacklayer() const {
    if (PlatformHelper::IsReplayChecker || _preview || App::TestCheckMode) return false;
    // Checked before the types, so an object of one of these classes gets no plate even if its
    // type is in the list below.
    if (IsOneOf(ClassId(), ClassIds::Ship, ClassIds::BrokenShip, ClassIds::SentryCannon, ClassIds::Aurora,
                ClassIds::FactoryResearchCenter))
        return false;
    using enum MapObjectType;
    // Either test is enough: the class list admits objects whose type alone would not qualify.
    return IsOneOf(GetObjectType(), Resource, Military, OtherBuilding, Wall, CommandCenter, Decor, Squad, Statue) ||
           IsOneOf(ClassId(), ClassIds::GoldOreExtractor, ClassIds::GoldOreStorage, ClassIds::HeliosHeroplace,
                   ClassIds::AtlasHero, ClassIds::RaynorHero, ClassIds::VodedHero, ClassIds::PrometheusHero);
}

bool MapObject::NoBackPlate() const {
    return IsOneOf(GetObjectType(), MapObjectType::Bomb, MapObjectType::Decor);
}

// Not a pure query: it stores the new look as it compares. Asking for DEFAULT twice at the same
// place gives false and then true; a move or another state gives false again.
bool MapObject::CheckPreviousBackplateStateIsSame(BACKPLATE_STATE_ENUM in_state) {
    const BacklayerInfoHelper look{BackplateType(), in_state, Position()};
    const auto last = std::exchange(_backlayerStateHelper, look);
    return last && last->Type == look.Type && last->State == look.State && Int2::Equals(last->Position, look.Position);
}

void MapObject::RegisterBacklayer(BACKPLATE_STATE_ENUM state) {
    // The order counts: an object that cannot have a plate must not leave a remembered look, or
    // RecreateBacklayer would register one for it.
    if (CanContainBacklayer() && !CheckPreviousBackplateStateIsSame(state))
        _backplateRenderMgr->RegisterBackplate(*this, BackplateType(), state);
}

void MapObject::ShowBacklayer() {
    RegisterBacklayer(BACKPLATE_STATE_ENUM::DEFAULT);
    // Runs even when the ground plate was unchanged and not registered again.
    if (MayHaveBuffPlates()) _backplateBuffRenderMgr->ValidateBackplateBuff(*this);
}

void MapObject::ShowDamagedBacklayer() {
    RegisterBacklayer(BACKPLATE_STATE_ENUM::DESTROYED);
}

// Registers the remembered look without comparing, for when the plate must be made anew though
// nothing about it changed. Does nothing if no look is remembered.
void MapObject::RecreateBacklayer() {
    if (const auto& last = _backlayerStateHelper)
        _backplateRenderMgr->RegisterBackplate(*this, last->Type, last->State);
}

void MapObject::InitBacklayerOnInstantiate(bool buildingProcessPrefab) {
    if (!buildingProcessPrefab) InitBacklayer();
}

void MapObject::HideBacklayer() {
    if (CanContainBacklayer()) _backplateRenderMgr->UnRegisterBackplate(*this);
    // Forgetting the look lets the next ShowBacklayer register again; otherwise it would count as
    // unchanged and the plate would stay hidden.
    _backlayerStateHelper.reset();
}

// The flying platform

Task<> MapObject::TryShowFlyingPlatformAsync(CancellationToken in_token) {
    // Keeps the object alive across the waits below.
    const Ref self(this);
    // A removal still waiting from an earlier hide would otherwise take the platform away while it
    // is being shown.
    StopClearFlyingPlatformWithDelayTask();
    if (!_flyingPlatformVfxHolder) {
        const VfxInstantiateProperties platform{.Name =
                                                    _backplateRenderMgr->GetPlatformPrefabName(*this, BackplateType()),
                                                .Type = ObjectPrefabType::Unknown,
                                                .UseParentOrientation = true,
                                                .UseParentScale = true,
                                                .UseAutoDisable = false,
                                                .ForceDelete = true};
        // An empty name means there is no platform prefab for this object, so nothing is loaded or
        // lifted.
        if (platform.Name.empty()) co_return;
        const VfxHolderCallback attach = [self](Ref<VfxHolder> holder) { self->AttachFlyingPlatform(holder); };
        co_await platform.CreateVFXHolderAsync(in_token, attach).Quietly();
    }
    // Checked again because the token may have been cancelled during loading, and the attach step
    // may have found no controller.
    if (!in_token.IsCancelled() && _flyingPlatformVC)
        co_await _flyingPlatformVC->OnLiftUpTask(GetFixedPosition(), in_token).Quietly();
}

void MapObject::AttachFlyingPlatform(const Ref<VfxHolder>& holder) {
    SceneObject* platform = holder->ObjWptr.Get();
    // With a platform already attached, or nowhere to link it, the parent stays null and the newly
    // loaded effect is cleared. So when two loads overlap, the first to arrive is kept.
    Transform* parent = platform && !_flyingPlatformVfxHolder ? LinkTransform() : nullptr;
    if (!parent) return VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(holder);
    _flyingPlatformVfxHolder = holder;
    TransformHelper::LinkAndResetTransform(parent, &platform->GetTransform());
    ResetPlatformRotation();
    _flyingPlatformVC = platform->GetComponent<BackplatePlatformViewController>();
    EffectsControllerBaseHelper::AfterInstantiate(_flyingPlatformVC.Get(), nullptr);
}

void MapObject::TryHideFlyingPlatform(HideFlyingPlatformType in_type) {
    if (in_type == HideFlyingPlatformType::INSTANT) return TryClearFlyingPlatform();
    if (in_type != HideFlyingPlatformType::WAIT_BACKPLATE_LOADED)
        throw ArgumentError("in_type", "The way of hiding is unknown");
    StartClearFlyingPlatformWithDelayTask().Forget();
}

// The platform stays until the plate on the ground has surely been drawn.
Task<> MapObject::StartClearFlyingPlatformWithDelayTask() {
    StopClearFlyingPlatformWithDelayTask();
    // Nothing to remove, or no token source tied to the game object, ends the task before the
    // wait.
    if (!_flyingPlatformVfxHolder || !CreateLinkedCtsToGameObjectCts({}, _clearFlyingPlatformWithDelayCts)) co_return;
    // A true result from the quiet wait means it was cancelled, and then the platform stays.
    if (!co_await Frame::Delay(1, TimeKind::Game, _clearFlyingPlatformWithDelayCts.Token()).Quietly())
        TryClearFlyingPlatform();
}

// The controller is released before the effect it sits on is cleared. Both fields are emptied on
// the way, so a repeated call finds nothing left.
void MapObject::TryClearFlyingPlatform() {
    StopClearFlyingPlatformWithDelayTask();
    EffectsControllerBaseHelper::OnRelease(std::exchange(_flyingPlatformVC, {}).Get());
    VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(std::exchange(_flyingPlatformVfxHolder, nullptr));
}

// Called after linking and after each UpdateRotation, so the platform does not keep the turn of
// the building it hangs on.
void MapObject::ResetPlatformRotation() {
    if (_flyingPlatformVfxHolder && _flyingPlatformVfxHolder->ObjWptr)
        _flyingPlatformVfxHolder->ObjWptr->GetTransform().SetRotation({});
}

Task<> MapObject::ShowBackPlateBuffAsync(CancellationToken in_token) {
    // Old plates go even when there are no modules, so removing the last module also removes its
    // plates.
    ClearBackPlateBuffRenderHelper();
    if (_modules.empty()) return Task<>::Done();
    _backPlateBuffRenderHelper = New<BackPlateBuffRenderHelper>(*_backplateBuffRenderMgr);
    return _backPlateBuffRenderHelper->Show(this, std::move(in_token));
}

void MapObject::ClearBackPlateBuffRenderHelper() {
    if (const auto plates = std::exchange(_backPlateBuffRenderHelper, nullptr)) plates->Dispose();
}

} // namespace orvanta

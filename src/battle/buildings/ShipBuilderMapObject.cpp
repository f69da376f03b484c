/*
 * Works out how much energy the ship still has to refill, how long that takes, and which bubble,
 * progress text and view go with it. The sums start from the player's energy in UserInfo and from
 * the item config, so GetOurShipID, Activated and GetLimit are static and need no ship on the map.
 * UpdateHintBubble picks its text from these sums and from CanBeActivated, whose answer is kept
 * until it is reset. SetupView stores the animation controller, which Clear later returns to its
 * pool.
 */
#include "battle/buildings/ShipBuilderMapObject.h"

#include "battle/ai/BuildingStates.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/texts/BubblesStrings.h"
#include "engine/base/ClassInfo.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Transform.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/DefenceActions.h"
#include "visuals/animation/VuzovaveAnimationController.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

using namespace objects;

static const Registered<ShipBuilderMapObject> registered;

ShipBuilderMapObject::~ShipBuilderMapObject() = default;

// A map entry carries only a code, so the class is looked up in the item config, which therefore
// has to be loaded first. The first match ends the search.
std::string ShipBuilderMapObject::GetOurShipID() {
    const Ref<Dictionary> world = Holder::LibModel->our_world;
    const Dictionary* entries =
        world && Holder::ConfigLoader->ConfigLoaded() ? (*world)["map"].AsDictionary() : nullptr;
    if (!entries) return "";
    for (const auto& [id, entry] : *entries) {
        if (IntIn(ItemOf(IntIn(entry.AsDictionary(), "code")), "class_id") == ShipClass) return id;
    }
    return "";
}

bool ShipBuilderMapObject::Activated() {
    return CodeOfClass(ShipClass) > 0;
}

// An empty error from the dry run means yes. A no is kept as well, so ResetCanBeActivated has to
// be called before a changed situation shows.
bool ShipBuilderMapObject::CanBeActivated() {
    if (!_canBeActivated)
        _canBeActivated = New<RepairAction>(Code(), State(), ObjectId(), ItemInt("UpgradeTo"))->DryRun().empty();
    return *_canBeActivated;
}

std::optional<MapObject::Names> ShipBuilderMapObject::GetAvailablePerks() const {
    return CanBuildClasses(ObjStateIs<BuildingProcessState>());
}

// Energy

int32_t ShipBuilderMapObject::GetLimit() {
    return IntIn(ItemOf(CodeOfClass(ShipClass)), "energy_limit");
}

int32_t ShipBuilderMapObject::EnergyAndRecharges() const {
    return Holder::UserInfo->energy + Recharges();
}

bool ShipBuilderMapObject::Full() const {
    return Holder::UserInfo->energy >= GetLimit();
}

int32_t ShipBuilderMapObject::GetTotalRechargeTime() const {
    return SecondsUntilRecharged(ItemInt("boost_amp", 1));
}

int32_t ShipBuilderMapObject::GetRechargeTime() const {
    return GetTotalRechargeTime() + ServerTimeSec();
}

// Bubbles

std::string ShipBuilderMapObject::GetRechargeHint() const {
    return GlobalConstants::BubblesStrings::Recharge;
}

void ShipBuilderMapObject::UpdateHintBubble() {
    using GlobalConstants::BubblesStrings;
    // Other classes, a hidden place and a busy ship are all sorted out here, so the branches after
    // the broken ship deal with ShipClass alone.
    if (!IsOneOf(ClassId(), ShipClass, ClassIds::BrokenShip) || !MayHintAt(ObjectTransform()) || IsBusy())
        ReturnHintBubbleToPool();
    else if (ClassId() == ClassIds::BrokenShip)
        ShowHint(nullptr, CanBeActivated() ? BubblesStrings::Activate : BubblesStrings::NotActivated);
    else if (EnergyToLimit() > 0)
        ShowHint(nullptr, BubblesStrings::Recover, "recharge_all");
    else
        ShowHint(nullptr, BubblesStrings::Ready);
}

std::string ShipBuilderMapObject::GetProgressText() const {
    return RechargeText(Holder::UserInfo->energy);
}

void ShipBuilderMapObject::SetupIconForProgress() {
    ShowRecharging("Energy", GetTotalRechargeTime());
}

// The view

void ShipBuilderMapObject::SetVuzovaveWaitingState() {
    if (auto* view = ComponentOf<VuzovaveAnimationController>(GameObject())) view->SetVuzovaveToWaitState();
}

Task<> ShipBuilderMapObject::SetupView(bool buildingProcessPrefab, bool /*preview*/, CancellationToken cancel) {
    co_await BuilderMapObject::SetupView(buildingProcessPrefab, /*preview=*/false, cancel);
    // The object may have been cancelled or have lost its view during the wait, so both are
    // checked before the view is touched.
    if (cancel.IsCancelled() || !GameObject()) co_return;
    SetVuzovaveWaitingState();
    m_controller = GameObject()->GetComponent<VuzovaveAnimationController>();
    // Levels count from 1 and the controller's argument from 0: level 3 passes 2, and a level of 0
    // is held at 0.
    if (m_controller) co_await m_controller->SetupShipBuilder(std::max(ItemInt("level", 1) - 1, 0), cancel);
}

Vector3 ShipBuilderMapObject::GetInstantiatePosition() const {
    if (GameObject()) return GameObject()->GetTransform().Position();
    return ConfigConstants::ConvertStringToVector(ConfigConstants::builder_ship_start_coord);
}

// It floats far above its cell. A camera that looks at the ground behind it has it in the middle.
Vector3 ShipBuilderMapObject::GetTutorialPosition() const {
    const Vector3 place = GetInstantiatePosition();
    const Vector3 sight = Holder::GameCamera->MainCamera()->GetTransform().Forward();
    // Follows the line of sight down to height 0. With the ship at y = 20 and sight.y = -0.5 the
    // factor is -40, so the point moves 40 sight lengths forward and drops by 20. The sight must
    // not be level, as its y is the divisor.
    return place - sight * (place.y / sight.y);
}

void ShipBuilderMapObject::ReleaseGameObject(bool immediate, bool forceDelete) {
    StopSelectHighlight();
    BuilderMapObject::ReleaseGameObject(immediate, forceDelete);
}

void ShipBuilderMapObject::Clear() {
    // The handle is emptied before the view goes back, so a second Clear does not return it again.
    if (VuzovaveAnimationController* view = std::exchange(m_controller, {}).Get())
        view->ReturnToPool(/*takenFromPool=*/true);
    BuilderMapObject::Clear();
}

} // namespace orvanta

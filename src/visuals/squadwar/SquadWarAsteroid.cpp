/*
 * Keeps one member's base on the war map together: the pooled asteroid, the pooled bubble above it
 * and the ring that marks it as selected. Instantiate brings the asteroid first, since the bubble
 * and the building both hang on it, and Destroy gives everything back. Presses in the bubble go
 * out as this object's own events, and a change of selection goes out through
 * OnSelectedChangedAction before the bubble is redrawn. The member may be null at any time, so the
 * methods that read it check first.
 */
#include "visuals/squadwar/SquadWarAsteroid.h"

#include "battle/objects/MapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Transform.h"
#include "features/squadwar/SquadWarHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/ObjectsPool.h"
#include "ui/forms/BubbleCanvases.h"
#include "visuals/bubbles/BubblesRotation.h"
#include "visuals/campaign/AsteroidViewController.h"
#include "visuals/campaign/SelectAsteroidHelper.h"
#include "visuals/squadwar/AsteroidBubbleSquadWar.h"

namespace orvanta {

using Asteroid = SquadWarAsteroid;

SquadWarAsteroid::SquadWarAsteroid(Ref<SquadWarMember> member, std::string asteroidCode, bool isEnemy, Vector3 position)
    : _isEnemy(isEnemy)
    , _asteroidMemberData(std::move(member))
    , _asteroidCode(std::move(asteroidCode))
    , _position(position) {}

SquadWarAsteroid::~SquadWarAsteroid() = default;

// The member's name is what gets compared, against both the player's name and uid. Without a
// member the answer is false, so such an asteroid is treated as somebody else's.
bool SquadWarAsteroid::IsOur() const {
    return _asteroidMemberData && Holder::UserInfo->CheckOurNameOrUid(_asteroidMemberData->name);
}

std::string SquadWarAsteroid::Uid() const {
    return _asteroidMemberData ? _asteroidMemberData->name : "";
}

// Before the asteroid exists only the stored position changes, and Instantiate uses it later. The
// ring reads the stored position when it is turned on, so one already lit stays where it was.
void SquadWarAsteroid::SetPosition(const Vector3& position) {
    _position = position;
    if (_asteroidObj) _asteroidObj->GetTransform().SetPosition(position);
}

// Only the bubble follows the new data here. The building and its damage effect wait for
// UpdateAsteroidObjects, and the list of actions for RefreshAvailableActionsAndBubble.
void SquadWarAsteroid::RefreshData(Ref<SquadWarMember> member) {
    _asteroidMemberData = std::move(member);
    UpdateBubble();
}

// ---- What is seen of it

AsteroidViewController* SquadWarAsteroid::ViewController() const {
    return objects::ComponentOf<AsteroidViewController>(_asteroidObj.Get());
}

// A member's asteroid is always turned the same way.
Task<> SquadWarAsteroid::Instantiate(CancellationToken token) {
    // The hash is made unsigned before the remainder is taken, so the angle stays within 0 to 359.
    // A hash of -1 becomes 4294967295 and gives 255 degrees, where a signed remainder would give
    // -1.
    const auto angle = static_cast<float>(static_cast<uint32_t>(Strings::Hash(Uid())) % 360);
    const Handle<SceneObject> object = co_await ObjectsPool::instance().request_obj_instance_async(
        _asteroidCode, "", _position, FromEuler({0, angle, 0}), ObjectPrefabType::Asteroid, token);
    // The object may arrive although the wait was cancelled. It is given back before _asteroidObj
    // is set, so no other method ever sees it.
    if (token.IsCancelled())
        co_return ObjectsPool::instance().disable_obj(object.Get(), _asteroidCode, "", ObjectPrefabType::Asteroid,
                                                      /*forceDelete=*/true);
    if (!object) co_return;
    _asteroidObj = object;
    if (AsteroidViewController* view = ViewController()) EffectsControllerBaseHelper::AfterInstantiate(view, this);
    // Needs _asteroidObj, which is set above, and does nothing without it.
    InstantiateBubble();
    UpdateAsteroidObjects(/*forceDelete=*/false);
}

void SquadWarAsteroid::Destroy() {
    // Deselect raises an event, and a listener may drop the last outside reference to this
    // asteroid. The local reference keeps it alive to the end of the method.
    const Ref self(this);
    // The view is found through _asteroidObj, so the building and the damage effect must go before
    // that handle is emptied. Deselect in turn must come before DestroyBubble, because it still
    // talks to the bubble.
    UpdateAsteroidObjects(/*forceDelete=*/true);
    Deselect();
    DestroyBubble();
    if (SceneObject* object = std::exchange(_asteroidObj, {}).Get())
        ObjectsPool::instance().disable_obj(object, _asteroidCode, "", ObjectPrefabType::Asteroid);
    if (const auto ring = std::exchange(_selectAsteroid, nullptr)) ring->CleanupSelectEffect();
}

// Without a member a fixed building code is returned, so there is still a building to ask for.
std::string SquadWarAsteroid::GetAsteroidBuildingCode() const {
    return _asteroidMemberData ? _asteroidMemberData->GetCommandCenterCode() : "40101";
}

void SquadWarAsteroid::UpdateAsteroidObjects(bool forceDelete) {
    AsteroidViewController* view = ViewController();
    if (!view) return;
    view->BelongsToEnemy = _isEnemy;
    view->SwitchWireframeObject(false, nullptr);
    // The code is fixed at first use. A later forced removal then names the building that was
    // shown, even if the member's command centre has changed since.
    if (_asteroidBuildingPrefabCode.empty()) _asteroidBuildingPrefabCode = GetAsteroidBuildingCode();
    view->CheckBuildingItem(forceDelete, AsteroidObjectType_ENUM::PLAYER_BUILDING, _asteroidBuildingPrefabCode);
    const int32_t stars = _asteroidMemberData ? _asteroidMemberData->defence_status : 0;
    // The stars become a share of five, so 3 stars give 0.6. The cast comes before the division,
    // as 3 / 5 in whole numbers would be 0. No stars, or a forced removal, releases the effect
    // instead.
    if (stars > 0 && !forceDelete)
        view->SetDamageEffect(_asteroidBuildingPrefabCode, static_cast<float>(stars) / 5).Forget();
    else
        view->ReleaseDamageEffect();
}

// ---- The bubble

AsteroidBubbleSquadWar* SquadWarAsteroid::Bubble() const {
    return objects::ComponentOf<AsteroidBubbleSquadWar>(_asteroidBubble.Get());
}

void SquadWarAsteroid::InstantiateBubble() {
    // Calling this again while a bubble exists changes nothing, so there is never a second one.
    if (_asteroidBubble || !_asteroidObj) return;
    Transform& place = _asteroidObj->GetTransform();
    _asteroidBubble = objects::RequestBubble(SquadWarHelper::GetAsteroidSquadWarBubbleCode(), place.Position());
    if (!_asteroidBubble) return;
    Holder::BubbleCanvases->AttachBubble(*_asteroidBubble, GlobalConstants::SquadWarAsteroidsBubblesLayer);
    if (AsteroidBubbleSquadWar* bubble = Bubble()) {
        // Each callback keeps a reference to an event that is a member of this asteroid, so it is
        // valid only as long as the asteroid is. DestroyBubble empties all six.
        const auto raises = [this](Event<SquadWarAsteroid&>& event) -> Callback<void()> {
            return Owned(this, [this, &event] { event(*this); });
        };
        bubble->DonateClicked = raises(DonateClicked);
        bubble->EditBaseClicked = raises(EditBaseClicked);
        bubble->VisitClicked = raises(VisitClicked);
        bubble->AttackClicked = raises(AttackClicked);
        bubble->RequestClicked = raises(RequestClicked);
        bubble->ResultsClicked = raises(ResultsClicked);
    }
    if (auto* rotation = objects::ComponentOf<BubblesRotation>(_asteroidBubble.Get())) {
        rotation->bubble_offset = {};
        rotation->AutoScaling = true;
        // The bubble gets a plain pointer to the asteroid's transform. That is why Destroy gives
        // up the bubble before the asteroid.
        rotation->SetObjTransform(&place);
    }
    UpdateBubble();
}

void SquadWarAsteroid::DestroyBubble() {
    // The bubble goes back for reuse, so a callback left in it would send another owner's presses
    // to this asteroid.
    if (AsteroidBubbleSquadWar* bubble = Bubble())
        bubble->DonateClicked = bubble->EditBaseClicked = bubble->VisitClicked = bubble->AttackClicked =
            bubble->RequestClicked = bubble->ResultsClicked = {};
    MapObject::ResetBubblesRotation(_asteroidBubble.Get());
    objects::ReturnBubble(_asteroidBubble, SquadWarHelper::GetAsteroidSquadWarBubbleCode());
}

void SquadWarAsteroid::UpdateBubble() {
    AsteroidBubbleSquadWar* bubble = Bubble();
    const Ref<SquadBasicInfo>& squad = Holder::LibModel->m_ourSquadBasicInfo;
    if (!bubble || !_asteroidMemberData) return;
    // The second kind of war needs no squad here and passes no state. The first kind is left as it
    // is until the squad's record is there to give one.
    if (SquadWarHelper::IsSquadWarV2())
        bubble->Setup(_asteroidMemberData, _isEnemy, SquadWarState::none);
    else if (squad)
        bubble->Setup(_asteroidMemberData, _isEnemy, squad->squad_war_state);
}

// ---- Selection

void SquadWarAsteroid::Select() {
    // Selecting twice does nothing, so the sound and the event come once for each real change.
    // Without squad data the asteroid stays unselected.
    if (_selected || !Holder::LibModel->OurSquadInfo()) return;
    _selected = true;
    OnSelectedChanged();
    RefreshAvailableActionsAndBubble();
}

void SquadWarAsteroid::Deselect() {
    // The flag is cleared and tested in one step, which lets Destroy call this whether or not the
    // asteroid was selected.
    if (!std::exchange(_selected, false)) return;
    OnSelectedChanged();
    const Ref<SquadBasicInfo>& squad = Holder::LibModel->m_ourSquadBasicInfo;
    if (AsteroidBubbleSquadWar* bubble = Bubble(); bubble && squad && _asteroidMemberData)
        bubble->Deselect(_asteroidMemberData, _isEnemy, squad->squad_war_state);
}

// Called after _selected has changed, so listeners that ask Selected() get the new value. The ring
// helper is made at the first change and kept for later ones, until Destroy cleans it up.
void SquadWarAsteroid::OnSelectedChanged() {
    if (!_selectAsteroid) _selectAsteroid = New<SelectAsteroidHelper>();
    if (_selected) {
        _selectAsteroid
            ->TurnOnSelectEffect(SelectAsteroidHelper::SelectSourceType::AsteroidWithBase, _isEnemy, _position,
                                 std::string(GlobalConstants::AsteroidsSquadWarMapLayer))
            .Forget();
        MasterAudioHelper::Play2DSound("select_general_universal");
    } else {
        _selectAsteroid->TurnOffSelectEffect();
    }
    OnSelectedChangedAction(_selected);
}

// _selected is not looked at, so a call on an unselected asteroid still runs the bubble's Select.
void SquadWarAsteroid::RefreshAvailableActionsAndBubble() {
    FillAvailableActions();
    const Ref<SquadBasicInfo>& squad = Holder::LibModel->m_ourSquadBasicInfo;
    if (AsteroidBubbleSquadWar* bubble = Bubble(); bubble && squad && _asteroidMemberData)
        bubble->Select(_asteroidMemberData, _isEnemy, _availableActions, squad->squad_war_state);
}

// Rebuilds the list from the side, the owner and the state of the war. For an enemy base in an
// active war that can be attacked and is already under attack, the result is Visit, Results,
// Attack, Watch, in that order. The player's own base gets EditBase and Request while preparing,
// and nothing at all outside preparing, active and results.
void SquadWarAsteroid::FillAvailableActions() {
    using Actions = GlobalConstants::SquadWarAsteroidActions;
    if (SquadWarHelper::IsSquadWarV2()) {
        _availableActions = Holder::SquadWarHelper->GetAsteroidAvailableActions(*this);
        return;
    }
    // Cleared before the checks, so a missing member or squad leaves an empty list and not the
    // actions of an earlier state.
    _availableActions.clear();
    const LibModel& model = *Holder::LibModel;
    const Ref<SquadInfo> squad = model.OurSquadInfo();
    if (!_asteroidMemberData || !squad) return;
    const auto add = [&](std::string_view action) { _availableActions.emplace_back(action); };
    const SquadWarState state = squad->squad_war_state;
    const bool isFought = state == SquadWarState::active || state == SquadWarState::results;
    if (IsOur() && state == SquadWarState::preparing) {
        add(Actions::EditBase);
        add(Actions::Request);
    } else if (!IsOur() || isFought) {
        add(Actions::Visit);
    }
    if (!IsOur() && !_isEnemy && state == SquadWarState::preparing) add(Actions::Donate);
    if (isFought) add(Actions::Results);
    // Attack and Watch belong to the active war alone. Results, added above, is also offered once
    // the war is over.
    if (state != SquadWarState::active) return;
    if (_isEnemy && SquadWarHelper::CanAttack(model.GetOurSquadWarMemberData().get(), *_asteroidMemberData))
        add(Actions::Attack);
    if (_asteroidMemberData->UnderAttack()) add(Actions::Watch);
}

} // namespace orvanta

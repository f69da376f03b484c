#include "visuals/controllers/SideColors.h"

#include "app/root/AppGlobalState.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/records/SquadInfo.h"
#include "visuals/campaign/AsteroidViewController.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

bool OurSideDefends() {
    if (!Holder::AppGlobalState->BattleOrReplay()) return false;
    const LibModel& model = *Holder::LibModel;
    if (model.CampaignDefence || model.DemoBattle) return true;
    const std::string& player = Holder::UserInfo->userName();
    if (model.ReplayDefenderName == player) return !player.empty();
    const Ref<SquadBasicInfo> squad = model.OurSquadBasicInfo();
    return squad && !squad->name.empty() && model.ReplayDefenderSquadName == squad->name &&
           model.ReplayAttackerSquadName != squad->name;
}

bool IsOnEnemySide(const MapObject& object) {
    // The ship at a battle is the attacker's, as are the units that it has brought. Pirates have none.
    const bool isShip = dynamic_cast<const ShipBuilderMapObject*>(&object) != nullptr;
    if (isShip && Holder::LibModel->CampaignDefence) return false;
    return (object.IsOpponent() && !isShip) != OurSideDefends();
}

// Beside a view controller: the model takes the colours of the side that it stands on.
class SideColors final : public Component {
public:
    Handle<Material> Own, Enemy;

    void OnEnable() override { _isDue = true; }

    // An asteroid learns whose it is after its model has come.
    void OnLateFrame() override {
        if (std::exchange(_isDue, false)) Take();
    }

    void Take() {
        const auto* view = GetComponent<EffectsControllerBase>();
        MapObject* object = view && !view->GuiNow() ? view->ParentLogicObj() : nullptr;
        const auto* asteroid = GetSceneObject().GetComponentAbove<AsteroidViewController>();
        const bool isEnemy = asteroid ? asteroid->BelongsToEnemy : object && IsOnEnemySide(*object);
        for (Renderer* renderer : GetSceneObject().GetComponentsBelow<Renderer>(Search::WithInactive))
            if (renderer->SharedMaterial() == (isEnemy ? Own : Enemy))
                renderer->SetSharedMaterial(isEnemy ? Enemy : Own);
    }

private:
    bool _isDue = false;
};

BOOST_DESCRIBE_STRUCT(SideColors, (Component), (Own, Enemy))
static const Registered<SideColors> registered;

void TakeSideColors(EffectsControllerBase& view) {
    if (auto* colors = view.GetComponent<SideColors>()) colors->Take();
}

} // namespace orvanta

#include "battle/buildings/ShipBuilderMapObject.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "visuals/campaign/AsteroidViewController.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

// Beside a view controller: the model takes the colours of the side that it stands on.
class SideColors final : public Component {
public:
    Handle<Material> Own, Enemy;

    void OnEnable() override { _isDue = true; }

    // A model comes out of the pool before its controller learns whose it is.
    void OnLateFrame() override {
        if (!std::exchange(_isDue, false)) return;
        const auto* view = GetComponent<EffectsControllerBase>();
        MapObject* object = view && !view->GuiNow() ? view->ParentLogicObj() : nullptr;
        // The ship at a battle is the attacker's, as are the units that it has brought.
        const auto* asteroid = GetSceneObject().GetComponentAbove<AsteroidViewController>();
        const bool isEnemy =
            asteroid ? asteroid->BelongsToEnemy : object && object->IsOpponent() && !As<ShipBuilderMapObject>(object);
        for (Renderer* renderer : GetSceneObject().GetComponentsBelow<Renderer>(Search::WithInactive))
            if (renderer->SharedMaterial() == (isEnemy ? Own : Enemy))
                renderer->SetSharedMaterial(isEnemy ? Enemy : Own);
    }

private:
    bool _isDue = false;
};

BOOST_DESCRIBE_STRUCT(SideColors, (Component), (Own, Enemy))
static const Registered<SideColors> registered;

} // namespace orvanta

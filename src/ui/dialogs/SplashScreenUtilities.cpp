/*
 * Prepares a ship for the splash screens: it settles a code and a template name, fetches the
 * template from the pool, places a copy on its own layer and lets the animation controller finish
 * it. The caller gets the ship through the callback and as the result. ReleaseShip is the
 * counterpart, and also cleans up when the set-up is cancelled halfway.
 */
#include "ui/dialogs/SplashScreenUtilities.h"

#include "app/managers/BlurScreenManager.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/scene/TransformHelper.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Transform.h"
#include "features/skins/SkinsHelper.h"
#include "model/world/LibModel.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/animation/VuzovaveAnimationController.h"

namespace orvanta {

constexpr int32_t firstShip = 90101, plainShip = 90201;

static int32_t OwnShipCode() {
    const int32_t code = Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "upgrades", "90100");
    // A stored 0 counts as no ship code and gives plainShip.
    return code != 0 ? code : plainShip;
}

// By its code, unless it wears a skin.
static std::string TemplateOfShip(int32_t code) {
    const std::string ship = ShipBuilderMapObject::GetOurShipID();
    if (ship.empty()) return std::to_string(code);
    int32_t skin = SkinsHelper::GetSkinCode(SkinsHelper::GetSkinForObj(ship, false), true, false);
    // In a replay the skin held by the blur screen manager replaces the player's own, if it has
    // one.
    if (Holder::LibModel->HasReplay && Holder::BlurScreenManager)
        skin = Holder::BlurScreenManager->ShipSkinCode.value_or(skin);
    // With no skin, no card or no "hero_prefab" in it, the code itself becomes the name, so 90201
    // gives "90201".
    const Dictionary* card = skin != 0 ? Holder::ConfigQueryHelpers->GetConfigCardByCode(skin) : nullptr;
    const Value* model = card ? card->Find("hero_prefab") : nullptr;
    const std::string name = model ? model->ToText() : "";
    return name.empty() ? std::to_string(code) : name;
}

Task<Handle<SceneObject>> SplashScreenUtilities::SetupShip(bool isPreloader, bool isBlurScreen, bool longTrail,
                                                           int32_t shipCodeOverride, std::string shipTemplateName,
                                                           ShipPlace place, CancellationToken token,
                                                           Callback<void(SceneObject*)> callback) {
    try {
        int32_t code = shipCodeOverride;
        if (shipTemplateName.empty()) {
            // A negative override asks for the player's own ship, but only when no template name
            // was given.
            if (code < 0) code = OwnShipCode();
            shipTemplateName = TemplateOfShip(code);
        }
        const Handle<SceneObject> source = co_await ObjectsPool::instance().request_obj_async(
            shipTemplateName, "1", ObjectPrefabType::MapObject, token);
        if (token.IsCancelled() || !source) co_return nullptr;
        // The copy is what gets renamed, moved and put on another layer, so the pool's object
        // stays as it is.
        const Handle<SceneObject> ship = SceneObject::Instantiate(*source);
        ship->SetName(ship->Name() + "_splash_screen");
        ship->GetTransform().SetLocalPosition(place.Position);
        ship->GetTransform().SetLocalEuler(place.Rotation);
        const int32_t layer = Layers::Index("SplashScreenLayer");
        ObjectLayer::SetLayerForObject(*ship, layer, true);
        if (auto* view = ship->GetComponent<VuzovaveAnimationController>()) {
            // The controller gets the distance from firstShip, so 90105 gives 4; a code below
            // firstShip, such as a negative override kept beside a template name, gives 0.
            co_await view->SetupShipBlurScreen(longTrail, layer, std::max(0, code - firstShip), isBlurScreen, token)
                .Quietly();
            // The ship may have been destroyed or the token cancelled during the wait, so both are
            // checked before the ship is touched again.
            if (token.IsCancelled() || !ship) {
                ReleaseShip(ship.Get(), true);
                co_return nullptr;
            }
            view->SetBuilderEffectActive(!isPreloader);
        }
        callback(ship.Get());
        co_return ship;
    } catch (const std::exception&) {
        // An exception thrown by the callback also ends here, and the caller then gets null.
        zoLog::Error("SplashScreenUtilities", "SetupShip", std::current_exception());
        co_return nullptr;
    }
}

void SplashScreenUtilities::ReleaseShip(SceneObject* ship, bool in_getShipEnvObjFromPool) {
    if (!ship) return;
    // The controller hands back its pooled parts before the object that carries it is destroyed.
    if (auto* view = ship->GetComponent<VuzovaveAnimationController>()) view->ReturnToPool(in_getShipEnvObjFromPool);
    DestroyObject(ship);
}

} // namespace orvanta

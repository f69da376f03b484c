// Words by which content/journeys/staged/planted_fault.lua puts faults into the game on purpose.
#include "app/root/App.h"
#include "assets/bundles/SpriteAtlasManager.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/outside/ScriptHost.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/DefaultParts.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Selectable.h"
#include "localisation/L10N.h"
#include "practice/journey/JourneyWords.h"
#include "practice/journey/ScreenChecks.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/ObjectsPool.h"
#include "scripting/lua/LuaHelper.h"

namespace orvanta {
namespace {

// One name goes to the texts, the sounds, the effect pool, the atlases and the scripts in turn, so
// a single call can bring about five kinds of lack. What they give back is dropped: nothing here
// tells whether a lack was noticed.
void AskForWhatIsNotThere(const std::string& name) {
    L10N::GetLocalizedL10NInfo(name);
    MasterAudioHelper::Play2DSound("gui", name);
    ObjectsPool::instance().request_obj_instance(name, "1", {}, {}, ObjectPrefabType::Effect);
    StaticDependenciesHolder::App->AtlasesList().GetSpriteFromAtlases(name, nullptr);
    StaticDependenciesHolder::LuaHelper->CallFunction("zo." + name, {});
}

// The lambda captures nothing, because JourneyWords keeps a plain function pointer. It is listed
// while statics are built, and runs only when the list is applied to a script.
const JourneyWords words([](ScriptHost& script) {
    script.SetFunction("plant_lacks", [](std::string name) { AskForWhatIsNotThere(name); });
    // Required throws when no such element exists, so a misspelt path cannot pass for a planted
    // fault.
    script.SetFunction("plant_switched_off", [](std::string name) {
        ScreenChecks::Required(name).GetComponent<Selectable>()->SetInteractable(false);
    });
    // The element stays active and keeps its place. Only its alpha falls to 0, below what
    // PlayerEye takes for visible.
    script.SetFunction("plant_clear",
                       [](std::string name) { ScreenChecks::Required(name).AddComponent<CanvasGroup>().SetAlpha(0); });
    script.SetFunction("plant_lid", [](std::string name) { // It hides the whole element, and lets touches through.
        DefaultParts::AddPlate(*ScreenChecks::Required(name).GetComponent<RectTransform>(), "Lid", {1, 1, 1, 1});
    });
    // Both coordinates are replaced, so the element loses its height as well.
    script.SetFunction("plant_far_away", [](std::string name) {
        ScreenChecks::Required(name).GetComponent<RectTransform>()->SetAnchoredPosition({5000, 0});
    });
});

} // namespace
} // namespace orvanta

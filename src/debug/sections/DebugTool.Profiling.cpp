/*
 * Fills a debug menu with rows that hide, release, silence or freeze parts of the running game, so
 * that their cost can be measured one at a time. Rows that change the map go through
 * ForEachMapObject, which works on whichever view HomeOrBattle picks. Some rows remember their
 * state in their own mutable captures, others in flags of the tool, so pressing a row again undoes
 * a switch but not a release. ListFolder is separate from the rows: it turns the user data folder
 * into indented text by calling itself for subfolders.
 */
#include "debug/console/DebugTool.h"
#include "app/root/AppViews.h"
#include "battle/objects/MapObject.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugMenu.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Files.h"
#include "engine/scene/Resources.h"
#include "engine/scene/UserDataFolder.h"
#include "render/managers/VisibleState.h"
#include "render/managers/walls/WallRenderMgr.h"
#include "views/base/BuilderMapView.h"
#include "views/battle/BattleMapView.h"
#include "visuals/audio/ZoAudioManager.h"

namespace orvanta {

// The home view wins when there is one; otherwise the battle view is returned, which may be null,
// so callers test the result.
static MapView* HomeOrBattle() {
    if (BuilderMapView* home = Holder::AppViews->CityMapView()) return home;
    return Holder::AppViews->BattleMapView();
}

// Does nothing without a view. Objects that a change adds to the map are not visited, because the
// loop runs over the copy.
static void ForEachMapObject(const std::function<void(MapObject&)>& change) {
    const Handle<MapView> view = HomeOrBattle();
    if (!view) return;
    const auto objects = view->MapObjects; // A change may take some off the map.
    for (const auto& [id, object] : objects) change(*object);
}

void DebugTool::ReleaseMapObjectByClassId(const MapObject& object) {
    // The class is read once, before the loop, because the object passed in may itself be among
    // those released.
    ForEachMapObject([classId = object.ClassId()](MapObject& other) {
        if (other.ClassId() == classId) other.ReleaseGameObject(/*immediate=*/true);
    });
}

// Takes an object of the scene off the screen, and puts it back.
static void SwitchSceneObject(Handle<SceneObject>& known, std::string_view name) {
    // The search by name runs only while the handle is empty, so a press made before the object
    // exists can be repeated later.
    if (!known) known = SceneObject::Find(name);
    if (known) known->SetActive(!known->ActiveSelf());
}

static void CreateShaderTest() {
    static Handle<SceneObject> shown;
    // The exchange empties the handle as it hands the object over, so the next press creates a new
    // one.
    if (shown) return DestroyObject(std::exchange(shown, {}));
    if (SceneObject* test = Resources::Load<SceneObject>("_ShaderTest")) shown = SceneObject::Instantiate(*test);
}

void DebugTool::ReplaceMapWithOneObject() {
    // Works as a toggle: a replacement already in place is removed, otherwise a code is asked for.
    // Both ways set the section before Restart.
    if (MapSectionDebugData.ReplaceMapSection()) {
        MapSectionDebugData.MapSection = nullptr;
        return Restart();
    }
    AskForText("One building", "Enter building code", [this](const std::string& text) {
        const std::optional<int32_t> code = Strings::ParseInt(text);
        // Text that is not a number changes nothing and causes no restart.
        if (!code) return;
        MapSectionDebugData.MapSection = MapView::GetMapSectionWithOnlyMapObjectForDebug(*code);
        Restart();
    });
}

void DebugTool::AddProfilingMenues() {
    constexpr std::string_view menu = DebugMenu::MiscBatteryMenu;
    AddCheckBox(menu, "PROF: REPLACE MAP WITH ONE MAP OBJECT", MapSectionDebugData.ReplaceMapSection(),
                {this, &DebugTool::ReplaceMapWithOneObject});
    AddButton(menu, "PR: Create Shader Test", [] { CreateShaderTest(); });
    AddButton(menu, "PROF: Switch On/Off default base",
              [base = Handle<SceneObject>()]() mutable { SwitchSceneObject(base, "default_base(Clone)"); });
    AddButton(menu, "PROF: DisableSounds", [] {
        ZoAudioManager& audio = *Holder::AudioManager;
        audio.StopAllSounds();
        audio.StopAllPlaylists(/*fadeOut=*/false, 0.5f);
        audio.SetMusicVolume(0);
        audio.SetSoundsVolume(0);
    });
    AddButton(menu, "PROF: Switch On/Off Skybox (AsteroidEnv)",
              [sky = Handle<SceneObject>()]() mutable { SwitchSceneObject(sky, "AsteroidEnv(Clone)"); });
    AddSwitch(menu, "PROF: Release MapObject ByClassId Mode", ReleaseMapObjectByClassIdMode);
    AddCheckBox(menu, "PROF: Kill Spaceport Jobs", KillSpaceportJobs, [] {
        // Away from home the flag keeps its value. Switching it on acts at once on the current
        // home; switching it off just clears the flag.
        if (!Home()) return;
        KillSpaceportJobs = !KillSpaceportJobs;
        if (KillSpaceportJobs) Home()->KillSpaceportJobs();
    });
    AddButton(menu, "PROF: Show/Hide MapObjects", [shown = true]() mutable {
        // Tested before the flip, so a press without a map does not put the flag out of step with
        // what is on the screen.
        if (!HomeOrBattle()) return;
        shown = !shown;
        Holder::WallRenderMgr->SetVisible(shown ? VisibleState::SHOW : VisibleState::HIDE);
        ForEachMapObject([shown](MapObject& object) {
            // An object whose model has been released has nothing to switch and is skipped.
            if (SceneObject* model = object.GameObject()) model->SetActive(shown);
        });
    });
    AddButton(menu, "PROF: Release GameObjects",
              [] { ForEachMapObject([](MapObject& object) { object.ReleaseGameObject(/*immediate=*/true); }); });
    // A scale of 2.5 becomes 0 and then 1: the earlier speed is not remembered.
    AddButton(menu, "PROF: Switch TimeScale", [] { Time::SetScale(Time::Scale() > 0 ? 0.0f : 1.0f); });
    AddButton(menu, "PROF: ReturnAllBubbles",
              [] { ForEachMapObject([](MapObject& object) { object.ReturnAllBubbles(); }); });
}

std::string DebugTool::ListFolder(const std::string& folder, int32_t depth) {
    const std::string root = UserDataFolder();
    std::string text;
    // The catch belongs to one level of the recursion, so a subfolder that fails is logged and its
    // siblings are still listed.
    try {
        const std::vector<Files::Entry> entries = Files::List(root + folder);
        const auto nameOf = [](const Files::Entry& entry) { return entry.Path.substr(entry.Path.rfind('/') + 1); };
        for (const Files::Entry& entry : entries) {
            if (!entry.IsFolder) continue;
            // The root is special so that slashes do not double: "/" gives "/a", and "/a" gives
            // "/a/b".
            const std::string below = (folder == "/" ? "" : folder) + "/" + nameOf(entry);
            text += "\t " + below + " \t\n" + ListFolder(below, depth + 1);
        }
        for (const Files::Entry& entry : entries) {
            if (entry.IsFolder) continue;
            text += Format("{0}{1}\t{2}kb\tc:{3}\tr:{4}\tw:{5}\n", std::string(size_t(depth), '\t'), nameOf(entry),
                           entry.Size / 1024, entry.Created, entry.Accessed, entry.Written);
        }
    } catch (const std::exception&) {
        zoLog::Error("DebugTool", "The folder could not be listed", std::current_exception());
    }
    return text;
}

} // namespace orvanta

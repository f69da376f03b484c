/*
 * Answers what the journey scripts ask about the screen and the world: which windows are open,
 * what the last one says, which buttons an element has, which of them are grey, and whether the
 * world has changed. It only reads. Windows are found along the chain of tools, elements by their
 * path through the screen checks.
 */
#include "app/root/AppViews.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/ScriptHost.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Selectable.h"
#include "model/world/LibModel.h"
#include "practice/journey/JourneyWords.h"
#include "practice/journey/ScreenChecks.h"
#include "tools/chain/ToolBase.h"
#include "ui/forms/UIForm.h"
#include "ui/forms/UIFormProxy.h"
#include "views/map/MapView.h"

namespace orvanta {

// What has been opened over the map, the latest last. The map's own forms don't count.
static std::vector<UIForm*> OpenWindows() {
    std::vector<UIForm*> open;
    const MapView* view = Holder::AppViews->GetCurrentMapView();
    const Ref<ToolBase> root = view ? view->ActiveTool() : nullptr;
    // Starting at the root's child leaves out the map's own forms. Without a view or an active
    // tool the list stays empty.
    for (Ref<ToolBase> tool = root ? root->ChildTool() : nullptr; tool; tool = tool->ChildTool()) {
        for (const auto& [name, proxy] : tool->FormProxies()) {
            UIForm* form = proxy->FormInstance();
            const bool isOpen = form && form->GetSceneObject().ActiveInHierarchy();
            // Several proxies may lead to one form, which then keeps the place where it was met
            // first.
            if (isOpen && std::ranges::find(open, form) == open.end()) open.push_back(form);
        }
    }
    return open;
}

// Another text after anything in it has changed but what notes the player's steps
static std::string StateOfWorld() {
    const Ref<Dictionary> world = Holder::LibModel->our_world->Copy();
    // The user is copied on its own and set back below, so that taking keys from it can't touch
    // the live world.
    const Ref<Dictionary> user = (*world)["user"].AsDictionary()->Copy();
    world->Remove("client_values");
    world->Remove("buildings");
    for (const char* steps : {"seen", "activity", "accounts", "other"}) user->Remove(steps);
    world->Set("user", user);
    // Good for comparing within one run only, since std::hash needn't give the same number in the
    // next.
    return std::to_string(std::hash<std::string>()(Json::Write(world)));
}

// Those below an element, each after a space; "-" stands before a grey one.
static std::string ButtonsOf(const std::string& name) {
    const SceneObject* form = ScreenChecks::Find(name);
    std::string names;
    for (const Selectable* button :
         form ? form->GetComponentsBelow<Selectable>(Search::ActiveOnly) : std::vector<Selectable*>()) {
        // Inactive objects were left out by the search, so a grey one is disabled itself or takes
        // no input. An enabled "Buy(Clone)" and a grey "Sell" give " Buy -Sell".
        const bool isGrey = !button->IsActiveAndEnabled() || !button->IsInteractable();
        names += (isGrey ? " -" : " ") + Strings::Replace(button->GetSceneObject().Name(), "(Clone)", "");
    }
    return names;
}

// Goes by the alpha of a group above, not by whether the button takes input as ButtonsOf does. A
// missing element or group also gives false.
static bool IsGrey(const std::string& name) {
    const SceneObject* button = ScreenChecks::Find(name);
    const CanvasGroup* group = button ? button->GetComponentAbove<CanvasGroup>() : nullptr;
    return group && group->Alpha() < 1;
}

static const JourneyWords words([](ScriptHost& script) {
    script.SetFunction("is_grey", [](std::string name) { return IsGrey(name); });
    script.SetFunction("buttons_of", [](std::string name) { return ButtonsOf(name); });
    script.SetFunction("state_of_world", [] { return StateOfWorld(); });
    script.SetFunction("open_windows", [] { // their names, each after a "/"
        std::string names;
        for (const UIForm* form : OpenWindows()) names += "/" + std::string(ClassInfo::Of(*form).Name());
        return names;
    });
    script.SetFunction("words_of_window", [&script] { // of the last one, by the path of their element
        const Ref<ScriptTable> words = script.NewTable();
        const std::vector<UIForm*> open = OpenWindows();
        // With no window open there is no last one to read, and the script gets an empty table.
        if (!open.empty())
            for (const auto& [path, text] : ScreenChecks::WordsOf(open.back()->GetSceneObject()))
                words->Set(path, text);
        return words;
    });
});

} // namespace orvanta

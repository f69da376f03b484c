/*
 * Lets the journey scripts start what the game would otherwise start by itself on the base: a
 * spoken line, the recommendation of a quest, and a lesson. The first two go through the active
 * tool of the base and end in an error when there is none. A lesson only joins the queue of
 * tutorials and asks for no tool here.
 */
#include "app/root/AppViews.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/outside/ScriptHost.h"
#include "model/world/DialogData.h"
#include "practice/journey/JourneyWords.h"
#include "scripting/tutorial/LuaTutorialData.h"
#include "scripting/tutorial/LuaTutorials.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/story/DialogsTool.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

namespace {

Ref<ToolBase> ToolOfTheBase() {
    const BuilderMapView* home = StaticDependenciesHolder::AppViews->CityMapView();
    if (!home || !home->ActiveTool()) throw Error("The base has no tool.");
    return home->ActiveTool();
}

void Recommend(int32_t quest) {
    // The quest travels as text, so Recommend(12) passes "12".
    ToolOfTheBase()->InvokeMethod(MainBuilderTool::OPEN_HARVESTER_ZAV_CALL,
                                  New<Dictionary>(Dictionary{{"asteroid_ach", std::to_string(quest)}}));
}

// A line as the rules write it: who speaks, and the key of what he says.
void SayStory(const std::string& avatar, const std::string& description) {
    const Ref<ToolBase> root = ToolOfTheBase();
    const Dictionary line{{"avatar", avatar}, {"description", description}};
    const auto dialogs = DialogsTool::Create(
        root->View(), {.Dialogs = std::vector<Ref<DialogData>>{DialogData::ConvertTutorialDataToDialogData(line),
                                                               DialogData::ConvertTutorialDataToDialogData(line)},
                       .Modal = false,
                       .BlockRaycasts = true});
    // The root lends its view, but the dialog hangs on the latest child, or on the root if there
    // is none, so it joins the end of the open chain. Nobody waits for its end.
    root->GetLatestChildOrOurself()->AttachDialog(dialogs).Forget();
}

void Teach(const Ref<ScriptTable>& lesson) { // as the game's scripts describe it
    StaticDependenciesHolder::LuaTutorials->AddTutorialToQueue(lesson->Read<Ref<LuaTutorialData>>());
}

const JourneyWords words([](ScriptHost& script) {
    script.SetFunction("tell_story", &SayStory);
    script.SetFunction("recommend", &Recommend);
    script.SetFunction("teach", &Teach);
});

} // namespace

} // namespace orvanta

#include "app/root/AppViews.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/outside/ScriptHost.h"
#include "model/world/DialogData.h"
#include "practice/journey/JourneyWords.h"
#include "tools/story/DialogsTool.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

namespace {

// A line as the rules write it: who speaks, and the key of what he says.
void SayStory(const std::string& avatar, const std::string& description) {
    BuilderMapView* home = StaticDependenciesHolder::AppViews->CityMapView();
    if (!home || !home->ActiveTool()) throw Error("The base has no tool.");
    const Dictionary line{{"avatar", avatar}, {"description", description}};
    const auto dialogs = DialogsTool::Create(
        home, {.Dialogs = std::vector<Ref<DialogData>>{DialogData::ConvertTutorialDataToDialogData(line),
                                                       DialogData::ConvertTutorialDataToDialogData(line)},
               .Modal = false,
               .BlockRaycasts = true});
    home->ActiveTool()->GetLatestChildOrOurself()->AttachDialog(dialogs).Forget();
}

const JourneyWords words([](ScriptHost& script) { script.SetFunction("tell_story", &SayStory); });

} // namespace

} // namespace orvanta

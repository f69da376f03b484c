#include "tools/story/Guide.h"

#include "app/root/AppViews.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "sync/commands/BasicAction.h"
#include "tools/story/DialogsTool.h"
#include "ui/story/DialogAvatars.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;

GuideState GuideProgress::Saved(std::string_view key) const {
    return GuideState(Holder::LibModel->GetFromOurWorldNoDry("client_values", _cacheKey, key));
}

void GuideProgress::Save(std::string_view key, GuideState state) const {
    if (Saved(key) == state) return;
    New<SaveValToModelAction>(_cacheKey, key, int32_t(state))->RealRun();
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
}

bool GuideProgress::IsNext(int32_t step) const {
    return (step < 2 || Step(step - 1) == GuideState::Finished) && Step(step) != GuideState::Finished;
}

Ref<DialogData> GuideLines::Line(AvatarType speaker, std::string_view textKey) {
    const auto line = New<DialogData>();
    line->Avatar = New<DefaultDialogAvatar>(speaker);
    line->SetMessage(std::string(textKey));
    line->MessageLocalized = false;
    return line;
}

void GuideLines::Play(ToolBase& host, std::vector<Ref<DialogData>> lines, bool staysAfterwards) {
    if (const Ref<DialogsTool> present = As<DialogsTool>(host.ChildDialog()); present && !present->IsDestroying()) {
        present->SetDontDestroyOnAllDialogsCompleted(staysAfterwards);
        return present->AddDialogs(std::move(lines), /*resetPreviousDialogs=*/false);
    }
    host.AttachDialog(
            DialogsTool::Create(Holder::AppViews->CityMapView(),
                                {.Dialogs = std::move(lines), .DontDestroyOnAllDialogsCompleted = staysAfterwards}))
        .Forget();
}

} // namespace orvanta

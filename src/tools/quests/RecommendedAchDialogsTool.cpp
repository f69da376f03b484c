/*
 * Shows the configured explanation of a quest as a dialog, waits until that dialog is destroyed,
 * and then hands over to the root tool with a highlight. Initialize starts the coroutine Explain,
 * which takes its text from TextOf and ends in PointAt. One configuration entry, loaded at the
 * start, supplies the text, the target of the highlight and the name of an optional handler.
 */
#include "tools/quests/RecommendedAchDialogsTool.h"

#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "localisation/L10N.h"
#include "model/world/DialogData.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/quests/QuestDetails.h"
#include "tools/story/DialogsTool.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = RecommendedAchDialogsTool;
using Read = DictionaryUtils;

Ref<Tool> RecommendedAchDialogsTool::Create(MapView* view, Ref<QuestDetails> quest) {
    return FactorySlot<Tool>().Create(view, std::move(quest));
}

RecommendedAchDialogsTool::RecommendedAchDialogsTool(MapView* view, Ref<QuestDetails> quest)
    : ToolBase(view, /*logging=*/true)
    , _quest(std::move(quest)) {
    CameraCallbacksHere = true;
}

RecommendedAchDialogsTool::~RecommendedAchDialogsTool() = default;

void RecommendedAchDialogsTool::Initialize() {
    // Nobody awaits the coroutine, so the token is what tells it that the tool has ended.
    Explain(ToolCancellationToken()).Forget();
}

Task<> RecommendedAchDialogsTool::Explain(CancellationToken token) {
    const Ref<Dictionary> dialog(
        StaticDependenciesHolder::ConfigQueryHelpers->GetConfigRecommendedAchievmentDialogByCode(_quest->Id));
    if (!dialog) co_return;
    const Ref<DialogData> line = DialogData::ConvertTutorialDataToDialogData(*dialog);
    std::string speaker;
    line->SetMessage(DialogData::RemoveAvatarNameFromMessage(TextOf(*dialog), speaker));
    Ref<DialogsTool> speech = As<DialogsTool>(ChildTool());
    // A DialogsTool that is already the child is used again and gets new lines. Another child has
    // to leave before the new dialog can be attached.
    if (!speech) {
        RemoveChildTool(/*stopAllJobs=*/false);
        speech = DialogsTool::Create(View(), {.BlockRaycasts = true});
        AttachDialog(speech).Forget();
    }
    speech->AddDialogs({line}, /*resetPreviousDialogs=*/true);
    co_await speech->WaitDestroy(token);
    if (token.IsCancelled()) co_return;
    const auto home = As<MainBuilderTool>(View()->ActiveTool());
    if (!home) co_return Destroy(/*stopAllJobs=*/false);
    // This tool goes, too.
    home->RemoveChildTool(/*stopAllJobs=*/false);
    PointAt(*dialog);
}

std::string RecommendedAchDialogsTool::TextOf(const Dictionary& dialog) {
    const std::string format = Read::GetStringOrEmpty(&dialog, "description");
    const List* methods = dialog["text_params_methods"].AsList();
    // Without a list of methods, the quest's description is the one argument of the text.
    // Otherwise the methods run in the order of the list, and the second name supplies the second
    // value.
    if (!methods || methods->Count() == 0) return FormatOrAsIs(L10N::GetLocalizedL10NInfo(format), _quest->Description);
    std::vector<std::string> values;
    for (const Value& method : *methods)
        values.push_back(InvokeMethodNoParamsWithReturnValue(method.ToText()).ToText());
    return L10N::Format(format, values);
}

void RecommendedAchDialogsTool::PointAt(const Dictionary& dialog) {
    const int32_t code = Read::GetIntOrDefault(&dialog, "obj_code", -1);
    View()->SetupHighlight(
        Read::GetIntOrDefault(&dialog, "arrow_class_id", -1), Read::GetStringOrEmpty(&dialog, "arrow_action"),
        Read::GetBoolOrDefault(&dialog, "move_to_obj", true), Ref(dialog["forms_and_widgets"].AsDictionary()),
        Read::GetBoolOrDefault(&dialog, "max_level", false), code);
    // The static code changes only when the view has such an asteroid; otherwise an earlier value
    // stays.
    if (View()->GetAsteroidByCode(code)) ForceAsteroidCode = code;
    if (!Read::GetBoolOrDefault(&dialog, "use_handler", false)) return;
    if (const Ref<ToolBase> home = View()->ActiveTool())
        home->InvokeMethod(Read::GetStringOrEmpty(&dialog, "on_button"), dialog.Copy());
}

} // namespace orvanta

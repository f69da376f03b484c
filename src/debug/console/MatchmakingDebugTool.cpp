/*
 * Shows the matchmaking data held by the library model as one text in a form. The tool joins the
 * rules and the stats bag, hands the result to the form, and ends itself when the form reports a
 * click on close.
 */
#include "debug/console/MatchmakingDebugTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "model/world/LibModel.h"
#include "sync/records/MatchMakingDebug.h"
#include "tools/chain/ToolForms.h"
#include "ui/widgets/UIDeckContentTextWidget.h"
#include "ui/widgets/UITextWidget.h"

namespace orvanta {

static const Registered<UIFormMatchmakingDebugInDeploy> registeredButton;
static const Registered<UIFormMatchmakingDebug> registered;

UIFormMatchmakingDebug::~UIFormMatchmakingDebug() = default;

void UIFormMatchmakingDebug::Initialize(std::string text) {
    auto data = New<TextWidgetData>(std::move(text));
    data->AlignmentMode = TextAnchor::MiddleCenter;
    data->TimeFormat = TimeFormatType::DHMSFirstTwoValuesNoZeros;
    data->SkipFramesCount = 2;
    // The widget gets text and layout together, so the fields have to be filled in before this
    // call.
    _infoWidget->Refresh(data);
}

MatchmakingDebugTool::~MatchmakingDebugTool() = default;

void MatchmakingDebugTool::AddAllForms() {
    RegisterProxy<UIFormMatchmakingDebug>([this](UIFormMatchmakingDebug& form) {
        Subscribe(form.CloseEvent, [this](const UIEventArgs&) { Destroy(false); });
        form.Initialize(FetchDebugInfo() + FetchStatsBagInfo());
    })->Show("MainCanvas");
}

std::string MatchmakingDebugTool::FetchDebugInfo() {
    const Ref<MatchMakingDebug>& rules = StaticDependenciesHolder::LibModel->MatchMakingDebug();
    // Without rules this part is empty, and the stats bag can still be shown alone.
    return rules ? rules->GetRulesAsText() : "";
}

std::string MatchmakingDebugTool::FetchStatsBagInfo() {
    const Ref<Dictionary>& bag = StaticDependenciesHolder::LibModel->MatchmakingStatsBag;
    // No bag means no heading either; a bag without entries still gives the heading.
    if (!bag) return "";
    std::string text = "\n\n=======\n#RStats Bag##\n";
    // An entry "wins" with value 3 becomes the line "#Bwins## 3".
    for (const auto& [name, value] : *bag) text += Format("#B{0}## {1}\n", name, value);
    return text;
}

} // namespace orvanta

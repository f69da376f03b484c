#include "tools/campaign/InvasionCampaignTutorialTool.h"

#include "app/root/AppViews.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/motion/Tween.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "model/rules/LibProcessor.h"
#include "model/world/DialogData.h"
#include "model/world/LibModel.h"
#include "platform/device/DialogsHelper.h"
#include "sync/commands/BasicAction.h"
#include "tools/campaign/InvasionCampaignTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/story/CursorMarkerTool.h"
#include "tools/story/DialogsTool.h"
#include "ui/campaign/UIFormInvasionCampaignEventTutorial.h"
#include "ui/story/DialogAvatars.h"
#include "views/map/MapView.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;
using Tutorial = InvasionCampaignTutorial;
using Tool = InvasionCampaignTutorialTool;

static const Registered<UIFormInvasionCampaignEventTutorial> form;

UIFormInvasionCampaignEventTutorial::~UIFormInvasionCampaignEventTutorial() = default;

// ---- The tour

namespace {

struct Step { // It points at something when it has no lines.
    std::vector<std::pair<AvatarType, std::string_view>> Lines;
    bool PointsAtHelp = false;
};

const std::vector<Step>& Steps() {
    using enum AvatarType;
    static const std::vector<Step> steps{
        {{{Duru, "gd_invasion_campaign_tutorial_1"},
          {Engineer, "gd_invasion_campaign_tutorial_2"},
          {Duru, "gd_invasion_campaign_tutorial_3"}}},
        {},
        {{{Engineer, "gd_invasion_campaign_tutorial_4"}, {Duru, "gd_invasion_campaign_tutorial_5"}}},
        {.PointsAtHelp = true},
        {{{Duru, "gd_invasion_campaign_tutorial_6"},
          {Engineer, "gd_invasion_campaign_tutorial_7"},
          {Duru, "gd_invasion_campaign_tutorial_8"}}}};
    return steps;
}

} // namespace

int32_t Tutorial::Saved(std::string_view key) {
    return Holder::LibModel->GetFromOurWorldNoDry("client_values", TutorialCacheKey, key);
}

void Tutorial::Save(std::string_view key, int32_t value) {
    New<SaveValToModelAction>(TutorialCacheKey, key, value)->RealRun();
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
}

bool Tutorial::IsTutorialCompleted() {
    return Saved("state") == int32_t(GuideState::Finished);
}

bool Tutorial::CanStart(int32_t step) const {
    const auto isFinished = [](int32_t one) { return Saved(std::to_string(one)) == int32_t(StepState::Finished); };
    return _force || ((step < 2 || isFinished(step - 1)) && !isFinished(step));
}

void Tutorial::Start() {
    const auto count = static_cast<int32_t>(Steps().size());
    _step = 1;
    while (_step <= count && !CanStart(_step)) ++_step;
    _state = GuideState::Started;
    PlayCurrentStep();
}

void Tutorial::PlayCurrentStep() {
    if (_step > std::ssize(Steps())) {
        _state = GuideState::Finished;
        return End();
    }
    if (!CanStart(_step)) return End(); // The next opening offers the tour again.
    Save(std::to_string(_step), int32_t(StepState::Started));
    Steps()[_step - 1].Lines.empty() ? Point(_step) : Talk(_step);
}

void Tutorial::FinishStep(int32_t step) {
    if (step != _step) return;
    Save(std::to_string(step), int32_t(StepState::Finished));
    ++_step;
    PlayCurrentStep();
}

void Tutorial::End() {
    Save("state", int32_t(_state));
    if (OnComplete) OnComplete();
}

// A talk counts as heard from its last line but one.
void Tutorial::Talk(int32_t step) {
    const auto& lines = Steps()[step - 1].Lines;
    std::vector<Ref<DialogData>> dialogs;
    for (size_t i = 0; i < lines.size(); ++i) {
        const auto line = New<DialogData>();
        line->Avatar = New<DefaultDialogAvatar>(lines[i].first);
        line->SetMessage(std::string(lines[i].second));
        line->MessageLocalized = false;
        line->CloseTriggerIsOn = false;
        line->HideOnAnyTouchEvenIfNoBlockRaycast = true;
        const bool isLast = i + 1 == lines.size(), isBeforeLast = i + 2 == lines.size();
        if (isLast || isBeforeLast)
            line->OnDialogCompletedEvent = [this, step, isLast, tool = Handle(&_tool)](DialogData&) {
                if (!tool || tool->IsDestroying()) return;
                if (isLast) return FinishStep(step);
                Save(std::to_string(step), int32_t(StepState::Finished));
            };
        dialogs.push_back(line);
    }
    _tool.AttachDialog(DialogsTool::Create(_tool.View(), {.Dialogs = std::move(dialogs)})).Forget();
}

void Tutorial::Point(int32_t step) {
    const bool atHelp = Steps()[step - 1].PointsAtHelp;
    if (atHelp) _tool.ShowHelpLayout(true);
    SceneObject* target = atHelp ? _tool.GetHelpLayout() : _tool.GetLoseTarget();
    const auto arrow = New<ArrowData>();
    arrow->Type = ArrowDataType::FORMS_DATA_KEY;
    arrow->UITarget = target ? target->GetComponent<RectTransform>() : nullptr;
    arrow->Direction = atHelp ? CursorMarkerDirection::South : CursorMarkerDirection::East;
    if (MapView* view = Holder::AppViews->GetCurrentMapView()) view->HighlightData(arrow);
    CursorMarkerTool::Instance().Check();

    Event<>& pressed = atHelp ? _tool.OnHelpLayoutClick : _tool.OnLoseLayoutClick;
    const auto goOn = [this, step, atHelp, tool = Handle(&_tool), &pressed] {
        if (!tool || tool->IsDestroying()) return;
        pressed.Clear();
        CursorMarkerTool::Clear();
        if (atHelp) tool->ShowHelpLayout(false);
        FinishStep(step);
    };
    pressed.Add(goOn);
    CursorMarkerTool::Instance().OkClicked.Add([goOn](const UIEventArgs&) { goOn(); });
}

// ---- Its screen

Tool::InvasionCampaignTutorialTool(MapView* view, bool force) : ToolBase(view), Tutorial(*this, force) {}

Tool::~InvasionCampaignTutorialTool() = default;

void Tool::AddAllForms() {
    RegisterProxy<UIFormInvasionCampaignEventTutorial>(std::bind_front(&Tool::SetupForm, this))->Show("");
}

void Tool::SetupForm(UIFormInvasionCampaignEventTutorial& form) {
    Subscribe(form.LoseLayoutClick, &Tool::OnLoseLayoutClickHandler);
    Subscribe(form.HelpLayoutClick, &Tool::OnHelpLayoutClickHandler);
    if (Tutorial.IsActive()) return;
    Tutorial.OnComplete = {this, &Tool::End};
    Tutorial.Start();
}

SceneObject* Tool::GetLoseTarget() {
    const auto* window = FindParentToolInHierarchy<InvasionCampaignTool>();
    return window ? window->GetLoseTarget() : nullptr;
}

SceneObject* Tool::GetHelpLayout() const {
    const auto* form = GetForm<UIFormInvasionCampaignEventTutorial>();
    return form && form->HelpLayout ? &form->HelpLayout->GetSceneObject() : nullptr;
}

void Tool::ShowHelpLayout(bool shown) {
    constexpr float duration = 0.4f;
    const auto* form = GetForm<UIFormInvasionCampaignEventTutorial>();
    if (!form || !form->HelpLayout) return;
    form->HelpLayout->SetUsable(shown);
    Tweens::Fade(*form->HelpLayout, shown ? 1 : 0, duration)
        ->SetUnscaled()
        ->SetOwner(form->HelpLayout->GetSceneObject());
}

} // namespace orvanta

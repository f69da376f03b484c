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
#include "platform/device/DialogsHelper.h"
#include "tools/campaign/InvasionCampaignTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/campaign/UIFormInvasionCampaignEventTutorial.h"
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

static constexpr GuideProgress Progress("invasion_campaign_tutorial");

bool Tutorial::IsTutorialCompleted() {
    return Progress.Tour() == GuideState::Finished;
}

bool Tutorial::CanStart(int32_t step) const {
    return _force || Progress.IsNext(step);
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
    Progress.SaveStep(_step, GuideState::Started);
    Steps()[_step - 1].Lines.empty() ? Point(_step) : Talk(_step);
}

void Tutorial::FinishStep(int32_t step) {
    if (step != _step) return;
    Progress.SaveStep(step, GuideState::Finished);
    ++_step;
    PlayCurrentStep();
}

void Tutorial::End() {
    Progress.SaveTour(_state);
    if (OnComplete) OnComplete();
}

// A talk counts as heard from its last line but one.
void Tutorial::Talk(int32_t step) {
    const auto& lines = Steps()[step - 1].Lines;
    std::vector<Ref<DialogData>> dialogs;
    for (size_t i = 0; i < lines.size(); ++i) {
        const Ref<DialogData> line = GuideLines::Line(lines[i].first, lines[i].second);
        line->CloseTriggerIsOn = false;
        line->HideOnAnyTouchEvenIfNoBlockRaycast = true;
        const bool isLast = i + 1 == lines.size(), isBeforeLast = i + 2 == lines.size();
        if (isLast || isBeforeLast)
            line->OnDialogCompletedEvent = [this, step, isLast, tool = Handle(&_tool)](DialogData&) {
                if (!tool || tool->IsDestroying()) return;
                if (isLast) return FinishStep(step);
                Progress.SaveStep(step, GuideState::Finished);
            };
        dialogs.push_back(line);
    }
    GuideLines::Play(_tool, std::move(dialogs), /*staysAfterwards=*/false);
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

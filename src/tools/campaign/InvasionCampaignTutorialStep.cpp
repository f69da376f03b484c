/*
 * Holds what the tour's steps say and point at. A talk step hands its lines to PlayDialogs, and an
 * arrow step calls PointAt and waits for a press on the target or on the marker's OK. Both ways
 * end in Complete, which lets the tutorial move on. The two arrow steps also switch a part of the
 * window on before the arrow and off again after the press.
 */
#include "tools/campaign/InvasionCampaignTutorialStep.h"

#include "app/root/AppViews.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "platform/device/DialogsHelper.h"
#include "tools/campaign/InvasionCampaignTutorialTool.h"
#include "tools/story/ArrowData.h"
#include "tools/story/CursorMarkerTool.h"
#include "views/map/MapView.h"

namespace orvanta {

using Lesson = InvasionCampaignTutorialStep;
using enum AvatarType;

Ref<DialogData> InvasionCampaignTutorialStep::Line(Speech speech) {
    const Ref<DialogData> line = GuideLines::Line(speech.first, speech.second);
    line->CloseTriggerIsOn = false;
    line->HideOnAnyTouchEvenIfNoBlockRaycast = true;
    return line;
}

// A talk counts as heard from its last line but one.
void InvasionCampaignTutorialStep::PlayDialogs(std::initializer_list<Speech> speeches) {
    std::vector<Ref<DialogData>> lines;
    for (const Speech& speech : speeches) lines.push_back(Line(speech));
    // Needs at least two speeches: three give index 1 and two give index 0. The step is saved as
    // finished here, so breaking off during the last line doesn't bring the talk back. The handle
    // is tested because the step may be gone by then.
    lines[lines.size() - 2]->OnDialogCompletedEvent = [self = Handle(this)](DialogData&) {
        if (self) self->SetAndSaveState(StepState::Finished);
    };
    lines.back()->OnDialogCompletedEvent = DialogData::Handler::WithoutArguments(this, &Lesson::Complete);
    GuideLines::Play(_tool, std::move(lines), /*staysAfterwards=*/false);
}

void InvasionCampaignTutorialStep::PointAt(SceneObject* target, CursorMarkerDirection side, Event<>& pressed) {
    const auto arrow = New<ArrowData>();
    arrow->Type = ArrowDataType::FORMS_DATA_KEY;
    // Without a target the arrow is still made, but points at no element.
    arrow->UITarget = target ? target->GetComponent<RectTransform>() : nullptr;
    arrow->Direction = side;
    if (MapView* view = StaticDependenciesHolder::AppViews->GetCurrentMapView()) view->HighlightData(arrow);
    CursorMarkerTool::Instance().Check();
    _pressed = &pressed;
    // The target's own event and the marker's OK both lead to the virtual OnClick, so a subclass
    // cleans up the same way for either.
    pressed.Add(this, &Lesson::OnClick);
    CursorMarkerTool::Instance().OkClicked.Add(
        Callback<void(const UIEventArgs&)>::WithoutArguments(this, &Lesson::OnClick));
}

void InvasionCampaignTutorialStep::OnClick() {
    // PointAt must have run before, as it sets _pressed. Unsubscribing comes before Complete, so
    // that another press on the target can't complete the step again.
    _pressed->Remove(this, &Lesson::OnClick);
    CursorMarkerTool::Clear();
    Complete();
}

void InvasionCampaignTutorialStep_EntranceDialog::Show() {
    PlayDialogs({{Duru, "gd_invasion_campaign_tutorial_1"},
                 {Engineer, "gd_invasion_campaign_tutorial_2"},
                 {Duru, "gd_invasion_campaign_tutorial_3"}});
}

Ref<DialogData> InvasionCampaignTutorialStep_PointToLose::Reminder() const {
    // Repeats the last line of the entrance dialog, which leads up to this arrow.
    return Line({Duru, "gd_invasion_campaign_tutorial_3"});
}

void InvasionCampaignTutorialStep_PointToLose::Show() {
    _tool.FrameLosses();
    PointAt(_tool.GetLoseTarget(), CursorMarkerDirection::East, _tool.OnLoseLayoutClick);
}

void InvasionCampaignTutorialStep_PointToLose::OnClick() {
    // Keeps the step alive to the end of the method, since completing it starts the next step and
    // may release this one.
    const Ref self(this);
    _tool.HideLossesFrame();
    InvasionCampaignTutorialStep::OnClick();
}

void InvasionCampaignTutorialStep_FightDialog::Show() {
    PlayDialogs({{Engineer, "gd_invasion_campaign_tutorial_4"}, {Duru, "gd_invasion_campaign_tutorial_5"}});
}

Ref<DialogData> InvasionCampaignTutorialStep_PointToHelpFight::Reminder() const {
    // The same line that closes the fight dialog, for a player who comes back straight to this
    // arrow.
    return Line({Duru, "gd_invasion_campaign_tutorial_5"});
}

void InvasionCampaignTutorialStep_PointToHelpFight::Show() {
    // The layout is switched on before the arrow is set to point at it.
    _tool.SetHelpLayoutActive(true);
    PointAt(_tool.GetHelpLayout(), CursorMarkerDirection::South, _tool.OnHelpLayoutClick);
}

void InvasionCampaignTutorialStep_PointToHelpFight::OnClick() {
    const Ref self(this);
    // Switched off before the base completes the step, because that may already start the next
    // one.
    _tool.SetHelpLayoutActive(false);
    InvasionCampaignTutorialStep::OnClick();
}

void InvasionCampaignTutorialStep_EndCampaignDialog::Show() {
    PlayDialogs({{Duru, "gd_invasion_campaign_tutorial_6"},
                 {Engineer, "gd_invasion_campaign_tutorial_7"},
                 {Duru, "gd_invasion_campaign_tutorial_8"}});
}

} // namespace orvanta

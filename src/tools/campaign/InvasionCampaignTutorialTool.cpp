/*
 * Runs a guided tour on a form laid over the campaign window. Setting up the form connects its two
 * layout clicks to this tool's events and starts the tutorial, whose completion destroys the tool.
 * The remaining methods find the window's losses object, draw a frame around it and fade the help
 * layout in or out. They look the form up anew on each call and do nothing, or return null, while
 * it is absent.
 */
#include "tools/campaign/InvasionCampaignTutorialTool.h"

#include "engine/base/Container.h"
#include "engine/motion/Tween.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "tools/campaign/InvasionCampaignTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/campaign/UIFormInvasionCampaignEventTutorial.h"

namespace orvanta {

using Tool = InvasionCampaignTutorialTool;

static const Registered<UIFormInvasionCampaignEventTutorial> form;

UIFormInvasionCampaignEventTutorial::~UIFormInvasionCampaignEventTutorial() = default;

InvasionCampaignTutorialTool::InvasionCampaignTutorialTool(MapView* view, bool force)
    : ToolBase(view)
    , Tutorial(*this, force) {}

InvasionCampaignTutorialTool::~InvasionCampaignTutorialTool() = default;

void InvasionCampaignTutorialTool::Destroy(bool stopAllJobs) {
    // The marker is cleared only if the tour is still active and no destruction is under way. Both
    // are asked before the steps are cleared and the base class takes over.
    if (!IsDestroying() && Tutorial.IsActive()) CursorMarkerTool::Clear();
    Tutorial.ClearSteps();
    ToolBase::Destroy(stopAllJobs);
}

void InvasionCampaignTutorialTool::AddAllForms() {
    RegisterProxy<UIFormInvasionCampaignEventTutorial>(std::bind_front(&Tool::SetupForm, this))->Show("");
}

void InvasionCampaignTutorialTool::SetupForm(UIFormInvasionCampaignEventTutorial& form) {
    Subscribe(form.LoseLayoutClick, &Tool::OnLoseLayoutClickHandler);
    Subscribe(form.HelpLayoutClick, &Tool::OnHelpLayoutClickHandler);
    if (Tutorial.IsActive()) return;
    // Set before Start, so that even a tour that completed within that call would reach End.
    Tutorial.OnComplete = {this, &Tool::End};
    Tutorial.Start();
}

SceneObject* InvasionCampaignTutorialTool::GetLoseTarget() {
    const auto* window = FindParentToolInHierarchy<InvasionCampaignTool>();
    return window ? window->GetLoseTarget() : nullptr;
}

void InvasionCampaignTutorialTool::FrameLosses() {
    const auto* form = GetForm<UIFormInvasionCampaignEventTutorial>();
    const SceneObject* target = GetLoseTarget();
    const RectTransform* shown = target ? RectTransform::Of(&target->GetTransform()) : nullptr;
    if (!form || !form->Losses || !shown) return;
    std::array<Vector3, 4> corners;
    shown->GetWorldCorners(corners);
    // The size is in the target's local units, while the position is the world-space midpoint of
    // two opposite corners: (10, 20) and (30, 60) give (20, 40).
    const Rect size = shown->LocalRect();
    form->Losses->SetSizeDelta({size.width, size.height});
    form->Losses->SetPosition((corners[0] + corners[2]) / 2);
    form->Losses->GetSceneObject().SetActive(true);
}

void InvasionCampaignTutorialTool::HideLossesFrame() {
    const auto* form = GetForm<UIFormInvasionCampaignEventTutorial>();
    if (form && form->Losses) form->Losses->GetSceneObject().SetActive(false);
}

SceneObject* InvasionCampaignTutorialTool::GetHelpLayout() const {
    const auto* form = GetForm<UIFormInvasionCampaignEventTutorial>();
    return form && form->HelpLayout ? &form->HelpLayout->GetSceneObject() : nullptr;
}

void InvasionCampaignTutorialTool::SetHelpLayoutActive(bool shown) {
    constexpr float duration = 0.4f;
    const auto* form = GetForm<UIFormInvasionCampaignEventTutorial>();
    if (!form || !form->HelpLayout) return;
    // Usability switches at once and only the opacity takes 0.4 s, so a layout that fades out is
    // already unusable while it can still be seen.
    form->HelpLayout->SetUsable(shown);
    Tweens::Fade(*form->HelpLayout, shown ? 1 : 0, duration)
        ->SetUnscaled()
        ->SetOwner(form->HelpLayout->GetSceneObject());
}

} // namespace orvanta

/*
 * Fills, places and animates a pop-up that lists heroes for a drone. Show hands over a new view
 * model and grows the pop-up from nothing; Hide shrinks it and switches the scene object off at
 * the end. Both use _sequence to see whether an animation is running. Show then still updates
 * contents and place, while Hide does nothing.
 */
#include "ui/drones/HeroDroneSelectorWidget.h"

#include "engine/base/Maths.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/Shown.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const Registered<SelectorElementViewModelHolder> selectorElementViewModelHolderClass;
static const Registered<HeroDroneSelectorViewModelHolder> heroDroneSelectorViewModelHolderClass;
static const Registered<SelectorElementWidget> selectorElementWidgetClass;
static const Registered<HeroDroneSelectorWidget> heroDroneSelectorWidgetClass;
static const BindableViewModel<SelectorElementViewModel> elementMembers;
static const BindableViewModel<HeroDroneSelectorViewModel> selectorMembers;

void SelectorElementViewModel::UpdateStaticData() {
    Icon.SetValue(Model.HeroIcon);
    DroneIcon.SetValue(Model.ConnectedDroneIcon);
    // An id of 0 or less counts as no connected drone.
    ShowDroneIcon.SetValue(Model.ConnectedDrone > 0);
    IsSelected.SetValue(Model.IsSelected);
}

void HeroDroneSelectorViewModel::UpdateStaticData() {
    std::vector<Ref<SelectorElementViewModel>> rows;
    for (const SelectorElementModel& hero : Model.SelectorElementModels)
        rows.push_back(New<SelectorElementViewModel>(hero));
    SelectorElementViewModels.SetRange(std::move(rows));
    // True once one hero in the list is selected; an empty list gives false.
    CanDisconnect.SetValue(std::ranges::any_of(Model.SelectorElementModels, &SelectorElementModel::IsSelected));
}

void HeroDroneSelectorWidget::Show(const RectTransform& target, HeroDroneSelectorModel model) {
    selectorViewModelHolder->SetViewModel(New<HeroDroneSelectorViewModel>(std::move(model)));
    SetPosition(target);
    if (IsPlaying()) return;
    // Play is told only the end values, so the starting size and colour have to be set before it.
    root->SetLocalScale({0, 0, 0});
    fade->SetColor({0, 0, 0, 0});
    SetShown(root, true);
    GetSceneObject().SetActive(true);
    Play(/*alpha=*/0.6f, /*scale=*/1, Ease::OutBack);
}

void HeroDroneSelectorWidget::Hide() {
    if (IsPlaying() || !GetSceneObject().ActiveSelf()) return;
    SetShown(root, false);
    Play(/*alpha=*/0, /*scale=*/0, Ease::Linear);
    // Play has just replaced _sequence, so the callback belongs to this closing run. The object
    // stays active until the run ends.
    _sequence->OnComplete(Owned(this, [this] { GetSceneObject().SetActive(false); }));
}

void HeroDroneSelectorWidget::Play(float alpha, float scale, Ease ease) {
    constexpr float seconds = 0.2f;
    const Ref<TweenSequence> both = TweenSequence::Create();
    // Join runs the scale beside the fade, so both together take 0.2 seconds, not 0.4. The ease
    // applies to the scale alone.
    both->Append(Tweens::Fade(*fade, alpha, seconds)).Join(Tweens::Scale(*root, scale, seconds)->SetEase(ease));
    _sequence = both->SetUnscaled()->SetOwner(GetSceneObject());
}

// The arrow moves along the pop-up's edge, so that the pop-up stays on the screen.
void HeroDroneSelectorWidget::SetPosition(const RectTransform& target) {
    const float x = root->Parent()->ToLocalPoint(target.Position()).x;
    // The fraction runs from 0.2 to 0.8 across 800 units: x = -400 gives 0.2, 0 gives 0.5 and 400
    // gives 0.8. Anything further out is clamped to these ends.
    const Vector2 place{std::clamp((x + 400) / 800, 0.0f, 1.0f) * 0.6f + 0.2f, 1};
    arrow->SetAnchorMin(place);
    arrow->SetAnchorMax(place);
    arrow->SetAnchoredPosition({0, arrow->AnchoredPosition().y});
    // The pivot takes the same fraction as the arrow's anchor, so the arrow stays at x while the
    // body shifts. At 0.8, four fifths of the width lie to the left of x.
    root->SetPivot(place);
    root->SetAnchoredPosition({x, root->AnchoredPosition().y});
}

} // namespace orvanta

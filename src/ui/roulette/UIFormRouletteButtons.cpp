/*
 * Fills the column of roulette buttons and keeps its margins. UpdateStaticData turns the models
 * into button view models and hands out a callback that receives the form's node. From that node
 * the margins of the layout are taken once; offsets requested through SetFormOffset are added to
 * them and published as FormOffset. The node and the offset may come in either order.
 */
#include "ui/roulette/UIFormRouletteButtons.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/roulette/UIFormRouletteButtonsViewModel.h"

namespace orvanta {

using Buttons = UIFormRouletteButtonsViewModel;

static const Registered<UIFormRouletteButtons> registered;
static const Registered<UIFormRouletteButtonsViewModelHolder> holder;
static const Registered<UIRouletteButtonWidgetViewModelHolder> buttonHolder;
static const Registered<UIRouletteButtonWidget> buttonWidget;
static const BindableViewModel<Buttons> members;
static const BindableViewModel<RouletteButtonViewModel> button;

RouletteButtonViewModel::~RouletteButtonViewModel() = default;
UIFormRouletteButtonsViewModel::~UIFormRouletteButtonsViewModel() = default;

void RouletteButtonViewModel::UpdateStaticData() {
    IconId.SetValue(Model->Icon);
    BackId.SetValue(Model->Background);
    TimerText.SetValue(Model->Cooldown.Text());
    NotificationIsActive.SetValue(Model->NotificationIsActive);
}

void UIFormRouletteButtonsViewModel::UpdateStaticData() {
    std::vector<Ref<RouletteButtonViewModel>> shown;
    for (const Ref<RouletteButtonModel>& model : Model->Buttons) shown.push_back(New<RouletteButtonViewModel>(model));
    Buttons.SetRange(shown);
    GetTransform.SetValue({this, &UIFormRouletteButtonsViewModel::InitializeForm});
}

// Later calls change nothing: by then the node may already carry a requested offset, and reading
// it again would add that offset twice. A node without a RectTransform is ignored, so a later call
// can still succeed.
void UIFormRouletteButtonsViewModel::InitializeForm(Transform* form) {
    const auto* place = dynamic_cast<const RectTransform*>(form);
    if (!place || _defaultOffset) return;
    const Vector2 least = place->OffsetMin(), most = place->OffsetMax();
    // The upper corner's offsets count outwards, while padding counts inwards, hence the two minus
    // signs. Corners (10, 20) and (-30, -40) give left 10, right 30, top 40 and bottom 20;
    // fractions are cut off.
    _defaultOffset = {
        .Left = int32_t(least.x), .Right = int32_t(-most.x), .Top = int32_t(-most.y), .Bottom = int32_t(least.y)};
    ShowOffset();
}

void UIFormRouletteButtonsViewModel::SetFormOffset(int32_t left, int32_t right, int32_t top, int32_t bottom) {
    // Kept even when the layout's margins are not known yet; InitializeForm shows it once they
    // are.
    _offset = {.Left = left, .Right = right, .Top = top, .Bottom = bottom};
    ShowOffset();
}

void UIFormRouletteButtonsViewModel::ResetFormOffset() {
    SetFormOffset(0, 0, 0, 0);
}

void UIFormRouletteButtonsViewModel::ShowOffset() {
    if (!_defaultOffset) return;
    const Padding& place = *_defaultOffset;
    // The sum starts from the layout's margins each time, so requests replace one another: with a
    // left margin of 10, asking for 15 twice gives 25, not 40.
    FormOffset.SetValue(Padding{.Left = place.Left + _offset.Left,
                                .Right = place.Right + _offset.Right,
                                .Top = place.Top + _offset.Top,
                                .Bottom = place.Bottom + _offset.Bottom});
}

} // namespace orvanta

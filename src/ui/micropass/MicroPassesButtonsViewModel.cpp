/*
 * Drives one HUD button that stands for several micro passes and fades from one to the next.
 * UpdateStaticData goes by the number of passes: none disables the button, one is shown steadily,
 * and more start the ShowInTurn loop. Updates, loop and clicks share _shownCode, the code of the
 * pass on display. Its place is looked up again when needed, so the list may change between two
 * turns.
 */
#include "ui/micropass/MicroPassesButtonsViewModel.h"

#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using Buttons = MicroPassesButtonsViewModel;

// Nothing below uses these objects by name; they work through their constructors at start-up, so
// they must stay.
static const BindableViewModel<Buttons> members;
static const BindableViewModel<MicroPassButtonViewModel> button;
static const Registered<FormMicroPassButtonViewModelHolder> holder;
static const Registered<MicroPassButtonHolder> buttonHolder;
static const Registered<MicroPassStyleView> style;

std::string MicroPassStyleNamed(std::string_view backType) {
    return std::string(NameOf(EnumNamed<MicroPassButtonStyles>(backType).value_or(MicroPassButtonStyles::magenta)));
}

void MicroPassStyleView::Show(Image& image, const std::string& style) {
    // The colours stand in the order of MicroPassButtonStyles, whose value is the index: "green"
    // is 2 and takes the third entry. A new style needs its colour at the same place, or the index
    // runs past the array.
    static constexpr Color colours[]{{0.76f, 0.23f, 0.71f}, {0.18f, 0.72f, 0.84f}, {0.31f, 0.68f, 0.21f},
                                     {0.85f, 0.69f, 0.17f}, {0.81f, 0.26f, 0.22f}, {0.18f, 0.48f, 0.88f},
                                     {0.35f, 0.34f, 0.84f}, {0.49f, 0.25f, 0.77f}, {0.88f, 0.52f, 0.16f}};
    image.SetColor(colours[size_t(EnumNamed<MicroPassButtonStyles>(style).value_or(MicroPassButtonStyles::magenta))]);
}

// ---- One pass

MicroPassButtonViewModel::~MicroPassButtonViewModel() = default;

void MicroPassButtonViewModel::UpdateStaticData() {
    IconId.SetValue(Model->IconId);
    BackId.SetValue(MicroPassStyleNamed(Model->BackType));
    AvailableRewardsCount.SetValue(Model->AvailableRewardsCount);
    AvailableRewardsCounterVisibility.SetValue(Model->ShowAvailableRewardsCount);
    CooldownTextProperty.SetValue(Model->CooldownText ? Model->CooldownText->Text() : "");
    CooldownPanelVisibility.SetValue(Model->CooldownText.has_value());
    ClaimTextProperty.SetValue(Model->ClaimButton ? Model->ClaimButton->Text.Text() : "");
    ClaimPanelVisibility.SetValue(Model->ClaimButton && Model->ClaimButton->IsVisible);
}

// Ends the cooldown on the button without waiting for a new model; the next UpdateStaticData sets
// both properties from the model again.
void MicroPassButtonViewModel::OnTimeBecameInThePast(const orvanta::Value&) {
    CooldownTextProperty.SetValue("");
    CooldownPanelVisibility.SetValue(false);
}

// ---- All of them

MicroPassesButtonsViewModel::~MicroPassesButtonsViewModel() = default;

size_t MicroPassesButtonsViewModel::PlaceOfShown() const {
    const auto code = [](const Ref<MicroPassButton>& pass) { return pass->MicroPass->Code; };
    return size_t(std::ranges::find(Model->Buttons, _shownCode, code) - Model->Buttons.begin());
}

void MicroPassesButtonsViewModel::UpdateStaticData() {
    const size_t count = Model ? Model->Buttons.size() : 0;
    ButtonEnabled.SetValue(count > 0);
    // A loop that went on here would end up in ShowPass(0), which indexes the list.
    if (count == 0) return _cycle.Cancel();
    // A pass that has left the list gives a place equal to count, and the minimum turns it into
    // the last one: with 3 passes, 3 becomes 2.
    ShowPass(std::min(PlaceOfShown(), count - 1));
    // A loop that is already running is left alone, as it reads the model afresh on each turn.
    // With a single pass it stops, perhaps in the middle of a fade, so full alpha is set at once.
    if (count == 1) {
        _cycle.Cancel();
        Fade(/*shown=*/true, /*instantly=*/true);
    } else if (!_isCycling)
        ShowInTurn(_cycle.Restart({_token})).Forget();
}

void MicroPassesButtonsViewModel::ShowPass(size_t place) {
    _shownCode = Model->Buttons[place]->MicroPass->Code;
    ButtonViewModel.SetValue(Ref<IViewModel>(New<MicroPassButtonViewModel>(Model->Buttons[place])));
}

void MicroPassesButtonsViewModel::Fade(bool shown, bool instantly) {
    const auto fade = New<AlphaWithScaleData>();
    fade->AnimateAlpha = true;
    fade->AlphaInstantly = instantly;
    fade->Alpha = shown ? 1 : 0;
    fade->AlphaDuration = AnimationDuration;
    fade->ForceInteractable = true;
    ShowHideButtonProperty.SetValue(fade);
}

// One turn takes 6 seconds: 0.5 to fade out, 0.5 to fade in and 5 at rest. The pass is swapped
// between the two fades, while the button is invisible.
Task<> MicroPassesButtonsViewModel::ShowInTurn(CancellationToken token) {
    _isCycling = true;
    while (true) {
        Fade(/*shown=*/false, /*instantly=*/false);
        if (co_await Frame::Delay(AnimationDuration, TimeKind::Real, token).Quietly()) break;
        // After the last pass the turn starts again at 0. So it does when the shown pass is gone,
        // since next is then the size plus 1.
        const size_t next = PlaceOfShown() + 1;
        ShowPass(next < Model->Buttons.size() ? next : 0);
        Fade(/*shown=*/true, /*instantly=*/false);
        if (co_await Frame::Delay(AnimationDelay + AnimationDuration, TimeKind::Real, token).Quietly()) break;
    }
    _isCycling = false;
}

void MicroPassesButtonsViewModel::OnClick() {
    // Without passes _shownCode still holds the last code shown, so a click must not report it.
    if (ButtonEnabled.Value()) OnClickEvent.ActionReference()(UIEventArgsWithObj(this, _shownCode));
}

} // namespace orvanta

/*
 * Fills shared forms, widgets and reward effects with fixed example values for the gallery.
 * Nothing calls these functions by name: the static GallerySample objects at the end register them
 * while the program starts, and Gallery::FillWithSamples later runs the first one whose component
 * is on the shown object. Widgets with view models get a new one, while the effects go through
 * Play, which fills a parameter record and starts the effect with it. The values are held in the
 * code, except for texts that are looked up by key.
 */
#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "debug/gallery/Gallery.h"
#include "engine/ui/RectTransform.h"
#include "features/rewards/OfferRewardWidgetModel.h"
#include "features/upgrade/UnitUpgradingInfo.h"
#include "localisation/L10N.h"
#include "model/world/CostValueType.h"
#include "model/world/ResourceType.h"
#include "ui/dialogs/UIFormBubblePopup.h"
#include "ui/dialogs/UIFormMessageInputYesNo.h"
#include "ui/hud/HudButtons.h"
#include "ui/hud/UIBatteryLevel.h"
#include "ui/loading/UIFormLoadingState.h"
#include "ui/research/UIFormInstantUpgrade.h"
#include "ui/rewards/GuiVfxEffectController.h"
#include "ui/rewards/LevelUpVFX.h"
#include "ui/rewards/OfferRewardWidget.h"
#include "ui/rewards/OrvantaPassNewLevel.h"
#include "ui/rewards/UIReceiveCurrencyEffect.h"
#include "ui/widgets/LevelIndicator.h"
#include "ui/widgets/ProgressBarViewModel.h"
#include "ui/widgets/SimpleItemViewModel.h"
#include "ui/widgets/UIButtonsMenu.h"

namespace orvanta {

// Here stand the samples of the forms, widgets and effects that all features share.

using Effects = GuiVfxEffectController;

// Called from inside the samples, which run after Gallery::OnStart has loaded the texts. A call in
// a static initialiser would come before that.
static std::string Say(std::string_view key) {
    return L10N::GetLocalizedL10NInfo(key);
}

static void AskForAName(UIFormMessageInputYesNo& form) {
    form.SetupFormWithTextAboveAndUpperInputBox({.TitleText = Say("fprr_form_title"),
                                                 .ApplyButtonText = Say("ds_ok"),
                                                 .CancelButtonText = GlobalConstants::DialogStrings::Cancel,
                                                 .PromptText = "Commander",
                                                 .ApplyCostValue = New<CostValueType>(500, ResourceType::spice)},
                                                Say("continue_question"), Say("fprr_message"));
}

static void Research(UIFormInstantUpgrade& form) {
    form.Init({New<CostValueType>(42, ResourceType::spice), 0.4f, "2h 15m"}, 100, 3, std::nullopt);
}

// The view model gets its state before the holder gets the view model, so the first thing
// displayed is already the finished example.
static void Download(LoadingStateModelHolder& holder) {
    const auto viewModel = New<LoadingStateViewModel>();
    viewModel->SetModel({Say("hint_lts_loading"), "12.4 / 31.0 MB", /*AnimateTitle=*/true});
    holder.SetViewModel(viewModel);
}

static void Offer(OfferRewardWidget& cell) {
    const auto reward = New<OfferRewardWidgetModel>();
    reward->BoxReward = {.Icon = "ui_icon_reward_box", .Count = {.Value = "3"}, .Name = {.Key = "reward_box"}};
    cell.RefreshBase(New<OfferRewardWidgetViewModel>(reward));
}

static void Count(UISimpleItemModelMvvmWidget& cell) {
    const auto viewModel = New<SimpleItemViewModel>();
    viewModel->SetModel({Label{.Key = "unit_100"}, Label{.Value = "x12"}, "100"});
    cell.RefreshBase(viewModel);
}

// Here the order is the other way round: the holder is bound first and the progress moves to 70
// afterwards, not instantly, so that the bar has a change to show.
static void Advance(ProgressBarViewModelHolder& holder) {
    const auto progress = New<ProgressBarViewModel>(20.0f, 0.0f, 100.0f);
    holder.SetViewModel(progress);
    progress->SetProgress(70, /*isInstantly=*/false);
}

// Needs a parent with a RectTransform to set the buttons up against. Gallery::Show hangs a widget
// without its own canvas under the forms holder before samples run.
static void Choose(UIButtonsMenu& menu) {
    menu.SetupButtonsWithoutAutoAlignment(RectTransform::Of(menu.GetTransform().Parent()),
                                          {"Profile", "Visit", "Invite"});
    menu.Show();
}

// Callers have to name Record, because it cannot be deduced from a lambda. Once it is known, a
// lambda without captures turns into the plain function pointer, and its auto& becomes Record&.
// The record is filled completely before ShowEffect receives it.
template <class Record> static void Play(IGuiVfxEffect& effect, void (*fill)(Record&)) {
    const auto record = New<Record>();
    fill(*record);
    effect.ShowEffect(record, {});
}

// The levels go from 9 to 10, so the number also gains a digit, which shows whether the label has
// room for it.
static void GainLevel(LevelUpVFX& effect) {
    Play<Effects::ParametersNewLevel>(effect, [](auto& level) {
        level.PreviousLevel = 9;
        level.NewLevel = 10;
        level.TopLabelText = "New level";
        level.BottomLabelText = "Your base has grown";
    });
}

static void GainCurrency(UIRewardItemsParticlesPositions& effect) {
    Play<Effects::ParametersReceiveCurrencyEffect>(effect, [](auto& gain) { gain.Count = 1250; });
}

static void GainPassLevel(OrvantaPassNewLevel& effect) {
    Play<Effects::ParametersOrvantaPassNewLevel>(effect, [](auto& level) {
        level.NewLevel = 12;
        level.Title.Value = "New level";
        level.PassName.Value = "Orvanta Pass";
        level.Description.Value = "A new reward waits for you.";
    });
}

// Constructing these objects is what registers the samples, so they have to stay even though no
// code refers to them. If an object has components of two sampled classes, the sample registered
// first wins; within this list that is the upper one, but between source files the order is not
// fixed.
static const GallerySample<UIFormMessageInputYesNo> input(AskForAName);
static const GallerySample<UIFormInstantUpgrade> research(Research);
static const GallerySample<LoadingStateModelHolder> download(Download);
static const GallerySample<OfferRewardWidget> offer(Offer);
static const GallerySample<UISimpleItemModelMvvmWidget> item(Count);
static const GallerySample<ProgressBarViewModelHolder> progress(Advance);
static const GallerySample<UIButtonsMenu> menu(Choose);
static const GallerySample<LevelIndicator> marks([](auto& row) {
    row.Refresh({3, LevelIndicatorData::Modes::UpgradeMode});
});
static const GallerySample<UIFormBatteryLevel> battery([](UIFormBatteryLevel& form) {
    // The result is used without a check, so the form must have an active UIBatteryLevel on it or
    // below. The gallery activates the form before it runs samples, and a search for active
    // objects depends on that.
    form.GetSceneObject().GetComponentBelow<UIBatteryLevel>(Search::ActiveOnly)->SetLowCharge(true);
});
static const GallerySample<UIFormBubblePopup> bubble([](auto& form) {
    form.Show(Say("fprr_message"), Vector2(400, 200), {});
});
static const GallerySample<LevelUpVFX> level(GainLevel);
static const GallerySample<UIRewardItemsParticlesPositions> currency(GainCurrency);
static const GallerySample<OrvantaPassNewLevel> pass(GainPassLevel);

} // namespace orvanta

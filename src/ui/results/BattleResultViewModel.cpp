/*
 * Turns a battle result into properties that a form can show, and turns presses into events.
 * UpdateStaticData is the main path: it refreshes texts, title, names, damage and stars, then
 * losses and rewards, calling virtual steps that a derived view model may replace. Popups are
 * driven by records too: to open or hide one, a new record with its Show flag goes into the
 * property. Callbacks that can outlive the view model hold a handle and check it before use.
 */
#include "ui/results/BattleResultViewModel.h"

#include "battle/results/BattleResultHelper.h"
#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBattleResultConstants.h"
#include "config/texts/FormResourcesInBattleConstants.h"
#include "config/texts/QuestsTitles.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "ui/widgets/UIUniversalPopupWidget.h"
#include "ui/zerg/UIRuzozMissionRewardLayout.h"

namespace orvanta {

using Texts = GlobalConstants::FormBattleResultConstants;
using Usage = BattleResultHelper::RestPointUsageType;

static const BindableViewModel<BattleResultViewModel> members;
static const BindableViewModel<BattleResultRewardItem> rewardMembers;
static const Registered<BattleResultRewardItemHolder> rewardHolder;
static const Registered<UIFormBattleResultMvvm> olderForm;
static const Registered<UIFormBattleResultModern> form;

static std::string Shortened(const std::string& name) {
    constexpr int32_t most = BattleResultViewModel::MaxUserNameLength;
    // The cut leaves room for the three dots, so a long name does not grow past the limit again.
    return Strings::Length(name) <= most ? name : Strings::Cut(name, most - 3) + "...";
}

// Sets the final value and nothing about motion; RefreshDamageCounter adds that itself.
static Ref<CounterTextData> Standing(int32_t value) {
    const auto counter = New<CounterTextData>();
    counter->Value = value;
    return counter;
}

BattleResultViewModel::BattleResultViewModel() {
    SetContinueButtonText(GlobalConstants::DialogStrings::Continue);
    RestPointsButtonIsInteractableProperty.SetValue(true);
    LostUnitsIsVisibleProperty.SetValue(true);
}

void BattleResultViewModel::Raise(const UIAction<>& action) {
    // A handler may let go of the last other reference, for instance by closing the form. This one
    // keeps the object alive until the call returns.
    const Ref self(this);
    action.ActionReference()(*New<UIEventArgs>(this));
}

void BattleResultViewModel::UpdateStaticData() {
    const BattleResultInfo& info = *Model;
    // These steps are virtual and read the Model, so they run here and not in the constructor,
    // where neither an override nor a Model could be reached.
    RefreshTexts();
    VictoryProperty.Force(info.Victory);
    OneStarBattleProperty.SetValue(info.OneStarBattle);
    UpdateAttackAndDefenderInfo();
    RefreshDamageCounter();
    RefreshStars();
    const auto& zergReason = info.Victory ? Texts::RuzozGotNothingThisMissionReason : Texts::RuzozGotNothingReason;
    const auto& reason = info.OurDefence() ? Texts::GotNothingReasonDefence : Texts::GotNothingReason;
    // The campaign decides first, and there the text depends on the outcome. Elsewhere it depends
    // on whether we defended.
    GotNothingReasonTextProperty.SetValue(info.IsRuzozCampain ? zergReason : reason);
    GotNothingGroupIsActiveProperty.SetValue(info.ShouldShowGotNothingInBattle());
    GotNothingTitleIsActiveProperty.SetValue(!info.OurDefence());
    ShareReplayButtonIsVisibleProperty.SetValue(info.ShareReplayButtonIsActive());
    RestPointsLayoutIsVisibleProperty.SetValue(info.ShouldShowRestPoints());
    // When rest points are not shown, their text and popup keep their earlier values behind the
    // hidden layout.
    if (info.ShouldShowRestPoints()) {
        RestPointsPopupTextProperty.SetValue(
            FormatOrAsIs(Texts::RestPoints.Text(), info.RestPoints, ConfigConstants::max_rest_points));
        const auto popup = New<RestPointsPopupData>();
        popup->Info = Model;
        RestPointsProperty.SetValue(popup);
    }
    SetLostUnits();
    SetRewards();
    const auto finds = New<MissionRewards>();
    finds->Items = info.MissionFinds;
    // This is the attacker's outcome as stored, not the one turned round for the player of this
    // device.
    finds->Victory = info.Victory;
    MissionRewardsProperty.SetValue(finds);
    RuzozMissionProperty.SetValue(info.IsRuzozCampain);
}

void BattleResultViewModel::LocalizeDefaults() {
    OverallDamageTextProperty.SetValue(Texts::OveralDamageLabelText);
    GotNothingTextProperty.SetValue(Texts::GotNothing);
    AttackerRoleTextProperty.SetValue(Texts::AttackerRoleLabel);
    DefenderRoleTextProperty.SetValue(Texts::DefenderRoleLabel);
    RestPointsButtonTextProperty.SetValue(Texts::RestPointsNoFormat);
    RestPointsNoLostUnitsProperty.SetValue(Texts::NoUnitsExpendedLabelText);
    ShareReplayButtonTextProperty.SetValue(GlobalConstants::DialogStrings::ShareReplay);
}

void BattleResultViewModel::RefreshTexts() {
    // The fixed texts come first, so that the steps after them, and overrides that call this
    // method, can replace any of them.
    LocalizeDefaults();
    RefreshTitle();
    RefreshLostUnitsTexts();
    const auto& got = Model->StreamingReplayMode ? Texts::GotLabelText : Texts::YouGotLabelText;
    // A defence outweighs the replay: while we defend, the loot is the enemy's, streamed or not.
    YouGotTextProperty.SetValue(Model->OurDefence() ? Texts::EnemyGotLabelText : got);
}

void BattleResultViewModel::RefreshTitle() {
    const bool defence = Model->OurDefence();
    const auto& won = defence ? Texts::StreamingReplayVictoryTitleText : Texts::VictoryTitleText;
    const auto& lost = defence ? Texts::StreamingReplayDefeatTitleText : Texts::DefeatTitleText;
    // The outcome picks between the texts and the side picks the pair, since Victory true means a
    // lost base for a defender.
    TitleTextProperty.SetValue(Model->Victory ? won : lost);
}

void BattleResultViewModel::RefreshLostUnitsTexts() {
    const auto& losses =
        Model->OurDefence() ? Texts::StreamingReplayUnitsExpendedLabelText : Texts::UnitsExpendedLabelText;
    // Creatures count here, and so does an unhurt hero, so the text for no losses needs a list
    // with neither losses nor heroes.
    UnitsExpendedTextProperty.SetValue(
        Model->LostAnyUnits(/*calcWithoutRuzoz=*/false) ? losses : Texts::NoUnitsExpendedLabelText);
}

std::string BattleResultViewModel::ShownAttacker(const std::string& name, bool tutorialCompleted) {
    // Until the tutorial is done the general word for a player stands in, even if a name is
    // already there.
    return tutorialCompleted && !name.empty() ? Shortened(name) : std::string(Texts::PlayerText);
}

std::string BattleResultViewModel::ShownDefender(const std::string& name, bool isPlayer) {
    // The name of a player is shown as it is, neither looked up nor shortened, so that it cannot
    // be taken for the key of a text. Other names may be keys and are translated before they are
    // cut.
    const std::string shown = isPlayer || name.empty() ? name : Shortened(L10N::GetLocalizedOrInputValue(name));
    return shown.empty() ? std::string(GlobalConstants::QuestsTitles::Undefined) : shown;
}

std::string BattleResultViewModel::ShownLeftBehind(int32_t loot) {
    // Nothing left behind gives an empty text rather than a zero.
    return loot > 0 ? FormatOrAsIs(Texts::LeftBehindFormat.Text(), TextHelper::ToDigitNumber(loot)) : "";
}

void BattleResultViewModel::UpdateAttackAndDefenderInfo() {
    const BattleResultInfo& info = *Model;
    FameIsVisibleProperty.SetValue(info.FameIsVisible());
    // Hidden counters are not refreshed and keep the fame of an earlier result.
    if (info.FameIsVisible()) {
        AttackerFameProperty.SetValue(Standing(info.AttackerOriginalFame));
        DefenderFameProperty.SetValue(Standing(info.DefenderFame));
    }
    AttackerNameTextProperty.SetValue(ShownAttacker(info.AttackerName, info.TutorialCompleted));
    AttackerLevelTextProperty.SetValue(info.AttackerLevel);
    AttackerLevelIsVisibleProperty.SetValue(!info.CampaignDefenceMode);
    // Tells whether the defender's name is a player's. A PVP battle counts unless it is a streamed
    // invasion; a campaign defence counts in either case, as the defender is then ourselves.
    const bool isPlayer = info.CampaignDefenceMode || (info.PVP && !info.InvasionStreaming);
    DefenderNameTextProperty.SetValue(ShownDefender(info.DefenderName.value_or(""), isPlayer));
    DefenderLevelTextProperty.SetValue(info.DefenderLevel);
    // An invasion hides the level even in a campaign defence, where the name above is still
    // treated as a player's.
    DefenderLevelIsVisibleProperty.SetValue((info.PVP || info.CampaignDefenceMode) && !info.InvasionStreaming);
}

void BattleResultViewModel::RefreshDamageCounter() {
    const Ref<CounterTextData> damage = Standing(Model->OverallDamage);
    // Turns the standing number into one that counts up: with 75 percent it runs from 0 to 75
    // after a short delay.
    damage->FromValue = 0;
    damage->Duration = 0.5f;
    damage->Delay = 0.2f;
    damage->FormatStr = GlobalConstants::FormResourcesInBattleConstants::DamagePercentsFormat();
    OverallDamageProperty.SetValue(damage);
}

void BattleResultViewModel::RefreshStars() {
    const auto stars = New<GraphicAnimatorParams>();
    stars->Count = Model->Stars;
    // The animation may end after the form is closed; then the handle is empty and no event is
    // raised.
    stars->CompletedCallback = [self = Handle(this)] {
        if (self) self->Raise(self->OnStarsAnimationCompletedEvent);
    };
    (Model->OneStarBattle ? OneStarAnimatorDataProperty : StarsAnimatorDataProperty).SetValue(stars);
}

void BattleResultViewModel::OnRestPointsHandler() {
    // Without points the popup stays as it is, and an event asks for a message instead.
    if (!Model->HasRestPoints()) return Raise(ShowNoRestPointsMessageEvent);
    const auto popup = New<RestPointsPopupData>();
    popup->Info = Model;
    popup->Show = true;
    // Choosing an item changes nothing here. The code goes out with the event, and the effect is
    // shown by UpdateRestPointsUsageType.
    popup->OnToggleItemCallback = [self = Handle(this)](int32_t code) {
        if (self) self->OnRestPointsUsageChangedEvent.ActionReference()(code);
    };
    RestPointsProperty.SetValue(popup);
}

void BattleResultViewModel::HideRestPointsPopup() {
    const auto popup = New<RestPointsPopupData>();
    popup->Show = false;
    RestPointsProperty.SetValue(popup);
}

void BattleResultViewModel::SetRestPointsButtonInteractable(bool value) {
    RestPointsButtonIsInteractableProperty.SetValue(value);
    // The popup is hidden for either value, so enabling the button does not bring it back.
    HideRestPointsPopup();
}

void BattleResultViewModel::UpdateRestPointsUsageType(int32_t type) {
    for (const Ref<BattleResultRewardItem>& item : Model->RewardItems) {
        const bool isLoot = item->IsMinerals() || item->IsUranium() || item->IsGoldOre();
        // Set for every item on each call, so switching to another use takes the multiplier off
        // again. Rewards other than the three kinds of loot do not get it.
        item->ShowResourceMultiplier = isLoot && Usage(type) == Usage::ResourcesX2;
        item->UpdateStaticData();
    }
    // Units that are to be returned no longer appear as lost; any other use brings the list back.
    LostUnitsIsVisibleProperty.SetValue(Usage(type) != Usage::ReturnLostUnits);
}

void BattleResultViewModel::ShowInfoPopup(std::string text, const Handle<RectTransform>& position, float pivot) {
    const auto popup = New<PopupTextData>();
    popup->Text = std::move(text);
    popup->Show = true;
    popup->Position = position;
    popup->Pivot = pivot;
    popup->ArrowPosition = UIUniversalPopupWidget::ArrowPosition::bottom;
    // The size and alignment are left to the widget's setup, because no widget exists for this
    // record yet; the callback captures nothing and can run at any time.
    popup->OnSetupCallback = [](UIPopupInfoTextWidget* widget) {
        widget->SetMinWidth(120);
        widget->AlignByCenter();
    };
    ShowHideInfoPopup.SetValue(popup);
}

bool BattleResultViewModel::InfoPopupIsShown() const {
    // The property may hold no record before the first popup, so null is tested ahead of Show.
    return ShowHideInfoPopup.Value() && ShowHideInfoPopup.Value()->Show;
}

} // namespace orvanta

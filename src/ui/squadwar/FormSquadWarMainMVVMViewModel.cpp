/*
 * Turns a squad war data model into the texts, counters, bars and visibility flags that the main
 * war screen binds to. The data model's constructor gathers the squads, times and the player's own
 * loot; UpdateStaticData then sets the fixed labels and lets the visual state choose which
 * properties are filled. Times travel inside the texts as tags, and when a timer runs out the two
 * handlers at the end parse the tag again and clear the text. Clicks are passed on as actions with
 * this view model as sender.
 */
#include "ui/squadwar/FormSquadWarMainMVVMViewModel.h"

#include "config/ConfigConstants.h"
#include "config/texts/FormSelectedMemberInfoConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/FormSquadWarMainConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "features/squad/SquadLevelsHelper.h"
#include "features/squadwar/SquadWarHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/squadwar/UIFormSquadsWarInfo.h"

namespace orvanta {

using Model = FormSquadWarMainMVVMViewModel;
using Texts = GlobalConstants::FormSquadWarMainConstants;
using enum SquadWarVisualStates;

static const BindableViewModel<FormSquadWarMainMVVMViewModel> members;

// The squad must not be null, since it is dereferenced at once. A missing enemy is replaced by an
// empty SquadInfo, so the refresh methods can dereference EnemySquadInfo without a check.
FormSquadWarV2DataModel::FormSquadWarV2DataModel(const Ref<SquadInfo>& squadInfo, SquadWarVisualStates visualState,
                                                 bool lastSquadWarMode)
    : LastSquadWarMode(lastSquadWarMode)
    , OurSquadInfo(squadInfo)
    , EnemySquadInfo(squadInfo->enemy_squad ? squadInfo->enemy_squad : New<SquadInfo>())
    , MaxAttackCount(ConfigConstants::squad_war_max_attacks_count)
    , SquadWarVisualState(visualState)
    , NextVisualStateCooldown(Holder::SquadWarHelper->GetCurrentSquadWarNextEventAt())
    , EndOfWarCooldown(Holder::SquadWarHelper->GetEndAtOfCurrentSquadWar()) {
    const Ref<SquadWarResponse>& wars = Holder::LibModel->SquadWar();
    // True both when there is no war response and when the response has no current war;
    // UpdateStaticData then labels the button with the results text.
    ForceShowResultsButtonText = !wars || !wars->current;
    const Ref<SquadWarMember> own =
        SquadInfo::GetSquadWarMember(squadInfo.get(), /*ourSquadWarMembers=*/true, Holder::UserInfo->userName());
    // A player without a member record in this war keeps the defaults: not at war, no loot, no
    // attacks left.
    if (!own) return;
    WeAreAtWar = SquadWarHelper::ParticipatingInWar(visualState);
    WarInfoLootMineralsCounter = own->mineral_total_loot();
    WarInfoLootUraniumCounter = own->uranium_total_loot();
    WarInfoLootGoldOreCounter = own->gold_ore_total_loot();
    AttacksLeft = own->attacks_left();
}

FormSquadWarMainMVVMViewModel::FormSquadWarMainMVVMViewModel() {
    LastSquadWarButtonIsInteractable.SetValue(true);
}

FormSquadWarMainMVVMViewModel::~FormSquadWarMainMVVMViewModel() = default;

void FormSquadWarMainMVVMViewModel::Raise(const UIAction<>& action) {
    action.ActionReference()(UIEventArgs(this));
}

void FormSquadWarMainMVVMViewModel::MySquadImageClicked() {
    // The sheet type travels boxed in the event arguments, so the receiver has to unbox it as the
    // same enum.
    ViewMySquadInfoClickedEvent.ActionReference()(
        UIEventArgsWithObj(this, Value::Box(UIFormSquadsWarInfo::SheetType::MySquadInfo)));
}

void FormSquadWarMainMVVMViewModel::EnemyImageClicked() {
    ViewEnemySquadInfoClickedEvent.ActionReference()(
        UIEventArgsWithObj(this, Value::Box(UIFormSquadsWarInfo::SheetType::EnemySquadInfo)));
}

// Needs the model to be in place, because the labels and the stage are all read from it.
void FormSquadWarMainMVVMViewModel::UpdateStaticData() {
    ReturnHomeText.SetValue(Model.LastSquadWarMode ? std::string(GlobalConstants::FormSquadControlConstants::BackButton)
                                                   : L10N::GetLocalizedL10NInfo("qvm_asteroids_home"));
    ReturnsToPresentWar.SetValue(Model.LastSquadWarMode);
    AttackButtonText.SetValue(Texts::AttackButtonText);
    WarInfoLootLabel.SetValue(Texts::WarWinLootLabelText);
    // Either a past war is being shown or there is no current one; in both cases the button offers
    // results.
    const bool isOver = Model.LastSquadWarMode || Model.ForceShowResultsButtonText;
    LastSquadWarButtonText.SetValue(isOver ? Texts::Results : Texts::LastSquadWarButtonText);
    RefreshByVisualState();
}

// ---- Stages

void FormSquadWarMainMVVMViewModel::RefreshByVisualState() {
    const SquadWarVisualStates state = Model.SquadWarVisualState;
    // The enumerator's name itself is the bound value, so renaming a state changes the string the
    // views receive. It is set before the switch and therefore also for states that end in the
    // default branch.
    LogicalGroups.SetValue(std::string(NameOf(state)));
    const std::string notInWar = GlobalConstants::FormSelectedMemberInfoConstants::YouAreNotInWar;
    switch (state) {
    case DontParticipateNotInSquad:
        SetupNotParticipateInSquadWarInfoPlate(L10N::GetLocalizedL10NInfo("ds_not_in_squad"),
                                               L10N::GetLocalizedL10NInfo("fchc_join_or_create_squad"));
        // Without a squad there is no time to wait for, so the countdown is hidden, unlike in the
        // next two states.
        return SquadWarCountdownVisibility.SetValue(false);
    case DontParticipateByMm:
        SetupNotParticipateInSquadWarInfoPlate(Texts::ConditionsUnmatch, Texts::ConditionsUnmatchDescription);
        return ShowCountdownOfBystanders();
    case EnemyNotFound:
        SetupNotParticipateInSquadWarInfoPlate(Texts::EnemySquadNotFound, Texts::EnemySquadNotFoundDescription);
        return ShowCountdownOfBystanders();
    case Preparing:
        RefreshSquads();
        SquadWarCountdownVisibility.SetValue(false);
        ShowStage(Texts::PreparationLabelText, Model.NextVisualStateCooldown);
        // No attack count is shown yet: a fighter sees an empty text, everyone else the note that
        // they are not in the war.
        return AttacksLeft.SetValue(Model.WeAreAtWar ? "" : notInWar);
    case Active:
        RefreshSquads();
        SquadWarCountdownVisibility.SetValue(false);
        ShowStage(Texts::ActiveLabelText, Model.NextVisualStateCooldown);
        // The format receives the attacks left first and the maximum second, for example 1 and 2.
        AttacksLeft.SetValue(Model.WeAreAtWar ? FormatOrAsIs(Texts::AttacksRemainingFormatText.Text(),
                                                             Model.AttacksLeft, Model.MaxAttackCount)
                                              : notInWar);
        WarLootVisibility.SetValue(Model.WeAreAtWar);
        MySquadExpCounter.SetValue(TextHelper::ToDigitNumber(Model.OurSquadInfo->SquadWarExp.AsPrimitive()));
        return EnemySquadExpCounter.SetValue(
            TextHelper::ToDigitNumber(Model.EnemySquadInfo->SquadWarExp.AsPrimitive()));
    case CalculatingResults:
        RefreshSquads();
        SquadWarCountdownVisibility.SetValue(false);
        // Zero means no end time, so only the stage name appears.
        ShowStage(Texts::CalculatingResultsLabelText, 0);
        // Has to come after the countdown was hidden above, since ShowCountdown makes it visible
        // again.
        if (Model.LastSquadWarMode) ShowCountdown(Texts::LastSquadWar);
        return WarLootVisibility.SetValue(Model.WeAreAtWar);
    case Truce:
        RefreshOursInTruce();
        NameEnemyOfLastWar();
        // Three outcomes in order: a past war gets a fixed text, a next war still ahead gets a
        // timer, and anything else gets the plain truce text. With next at 1000 the timer shows at
        // server time 999, but no longer at 1000.
        if (Model.LastSquadWarMode) return ShowCountdown(Texts::LastSquadWar);
        if (const auto& wars = Holder::LibModel->SquadWar(); wars && wars->next > Holder::SyncQueue->ServerTimeSec())
            return SetupCooldownTimer(Texts::SquadWarTruceCountdown, wars->next);
        return ShowCountdown(Texts::SquadWarTruce);
    case NoSquadWarData:
        RefreshOursInTruce();
        return ShowCountdown(Texts::SquadWarTruceNoData);
    default:
        // An unhandled state changes nothing but LogicalGroups. The squad is checked for null here
        // because a default-built model, whose state is None, ends up in this branch without one.
        zoLog::Error(Format("{0} -> incorrect visual state value: {1}, squadId: {2}", "RefreshByVisualState",
                            static_cast<int32_t>(state), Model.OurSquadInfo ? Model.OurSquadInfo->id : 0));
    }
}

void FormSquadWarMainMVVMViewModel::SetupNotParticipateInSquadWarInfoPlate(const std::string& message,
                                                                           const std::string& description) {
    SquadWarStateMessageTitle.SetValue(Texts::SquadsWarTitleText);
    SquadWarStateMessage.SetValue(message);
    SquadWarStateDescription.SetValue(description);
}

void FormSquadWarMainMVVMViewModel::ShowCountdown(const std::string& text) {
    SquadWarCountdownText.SetValue(text);
    SquadWarCountdownVisibility.SetValue(true);
}

// A time of 1700 becomes "#@1700##". ForgetTimeThatHasCome searches for exactly this form, so both
// must change together.
static std::string TimeTag(int32_t serverTime) {
    return Format("#@{0}##", serverTime);
}

void FormSquadWarMainMVVMViewModel::SetupCooldownTimer(const std::string& description, int32_t countdownTime) {
    // Zero means that there is no time to count to; the countdown is hidden and its old text stays
    // in place.
    if (countdownTime == 0) return SquadWarCountdownVisibility.SetValue(false);
    ShowCountdown(FormatOrAsIs(description, TimeTag(countdownTime)));
}

// For players who have no part in the war: a past war gets a fixed sentence, a present one counts
// down to its end.
void FormSquadWarMainMVVMViewModel::ShowCountdownOfBystanders() {
    if (Model.LastSquadWarMode) return ShowCountdown(Texts::SquadWarNotParticipateInSquadWar);
    SetupCooldownTimer(Texts::CountDownLabel, Model.EndOfWarCooldown);
}

void FormSquadWarMainMVVMViewModel::ShowStage(const std::string& name, int32_t until) {
    // The name "Battle" with time 500 gives "#BBattle:## #@500##"; with time 0 it gives
    // "#BBattle##", without the colon.
    PreparationTimeLabel.SetValue(until == 0 ? Format("#B{0}##", name) : Format("#B{0}:## {1}", name, TimeTag(until)));
}

// ---- Squads

struct FormSquadWarMainMVVMViewModel::Plate {
    // References to one squad's properties, so that the same Refresh serves both sides.
    // RefreshSquads fills them by position, and as several share a type, a changed order would
    // compile and put values into the wrong fields.
    Property<SquadBadge>& Badge;
    Property<std::string>&Name, &Level, &Stars, &Attacks;
    Property<bool>& ShowsLevel;
    Property<Ref<CounterTextData>>& Health;
    Property<Ref<ProgressBarChangeArgs>>& Bar;
};

// At namespace scope Model is the alias for the view model class; inside that class's methods the
// same name means the data object.
static Model::SquadBadge SmallBadge(const SquadInfo& squad) {
    constexpr int32_t size = 36;
    return New<Mvvm2Param<Ref<Badge>, int32_t>>(squad.badge, size);
}

Ref<CounterTextData> FormSquadWarMainMVVMViewModel::GetHPCounterData(int32_t left, int32_t whole,
                                                                     int32_t digitsAfterPoint) {
    const auto counter = New<CounterTextData>();
    // Starting from zero makes the number count up to the health that is left.
    counter->FromValue = 0.f;
    counter->Value = static_cast<float>(left);
    counter->SmallDigitsSeparator = true;
    counter->DigitsAfterPoint = digitsAfterPoint;
    // The whole is captured by value because the formatter runs after this function has returned.
    // A value of 75 with a whole of 90 reads "75/90"; a value that already is text is used
    // unchanged before the slash.
    counter->FormatStrFunc = [whole](const Value& shown) {
        const std::string number =
            shown.AsText() ? *shown.AsText() : FormUtility::FormatedDigitsToSeparatoredText(shown.ToInt());
        return number + "/" + FormUtility::FormatedDigitsToSeparatoredText(whole);
    };
    return counter;
}

// The percentage is expected on a scale from 0 to 100, not as a fraction.
Ref<ProgressBarViewModel> FormSquadWarMainMVVMViewModel::HealthBar(float percent) {
    const auto bar = New<ProgressBarViewModel>(percent, 0.f, 100.f);
    bar->ProgressFormat = [](const ProgressBarViewModel&, float value) {
        return TextHelper::ToDigitNumber(value, /*smallSpaceSeparator=*/true, 2) + "%";
    };
    return bar;
}

void FormSquadWarMainMVVMViewModel::Refresh(const Plate& plate, const SquadInfo& squad, int32_t stars, int32_t attacks,
                                            int32_t mostAttacks, Ref<ProgressBarViewModel>& bar) {
    const auto digits = [](int32_t number) { return TextHelper::ToDigitNumber(number); };
    plate.Badge.SetValue(SmallBadge(squad));
    plate.Name.SetValue(squad.name);
    plate.Level.SetValue(std::to_string(squad.lvl));
    plate.ShowsLevel.SetValue(ConfigConstants::show_squads_level == 1);
    plate.Stars.SetValue(digits(stars));
    plate.Attacks.SetValue(digits(attacks) + "/" + digits(mostAttacks));
    // The whole is raised to at least 0 first, because std::clamp needs a lower bound that does
    // not exceed the upper one. Health 200 with damage 50 leaves 150; damage 250 leaves 0, and
    // negative damage cannot lift the rest above 200.
    const int32_t whole = std::max(squad.SquadWarHealth.AsPrimitive(), 0),
                  left = std::clamp(whole - squad.SquadWarDamage.AsPrimitive(), 0, whole);
    plate.Health.SetValue(GetHPCounterData(left, whole, /*digitsAfterPoint=*/2));
    bar = HealthBar(whole > 0 ? static_cast<float>(left) * 100 / static_cast<float>(whole) : 0);
    // The arguments are given a raw pointer, so the new bar must already be stored in the member
    // behind this reference, which keeps it alive.
    plate.Bar.SetValue(New<ProgressBarChangeArgs>(bar.get(), /*isInstantly=*/true));
}

void FormSquadWarMainMVVMViewModel::RefreshSquads() {
    WarInfoButtonText.SetValue(Texts::WarInfoButtonText);
    EnemySquadMembersButtonText.SetValue(Texts::EnemyButtonText);
    OurSquadMembersButtonText.SetValue(Texts::AllyButtonText);
    // Both squads must be set here; the states that call this method rely on the data model's
    // constructor for that.
    const SquadInfo &ours = *Model.OurSquadInfo, &enemy = *Model.EnemySquadInfo;
    Refresh({MySquadBadge, MySquadName, MySquadLevelCounter, MyProgressCounter, MyWinsCounter,
             MySquadLevelCounterGroupVisibility, MySquadDamageText, MyProgressSlider},
            ours, ours.GetOurSquadCurrentStars(), ours.GetOurTotalAttacks(), ours.GetOurMaxAttacks(), _ourBar);
    // The enemy's stars and attacks are also asked of our squad's record, which answers for both
    // sides; only badge, name, level and health come from the enemy's own.
    Refresh({EnemySquadBadge, EnemySquadName, EnemySquadLevelCounter, EnemyProgressCounter, EnemyWinsCounter,
             EnemySquadLevelCounterGroupVisibility, EnemySquadDamageText, EnemyProgressSlider},
            enemy, ours.GetEnemySquadCurrentStars(), ours.GetEnemyTotalAttacks(), ours.GetEnemyMaxAttacks(), _enemyBar);
    // Each pair joins a bound property with the model's number of the same name; the unqualified
    // name is the property.
    for (const auto& [counter, number] : {std::pair(&WarInfoLootMineralsCounter, Model.WarInfoLootMineralsCounter),
                                          std::pair(&WarInfoLootUraniumCounter, Model.WarInfoLootUraniumCounter),
                                          std::pair(&WarInfoLootGoldOreCounter, Model.WarInfoLootGoldOreCounter)}) {
        const auto data = New<SmoothTextCounterData>();
        data->Value = number;
        counter->SetValue(data);
    }
    OurSquadExperienceCounter.SetValue(TextHelper::ToDigitNumber(ours.SquadWarExp.AsPrimitive()));
}

// Fills our side only, without health, stars or attacks. Experience here is the progress towards
// the next level, whereas RefreshSquads shows what this war has earned in the same property.
void FormSquadWarMainMVVMViewModel::RefreshOursInTruce() {
    const SquadInfo& ours = *Model.OurSquadInfo;
    MySquadBadge.SetValue(SmallBadge(ours));
    MySquadName.SetValue(ours.name);
    MySquadLevelCounter.SetValue(std::to_string(ours.lvl));
    MySquadLevelCounterGroupVisibility.SetValue(ConfigConstants::show_squads_level == 1);
    OurSquadExperienceCounter.SetValue(
        TextHelper::ToDigitNumber(SquadLevelsHelper::GetSquadExpCountForNextLevel(ours).CurrentExp));
}

// Only badge and name are set; the enemy's other properties keep their values.
void FormSquadWarMainMVVMViewModel::NameEnemyOfLastWar() {
    EnemySquadBadge.SetValue(SmallBadge(*Model.EnemySquadInfo));
    EnemySquadName.SetValue(Model.EnemySquadInfo->name);
}

// ---- Times that have come

void FormSquadWarMainMVVMViewModel::ForgetTimeThatHasCome(Property<std::string>& text) {
    const std::string shown = text.Value();
    // In "Ends #@1700##" the tag starts at 6 and its end is found at 12, so the digits are the
    // four characters from 8. A text without a complete tag is left alone.
    const size_t tag = shown.find("#@"), end = tag == std::string::npos ? tag : shown.find("##", tag);
    if (end == std::string::npos) return;
    const auto time = Strings::ParseInt(shown.substr(tag + 2, end - tag - 2));
    // The whole text is cleared, not just the tag. A time still ahead is kept, so a timer event
    // that arrives after a newer time was set does not wipe it.
    if (time && Holder::SyncQueue->ServerTimeSec() >= *time) text.SetValue("");
}

void FormSquadWarMainMVVMViewModel::OnCooldownTimerBecameInThePast(RefCounted*) {
    ForgetTimeThatHasCome(SquadWarCountdownText);
    SquadWarCountdownVisibility.SetValue(false);
}

// Only the text is cleared, as this label has no visibility flag here. A stage shown without a
// time has no tag and stays readable.
void FormSquadWarMainMVVMViewModel::OnPreparationTimeLabelTimerBecameInThePast(RefCounted*) {
    ForgetTimeThatHasCome(PreparationTimeLabel);
}

} // namespace orvanta

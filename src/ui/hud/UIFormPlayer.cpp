/*
 * Fills the player panel from a stored set of values and answers clicks on its icons.
 * SetupFormValues stores the values and sets the mode and the name's clipping; UpdateWidgets then
 * writes them to the widgets. The tournament score takes another path: it is read from the squad
 * event helper on demand, so Construct must have run before it is asked for. Hints are built here
 * and handed to the subscribers of the matching action.
 */
#include "ui/hud/UIFormPlayer.h"

#include "app/root/AppGlobalState.h"
#include "app/signals/ScreenSignals.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Screen.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/shop/StoreSubscriptionsHelper.h"
#include "features/squadevents/SquadEventHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/records/SquadTournament.h"
#include "ui/controls/UIProgressWidgetBase.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormPlayer> registered;

static std::string TextOf(std::string_view key) {
    return L10N::GetLocalizedL10NInfo(key);
}

void UIFormPlayer::Construct(SquadEventHelper& squadEventHelper, SignalBus& signalBus) {
    _squadEventHelper = &squadEventHelper;
    _signalBus = &signalBus;
}

void UIFormPlayer::OnEnable() {
    UIForm::OnEnable();
    SquadWarBaseLabel->SetText(TextOf("fpl_squad_war_base"));
    ShowProfileButton();
}

void UIFormPlayer::ShowProfileButton() {
    // The button is optional, and a form without it skips the rest.
    if (!ViewProfileBtn) return;
    const AppState state = Holder::AppGlobalState->AppState;
    ViewProfileBtn->SetText(TextOf("fup_profile_text"));
    // The button needs all three: the home or visit state, the feature switched on, and a finished
    // tutorial.
    SetShown(ViewProfileBtn, (state == AppState::Builder || state == AppState::Visit) && Feature::UserProfile() &&
                                 Holder::LibModel->TutorialCompleted());
}

void UIFormPlayer::OnDisable() {
    UIForm::OnDisable();
    // After this the next experience value is set at once, not animated from what was shown before
    // the form was disabled.
    ResetForm();
}

void UIFormPlayer::OnLateFrame() {
    // The campaign mode leaves before the stored key is touched, so a change of screen size during
    // it is still noticed afterwards.
    if (!DynamicControlPlayersNameWidth || _values.mode == Mode::CampaignBattle) return;
    const Transform& left = LeftBoundMarkerWidget->GetTransform();
    const std::tuple now(Screen::Width(), Screen::Height(), left.Position().x);
    // Runs every frame but resizes only when the screen's size or the left marker's x has changed.
    // The stored key starts empty, so the first pass always fits the name.
    if (std::exchange(_nameFittedFor, now) == now) return;
    // Local positions are subtracted, so the markers must share a parent for the width to be
    // right. With x at 40 and 300 the name gets 260.
    const float width = RightBoundMarkerWidget->GetTransform().LocalPosition().x - left.LocalPosition().x;
    PlayerName->Rectangle().SetSize(Axis::Horizontal, width);
}

void UIFormPlayer::SetupFormValues(Values values) {
    // Replaces the whole set, so a field the caller left unset falls back to its default and does
    // not keep its former value.
    _values = std::move(values);
    SetCurrentMode(_values.mode);
    // A clipped name shrinks to fit and is cut off if it is still too long; an unclipped one keeps
    // its size and may run past its box.
    const bool clips = !_values.noClipForPlayerName;
    for (const Handle<ZoText>& name : {PlayerName, PlayerNameBattleMode}) {
        name->SetResizeTextForBestFit(clips);
        name->SetOverflow(clips ? TextOverflow::Truncate : TextOverflow::Overflow);
    }
    PlayerName->SetWordWrap(clips);
    // The battle name stays on one line whether it is clipped or not.
    PlayerNameBattleMode->SetWordWrap(false);
}

void UIFormPlayer::SetCurrentMode(Mode mode) {
    // The mode is stored here as well, so that CurrentMode and OnLateFrame agree with the group
    // that is shown.
    _values.mode = mode;
    SetShown(CityModeGroupWidget, mode == Mode::Normal);
    SetShown(CampaignModeGroupWidget, mode == Mode::CampaignBattle);
    SetShown(BattleModeGroupWidget, mode == Mode::BattlePVP);
}

void UIFormPlayer::UpdateWidgets() {
    ShowProfileButton(); // The tutorial may just have ended.
    ShowName();
    for (const Handle<ZoText>& level : {LevelCounter, LevelCounterBattleMode})
        level->SetText(ToDigitNumber ? TextHelper::ToDigitNumber(_values.currentLvl)
                                     : std::to_string(_values.currentLvl));
    CCLevelText->SetText(std::to_string(_values.ccLevel));
    ShowSquad();
    SetShown(SquadWarBaseLabel, _values.isSquadWarVisit);
    ShowExperience();
    if (FameCounterDefault)
        FormUtility::ControlFormatedDigitsText(FameCounterDefault.Get(), std::to_string(_values.fame), ToDigitNumber);
    RefreshVipState();
}

void UIFormPlayer::UpdatePlayerName() {
    // An account without a name leaves the stored name alone.
    if (!Holder::UserInfo->userName().empty()) _values.userName = Holder::UserInfo->GetDisplayUserName();
    ShowName();
}

void UIFormPlayer::ShowName() {
    // An empty name is replaced only in the widgets; _values.userName stays empty, so a later real
    // name can still take its place.
    const std::string name = _values.userName.empty() ? TextOf("qvm_no_name_text") : _values.userName;
    for (const Handle<ZoText>& text : {PlayerName, PlayerNameBattleMode, CampaignName}) text->SetText(name);
}

void UIFormPlayer::ShowSquad() {
    // The badge decides which icon is shown, and without one the badge widget is not set up at
    // all.
    const bool hasBadge = _values.badge != nullptr;
    SetShown(IconWithCircleForBadgeGroupPvPBattle, hasBadge);
    SetShown(IconNoCircleForBadgePvPBattle, !hasBadge);
    if (hasBadge) {
        SquadBadgeBattleMode->InitWithBadge(_values.badge);
        SquadBadgeBattleMode->SetScale(ConfigConstants::badge_battle_widget_scale);
    }
    if (SquadLevelCounterGroupBattleMode && SquadLevelCounterBattleMode) {
        // The level is seen only with a badge and with the setting at 1, though its text is
        // written either way.
        SetShown(SquadLevelCounterGroupBattleMode, hasBadge && ConfigConstants::show_squads_level == 1);
        SquadLevelCounterBattleMode->SetText(std::to_string(_values.squadLevel));
    }
    SquadNameBattleMode->SetText(_values.squadName);
}

void UIFormPlayer::ShowExperience() {
    if (!CircleProgressBar) return;
    const auto span = float(_values.nextLevelExp - _values.prevLevelExp); // The last level has none.
    // With 100 for the previous level, 300 for the next and 150 now, the span is 200 and the
    // circle stands at 0.25. Without a positive span the circle is full, which also avoids a
    // division by zero.
    const float value = span > 0 ? std::clamp(float(_values.currentExp - _values.prevLevelExp) / span, 0.f, 1.f) : 1;
    if (std::exchange(m_firstInit, false)) {
        CircleProgressBar->SetValue(value);
    } else {
        // A smaller value, such as 0.1 after 0.9 on reaching a new level, starts again from 0 so
        // that the circle fills up and does not run backwards.
        if (value < m_lastValue) CircleProgressBar->SetValue(0);
        CircleProgressBar->SetValueSmooth(value);
    }
    m_lastValue = value;
}

void UIFormPlayer::RefreshVipState() {
    const int32_t code = _values.activeStoreSubscriptionCode;
    // Code 0 means no subscription and skips the lookup; a code without an item hides the icon
    // too.
    const auto item = code != 0 ? Holder::StoreSubscriptionsHelper->GetVipSubscriptionItem(code) : nullptr;
    SetShown(VipIcon, item != nullptr);
    if (item) FormUtility::SetImageFromAtlas(VipIcon.Get(), item->Sprites.Vip);
}

// ---- The tournament

bool UIFormPlayer::ShowsTournamentScore() const {
    const auto tournament = _squadEventHelper->GetCurrentSquadTournamentData();
    // The null check comes first, so the helper is asked only about a tournament that exists.
    return tournament &&
           _squadEventHelper->ShouldShowTournamentScoreGuiInfo(tournament, /*evenIfNotParticipatesInTournament=*/false,
                                                               /*onlyForCurrentTournament=*/true);
}

void UIFormPlayer::RefreshTournamentData() {
    const bool shows = ShowsTournamentScore();
    if (shows) {
        EnableLogicalGroup(tournamentGroupID);
        // Reads the tournament without a check of its own, relying on ShowsTournamentScore having
        // just found one.
        tournamentMedalsCounter->SetText(
            TextHelper::ToDigitNumber(_squadEventHelper->GetCurrentSquadTournamentData()->Score));
    } else {
        DisableLogicalGroup(tournamentGroupID);
    }
    // Fires on every refresh, even when the state is the same as before, so listeners must accept
    // repeats.
    _signalBus->Fire(FormPlayerTournamentScoreStateChangedSignal{.IsShown = shows});
}

Vector2 UIFormPlayer::GetTopOffset() const {
    // Asks anew on each call, so the answer does not depend on RefreshTournamentData having run.
    return ShowsTournamentScore() ? topOffset : Vector2{};
}

// ---- Hints

void UIFormPlayer::RaiseHint(const UIAction<>& action, std::string title, std::string message) {
    // Hints belong to the player's own base; in any other state the click is dropped without a
    // message.
    if (Holder::AppGlobalState->AppState != AppState::Builder) return;
    const Dictionary hint{{"title", title}, {"message_code", message}, {"buttonText", TextOf("ds_ok")}};
    InvokeUIAction(action, New<UIEventArgsWithObj>(this, hint.Copy()));
}

void UIFormPlayer::ShowLevelHint(const std::string& customTitle) {
    // The level comes from the account, while the experience comes from _values. At level 7 with
    // 420 of 500 points, the title names level 7 and the message gets 8 and 80.
    const int32_t level = Holder::UserInfo->level;
    RaiseHint(
        OnIconLvlClicked,
        customTitle.empty() ? L10N::Format("qvm_level_text_new", {std::to_string(level)}) : customTitle,
        L10N::GetPluralized(TextOf("gui_hint_level_new"),
                            {std::to_string(level + 1), std::to_string(_values.nextLevelExp - _values.currentExp)}));
}

void UIFormPlayer::IconFameClicked() {
    RaiseHint(OnIconFameClicked, TextOf("qvm_fame_text"), TextOf("gui_hint_fame"));
}

void UIFormPlayer::IconTournamentScoreClicked() {
    RaiseHint(OnIconTournamentScoreClicked, TextOf("qvm_tournament_score_text"), TextOf("gui_hint_tournament_score"));
}

} // namespace orvanta

/*
 * Fills the squad ranking and the two reward boxes, and lets the player pick another squad to
 * view. RefreshRankScroll wraps the squads in row data for the list, and a row widget reads its
 * squad back from that data when it is refreshed. A click on a row stores both widget and squad
 * and opens the menu, whose entry sends the squad out through OnViewSquadEvent. Selections end in
 * ClearSelection, so that the mark, the two stored references and the menu change together.
 */
#include "ui/squadevents/UIFormSquadTasksRank.h"

#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/FormSquadTasksConstants.h"
#include "config/texts/FormSquadTasksRankConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "tools/chain/Wiring.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonsMenu.h"

namespace orvanta {

using Form = UIFormSquadTasksRank;
using Row = UISquadTasksRankWidget;
using Texts = GlobalConstants::FormSquadTasksRankConstants;
using SquadTexts = GlobalConstants::FormSquadControlConstants;
using Dialogs = GlobalConstants::DialogStrings;
using enum ESquadEventRewardCurrentStateResponse;

// Not used by name below: they exist for what their constructors do during static initialisation.
static const Registered<Row> row;
static const Registered<Form> form;

// ---- A squad

Ref<SquadEventTournamentDataTable> UISquadTasksRankWidget::Squad() const {
    // The result is null while the row holds no data of this kind, so callers have to check it.
    const auto data = As<SquadTasksRankRowData>(ScrollItemData);
    return data ? data->Squad : nullptr;
}

// The squad id of the player is read at each call, so the answer follows a change of squad. A row
// without data is not ours.
bool UISquadTasksRankWidget::IsOurs() const {
    const auto squad = Squad();
    return squad && squad->id == Holder::LibModel->squadId;
}

void UISquadTasksRankWidget::Refresh(const Ref<IScrollItemData>& data) {
    // This has to come first: Squad() reads ScrollItemData, and this call is the only place where
    // the new data is handed on.
    UIScrollItem::Refresh(data);
    const auto squad = Squad();
    // Without a squad the controls keep what they showed before.
    if (!squad) return;
    ShowPlace(squad->Rank, squad->PositionChange);
    ShowSquad(squad->lvl, squad->badge);
    ShowText(SquadNameText, squad->name);
    const Ref<SquadEventTournamentData>& ranking = Holder::LibModel->SquadEventTournamentData();
    // A missing ranking counts as over, which hides the member count. With HAS_REWARD the event is
    // not over and the count is shown.
    const bool isOver =
        !ranking || ranking->reward_state == ENDED_NO_REWARD || ranking->reward_state == ENDED_WITH_REWARD;
    SetShown(MembersGroup, !isOver);
    ShowText(Members, Format("{0}/{1}", squad->members_count, ConfigConstants::squad_max_members));
    ShowText(CustomUpLabel, squad->custom_up_label_text);
    ShowText(CounterFameSprite, TextHelper::ToDigitNumber(squad->points));
    // Puts the row back to its resting state: marked for our squad, unmarked for another, even if
    // it had been marked by a click.
    SetSelected(IsOurs());
}

// ---- The rewards

UIFormSquadTasksRank::~UIFormSquadTasksRank() = default;

void UIFormSquadTasksRank::OnCreate() {
    UIForm::OnCreate();
    ShowText(LoadingTextSprite, Dialogs::Loading.Text()); // until the first list; the form may come back with it
}

void UIFormSquadTasksRank::OnEnable() {
    UIForm::OnEnable();
    ShowText(TitleSprite, Texts::Title.Text());
    ShowText(YourCurrentRewardLabel, Texts::YourCurrentReward.Text());
    ShowText(NextRewardLabel, Texts::NextReward.Text());
    Listen(true);
}

void UIFormSquadTasksRank::OnDisable() {
    // The reverse of OnEnable: the list handlers are dealt with before the base class disables the
    // form.
    Listen(false);
    UIForm::OnDisable();
}

void UIFormSquadTasksRank::Listen(bool listen) {
    // One list of handlers serves both directions, so what OnEnable attaches and what OnDisable
    // detaches cannot drift apart.
    const Wiring wire(this, listen);
    wire(RankScroll->ScrollMoved, &Form::OnListMoved);
    wire(RankScroll->MouseWheelHappend, &Form::OnListTouched);
}

void UIFormSquadTasksRank::OnListMoved(UIScrollList& list) {
    // A list that moves without being dragged keeps the selection. The mouse wheel is handled
    // apart, by OnListTouched, which has no such condition.
    if (list.Dragging() && _selectedSquadInfo) ClearSelection(/*animation=*/true);
}

// Joins the amounts above zero, with three spaces between them. With minerals 500, uranium 0 and
// gold ore 20 the result has two entries, and the skipped uranium leaves no extra gap. A null
// reward gives an empty text as well.
static std::string RewardText(const Ref<SquadEventReward>& reward) { // "": it has no resources
    std::string text;
    if (!reward) return text;
    const std::pair<int32_t, ResourceType> resources[] = {{reward->minerals, ResourceType::minerals},
                                                          {reward->uranium, ResourceType::uranium},
                                                          {reward->gold_ore, ResourceType::gold_ore}};
    for (const auto& [amount, type] : resources) {
        if (amount <= 0) continue;
        if (!text.empty()) text += "   ";
        text += std::string(CostValueType(amount, type).GetSpriteNameTag()) + " " + TextHelper::ToDigitNumber(amount);
    }
    return text;
}

void UIFormSquadTasksRank::SetupYourCurrentReward(const Ref<SquadEventReward>& reward, State state, bool loading) {
    const std::string resources = RewardText(reward);
    // The checks below run from weak to strong, and a later one replaces the text of an earlier
    // one. A state without a value equals none of the constants, so the resources or the "no data"
    // text remain.
    std::string text = resources.empty() ? std::string(Texts::NoData.Text()) : resources;
    if (state == NOT_ENOUGH_USER_POINTS) text = Texts::NotEnoughUserPoints.Text();
    if (state == NOT_ENOUGH_SQUAD_POINTS) text = Texts::NotEnoughSquadPoints.Text();
    if (state == ENDED_NO_REWARD || (state == ENDED_WITH_REWARD && resources.empty())) text = Texts::NoReward.Text();
    // Does not depend on loading, unlike the text in the next line.
    SetShown(InfoPlate, state == ENDED_WITH_REWARD && !resources.empty());
    ShowText(YourCurrentRewardCounter, loading ? std::string(Dialogs::Loading.Text()) : text);

    // An unknown state is treated like an earned reward, so its condition can be shown before the
    // state arrives.
    const bool isEarned = !state || state == HAS_REWARD || state == ENDED_WITH_REWARD;
    // A null reward has empty resources, so this is false for it and reward->points below is never
    // read through null.
    const bool hasCondition = !loading && isEarned && !resources.empty();
    ShowText(YourCurrentRewardConditionLabel,
             hasCondition
                 ? L10N::Format(Texts::YourCurrentRewardConditionFormat.Text(), {std::to_string(reward->points)})
                 : "");
}

void UIFormSquadTasksRank::SetupNextReward(const Ref<SquadEventReward>& reward, State state, bool loading) {
    const bool isRunning = SquadTasksHelper::SquadEventIsActive(Holder::UserInfo->userName());
    SetShown(NextRewardLabel, isRunning || reward); // Else the box tells only that the event is over.
    const std::string resources = RewardText(reward);
    std::string text = resources.empty() ? std::string(Texts::NoData.Text()) : resources;
    // The order matters. A null reward is handled first, so even while loading it shows "no data"
    // or the end of the event. With a reward, loading hides its resources, and the highest level
    // is reported only for ENDED_WITH_REWARD with nothing to give.
    if (!reward)
        text = (isRunning ? Texts::NoData : Texts::TournamentIsOver).Text();
    else if (loading)
        text = Dialogs::Loading.Text();
    else if (state == ENDED_WITH_REWARD && resources.empty())
        text = Texts::MaxLevelReached.Text();
    ShowText(NextRewardCounter, text);
    // The points are read only when a reward exists. Unlike the current reward, one without
    // resources still shows its condition here.
    ShowText(NextRewardConditionLabel,
             isRunning && reward && !loading
                 ? L10N::Format(Texts::NextRewardConditionFormat.Text(), {std::to_string(reward->points)})
                 : "");
}

// ---- The ranking

void UIFormSquadTasksRank::RefreshRankScroll(const std::vector<Ref<SquadEventTournamentDataTable>>& data) {
    // Done before the list changes, while the stored widget still belongs to the row that was
    // picked.
    ClearSelection(/*animation=*/false);
    // Replaces the loading text from OnCreate and is shown only for an empty ranking.
    ShowText(LoadingTextSprite, Texts::NoData.Text(), data.empty());
    if (data.empty()) return RankScroll->Clear();
    // Needs the check above, as front() of an empty vector is undefined. The label is written into
    // the shared squad record, not into a copy, and the row reads it from there in Refresh.
    data.front()->custom_up_label_text = Texts::LidersLabel.Text();
    ScrollItems items;
    for (const auto& squad : data) items.push_back(New<SquadTasksRankRowData>(squad));
    RankScroll->Refresh(std::move(items));
}

// May be called with nothing selected; then it just hides the menu.
void UIFormSquadTasksRank::ClearSelection(bool animation) {
    // Asks IsOurs instead of simply passing false. If the widget has been given our own squad
    // since the click, it must stay marked.
    if (_lastSelectedSquadTasksRankWidget)
        _lastSelectedSquadTasksRankWidget->SetSelected(_lastSelectedSquadTasksRankWidget->IsOurs());
    _lastSelectedSquadTasksRankWidget = nullptr;
    _selectedSquadInfo = nullptr;
    ButtonsMenu->Hide(animation);
}

void UIFormSquadTasksRank::RowClicked(Component* sender) {
    auto* clicked = dynamic_cast<Row*>(sender);
    if (!clicked || !clicked->Squad()) return;
    // A second click on the same row closes the menu. Our own row cannot be picked, so a click on
    // it only drops the selection of another.
    if (_lastSelectedSquadTasksRankWidget.Get() == clicked || clicked->IsOurs()) return ClearSelection(true);
    // Unmarks the previous row first; otherwise two picked rows would stay marked. No animation,
    // because the menu is shown again at once.
    ClearSelection(/*animation=*/false);
    clicked->SetSelected(true);
    _lastSelectedSquadTasksRankWidget = clicked;
    _selectedSquadInfo = clicked->Squad();
    ButtonsMenu->SetupButtonsWithAutoAlignment(clicked->GetComponent<RectTransform>(), RankScroll.Get(),
                                               {SquadTexts::ViewSquadTitle}, /*pinToEdges=*/true);
    ButtonsMenu->Show();
}

void UIFormSquadTasksRank::MenuItemClicked(Component*) { // It has one entry.
    // Copied because ClearSelection empties the member. The listener is called last and so finds
    // the form with no selection left.
    const Ref<SquadEventTournamentDataTable> squad = _selectedSquadInfo;
    ClearSelection(/*animation=*/false);
    if (squad) InvokeUIAction(OnViewSquadEvent, squad);
}

} // namespace orvanta

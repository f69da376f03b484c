/*
 * Shows battles in a scrolling list, with replay, sharing, a popup menu and swipes between levels.
 * RefreshScroll wraps each battle in row data for the list, and a row draws itself from that data
 * in Refresh. Clicks go the other way: a row calls a panel method by name, and the panel takes the
 * battle from the row and raises an event. A swipe empties the list, asks for other battles
 * through SwipeInTheMiddleEvent, and blocks further swipes until SwipeEndHandler runs.
 */
#include "ui/replay/UIOrvantaTVWidget.h"

#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBaseEditorConstants.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "config/texts/FormLastAttacksConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/FormTVConstants.h"
#include "config/texts/SelectedItemMenuConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/history/AttackRows.h"
#include "ui/results/UILostUnitWidget.h"
#include "ui/scroll/UIDeck.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonsMenu.h"

namespace orvanta {

using namespace GlobalConstants;

static const Registered<UITVHeroItem> hero;
static const Registered<UITVItemWidget> row;
static const Registered<UIOrvantaTVWidget> panel;

// ---- A battle

Ref<TVAttack> UITVItemWidget::Battle() const {
    // Null when the row holds no battle data; Refresh then leaves the row's widgets as they are.
    const Ref<TVRowData> data = As<TVRowData>(ScrollItemData);
    return data ? data->Battle : nullptr;
}

void UITVItemWidget::Tell(std::string_view handler) {
    // The handler is looked up by its name as text, so renaming a panel method without the string
    // in the row's click handler still compiles, but the click no longer arrives.
    GetSceneObject().CallUpwards(handler, Ref<Component>(this));
}

// Draws one half of a row. Squad id 0 hides squad name, level and badge together, and rank 0 hides
// the rank. The score is optional instead, because 0 is a real score: a score of 0 is shown, a
// missing one is hidden.
static void ShowSide(UITVItemWidget::Side& side, const std::string& player, const std::string& squad,
                     const Ref<Badge>& badge, int32_t squadId, int32_t squadLevel, int32_t fame, int32_t topRank,
                     std::optional<int32_t> score) {
    side.Player->SetText(player);
    ShowText(side.Squad, squad, squadId != 0);
    ShowText(side.SquadLevel, std::to_string(squadLevel), squadId != 0);
    SetShown(side.Badge, squadId != 0 && badge);
    if (squadId != 0 && badge) {
        side.Badge->InitWithBadge(badge);
        side.Badge->SetScale(ConfigConstants::badge_scroll_scale);
    }
    ShowText(side.Fame, TextHelper::ToDigitNumber(fame, /*smallSpaceSeparator=*/true));
    ShowText(side.TopRank, std::to_string(topRank), topRank != 0);
    ShowText(side.TournamentScore, TextHelper::ToDigitNumber(score.value_or(0), true), score.has_value());
}

static std::string LevelText(int32_t level) {
    return FormatOrAsIs(FormBaseEditorConstants::LevShot.Text(), level);
}

void UITVItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<TVAttack> battle = Battle();
    if (!battle) return;
    const TVAttack& attack = *battle;
    ShowSide(Attacker, attack.GetDisplayAttackerName(), attack.attacker_squad_name, attack.attacker_squad_badge,
             attack.attacker_squad_id, attack.attacker_squad_lvl, attack.attacker_fame, attack.top_rank_attacker,
             attack.tournament_score);
    ShowSide(Defender, attack.GetDisplayDefenderName(), attack.defender_squad_name, attack.defender_squad_badge,
             attack.defender_squad_id, attack.defender_squad_lvl, attack.defender_fame, attack.top_rank_defender,
             attack.defender_tournament_score);
    ShowText(timeText, Format("#@{0}##", attack.battle_started_at));
    ShowText(resultText, Format("{0}%", attack.damage_percent));
    // With 2 stars, places 0 and 1 are shown and place 2 is hidden.
    for (int32_t star = 0; star < std::ssize(stars); ++star) SetShown(stars[star], star < attack.stars);
    SetShown(newText, attack.new_attack);
    // New wins over viewed, so the two marks don't appear together.
    SetShown(viewedText, attack.viewed && !attack.new_attack);
    ShowText(viewsCounter, std::to_string(attack.view_count));
    ShowText(sharedCounter, std::to_string(attack.sharing_count));
    ShowText(ccCounter, LevelText(attack.defender_cc_level));
    const Dictionary* wall = Holder::ConfigLoader->GetFromConfigItems(IntKey(attack.walls_main_lvl));
    // The share of walls that have the main level, rounded down: 50 of 120 gives 5000 / 120 = 41.
    // A base without walls gives 0 instead of a division by zero.
    const int32_t share = attack.walls_total_cnt == 0 ? 0 : attack.walls_main_lvl_cnt * 100 / attack.walls_total_cnt;
    const int32_t wallLevel = ConfigLoader::GetValueFromConfigWithDefault(wall, "level", 1);
    ShowText(wallsPct, Format("{0} ({1}%)", LevelText(wallLevel), share));
    // The army is built once and kept in the battle, which outlives this drawing of the row. It
    // has to be there before RefreshLostItems counts it.
    if (battle->deployed_units.empty())
        battle->deployed_units = ArmyOf(attack.attack_info, attack.attack_info_destroyed);
    RefreshHeroes(attack);
    RefreshLostItems();
}

int32_t UITVItemWidget::GetHeroSkinClassId(const TVAttack& attack, int32_t heroCode) {
    // A hero without an entry in heroes_full counts as wearing no skin. The projection works on
    // the pointers in the list because the algorithm dereferences them.
    const auto full = std::ranges::find(attack.heroes_full, heroCode, &HeroData::code);
    return full == attack.heroes_full.end() ? 0 : (*full)->skin;
}

void UITVItemWidget::RefreshHeroes(const TVAttack& attack) {
    for (size_t place = 0; place < heroes.size(); ++place) {
        // Places beyond the battle's heroes look up code 0. A place is hidden when its lookup
        // finds nothing, and heroes beyond the last widget aren't drawn.
        const int32_t code = place < attack.heroes.size() ? attack.heroes[place] : 0;
        const Dictionary* hero = Holder::ConfigQueryHelpers->GetConfigHeroByCode(code);
        SetShown(heroes[place], hero != nullptr);
        if (!hero) continue;
        heroes[place]->Refresh({.icon_id = ConfigLoader::GetValueFromConfig<int32_t>(hero, "class_id"),
                                .level = ConfigLoader::GetValueFromConfigWithDefault(hero, "level", 1),
                                .HeroSkinClassId = GetHeroSkinClassId(attack, code)});
    }
}

void UITVHeroItem::Refresh(const TVHeroData& hero) {
    // A skin has a picture of its own that replaces the class picture; 0 falls back to the class.
    const int32_t picture = hero.HeroSkinClassId != 0 ? hero.HeroSkinClassId : hero.icon_id;
    ShowText(level, LevelText(hero.level));
    FormUtility::SetImageFromAtlas(icon.Get(), std::to_string(picture));
}

void UITVItemWidget::TurnPage(int32_t step) {
    // No bounds check is needed here, since RefreshLostItems clamps the page straight after. The
    // page lives in the battle, so a redrawn row stays on it.
    if (const Ref<TVAttack> battle = Battle()) battle->current_page += step;
    RefreshLostItems();
}

// The last page is a full one, too.
void UITVItemWidget::RefreshLostItems() {
    const Ref<TVAttack> battle = Battle();
    const int32_t count = static_cast<int32_t>(battle->deployed_units.size()),
                  size = static_cast<int32_t>(units.size());
    // Rounds up: 14 units in 6 places make (14 + 5) / 6 = 3 pages. The size is a divisor, so a row
    // needs at least one unit widget.
    const int32_t pages = (count + size - 1) / size;
    // An army of none gives 0 pages; the inner max keeps the upper bound from falling below 1,
    // which std::clamp doesn't allow.
    battle->current_page = std::clamp(battle->current_page, 1, std::max(1, pages));
    SetShown(leftScrollButton, battle->current_page > 1);
    SetShown(rightScrollButton, battle->current_page < pages);
    // With 14 units in 6 places, page 3 would start at 12 but is pulled back to 8, so it shows 8
    // to 13 and repeats 8 to 11 from page 2. With 4 units, count - size is -2 and the outer max
    // starts the page at 0.
    const int32_t first = std::max(0, std::min((battle->current_page - 1) * size, count - size));
    for (int32_t place = 0; place < size; ++place) {
        SetShown(units[place], first + place < count);
        if (first + place < count) units[place]->Refresh(battle->deployed_units[first + place]);
    }
}

// ---- The panel

void UIOrvantaTVWidget::OnCreate() {
    UIBase::OnCreate();
    Scroll->ScrollMoved.Add(this, &UIOrvantaTVWidget::OnScrollMoved);
    Scroll->MouseWheelHappend.Add(this, &UIOrvantaTVWidget::OnMouseWheel);
    Scroll->ScrollPopulated.Add(this, &UIOrvantaTVWidget::OnPopulated);
    ShowText(emptyText, FormTVConstants::EmptyText, false);
    ShowText(LoadingText, DialogStrings::Loading);
}

void UIOrvantaTVWidget::RefreshScroll(const std::vector<Ref<TVAttack>>& attacks) {
    _scrollData.clear();
    for (const Ref<TVAttack>& attack : attacks) _scrollData.push_back(New<TVRowData>(attack));
    ShowText(emptyText, FormTVConstants::EmptyText, attacks.empty());
    // The loading text stays until OnPopulated reports rows.
    SetShown(LoadingText, !attacks.empty());
    SetShown(scrollButtons, false);
    // The list has to be cleared here, because the overload without arguments does nothing when
    // there is no data.
    if (attacks.empty()) return Scroll->Clear();
    RefreshScroll();
}

void UIOrvantaTVWidget::RefreshScroll() {
    if (!_scrollData.empty()) Scroll->Refresh(_scrollData);
}

void UIOrvantaTVWidget::OnPopulated(UIScrollList& list) {
    // A list without rows leaves the loading text alone: during a swipe the list is empty while
    // new battles are awaited.
    if (!list.ItemsData() || list.ItemsData()->Count() == 0) return;
    SetShown(LoadingText, false);
    // Scroll buttons are offered unless the content is smaller than the view.
    if (scrollButtons) scrollButtons->SetActive(!list.ContentSizeLessThenScrollSize());
}

void UIOrvantaTVWidget::SetLevelText(int32_t level) {
    Level->SetText(FormatOrAsIs(FormBuildingUpgradeConstants::CounterLevelText.Text(), level));
}

// The list slides away, and comes back from the other side with the next level's battles.
void UIOrvantaTVWidget::SwipeGo(int32_t direction) {
    // Refuses a second swipe while one is running, and any swipe before the tutorial is completed.
    if (_swipeDirection != 0 || !Holder::LibModel->TutorialCompleted()) return;
    _swipeDirection = direction;
    // Closed at once, without animation, because the row it hangs on goes when the list is cleared
    // next.
    CloseMenu(/*animation=*/false);
    HideOnSwipeGroup();
    // The animator gets 1 for next and 0 for previous, not the -1 kept in _swipeDirection. It is
    // set before the trigger so that the transition sees the new value.
    SwipeAnimator->SetInt("swipe_direction", direction > 0 ? 1 : 0);
    SwipeAnimator->SetTrigger("swipe");
}

void UIOrvantaTVWidget::HideOnSwipeGroup() {
    Scroll->Clear();
    SetShown(emptyText, false);
    SetShown(scrollButtons, false);
    SetShown(LoadingText, true);
}

void UIOrvantaTVWidget::SwipeInTheMiddleHandler() {
    // Has to run before SwipeEndHandler, which sets the direction back to 0.
    InvokeUIAction(SwipeInTheMiddleEvent, _swipeDirection);
}

void UIOrvantaTVWidget::OnDisable() {
    // A panel switched off in the middle of a swipe would otherwise keep its direction, and
    // SwipeGo would refuse every later swipe.
    SwipeEndHandler();
    UIBase::OnDisable();
}

static Ref<TVAttack> BattleOf(Component* row) {
    // The row must be a UITVItemWidget: a cast to a reference throws std::bad_cast for another
    // component.
    return dynamic_cast<UITVItemWidget&>(*row).Battle();
}

void UIOrvantaTVWidget::OnReplay(Component* row) {
    InvokeUIAction(ReplayEvent, BattleOf(row));
}

void UIOrvantaTVWidget::OnShare(Component* row) {
    InvokeUIAction(ShareEvent, BattleOf(row));
}

std::vector<std::string> UIOrvantaTVWidget::GetMenuActions(const TVAttack& battle, bool isAttacker) const {
    const std::string& uid = isAttacker ? battle.attacker_uid : battle.defender_uid;
    UIButtonsMenu::Texts entries;
    // Users get neither Visit nor Profile for themselves, whichever of their two identifiers the
    // battle carries. If they have no squad either, the list is empty and OpenMenu shows nothing.
    if (uid != Holder::UserInfo->userName() && uid != Holder::UserInfo->uniqueIdentifier()) {
        entries.push_back(SelectedItemMenuConstants::Visit);
        if (Feature::UserProfile()) entries.push_back(FormSquadControlConstants::Profile);
    }
    if ((isAttacker ? battle.attacker_squad_id : battle.defender_squad_id) != 0)
        entries.push_back(SelectedItemMenuConstants::ViewSquad);
    return entries;
}

void UIOrvantaTVWidget::OpenMenu(Component* row, bool isAttacker) {
    const Ref<TVAttack> battle = BattleOf(row);
    // A second click on the same side of the same battle closes the menu.
    if (_menuBattle == battle && _isAttackerMenu == isAttacker) return CloseMenu(/*animation=*/true);
    const UIButtonsMenu::Texts entries = GetMenuActions(*battle, isAttacker);
    if (entries.empty()) return CloseMenu(/*animation=*/true);
    // MenuItemClicked learns from these two fields whom the menu is about, so they change together
    // whenever it opens.
    _menuBattle = battle;
    _isAttackerMenu = isAttacker;
    ButtonsMenu->SetupButtonsWidgetCustomCenter(
        row->GetComponent<RectTransform>(), Scroll.Get(), isAttacker ? attackerMenuOffset : defenderMenuOffset,
        /*pinToEdges=*/true, UIButtonsMenu::VerticalAlingmentMode::Bottom, entries);
    ButtonsMenu->Show();
}

void UIOrvantaTVWidget::MenuItemClicked(Component* sender) {
    // Copied before CloseMenu, which empties _menuBattle; the Ref keeps the battle alive until the
    // event has been raised.
    const Ref<TVAttack> battle = _menuBattle;
    const bool isAttacker = _isAttackerMenu;
    const std::string entry = sender->GetComponent<ZO_Btn>()->ContentString;
    CloseMenu(/*animation=*/false);
    if (!battle) return;
    // The plain name goes out, not the display name that the row shows.
    const std::string& name = isAttacker ? battle->attacker_name : battle->defender_name;
    // Entries are told apart by their text, so these must be the constants that GetMenuActions
    // puts in. A new entry needs a line in both.
    if (entry == SelectedItemMenuConstants::Visit.Text()) return InvokeUIAction(VisitEvent, name);
    if (entry == FormSquadControlConstants::Profile.Text()) return InvokeUIAction(OnProfileEvent, name);
    if (entry == SelectedItemMenuConstants::ViewSquad.Text())
        InvokeUIAction(ViewSquadEvent, isAttacker ? battle->attacker_squad_id : battle->defender_squad_id);
}

void UIOrvantaTVWidget::OnScrollMoved(UIScrollList& list) {
    // Moves without dragging leave the menu open; the mouse wheel has a handler of its own.
    if (list.Dragging()) CloseMenu(/*animation=*/true);
}

void UIOrvantaTVWidget::CloseMenu(bool animation) {
    // The exchange tests and clears in one step, so repeated calls during a drag hide the menu
    // once.
    if (std::exchange(_menuBattle, nullptr)) ButtonsMenu->Hide(animation);
}

} // namespace orvanta

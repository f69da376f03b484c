#pragma once

#include "engine/base/Ref.h"
#include "sync/records/TVAttack.h"
#include "ui/controls/UIResourceSprite.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Animator;
class Component;
class Image;
class UIBadgeWidget;
class UIButtonsMenu;
class UILostUnitWidget;
class UIScrollList;
class ScrollButtonsController;
class ZoText;

class TVRowData : public RefCounted, public IScrollItemData { // a battle, as the list holds it
public:
    explicit TVRowData(Ref<TVAttack> attack) : Battle(std::move(attack)) {}
    std::string Name() const override { return {}; }
    const Ref<TVAttack> Battle;
};

struct TVHeroData { // a hero who fought
    int32_t icon_id = 0, level = 0;
    int32_t HeroSkinClassId = 0; // 0: he wore none
};

class UITVHeroItem : public UIBase {
public:
    Handle<ZoText> level;
    Handle<Image> icon;
    void Refresh(const TVHeroData& hero);
    BOOST_DESCRIBE_CLASS(UITVHeroItem, (UIBase), (level, icon), (), ())
};

class UITVItemWidget : public UIScrollItem { // one battle: who fought, with what, and what came of it
public:
    struct Side { // the attacker or the defender
        Handle<ZoText> Player, Squad, SquadLevel, Fame, TopRank, TournamentScore;
        Handle<UIBadgeWidget> Badge;
        BOOST_DESCRIBE_CLASS(Side, (), (Player, Squad, SquadLevel, Fame, TopRank, TournamentScore, Badge), (), ())
    };
    Side Attacker, Defender;
    Handle<ZoText> timeText, resultText, sharedCounter, viewsCounter, ccCounter, wallsPct;
    Handle<SceneObject> viewedText, newText, leftScrollButton, rightScrollButton;
    std::vector<Handle<SceneObject>> stars;
    std::vector<Handle<UILostUnitWidget>> units; // one page
    std::vector<Handle<UITVHeroItem>> heroes;

    void Refresh(const Ref<IScrollItemData>& data) override;
    Ref<TVAttack> Battle() const;
    void OnReplayClicked() { Tell("OnReplay"); }
    void OnShareClicked() { Tell("OnShare"); }
    void OnAttackerMenu() { Tell("OnAttackerMenuHandler"); }
    void OnDefenderMenu() { Tell("OnDefenderMenuHandler"); }
    void LeftButtonClicked() { TurnPage(-1); }
    void RightButtonClicked() { TurnPage(1); }

private:
    void Tell(std::string_view handler); // The panel above has a method of that name, which takes the row.
    void TurnPage(int32_t step);
    static int32_t GetHeroSkinClassId(const TVAttack& attack, int32_t heroCode); // 0: he wore none
    void RefreshHeroes(const TVAttack& attack);
    void RefreshLostItems();
    BOOST_DESCRIBE_CLASS(UITVItemWidget, (UIScrollItem),
                         (Attacker, Defender, timeText, resultText, sharedCounter, viewsCounter, ccCounter, wallsPct,
                          viewedText, newText, leftScrollButton, rightScrollButton, stars, units, heroes,
                          OnReplayClicked, OnShareClicked, OnAttackerMenu, OnDefenderMenu, LeftButtonClicked,
                          RightButtonClicked),
                         (), ())
};

// The battles of one level of the command center. Buttons and swipes lead to the levels beside it.
class UIOrvantaTVWidget : public UIBase, public ISwipeHandler {
public:
    UIAction<Ref<TVAttack>> ReplayEvent, ShareEvent;
    UIAction<std::string> VisitEvent, OnProfileEvent; // a player's name
    UIAction<int32_t> ViewSquadEvent;                 // a squad's id
    UIAction<int32_t> SwipeInTheMiddleEvent;          // 1: to the next level, -1: to the one before
    Handle<UIScrollList> Scroll;
    Handle<ZoText> Level, emptyText, LoadingText;
    Handle<ScrollButtonsController> scrollButtons;
    Handle<UIButtonsMenu> ButtonsMenu;
    Vector2 attackerMenuOffset, defenderMenuOffset; // from the row's middle
    Handle<Animator> SwipeAnimator;

    void OnCreate() override;
    void OnDisable() override;
    void RefreshScroll(const std::vector<Ref<TVAttack>>& attacks);
    void RefreshScroll(); // what it shows has changed
    void SetLevelText(int32_t level);

    void OnReplay(Component* row);
    void OnShare(Component* row);
    void OnAttackerMenuHandler(Component* row) { OpenMenu(row, /*isAttacker=*/true); }
    void OnDefenderMenuHandler(Component* row) { OpenMenu(row, /*isAttacker=*/false); }
    void MenuItemClicked(Component* sender);
    void OnWidgetClick(Component*) { CloseMenu(/*animation=*/true); }
    void SwipeHandler(float sign) override {
        if (sign < 1)
            SwipeGoPrevious();
        else
            SwipeGoNext();
    }
    void SwipeInTheMiddleHandler() override;
    void SwipeEndHandler() override { _swipeDirection = 0; }
    void NextSwipeClick() { SwipeGoNext(); }
    void PreviousSwipeClick() { SwipeGoPrevious(); }

private:
    void OpenMenu(Component* row, bool isAttacker);
    void CloseMenu(bool animation);
    std::vector<std::string> GetMenuActions(const TVAttack& battle, bool isAttacker) const;
    void SwipeGoNext() { SwipeGo(1); }
    void SwipeGoPrevious() { SwipeGo(-1); }
    void SwipeGo(int32_t direction);
    void HideOnSwipeGroup();
    void OnScrollMoved(UIScrollList& list);
    void OnMouseWheel(UIScrollList&) { CloseMenu(/*animation=*/true); }
    void OnPopulated(UIScrollList& list);

    ScrollItems _scrollData;
    Ref<TVAttack> _menuBattle; // none: the menu is closed
    bool _isAttackerMenu = false;
    int32_t _swipeDirection = 0; // 0: no swipe is shown
    BOOST_DESCRIBE_CLASS(UIOrvantaTVWidget, (UIBase),
                         (Scroll, Level, emptyText, LoadingText, scrollButtons, ButtonsMenu, attackerMenuOffset,
                          defenderMenuOffset, SwipeAnimator, OnReplay, OnShare, OnAttackerMenuHandler,
                          OnDefenderMenuHandler, MenuItemClicked, OnWidgetClick, NextSwipeClick, PreviousSwipeClick),
                         (), ())
};

} // namespace orvanta

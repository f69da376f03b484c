/*
 * Checks that the heroes view hides and reuses its lines with the separators in the right places,
 * and that the ship view names both ship and skin when touched. Entries are built by Hero, for
 * ships too, since both views take the same ProfileArmyData.
 */
#include "ui/profile/UserProfileViews.h"

#include "engine/ui/UiTest.h"
#include "ui/skins/UIHeroSkinItemWidget.h"

namespace orvanta {

class UserProfileViewsTest : public UiTest {
protected:
    static Ref<ProfileArmyData> Hero(int32_t classId, std::initializer_list<int32_t> skins = {}) {
        const auto hero = New<ProfileArmyData>(classId, /*level=*/3);
        for (const int32_t skinClass : skins) {
            hero->Skins.push_back(New<SkinItem>());
            hero->Skins.back()->ClassId = skinClass;
        }
        return hero;
    }
    // Counts direct children by their own active flag, so kept but hidden widgets do not count.
    static int32_t ShownBelow(const Component& parent) {
        int32_t shown = 0;
        for (int32_t i = 0; i < parent.GetTransform().ChildCount(); ++i)
            shown += parent.GetTransform().Child(i).GetSceneObject().ActiveSelf();
        return shown;
    }
};

TEST_F(UserProfileViewsTest, EachHeroHasALineAndEachLaterOneASeparator) {
    // The template stands outside the view, so it is not among the children counted.
    auto& line = Make<UserProfileHeroLine>("Line", nullptr, {5000, 0});
    line.separator = &Make<RectTransform>("Separator", &line.GetTransform()).GetSceneObject();
    auto& view = Make<UserProfileHeroesView>("Heroes");
    view.heroLine = &line;
    view.Refresh({Hero(6000), Hero(6100), Hero(6200)});
    EXPECT_EQ(ShownBelow(view), 3);
    std::vector<bool> separated;
    for (auto* shown : view.GetSceneObject().GetComponentsBelow<UserProfileHeroLine>(Search::WithInactive))
        separated.push_back(shown->separator->ActiveSelf());
    // Each copy has a separator of its own, or the lines could not differ here.
    EXPECT_EQ(separated, (std::vector{false, true, true}));

    // Two of the three lines are hidden now; the next Refresh brings them back and makes a fourth.
    view.Refresh({Hero(6000)});
    EXPECT_EQ(ShownBelow(view), 1);
    view.Refresh({Hero(6000), Hero(6100), Hero(6200), Hero(6300)});
    EXPECT_EQ(ShownBelow(view), 4);
}

TEST_F(UserProfileViewsTest, ATouchTellsTheShipAndItsLook) {
    auto& view = Make<UserProfileShipsView>("Ship");
    const Ref<ProfileArmyData> ship = Hero(90100, {41, 42});
    std::vector<std::pair<int32_t, int32_t>> told;
    const auto hear = [&](const Ref<ProfileArmyData>& touched, int32_t skin) {
        told.emplace_back(touched->ClassId, skin);
    };
    const Callback<void(const Ref<ProfileArmyData>&, int32_t)> handler(hear);
    // The event is static and outlives the view, so the handler is removed again before the test
    // ends.
    UserProfileShipsView::ShipSkinClicked.Add(handler);
    view.Refresh({ship});
    view.ShipDefaultSkinClick();
    // The view has no skin template and makes no skins, so one is placed by hand and given the
    // second skin, class 42.
    auto& look = Make<UIHeroSkinItemWidget>("Look", &view.GetTransform());
    look.ScrollItemData = ship->Skins[1];
    view.ShipSkinClick(&look);
    UserProfileShipsView::ShipSkinClicked.Remove(handler);
    // The first pair comes from the default click, which sends 0 for the skin.
    EXPECT_EQ(told, (std::vector<std::pair<int32_t, int32_t>>{{90100, 0}, {90100, 42}}));
}

} // namespace orvanta

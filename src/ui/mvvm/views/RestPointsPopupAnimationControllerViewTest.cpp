#include "ui/mvvm/views/RestPointsPopupAnimationControllerView.h"

#include "engine/ui/Toggle.h"
#include "model/TestGame.h"
#include "ui/ZoText.h"
#include "ui/mvvm/BoundViews.h"

namespace orvanta {

// A lost battle with units that could come back
__attribute__((weak)) bool BattleResultInfo::IsVictoryInBattle() const {
    return false;
}
__attribute__((weak)) bool BattleResultInfo::GotResourcesInBattle() const {
    return true;
}
__attribute__((weak)) bool BattleResultInfo::LostAnyUnits(bool) const {
    return true;
}
__attribute__((weak)) bool BattleResultInfo::HasLostUnitsToReturn() const {
    return true;
}
__attribute__((weak)) bool BattleResultInfo::HasRestPoints() const {
    return true;
}
__attribute__((weak)) bool BattleResultInfo::ShouldShowRestPoints() const {
    return true;
}

namespace {

class ResultViewModel : public ViewModel<int32_t> {
public:
    Property<Ref<RestPointsPopupData>> Points;
    void UpdateStaticData() override {}
    BOOST_DESCRIBE_CLASS(ResultViewModel, (), (Points), (), ())
};
const BindableViewModel<ResultViewModel> result;
class ResultHolder : public ViewModelHolder<ResultViewModel> {};
const Registered<ResultHolder> resultHolder;

class RestPointsPopupAnimationControllerViewTest : public BoundViews<ResultHolder> {};

} // namespace

TEST_F(RestPointsPopupAnimationControllerViewTest, OffersWhatFitsTheBattleAndTellsTheChoice) {
    TestGame game(
        R"({ "rest_points": { "none": { "code": 1 }, "double": { "code": 2 }, "units": { "code": 3 }, "odd": 4 } })");
    auto& choices = Make<RectTransform>("Choices");
    auto& item = Make<UIRestPointsToggleItem>("Choice", &choices);
    item.ToggleItem = &item.GetSceneObject().AddComponent<Toggle>();
    item.Label = &Make<ZoText>("Label", &item.GetTransform());
    auto model = New<ResultViewModel>();
    holder.SetViewModel(model);
    Bound<RestPointsPopupAnimationControllerView>("Points", "Points", With<RestPointsPopupAnimationController>(),
                                                  [&](RestPointsPopupAnimationControllerView& view) {
                                                      view.Construct(game.queries);
                                                      Set(view, "toggleItem", Handle<UIRestPointsToggleItem>(&item));
                                                  });
    std::vector<int32_t> chosen;
    auto data = New<RestPointsPopupData>();
    data->Info = New<BattleResultInfo>();
    data->Show = true;
    data->OnToggleItemCallback = [&](int32_t code) { chosen.push_back(code); };
    model->Points.SetValue(data);

    const auto items = choices.GetSceneObject().GetComponentsBelow<UIRestPointsToggleItem>(Search::ActiveOnly);
    ASSERT_EQ(items.size(), 2u); // double loot needs a victory
    EXPECT_EQ(items[0]->Code, 1);
    EXPECT_EQ(items[1]->Code, 3);
    EXPECT_TRUE(item.ToggleItem->IsOn());
    EXPECT_TRUE(chosen.empty());
    items[1]->OnToggleValueChanged(true);
    EXPECT_EQ(chosen, std::vector{3});
    model->Points.Force(data);
    EXPECT_EQ(choices.ChildCount(), 2);
}

} // namespace orvanta

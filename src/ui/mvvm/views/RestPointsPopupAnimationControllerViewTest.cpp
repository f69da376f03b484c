/*
 * Checks the rest point pop-up from the configuration to the reported choice, with a real binding
 * between a small view model and the view. The test builds a won battle with one reward of
 * minerals, sets it as the bound value and looks at the toggles made under one parent. It then
 * switches one toggle on, expects its code in the callback, and sends the same data again.
 */
#include "ui/mvvm/views/RestPointsPopupAnimationControllerView.h"

#include "battle/results/BattleResultRewardItem.h"
#include "engine/ui/Toggle.h"
#include "model/rules/TestGame.h"
#include "sync/records/DeployedUnits.h"
#include "ui/mvvm/BoundViews.h"
#include "ui/text/ZoText.h"

namespace orvanta {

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
    // The entry "odd" is a plain number and not a dictionary, so it yields code 0 and must not
    // become a choice.
    TestGame game(R"({ "features": { "rest_points": { "android_prod": 0 } },
        "rest_points": { "none": { "code": 1 }, "double": { "code": 2 }, "units": { "code": 3 }, "odd": 4 } })");
    // The build settings and the platform are static state shared with other tests, which is why
    // both are put back at the end.
    BuildSettingsAsset settings;
    PlatformHelper::debugPlatform = Platforms::android;
    StaticDependenciesHolder::BuildSettings = settings;
    game.LoadWorld(R"({ "user": { "tutor": { "completed": 1 } } })");
    auto& choices = Make<RectTransform>("Choices");
    auto& item = Make<UIRestPointsToggleItem>("Choice", &choices);
    item.ToggleItem = &item.GetSceneObject().AddComponent<Toggle>();
    item.Label = &Make<ZoText>("Label", &item.GetTransform());
    auto model = New<ResultViewModel>();
    holder.SetViewModel(model);
    Bound<RestPointsPopupAnimationControllerView>("Points", "Points", With<RestPointsPopupAnimationController>(),
                                                  [&](RestPointsPopupAnimationControllerView& view) {
                                                      view.Construct(game.queries);
                                                      // The field is private, so it is set by its
                                                      // described name; the view copies this item for the
                                                      // further choices.
                                                      Set(view, "toggleItem", Handle<UIRestPointsToggleItem>(&item));
                                                  });
    std::vector<int32_t> chosen;
    auto data = New<RestPointsPopupData>();
    data->Info = New<BattleResultInfo>();
    data->Info->Victory = true;
    data->Info->RewardItems = {New<BattleResultRewardItem>()};
    data->Info->RewardItems[0]->type = PassRewardType::minerals;
    data->Show = true;
    data->OnToggleItemCallback = [&](int32_t code) { chosen.push_back(code); };
    model->Points.SetValue(data);

    const auto items = choices.GetSceneObject().GetComponentsBelow<UIRestPointsToggleItem>(Search::ActiveOnly);
    ASSERT_EQ(items.size(), 2u); // units come back after a defeat only
    EXPECT_EQ(items[0]->Code, 1);
    EXPECT_EQ(items[1]->Code, 2);
    EXPECT_TRUE(item.ToggleItem->IsOn());
    // Building the items switches the first toggle on, and that must not count as a choice.
    EXPECT_TRUE(chosen.empty());
    items[1]->OnToggleValueChanged(true);
    EXPECT_EQ(chosen, std::vector{2});
    // Force sends a value that has not changed. The items were built before, so there must still
    // be two and not four.
    model->Points.Force(data);
    EXPECT_EQ(choices.ChildCount(), 2);
    StaticDependenciesHolder::BuildSettings.Clear();
    PlatformHelper::debugPlatform = Platforms::unknown;
}

} // namespace orvanta

/*
 * Checks the slot through a minimal concrete view model. The first test reads the properties after
 * SetModel without a view; the second binds a real selection view, so that the animation's
 * completion callback takes part.
 */
#include "ui/skins/CardItemViewModelBase.h"

#include "ui/mvvm/BoundViews.h"
#include "ui/mvvm/views/ControlViews.h"

namespace orvanta {

namespace {

// The holder needs a described and registered type, so the base gets a name here and nothing else.
class SlotViewModel : public SetModuleViewModelBase {
    BOOST_DESCRIBE_CLASS(SlotViewModel, (SetModuleViewModelBase), (), (), ())
};
const BindableViewModel<SlotViewModel> slotViewModel;
class SlotHolder : public ViewModelHolder<SlotViewModel> {};
const Registered<SlotHolder> slotHolder;

} // namespace

using CardItemViewModelBaseTest = BoundViews<SlotHolder>;

TEST_F(CardItemViewModelBaseTest, ASlotShowsItsModuleOrThatItIsEmpty) {
    auto slot = New<SlotViewModel>();
    slot->SetModel(std::nullopt);
    EXPECT_TRUE(slot->IsEmpty());
    EXPECT_TRUE(slot->Interactable.Value());
    CardItem card;
    card.ClassId = 41;
    card.Rarity = RarityType::Epic;
    // Activation alone must bring up the upgrade button, since CanUpgrade stays at its default,
    // and that in turn hides the info button.
    card.CanBeActivated = true;
    card.NeedFragments = 3;
    slot->SetModel(card);
    EXPECT_FALSE(slot->IsEmpty());
    EXPECT_EQ(slot->RarityLogicalGroupId.Value(), "Epic");
    EXPECT_TRUE(slot->UpgradeButtonIsVisible.Value());
    EXPECT_FALSE(slot->InfoButtonIsVisible.Value());
    EXPECT_FALSE(slot->LevelIsMaxed.Value());
    EXPECT_EQ(slot->Name(), "card_41");
}

TEST_F(CardItemViewModelBaseTest, ASelectedSlotCannotBeClickedAgain) {
    auto slot = New<SlotViewModel>();
    slot->SetModel(CardItem());
    holder.SetViewModel(slot);
    SceneObject& buttons = Make<RectTransform>("Buttons", &holder.GetTransform()).GetSceneObject();
    auto& back = Make<CanvasGroup>("Back", &holder.GetTransform());
    RectTransform& root = Make<RectTransform>("Root", &holder.GetTransform());
    Bound<SetModuleSelectView>("Select", "SelectAnimation", [&](SetModuleSelectView& view) {
        Set(view, "backTriggerAlphaGroup", Handle<CanvasGroup>(&back));
        Set(view, "animationGroup", Handle<RectTransform>(&root));
        Set(view, "buttonsGroup", Handle<SceneObject>(&buttons));
    });
    // Binding alone applies the instant, unselected state from the slot's constructor.
    EXPECT_FALSE(buttons.ActiveSelf());
    int32_t completed = 0;
    slot->Select(true, false, [&] { ++completed; });
    // The slot is blocked as soon as Select returns, while its animation is still under way.
    EXPECT_FALSE(slot->Interactable.Value());
    EXPECT_EQ(completed, 0);
    // The first animation is stopped on its way, and says so.
    slot->Select(false, true, {});
    // The second call passes no callback of its own, so the one completion counted belongs to the
    // first animation.
    EXPECT_EQ(completed, 1);
    // The instant deselection has finished within the call: nothing runs and nothing is selected,
    // so the slot can be clicked again.
    EXPECT_TRUE(slot->Interactable.Value());
    EXPECT_FALSE(buttons.ActiveSelf());
}

} // namespace orvanta

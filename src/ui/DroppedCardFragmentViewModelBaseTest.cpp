/*
 * Checks how a dropped fragment finds its card and fills the card's progress bar. The game model
 * maps fragment codes to card classes, and a replacement for CardsHelper::GetCards supplies the
 * only card. The same view model is shown several items in turn, so the test also covers what is
 * left over from the item before.
 */
#include "ui/DroppedCardFragmentViewModelBase.h"

#include "features/CardsHelper.h"
#include "model/TestGame.h"
#include "ui/SegmentedCardData.h"
#include "ui/mvvm/views/ImageViews.h"

namespace orvanta {

// What the scripts would tell: one card of class 7
__attribute__((weak)) std::vector<CardItem> CardsHelper::GetCards(std::optional<int32_t> cardClassId,
                                                                  std::optional<int32_t>, std::optional<bool>,
                                                                  std::optional<CardType>, std::optional<int32_t>,
                                                                  std::optional<int32_t>) {
    // Fragment 901 belongs to class 9, so it is known to the model but finds no card.
    if (cardClassId != 7) return {};
    CardItem card;
    card.ClassId = 7;
    card.Level = 2;
    card.NeedFragments = 10;
    card.Fragments.resize(5);
    return {card};
}

TEST(DroppedCardFragmentViewModelBase, FragmentsFillTheBarOfTheirCard) {
    TestGame game(R"({ "fragments": { "501": { "card_class_id": 7, "fragment_num": 2 },
                                      "901": { "card_class_id": 9, "fragment_num": 1 } } })");
    CardsHelper cards;
    const auto kept = New<DroppedCardFragmentViewModelBase>(cards);
    DroppedCardFragmentViewModelBase& fragment = *kept;
    const auto show = [&](std::string code, int32_t count) {
        auto item = New<UniversalBoxItem>();
        item->code = std::move(code);
        item->count = count;
        fragment.SetModel(item);
    };
    show("501", 3);
    ASSERT_TRUE(fragment.Card);
    EXPECT_EQ(fragment.CurrentLevel.Value(), "2");
    // fragment_num counts from 1, so number 2 is the entry at index 1.
    EXPECT_FALSE(fragment.FragmentsData.Value()->Fragments[0].Avalible);
    EXPECT_TRUE(fragment.FragmentsData.Value()->Fragments[1].Avalible);
    const FillAmountParams& progress = *fragment.Progress.Value();
    // Three fragments of the ten needed make 0.3. At full progress the callback still names the
    // three that dropped.
    EXPECT_FLOAT_EQ(progress.Progress01, 0.3f);
    EXPECT_EQ(progress.SetProgressCallback(0), "");
    EXPECT_EQ(progress.SetProgressCallback(0.1f), "+1");
    EXPECT_EQ(progress.SetProgressCallback(1), "+3");

    show("901", 1); // nobody knows the card, then not even the fragment: a click opens nothing
    EXPECT_FALSE(fragment.Card);
    // This sets a card again, so the check after 777 proves that an unknown code clears it.
    show("501", 1);
    show("777", 1);
    EXPECT_FALSE(fragment.Card);
}

} // namespace orvanta

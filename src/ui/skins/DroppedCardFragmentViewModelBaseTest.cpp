/*
 * Runs the view model against a real CardsHelper, with fragment codes from a small config and
 * cards from a Lua stub. One object is shown several codes in turn, so the test also covers what
 * remains from the item before.
 */
#include "ui/skins/DroppedCardFragmentViewModelBase.h"

#include "app/signals/ApplyChangesSignal.h"
#include "features/skins/CardsHelper.h"
#include "scripting/lua/TestScripts.h"
#include "ui/mvvm/views/ImageViews.h"
#include "ui/skins/SegmentedCardData.h"

namespace orvanta {

TEST(DroppedCardFragmentViewModelBase, FragmentsFillTheBarOfTheirCard) {
    // Code 501 leads to a card that the script knows, 901 to one it does not, and 777 is missing
    // here, so each way of failing has its own code.
    TestGame game(R"({ "fragments": { "501": { "card_class_id": 7, "fragment_num": 2 },
                                      "901": { "card_class_id": 9, "fragment_num": 1 } } })");
    game.signals.Declare<ApplyChangesSignal>();
    TestScripts scripts(game, R"(zo = {}
        function zo.getCards(_, filter)
            if filter.cardClassId ~= 7 then return { Items = {} } end
            return { Items = { { ClassId = 7, Level = 2, NeedFragments = 10, Fragments = { {}, {}, {}, {}, {} } } } }
        end)");
    CardsHelper cards(scripts.lua, game.signals);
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
    // Fragment numbers count from one: fragment 2 lights the second entry and leaves the first
    // dark.
    EXPECT_FALSE(fragment.FragmentsData.Value()->Fragments[0].Avalible);
    EXPECT_TRUE(fragment.FragmentsData.Value()->Fragments[1].Avalible);
    const FillAmountParams& progress = *fragment.Progress.Value();
    // Three fragments of the ten needed; the five entries in the script's list play no part in the
    // bar.
    EXPECT_FLOAT_EQ(progress.Progress01, 0.3f);
    EXPECT_EQ(progress.SetProgressCallback(0), "");
    EXPECT_EQ(progress.SetProgressCallback(0.1f), "+1");
    EXPECT_EQ(progress.SetProgressCallback(1), "+3");

    show("901", 1); // nobody knows the card, then not even the fragment: a click opens nothing
    EXPECT_FALSE(fragment.Card);
    // A known fragment sets Card again. Without this step it would still be empty from 901, and
    // the last check would prove nothing about 777.
    show("501", 1);
    show("777", 1);
    EXPECT_FALSE(fragment.Card);
}

} // namespace orvanta

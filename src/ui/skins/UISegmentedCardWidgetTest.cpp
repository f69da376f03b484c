/*
 * Feeds a card three fragments and checks which segments land in the cut-out set of each image
 * layer. It then steps frames by hand to see the light wait, shine and go out, and runs a second
 * setup with nothing missing or new.
 */
#include "ui/skins/UISegmentedCardWidget.h"

#include "engine/ui/UiTest.h"
#include "ui/graphics/UICutByMeshMeshEffect.h"

namespace orvanta {

using UISegmentedCardWidgetTest = UiTest;

TEST_F(UISegmentedCardWidgetTest, ShowsWhatIsThereWhatIsMissingAndWhatIsNew) {
    auto& card = Make<UISegmentedCardWidget>("Card");
    const auto layer = [&](std::string_view name) {
        auto& image = Make<Image>(name, &card.GetTransform());
        image.GetSceneObject().AddComponent<UICutByMeshMeshEffect>();
        return Handle<Image>(&image);
    };
    card.UnavaliblePartsImage = layer("missing");
    card.AvaliblePartsImage = layer("present");
    card.HiglightPartsImage = layer("new");
    card.BlinkPartsImage = layer("light");
    // Made apart from the card, so it is destroyed by hand, after the last frame that may read it.
    auto& light = NewObject<UISegmentedCardWidgetPropHolder>();
    light.BlinkTime = 0.5f;
    card.BlinkHolder = &light;
    const auto parts = [](const Handle<Image>& image) {
        return image->GetComponent<UICutByMeshMeshEffect>()->UsedSegmentSet;
    };

    std::vector<FragmentModel> fragments(3);
    // Fragment 0 is present, 1 is present and new, and 2 stays missing.
    fragments[0].Avalible = fragments[1].Avalible = fragments[1].Highlight = true;
    card.Setup("", fragments);
    EXPECT_EQ(parts(card.AvaliblePartsImage), (std::set<int32_t>{0, 1}));
    EXPECT_EQ(parts(card.UnavaliblePartsImage), std::set<int32_t>{2});
    EXPECT_EQ(parts(card.BlinkPartsImage), std::set<int32_t>{1});
    // The light waits first.
    EXPECT_FALSE(card.BlinkPartsImage->Enabled());
    // By 1.1 s the light is on; 0.5 s later, its BlinkTime, it is off.
    for (int32_t i = 0; i < 11; ++i) UiFrame(0.1f);
    EXPECT_TRUE(card.BlinkPartsImage->Enabled());
    for (int32_t i = 0; i < 5; ++i) UiFrame(0.1f);
    EXPECT_FALSE(card.BlinkPartsImage->Enabled());

    for (FragmentModel& fragment : fragments) fragment = {{}, false, true};
    card.Setup("", fragments);
    EXPECT_FALSE(card.UnavaliblePartsImage->Enabled());
    // 1.2 s is past the moment the light came on before.
    for (int32_t i = 0; i < 12; ++i) UiFrame(0.1f);
    EXPECT_FALSE(card.BlinkPartsImage->Enabled());
    DestroyObject(&light);
}

} // namespace orvanta

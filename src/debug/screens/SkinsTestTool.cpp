/*
 * Holds two debug tools that each show one message box of generated text. The first lists the
 * cards in the player's world with level and fragment counts, in a scrolling message, and ends
 * itself by whichever button is pressed; the second prints sprite tags beside their labels. Both
 * build the whole text when the box is set up, so later changes of the world do not show.
 */
#include "debug/screens/SkinsTestTool.h"

#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "features/skins/SkinsHelper.h"
#include "model/world/LibModel.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/dialogs/UIFormMessageBox.h"

namespace orvanta {

SkinsTestTool::~SkinsTestTool() = default;

Task<> SkinsTestTool::SetupTool(CancellationToken cancellationToken) {
    // The base setup is awaited first; the box and the token it uses come after it.
    co_await ToolBase::SetupTool(std::move(cancellationToken));
    // One handler serves Yes, No and Close, so each way out destroys the tool.
    const auto end = Owned(this, [this](const UIEventArgs&) { Destroy(false); });
    co_await AddMessageBoxTool({.Modal = true,
                                .SetUp =
                                    [token = ToolCancellationToken()](UIFormMessageBox& form) {
                                        SetScrollingMessage(form, "SKINS", GetSkinsData(), TextAnchor::UpperCenter,
                                                            token);
                                    },
                                .Yes = end,
                                .No = end,
                                .Close = end});
}

std::string SkinsTestTool::GetSkinsData() {
    const Ref<Dictionary>& world = Holder::LibModel->our_world;
    const Dictionary* cards = world ? (*world)["cards"].AsDictionary() : nullptr;
    // A world that is not loaded or has no cards gives an empty text.
    if (!cards) return "";
    std::string text;
    for (const auto& [classId, fragments] : *cards) {
        // A key that is no whole number counts as class 0. The code found here, not the class,
        // picks the config entry from which the level is read.
        const int32_t code = SkinsHelper::GetSkinCode(Strings::ParseInt(classId).value_or(0),
                                                      /*returnFirstLevelIfZero=*/true, /*checkVisit=*/false);
        const Dictionary* card = Holder::ConfigQueryHelpers->GetConfigCardByCode(code);
        text += Format("#R=====================##\n#B Card Class: ##{0} #B  Code: ##{1} #B  Level: ##\n{2}"
                       " #G FRAGMENTS COUNT ##",
                       classId, code, DictionaryUtils::GetIntOrDefault(card, "level", 0));
        // The counts are asked of LibModel by class and fragment number, so five are printed
        // whatever the card's own dictionary holds.
        for (int32_t fragment = 1; fragment <= 5; ++fragment)
            text += Format("#G F {0}:## {1} ", fragment,
                           Holder::LibModel->GetFromOurWorldNoDry(WorldSections::Cards, classId, IntKey(fragment)));
    }
    return text;
}

TestCheckInlineSpritesTool::~TestCheckInlineSpritesTool() = default;

static std::string InlineSprites() {
    constexpr std::pair<std::string_view, std::string_view> sprites[] = {
        {"Time", "time"},       {"Deduva", "deduva"},       {"GoldOre", "gold_ore"},        {"Points", "points"},
        {"Uranium", "uranium"}, {"Blue star", "blue_star"}, {"Minerals", "minerals"},       {"Larva", "larva"},
        {"Star", "star"},       {"Accept", "accept"},       {"Dark matter", "dark_matter"}, {"Upgrade", "upgrade"}};
    std::string text;
    // Each sprite needs a grey twin named with the suffix _grayscale: "GoldOre" gives the tags
    // gold_ore and gold_ore_grayscale on one line.
    for (const auto& [label, sprite] : sprites)
        text +=
            Format("{0} <sprite name={1}> icon  |  {0} grayscale <sprite name={1}_grayscale> icon\n", label, sprite);
    for (int32_t place = 1; place <= 5; ++place) text += Format("Place {0} <sprite name=place_{0}> icon\n", place);
    return text;
}

void TestCheckInlineSpritesTool::AddAllForms() {
    // The method returns nothing to wait on, so the task is let go with Forget.
    AddMessageBoxTool({.SetUp = [](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::Yes, GlobalConstants::DialogStrings::Note, InlineSprites());
    }}).Forget();
}

} // namespace orvanta

/*
 * Adds this game's own rows to the debug menu: sections first, then buttons and inputs whose
 * lambdas run on a click. Most rows change a flag or call a service, while those for boxes,
 * attacks and the preview leave the menu for another screen. The counter methods at the end send
 * test events to the social service, under names taken from the TestEnvironment asset.
 */
#include "debug/console/OvDebugTool.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/BrowserManager.h"
#include "app/managers/MessagesManager.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugHelper.h"
#include "debug/console/DebugMenu.h"
#include "debug/console/TestEnvironment.h"
#include "debug/sections/PreviewMap.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "features/inbox/WhatsNewHelper.h"
#include "platform/social/Social.h"
#include "sync/commands/RaidActions.h"
#include "tools/boxes/UniversalBoxTool.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

OvDebugTool::~OvDebugTool() = default;

void OvDebugTool::OnCreateSections() {
    _debugHelper.AddSection(UniversalBoxes, RootMenu());
}

void OvDebugTool::OnCreateElements() {
    constexpr std::string_view misc = DebugMenu::MiscMenu;
    AddButton(DebugMenu::PreviewMenu, "Show Preview2", [this] { LoadPreview2(); });
    // Flips a static flag, so the choice outlives this tool but not the process.
    AddButton(misc, "InboxMessage Using AppOpenUrl", [] { APP_OPEN_URL = !APP_OPEN_URL; });
    // The first one is written as an old link was, with what a browser has to make of it.
    const auto addStore = [this, misc](std::string label, std::string_view query) {
        // The query is captured by value because addStore and its parameters are gone by the time
        // of a click. The view itself stays valid, as both callers pass string literals.
        AddButton(misc, std::move(label), [query] {
            // The address is put together on the click: with the redirector "R", the second button
            // opens "R/ov_store_redirector?c=android", and the first has a backslash before "?"
            // and before "=".
            const std::string address = TestEnvironment::Get().StoreRedirector + "/ov_store_redirector";
            Holder::BrowserManager->OpenURL(address + std::string(query), /*webView=*/false);
        });
    };
    addStore("Redirector for android store (URL 1)", "\\?c\\=android");
    addStore("Redirector for android store (URL 2)", "?c=android");
    WhatsNewHelper& whatsNew = _services.Get<WhatsNewHelper>();
    // Holds a reference to the service, which therefore has to outlive the menu row. Each click
    // appends one more entry; nothing here looks for duplicates.
    AddButton(misc, "AddTestWhatsNewMessageWhenBuilderEntry", [&whatsNew] {
        whatsNew.WhatsNewsInfo.push_back({WhatsNewHelper::VersionState::Available, "TestTextWhatsNes", 42});
    });
    // Runs without being awaited; the tool's token is passed along so that the work can be
    // cancelled with the tool.
    AddButton(misc, "Init whats new", [this, &whatsNew] { whatsNew.Init(ToolCancellationToken()).Forget(); });
    AddInput(misc, "Attack player:", {this, &OvDebugTool::AttackPlayer});
    AddUniversalBoxMenu();
}

// ---- Boxes

void OvDebugTool::AddUniversalBoxMenu() {
    const UniversalBoxHelper& boxes = *Holder::UniversalBoxHelper;
    // The rows are made while the boxes are read, so an exception keeps those already added and
    // costs only the rest. Caught here, it does not reach OnCreateElements.
    try {
        for (const Ref<UniversalBox>& box : boxes.GetCurrentUserBoxes())
            AddButton(UniversalBoxes, Format("Open box {0}", box->id),
                      [this, id = box->code] { OpenBox(id, /*preview=*/false); });
        // Each lambda below takes its own copy of the id, since the loop's reference does not last
        // until the click.
        for (const std::string& id : boxes.GetUniversalBoxIds())
            AddButton(UniversalBoxes, Format("Open box dry {0} preview", id),
                      [this, id] { OpenBox(id, /*preview=*/true); });
    } catch (const std::exception&) {
        zoLog::Error(this, "The boxes could not be listed", std::current_exception());
    }
}

// Clears away the child tool and the form before it opens the box at home. Only a preview asks the
// helper first, and an error there ends the method with a message instead of a box.
void OvDebugTool::OpenBox(const std::string& boxId, bool preview) {
    RemoveChildTool(/*stopAllJobs=*/false);
    CloseForm();
    if (preview) {
        const std::string error = Holder::UniversalBoxHelper->GetBoxPreview(boxId).Error;
        if (!error.empty()) return ShowMessage(error, MessageDetailsType::Critical);
    }
    const auto mode = preview ? UniversalBox::PreviewMode::PreviewWithOpenButtonTest
                              : UniversalBox::PreviewMode::PreviewWithOpenButton;
    OpenAtHome([&](MapView* view) -> Ref<ToolBase> {
        return UniversalBoxTool::Create(view, {.BoxId = boxId, .PreviewMode = mode});
    });
}

// ---- Other rows

void OvDebugTool::AttackPlayer(const std::string& name) {
    const auto scan = New<ScanAction>(/*pvp=*/1, std::nullopt, /*check_shield=*/1, /*hijack_mode=*/false);
    // The opponent is fixed by name, and this has to be set before the action is executed.
    scan->SetForceOpponentNAME(name);
    CloseForm();
    // The loading screen appears only if the action was accepted; after a refusal nothing would be
    // loading behind it.
    if (ExecuteAction(scan, /*showMessage=*/true))
        Holder::BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, /*showButton=*/true,
                                                 /*isScan=*/false);
}

void OvDebugTool::LoadPreview2() {
    // Builds the preview in two steps: AllLevels supplies the levels for the listed ids, then the
    // loops set further ids by hand, 3 for the hero places and 0 for the obstacles. None of those
    // ids is in the first list, so no level from it is overwritten.
    PreviewMap::Levels levels =
        PreviewMap(*Holder::ConfigQueryHelpers).AllLevels({10300, 10400, 10500, 10600, 10700, 10800, 11100, 12100,
                                                           13100, 14100, 15100, 16100, 18100, 10900, 11000, 45200,
                                                           46200, 46300, 46400, 70100, 75100, 80100, 20100});
    for (const int32_t heroPlace : {5000, 5100, 5200, 5300}) levels.Set(heroPlace, 3);
    for (const int32_t obstacle : {95001, 95002, 95201, 95202, 95203, 95204, 95205, 95206, 95207, 95208, 95209, 95211,
                                   95212, 95213, 95214, 95215, 95216, 95217, 95218, 95219, 95220, 95221, 95222, 95299})
        levels.Set(obstacle, 0);
    // 20100 is the one id that gets a position here, (2, 2); it is also in the list above.
    LoadPreviewWorld(levels, {{20100, Int2(2, 2)}});
}

// ---- Counters of the game services

static void Increment(const std::string& event) {
    // One click counts as one event.
    Holder::Social->IncrementEvent(event, 1);
}

void OvDebugTool::GPGSIncrementPVPWins() {
    // The event name is read from the asset at each call; the six methods below differ only in the
    // field they take.
    Increment(TestEnvironment::Get().PvpWins);
}

void OvDebugTool::GPGSIncrementOre() {
    Increment(TestEnvironment::Get().Ore);
}

void OvDebugTool::GPGSIncrementDestroyedCC() {
    Increment(TestEnvironment::Get().DestroyedCC);
}

void OvDebugTool::GPGSIncrementUraniumSteal() {
    Increment(TestEnvironment::Get().UraniumSteal);
}

void OvDebugTool::GPGSIncrementUnitsDonated() {
    Increment(TestEnvironment::Get().UnitsDonated);
}

void OvDebugTool::GPGSIncrementMineralSteal() {
    Increment(TestEnvironment::Get().MineralSteal);
}

void OvDebugTool::GPGSIncrementDefenseWins() {
    Increment(TestEnvironment::Get().DefenseWins);
}

} // namespace orvanta

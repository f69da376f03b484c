/*
 * Adds the debug rows for land skins, web view layouts, shop locks and the start comic. Most
 * clicks only store a choice in a shared variable or a preference for other code to read; a
 * builder skin also restarts the app, while a web view row opens a page at once. The rows are made
 * first and run later, so whatever a lambda holds by view or by reference must outlive the method
 * that added it.
 */
#include "debug/console/DebugTool.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugMenu.h"
#include "debug/console/TestEnvironment.h"
#include "engine/base/text/Format.h"
#include "engine/scene/EnginePrefs.h"
#include "engine/scene/assets/Bundle.h"
#include "platform/device/WebViewHelper.h"

namespace orvanta {

// ---- Lands

void DebugTool::SetBuilderSkin(std::string_view land) {
    // Both values are stored before the restart, so that they are in place when it begins. A named
    // skin such as Lands/mars_skin_base leaves DefaultLandSkin false.
    LandAddressablesName = land;
    DefaultLandSkin = land.empty();
    Restart();
}

void DebugTool::AddLandskinsMenu() {
    constexpr std::string_view menu = DebugMenu::LandSkinsMenu;
    // The click handler keeps only a view of the land name. That holds because the callers below
    // pass string literals; a view of a temporary string would dangle by the time of the click.
    const auto addBuilder = [this, menu](std::string label, std::string_view land) {
        AddButton(menu, std::move(label), [this, land] { SetBuilderSkin(land); });
    };
    const auto addBattle = [this, menu](std::string label, std::string_view land) {
        // The land holds for all battles to come.
        AddButton(menu, std::move(label), [this, land] {
            // Unlike a builder skin, this needs no restart: the name is stored and the form
            // closes.
            BattleLandAddressablesName = land;
            CloseForm();
        });
    };
    AddSwitch(menu, "Need restart", DownloadAssetBundlesNeedRestart);
    addBuilder("Set builder skin: default", "");
    addBuilder("Set builder skin: Mars", "Lands/mars_skin_base");
    addBuilder("Set builder skin: Ice", "Lands/ice_skin_base");
    addBuilder("Set builder skin: Lava", "Lands/lava_skin_base");
    addBattle("Set battle skin: Mars", "Lands/mars_skin_base");
    addBattle("Set battle skin: Ice", "Lands/ice_skin_base");
    addBattle("Set battle skin: Lava", "Lands/lava_skin_base");
    addBattle("Set battle skin: Pirates", "Lands/pirates_asteroid_base");
    addBuilder("Set builder skin: Pirates", "Lands/pirates_base");
    addBattle("Set battle skin: Pirates", "Lands/pirates_base");
    addBuilder("Destroyed base skin", "Lands/destroyed_base");
    AddSwitch(menu, "Simulate bad internet", SimulateBadInternet);
    AddButton(menu, "Clean cache", [] { BundleCache::Clear(); });
}

// ---- The page over the game

void DebugTool::AddWebViewMenu() {
    struct Row {
        std::string_view Label;
        // Shares of the screen's width and height: {0.5f, 1} with left is half the width at full
        // height, along the left edge.
        Vector2 Size;
        // The type is qualified because the member bears the same name and would otherwise clash
        // with it inside the struct.
        orvanta::Alignment Alignment;
    };
    // Static, because each click handler keeps a reference to its row long after this method has
    // returned.
    static constexpr Row rows[] = {
        {"Web view full screen", {1, 1}, Alignment::center},
        {"Web view half screen center", {0.5f, 0.5f}, Alignment::center},
        {"Web view half screen bottom", {0.5f, 0.5f}, Alignment::bottom},
        {"Web view half screen top", {0.5f, 0.5f}, Alignment::top},
        {"Web view half screen left", {0.5f, 0.5f}, Alignment::left},
        {"Web view half screen right", {0.5f, 0.5f}, Alignment::right},
        {"Web view (0.5f, 1f) left", {0.5f, 1}, Alignment::left},
        {"Web view (0.5f, 1f) right", {0.5f, 1}, Alignment::right},
        {"Web view (1f, 0.5f) top", {1, 0.5f}, Alignment::top},
        {"Web view (1f, 0.5f) bottom", {1, 0.5f}, Alignment::bottom},
        {"Web view half screen left top", {0.5f, 0.5f}, Alignment::lefttop},
        {"Web view half screen right bottom", {0.5f, 0.5f}, Alignment::rightbottom},
    };
    // On a device without web view support the menu gets no rows from here.
    if (!Holder::WebViewHelper->WebViewSupported()) return;
    for (const Row& row : rows) {
        AddButton(DebugMenu::WebViewMenu, std::string(row.Label), [&row] {
            // The page address is read at the click, not when the menu is built.
            OpenUrlArgs args{TestEnvironment::Get().WebPage, ApiOpenType::WebView, row.Size, row.Alignment};
            Holder::WebViewHelper->OpenUrlAsync(std::move(args)).Forget();
        });
    }
}

// ---- The shop's locks, and comics

void DebugTool::AddUnlockShopItemsMenu() {
    constexpr std::string_view menu = DebugMenu::UnlockShopItemsMenu;
    AddButton(menu, "Clear all", [] { LockedShopItems.clear(); });
    for (const int32_t classId : {10100, 10200}) {
        AddButton(menu, Format("Lock item {0}", classId), [classId] {
            // Item 10100 is stored under the key "10100" with the text shop_unlock_desc_10100.
            // Locking it twice overwrites the same entry.
            LockedShopItems[std::to_string(classId)] = {classId, Format("shop_unlock_desc_{0}", classId)};
        });
    }
    // Separate from the map above: "Clear all" empties the locks but leaves this flag as it is.
    AddButton(menu, "Unlock items", [] { UnlockShopItems = true; });
}

void DebugTool::AddComicsMenu() {
    // Any stored value above zero counts as on. The handler takes a copy of this lambda and asks
    // again at the click, so it flips what is stored then: 1 becomes 0, and 0 becomes 1.
    const auto isOn = [] { return EnginePrefs::GetInt(ComicKey) > 0; };
    AddCheckBox(DebugMenu::ComicsMenu, "Show comic at start", isOn(),
                [isOn] { EnginePrefs::SetInt(ComicKey, isOn() ? 0 : 1); });
}

} // namespace orvanta

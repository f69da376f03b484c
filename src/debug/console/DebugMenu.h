#pragma once

namespace orvanta {

// The sections of the debug menu, as the tester reads them, in their order. Those without a parent stand at its root.
struct DebugMenu {
    static constexpr std::string_view MiscMenu = "MISC", ReviewMenu = "REVIEW", ThresholdMenu = "DRAG THRESHOLD",
                                      MiscBatteryMenu = "Battery emulate", UiThresholdMenu = "UI THRESHOLD",
                                      DragThresholdMenu = "CAMERA DRAG THRESHOLD", RateMenu = "RATE",
                                      FormsMenu = "FORMS", AdsMenu = "ADS", LuaMenu = "LUA";

    struct Section {
        std::string_view Id, Parent;
    };
    static constexpr Section Sections[] = {{MiscMenu, {}},
                                           {ReviewMenu, MiscMenu},
                                           {ThresholdMenu, MiscMenu},
                                           {MiscBatteryMenu, MiscMenu},
                                           {UiThresholdMenu, ThresholdMenu},
                                           {DragThresholdMenu, ThresholdMenu},
                                           {RateMenu, {}},
                                           {FormsMenu, {}},
                                           {AdsMenu, {}},
                                           {LuaMenu, {}}};
};

} // namespace orvanta

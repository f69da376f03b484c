/*
 * Declares the game's extension of the general debug tool: the overrides fill the menu and send
 * the counter events, and the private methods do the work behind its rows.
 */
#pragma once

#include "debug/console/DebugTool.h"

namespace orvanta {

class OvDebugTool : public DebugTool { // with this game's own rows
public:
    using DebugTool::DebugTool;
    ~OvDebugTool() override;
    static constexpr std::string_view UniversalBoxes = "Universal Boxes";
    // One value for the whole process, off at each start because it is not stored.
    inline static bool APP_OPEN_URL = false;

protected:
    void OnCreateSections() override;
    void OnCreateElements() override;
    void GPGSIncrementPVPWins() override;
    void GPGSIncrementOre() override;
    void GPGSIncrementDestroyedCC() override;
    void GPGSIncrementUraniumSteal() override;
    void GPGSIncrementUnitsDonated() override;
    void GPGSIncrementMineralSteal() override;
    void GPGSIncrementDefenseWins() override;

private:
    void AddUniversalBoxMenu();
    void OpenBox(const std::string& boxId, bool preview);
    // Replaces nothing in the base tool's menu: it is reached from a separate row in the preview
    // section.
    void LoadPreview2();
    void AttackPlayer(const std::string& name);
};

} // namespace orvanta

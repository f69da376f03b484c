#pragma once

namespace orvanta {

class ZoIdStatus {
public:
    void SetStatusEntryGame();
    void SetStatusVictoryInBattle();
    void SetStatusCommandCenterNewLvl(int32_t level);
    void SetStatusConstructionAndUpgrade(const std::string& name, int32_t level);
};

} // namespace orvanta

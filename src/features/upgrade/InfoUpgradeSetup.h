#pragma once

namespace orvanta {

class InfoUpgradeSetup { // what the info card of each class shows
public:
    void ReinitializeClassesInfo();
};

} // namespace orvanta

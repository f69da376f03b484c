#pragma once

namespace orvanta {

class ZoIdStatus {
public:
    void SetStatusEntryGame();
};

} // namespace orvanta

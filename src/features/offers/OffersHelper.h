#pragma once

namespace orvanta {

class OffersHelper { // offers of the shop
public:
    static inline bool StartSessionShowed = false; // The offers were shown since the start.
    bool OffersButtonIsActive() const;
};

} // namespace orvanta

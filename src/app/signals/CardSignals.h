/*
 * Signals about cards and skins, of which the one for asteroid skins also holds the logic that
 * builds it. A sender passes the world's changes to the static methods and puts the result into
 * Items; listeners then ask the signal instead of reading the raw changes.
 */
#pragma once

#include "engine/base/Fwd.h"

namespace orvanta {

class ChangeValue;
class Changes;

class CardsInfoChangedSignal {};

class CardUpgradedSignal {
public:
    int32_t CardCode = 0;
};

class CardActivatedSignal {
public:
    int32_t CardClassId = 0;
};

class LandSkinDemoTimeOutSignal {};

class AsteroidSkinsChangedSignal {
public:
    enum class ChangeType : int32_t { Activated, Deactivated, StateChanged };
    struct Change {
        std::string SkinId;
        // The member has the name of its type, so the type is written with its class in front.
        AsteroidSkinsChangedSignal::ChangeType ChangeType{};
        // Can be true only for StateChanged when built by the methods below.
        bool Bought = false;
    };
    std::vector<Change> Items;

    bool ActiveSkinChanged() const;
    const Change* GetBoughtAsteroidSkin() const; // the first one, or none
    bool BoughtAsteroidSkin() const { return GetBoughtAsteroidSkin() != nullptr; }

    static std::optional<Change> GetAsteroidSkinChange(const ChangeValue& change);
    static std::vector<Change> GetAsteroidSkinsChanges(const Changes& changes); // empty: there is nothing to tell
};

} // namespace orvanta

#pragma once

#include "features/upgrade/InfoUpgradeSetup.h"

namespace orvanta {

class InfoUpgradeSetup::InfoUpgradeDeskPair { // The info card and the upgrade card of one class are mostly alike.
public:
    Info &infoPart, &upgradePart;

    template <class T, class V> InfoUpgradeDeskPair Set(T Info::*field, const V& value) const {
        infoPart.*field = value;
        upgradePart.*field = value;
        return *this;
    }
    InfoUpgradeDeskPair With(bool Info::*flag) const { return Set(flag, true); }
    InfoUpgradeDeskPair WithButton(Info::CustomLabelType text) const {
        return With(&Info::ShowUnderFieldsInfoButton).Set(&Info::UnderFieldsInfoButtonText, text);
    }
    // The button leads to the card of what the unit calls, or turns into.
    InfoUpgradeDeskPair Summons(Info::CustomLabelType what) const {
        return WithButton(what).Set(&Info::OffsetBetweenFieldInfoWidgets, OffsetBetween6FieldsInfoWidgetsWithButton);
    }
    InfoUpgradeDeskPair NotUpgradeable() const {
        return With(&Info::DontShowUpgradeTime).With(&Info::DontShowUpgradeButton);
    }
    // Something else raises its level, so the upgrade card only compares.
    InfoUpgradeDeskPair Dependent() const {
        upgradePart.DontShowUpgradeTime = upgradePart.DontShowUpgradeButton = true;
        return *this;
    }
};

} // namespace orvanta

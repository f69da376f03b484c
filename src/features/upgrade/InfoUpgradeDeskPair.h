#pragma once

#include "features/upgrade/InfoUpgradeSetup.h"

namespace orvanta {

class InfoUpgradeSetup::InfoUpgradeDeskPair { // the info card and the upgrade card of one class, which are mostly alike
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
    InfoUpgradeDeskPair Apply(InfoCustomGetter infoCustomSetter) const {
        infoCustomSetter(infoPart);
        infoCustomSetter(upgradePart);
        return *this;
    }
    // Something else raises its level, so the upgrade card only compares.
    InfoUpgradeDeskPair Dependent() const {
        upgradePart.DontShowUpgradeTime = upgradePart.DontShowUpgradeButton = true;
        return *this;
    }
};

} // namespace orvanta

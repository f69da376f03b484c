#pragma once

#include "ui/widgets/UIUniversalPopupWidget.h"

namespace orvanta {

class ZoText;

class UIChatDonateInfoContentWidget : public UIUniversalPopupContent { // how many fragments the player may still give
public:
    struct DonationInfo {
        int32_t CurrentDailyDonation = 0, CurrentDonatiionDailyLimit = 0;
        int32_t ResetInTime = 0; // server second
        int32_t DonateLimit = 0; // to one request
    };
    ~UIChatDonateInfoContentWidget() override;
    void Refresh(const DonationInfo& data);

    Handle<ZoText> DailyDonationLabel, ValueDonationCounter, ResetInCounter;
    BOOST_DESCRIBE_CLASS(UIChatDonateInfoContentWidget, (UIUniversalPopupContent),
                         (DailyDonationLabel, ValueDonationCounter, ResetInCounter), (), ())
};

} // namespace orvanta

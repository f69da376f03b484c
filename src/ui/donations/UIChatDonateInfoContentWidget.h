#pragma once

#include "ui/widgets/UIUniversalPopupWidget.h"

namespace orvanta {

class ZoText;

// Tells how many fragments the player may still give.
class UIChatDonateInfoContentWidget : public UIUniversalPopupContent {
public:
    struct DonationInfo {
        int32_t CurrentDailyDonation = 0, CurrentDonatiionDailyLimit = 0;
        // It is a second of server time.
        int32_t ResetInTime = 0;
        int32_t DonateLimit = 0;
    };
    ~UIChatDonateInfoContentWidget() override;
    void Refresh(const DonationInfo& data);

    Handle<ZoText> DailyDonationLabel, ValueDonationCounter, ResetInCounter;
    BOOST_DESCRIBE_CLASS(UIChatDonateInfoContentWidget, (UIUniversalPopupContent),
                         (DailyDonationLabel, ValueDonationCounter, ResetInCounter), (), ())
};

} // namespace orvanta

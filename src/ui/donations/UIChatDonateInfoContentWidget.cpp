/*
 * Writes the limits of a DonationInfo into three labels. Refresh keeps nothing of the data, so the
 * labels stay as they are until it is called again with new numbers.
 */
#include "ui/donations/UIChatDonateInfoContentWidget.h"

#include "config/texts/FormSquadControlConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormSquadControlConstants;

static const Registered<UIChatDonateInfoContentWidget> registered;

UIChatDonateInfoContentWidget::~UIChatDonateInfoContentWidget() = default;

void UIChatDonateInfoContentWidget::Refresh(const DonationInfo& data) {
    ShowText(DailyDonationLabel, FormatOrAsIs(Texts::DailyDonationLabel.Text(), data.DonateLimit));
    // What was given today goes in first and the day's limit second: 3 and 10 mean 3 of 10.
    ShowText(ValueDonationCounter, FormatOrAsIs(Texts::ValueDonationFormatToday.Text(), data.CurrentDailyDonation,
                                                data.CurrentDonatiionDailyLimit));
    ShowText(ResetInCounter, FormatOrAsIs(Texts::ResetInFormat.Text(), data.ResetInTime));
}

} // namespace orvanta

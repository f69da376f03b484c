/*
 * Fills the window that announces a new diplomatic rank. Fixed texts are set when the form is
 * enabled, while the icon and the bottom label depend on the rank and are set by separate calls
 * from outside. The bottom text joins the rank's name with a bonus line for the ranks that have
 * one.
 */
#include "ui/port/UIFormNewDipStatus.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/PassConstants.h"
#include "config/texts/UIFormUserProfileConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/profile/UserProfileHelper.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::UIFormUserProfileConstants;

static const Registered<UIFormNewDipStatus> registered;

UIFormNewDipStatus::~UIFormNewDipStatus() = default;

void UIFormNewDipStatus::OnEnable() {
    UIForm::OnEnable();
    TitleText->SetText(Texts::FormNewDipStatusTitle.Text());
    UpLabel->SetText(GlobalConstants::PassConstants::FormLevelUnlockedUpLabel.Text());
    ButtonOk->SetText(GlobalConstants::DialogStrings::Ok.Text());
}

std::optional<std::string> UIFormNewDipStatus::GetBonusMessage(DiplomacyRanks rank) {
    switch (rank) {
    case DiplomacyRanks::DiplomacyRepresentative:
        return std::string(Texts::NegociantBonus.Text());
    case DiplomacyRanks::Consul:
        return std::string(Texts::ConsulBonus.Text());
    case DiplomacyRanks::GeneralConsul:
        return std::string(Texts::AdvisorBonus.Text());
    case DiplomacyRanks::Ambassador:
        return std::string(Texts::AmbassadorBonus.Text());
    // Ranks without a bonus give an empty optional, which SetBottomLabelText takes as a sign to
    // leave out the bonus line.
    default:
        return {};
    }
}

void UIFormNewDipStatus::SetBottomLabelText(DiplomacyRanks rank) {
    // The name is followed by a blank line in either case. A Consul gets the name in capitals, the
    // blank line and the bonus sentence; a rank without a bonus ends after the blank line.
    std::string text = Strings::Upper(UserProfileHelper::GetDiplomacyRankName(rank)) + "\n\n";
    if (const auto bonus = GetBonusMessage(rank))
        text += FormatOrAsIs(Texts::FormNewDipStatusWithBonusMessage.Text(), *bonus) + "\n";
    BottomLabel->SetText(text);
}

void UIFormNewDipStatus::SetIcon(DiplomacyRanks rank) {
    FormUtility::SetImageFromAtlas(Icon.Get(), UserProfileHelper::GetDiplomacyRanksIconId(rank));
}

} // namespace orvanta

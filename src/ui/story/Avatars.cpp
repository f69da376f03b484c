/*
 * Looks the text keys up at each call, so the constant setups hold no language of their own.
 */
#include "ui/story/Avatars.h"

#include "localisation/L10N.h"

namespace orvanta {

std::string AvatarSetup::GetAvatarName() const {
    return L10N::GetLocalizedOrInputValue(NameKey);
}

std::string AvatarSetup::GetAvatarBlueLabelValue() const {
    return L10N::GetLocalizedOrInputValue(BlueLabelKey);
}

std::string AvatarSetup::GetAvatarYellowLabelValue() const {
    return L10N::GetLocalizedOrInputValue(YellowLabelKey);
}

} // namespace orvanta

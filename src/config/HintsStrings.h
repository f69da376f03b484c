/*
 * Declares the texts that can be shown without a loaded locale, and the keys that name them. A
 * caller picks a language by its code in PreloaderMessages and then looks up one of the keys below
 * in that language's texts; Hints gives a list for each language instead. Both lookups can fail,
 * so the result has to be checked before it is used.
 */
#pragma once

#include "engine/base/OrderedMap.h"

namespace orvanta::GlobalConstants {

// Texts that the client shows before its locale has loaded, and where a locale lacks them (hints.txt). Languages are
// named by their codes: "en", "ptbr".
struct HintsStrings {
    using Texts = OrderedMap<std::string, std::string>;

    // The languages have lists of equal length, 18 entries, so an index chosen in one language
    // fits another.
    static const OrderedMap<std::string, std::vector<std::string>>& Hints(); // of the loading screen
    static const OrderedMap<std::string, Texts>& PreloaderMessages();        // by language, then by key

    // The constants from here on are keys and not texts to show. They have to match the keys in
    // hints.txt letter for letter, or the lookup finds nothing.
    static constexpr std::string_view CustomSupportTitle = "ds_custom_support_title";
    static constexpr std::string_view CustomSupportProblemDescriptionLabelText =
        "ds_custom_support_problem_description_label_text";
    static constexpr std::string_view CustomSupportEmailLabelText = "ds_custom_support_email_label_text";
    static constexpr std::string_view Send = "fsqc_send";
    static constexpr std::string_view Cancel = "ds_cancel";
    static constexpr std::string_view Support = "qvm_support";
    static constexpr std::string_view MaintenanceTitleKey = "maintenance_title";
    static constexpr std::string_view MaintenanceMessageKey = "maintenance_message";
    static constexpr std::string_view TryAgainKey = "try_again";
    static constexpr std::string_view NetworkErrorTitleKey = "network_error_title";
    static constexpr std::string_view NetworkErrorMessageKey = "network_error_message";
    static constexpr std::string_view RestartKey = "restart";
    static constexpr std::string_view HelpText = "help_text";
    // Separate from MaintenanceTitleKey and its message, so a change to one text leaves the other
    // as it is.
    static constexpr std::string_view PopupMaintenanceTitleKey = "server_popup_world_is_under_maintenance_title";
    static constexpr std::string_view PopupMaintenanceMessageKey = "server_popup_world_is_under_maintenance_desc";
    static constexpr std::string_view PopupYouAreUnderAttackTitleKey = "server_popup_you_are_under_attack_title";
    static constexpr std::string_view PopupYouAreUnderAttackMessageKey = "server_popup_you_are_under_attack_desc";
    static constexpr std::string_view PopupGameIsRunningOnAnotherDeviceTitleKey =
        "server_popup_game_is_running_on_another_device_title";
    static constexpr std::string_view PopupGameIsRunningOnAnotherDeviceMessageKey =
        "server_popup_game_is_running_on_another_device_desc";
    static constexpr std::string_view LowDiskSpacePopupTitle = "low_disk_space_popup_title";
    static constexpr std::string_view LowDiskSpacePopupWarning = "low_disk_space_popup_warning";
    static constexpr std::string_view LowDiskSpacePupupButtonText = "low_disk_space_popup_button_text";
    static constexpr std::string_view ClaimIntagrationReward = "claim_integration_reward";
    static constexpr std::string_view GoButtonText = "go_button_text";
    // The constant and its text are spelled differently. The text is what is looked up, so
    // changing its spelling takes the same change in hints.txt for each language.
    static constexpr std::string_view MaintenenceStatusText = "mainenance_status_text";
    // The English text ends with a backslash and an n as two characters, not with a real line
    // break.
    static constexpr std::string_view SupportEmailBodyDefaultKey = "support_body";
    static constexpr std::string_view Continue = "ds_continue";
};

} // namespace orvanta::GlobalConstants

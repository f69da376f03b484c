/*
 * Turns a notification into one line of text for the log, which the test of the file format also
 * uses to compare two notifications.
 */
#include "platform/pushes/IGameNotification.h"

#include "engine/base/text/Format.h"

namespace orvanta {

std::string IGameNotification::ToLogString() const {
    // An absent number gives an empty text, so a badge that isn't set differs from a badge of 0.
    const auto number = [](const std::optional<int32_t>& value) { return value ? std::to_string(*value) : ""; };
    const auto truth = [](bool value) { return value ? "True" : "False"; };
    // The order here is the order in the text. Data is not listed, so the log doesn't show it.
    const std::pair<const char*, std::string> parts[] = {{"Id", number(Id)},
                                                         {"Title", Title},
                                                         {"Body", Body},
                                                         {"Subtitle", Subtitle},
                                                         {"Group", Group},
                                                         {"BadgeNumber", number(BadgeNumber)},
                                                         {"ShouldAutoCancel", truth(ShouldAutoCancel)},
                                                         {"DeliveryTime", DeliveryTime.ToText()},
                                                         {"Scheduled", truth(_scheduled)},
                                                         {"SmallIcon", SmallIcon},
                                                         {"LargeIcon", LargeIcon}};
    std::string text;
    // The separator is left out while the text is empty, which gives "Id: 7, Title: Hi" with no
    // comma in front.
    for (const auto& [name, value] : parts) text += (text.empty() ? "" : ", ") + std::string(name) + ": " + value;
    return text;
}

} // namespace orvanta

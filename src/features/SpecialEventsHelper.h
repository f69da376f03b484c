/*
 * Describes special events by their dates and state, and declares the local parts of donating to
 * them. An event travels as one bundle of config, dates and state, while the donation limits are
 * asked of a player's online record. The class itself holds no data.
 */
#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class OnlineAndVersion;

enum class ESpecialEventState : int32_t {
    unavailable = 0,
    started = 1,
    started_available = 2,
    started_unavailable = 3
};

class SpecialEventsHelper {
public:
    // A date that was not filled in stays 0, which as a time lies before any present moment.
    struct Dates { // server seconds
        int32_t availabilityDate = 0, availabilityEndDate = 0, endDate = 0, startDate = 0;
    };
    struct SpecialEventData {
        // A counted reference, so the config lives at least as long as this bundle.
        Ref<Dictionary> eventConfig;
        Dates dates;
        // Starts as unavailable, so a bundle that nobody has filled in does not pass for a running
        // event.
        ESpecialEventState state = ESpecialEventState::unavailable;
    };

    // The result can be empty, so test it before reading the config or the dates.
    static std::optional<SpecialEventData> get_active_special_event(const Dictionary* eventsConfig,
                                                                    int32_t nowUnixDate);
    static Dates get_event_dates(const Dictionary& eventConfig);
    // The caller passes the time in; compare like with like and use the same seconds as in Dates.
    static ESpecialEventState get_event_state(const Dictionary& eventConfig, int32_t nowUnixDate);
    static int32_t GetCurrentSpecialEventCode();

    // The local parts of donations; each gives none or an error.
    static Ref<Dictionary> DonateSpecialEventResource(Dictionary& params, Dictionary& cmd,
                                                      std::string_view myDonatedResourceSection);
    static Ref<Dictionary> UpdateDonateRequest(Dictionary& params, Dictionary& cmd, std::string_view donorsSection,
                                               std::string_view limitsSection);
    static Ref<Dictionary> TransferSpecialEventResourcesFromOnline(Dictionary& params, Dictionary& cmd,
                                                                   std::string_view resources_section);

    // His request, and what one player has given and may still give
    static int32_t GetTotalLimit(OnlineAndVersion& record);
    static int32_t GetLimitLeft(OnlineAndVersion& record);
    static int32_t GetUserUnitsMax(OnlineAndVersion& record);
    static int32_t GetUserUnitsToDonateLeft(std::string_view userName, OnlineAndVersion& record);
    static int32_t GetUserUnitsToDonated(std::string_view userName, OnlineAndVersion& record);
};

} // namespace orvanta

#pragma once

#include "engine/base/Value.h"
#include "features/donations/DonateData.h"
#include "model/world/ResourceType.h"

namespace orvanta {

class ActionBase;
class ChatMessage;
class CostValueType;
class OnlineAndVersion;
class ToolBase;

enum class ESpecialEventState : int32_t {
    unavailable = 0,
    started = 1,
    started_available = 2,
    started_unavailable = 3
};

// A timed event of the configuration: the player builds up its object with its own resource, and the squad helps.
class SpecialEventsHelper {
public:
    // Sections of an online state: the request for the event's resource, who has given how much to it, what has come
    // of it, and what one has given himself.
    static constexpr std::string_view LIMITS_SECTION = "sednts", DONORS_SECTION = "sedntus", UNITS_SECTION = "sedntu",
                                      DONATED_SPECIAL_EVENT_RESOURCES = "my_donated_se_resources";
    static constexpr std::string_view REQUEST_SPECIAL_EVENT_CODE = "evc"; // a key of the request

    struct Dates { // server seconds
        int32_t availabilityDate = 0, availabilityEndDate = 0, endDate = 0, startDate = 0;
    };
    struct SpecialEventData {
        Ref<Dictionary> eventConfig;
        Dates dates;
        ESpecialEventState state = ESpecialEventState::unavailable;
    };

    // Of the configuration
    static Dates get_event_dates(const Dictionary& eventConfig);
    static ESpecialEventState get_event_state(const Dictionary& eventConfig, int32_t nowUnixDate);
    static ESpecialEventState get_special_event_state(int32_t nowUnixDate, const Dates& dates);
    static std::optional<SpecialEventData> get_active_special_event(const Dictionary* eventsConfig,
                                                                    int32_t nowUnixDate); // the first one
    static ResourceType GetSpecialEventResourceType(int32_t specialEventCode);

    // Of our world; 0 when there is none
    static int32_t GetCurrentSpecialEventCode();
    static int32_t GetCurrentSpecialEventObjectId();
    static int32_t GetCurrentSpecialEventObjectCode();
    static ESpecialEventState GetCurrentSpecialEventState();
    static int32_t GetCurrentSpecialEventEndTime();
    static std::string GetSpecialEventTillCounter(); // tells when it begins or ends
    static void GetCurrentSpecialEventDatesAndState(int32_t& eventCode, Dates& dates, ESpecialEventState& eventState);
    static int32_t GetActiveSpecialEventStateAt(); // when the state changes next

    // The event may bring looks of its own for the adviser.
    static std::string GetOverridenDuruAvatarCode(std::string_view defaultAvatar);
    static std::string CurrentOverridenAvatarCode(std::string_view defaultAvatar); // others stay as they are

    // The event's object, which grows level by level
    static bool GetCurrentSpecialEventObjectConfigs(Dictionary*& configCurrent, Dictionary*& configNext);
    static bool CurrentSpecialEventObjectIsMaxLevel();
    static std::vector<Dictionary*> GetSpecialEventObjectConfigsItems();
    static int32_t GetCurrentSpecialEventObjectNextBuildCost();
    static Ref<CostValueType> GetCurrentSpecialEventObjectNextBuildCostValueType();

    // How much of its resource the player has
    static int32_t GetSpecialEventResourcesCount(ResourceType resource);
    static int32_t GetSpecialEventResourcesCount(int32_t specialEventCode);
    static int32_t GetSpecialEventResourcesCount() {
        return GetSpecialEventResourcesCount(GetCurrentSpecialEventCode());
    }
    static bool HasSpecialEventResource(int32_t specialEventCode) {
        return GetSpecialEventResourcesCount(specialEventCode) > 0;
    }

    // A squad member's request for it, and what one player has given and may still give
    static int32_t GetTotalLimit(OnlineAndVersion& record);
    static int32_t GetLimitLeft(OnlineAndVersion& record);
    static int32_t GetUserUnitsMax(OnlineAndVersion& record);
    static int32_t GetUserUnitsToDonateLeft(std::string_view userName, OnlineAndVersion& record);
    static int32_t GetUserUnitsToDonated(std::string_view userName, OnlineAndVersion& record);
    static int32_t NextDonateRequest(); // server seconds
    // Whether a request is of an event that nobody can give to any more.
    static bool DonateSpecialEventResourceMessageIsNotValid(const ChatMessage& message, int32_t worldSpecialEventCode,
                                                            ESpecialEventState worldSpecialEventState,
                                                            int32_t eventAvailabilityStartTime, int32_t eventEndTime);
    static void DonateSpecialEventResource(const ChatMessage& message); // one, or it tells why not
    static bool CheckDonateRequestAvailability(bool showError);

    // Takes one from the request before the server has answered; gives the token, or "".
    static std::string ReserveDonateSpecialEventResource(std::string_view donor_name, std::string_view recipient_uid,
                                                         std::string_view limitsSection, std::string_view donorsSection,
                                                         std::string_view myDonatedResourcesSection,
                                                         DonateData::DonateReserveResult& reserveResult);

    // What the rules do; each gives none or an error.
    static Ref<Dictionary> DonateSpecialEventResource(Dictionary& params, Dictionary& cmd,
                                                      std::string_view myDonatedResourceSection);
    static Ref<Dictionary> UpdateDonateRequest(Dictionary& params, Dictionary& cmd, std::string_view donorsSection,
                                               std::string_view limitsSection);
    static Ref<Dictionary> TransferSpecialEventResourcesFromOnline(Dictionary& params, Dictionary& cmd,
                                                                   std::string_view resources_section);

    // The home base begins the event's next state as it comes, until the view goes.
    static void InitializeActions();
    static void StopSpecialEventJobs();
    static void ExecutePassRewardAction(ToolBase& tool, int32_t objectCode, int32_t objectId,
                                        Callback<void(bool success, const Ref<ActionBase>&)> done);
};

} // namespace orvanta

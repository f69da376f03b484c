/*
 * Answers questions about the timed event and applies the rules for its donations. The
 * configuration gives the dates, the levels and the resource, while our world gives the code, the
 * object and the saved state; the code leads from one to the other. A state can thus be computed
 * from the dates and the server clock or be read from the world, and the two may differ until the
 * event is processed. Donations work on online records through DonationRequest, and the rules pass
 * the tokens of their changes on in the command.
 */
#include "features/events/SpecialEventsHelper.h"

#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "features/donations/DonationRequest.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "platform/device/DialogsHelper.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/ChatMessage.h"

namespace orvanta {

static constexpr const char* tag = "SpecialEventsHelper";

// A missing key reads as 0, and the callers build on that: an UpgradeTo of 0 is the last level, a
// FirstItemCode of 0 means no levels.
static int32_t Number(const Dictionary* record, std::string_view key) {
    return DictionaryUtils::GetIntOrDefault(record, key, 0);
}

// The getters below share this one path into the world, so a new value of the event needs only its
// key.
static int32_t EventValue(std::string_view key) {
    return Holder::LibModel->GetFromOurWorldNoDry("special_event", "data", key);
}

// Dates and states

SpecialEventsHelper::Dates SpecialEventsHelper::get_event_dates(const Dictionary& eventConfig) {
    // A date that is not configured becomes 0. An entry without EndDate is therefore unavailable
    // at any real time, since now is already past 0.
    return {.availabilityDate = Number(&eventConfig, "AvailableToUserStart"),
            .availabilityEndDate = Number(&eventConfig, "AvailableToUserEnd"),
            .endDate = Number(&eventConfig, "EndDate"),
            .startDate = Number(&eventConfig, "StartDate")};
}

ESpecialEventState SpecialEventsHelper::get_event_state(const Dictionary& eventConfig, int32_t nowUnixDate) {
    return get_special_event_state(nowUnixDate, get_event_dates(eventConfig));
}

// Each span includes its first second and excludes its last. With start 100, availability 200 to
// 300 and end 400, second 99 is unavailable, 100 started, 200 started_available, 300
// started_unavailable and 400 unavailable again.
ESpecialEventState SpecialEventsHelper::get_special_event_state(int32_t nowUnixDate, const Dates& dates) {
    // The outer limits are checked first, so availability dates that reach beyond them have no
    // effect there.
    if (nowUnixDate < dates.startDate || nowUnixDate >= dates.endDate) return ESpecialEventState::unavailable;
    if (nowUnixDate < dates.availabilityDate) return ESpecialEventState::started;
    return nowUnixDate >= dates.availabilityEndDate ? ESpecialEventState::started_unavailable
                                                    : ESpecialEventState::started_available;
}

std::optional<SpecialEventsHelper::SpecialEventData>
SpecialEventsHelper::get_active_special_event(const Dictionary* eventsConfig, int32_t nowUnixDate) {
    if (!eventsConfig) return {};
    for (const auto& [code, entry] : *eventsConfig) {
        Dictionary* event = entry.AsDictionary();
        // An entry that is no dictionary is passed over and does not end the search.
        if (!event) continue;
        const Dates dates = get_event_dates(*event);
        const ESpecialEventState state = get_special_event_state(nowUnixDate, dates);
        // The search ends at the first entry that runs, in the order of the dictionary; if two
        // events overlap, the later entry is not seen.
        if (state != ESpecialEventState::unavailable) return SpecialEventData{event, dates, state};
    }
    return {};
}

int32_t SpecialEventsHelper::GetCurrentSpecialEventCode() {
    return EventValue("code");
}
int32_t SpecialEventsHelper::GetCurrentSpecialEventObjectId() {
    return EventValue("object_id");
}
ESpecialEventState SpecialEventsHelper::GetCurrentSpecialEventState() {
    // This is the state as last saved in the world. GetCurrentSpecialEventDatesAndState computes
    // one from the clock instead, so choose by whether saved or present state matters.
    return static_cast<ESpecialEventState>(EventValue("state"));
}
int32_t SpecialEventsHelper::GetCurrentSpecialEventEndTime() {
    return EventValue("ends_at");
}
int32_t SpecialEventsHelper::NextDonateRequest() {
    return EventValue("request_at");
}

int32_t SpecialEventsHelper::GetCurrentSpecialEventObjectCode() {
    const int32_t object = GetCurrentSpecialEventObjectId();
    // The world keeps only the object's id with the event; its code, which also tells the level
    // reached, stands in the map section under that id.
    return object != 0 ? Holder::LibModel->GetFromOurWorldNoDry(WorldSections::Map, IntKey(object), "code") : 0;
}

void SpecialEventsHelper::GetCurrentSpecialEventDatesAndState(int32_t& eventCode, Dates& dates,
                                                              ESpecialEventState& eventState) {
    // Dates and state are reset before the early returns, so a caller never sees old values:
    // without an event, or without its entry, all dates are 0 and the state is unavailable.
    dates = {};
    eventState = ESpecialEventState::unavailable;
    eventCode = GetCurrentSpecialEventCode();
    if (eventCode == 0) return;
    const Dictionary* event = Holder::ConfigQueryHelpers->GetConfigSpecialEventByCode(eventCode);
    // The code stays set in this case, so a caller has to go by the state and not by a code other
    // than 0.
    if (!event)
        return zoLog::Warn(tag, "GetCurrentSpecialEventDatesAndState -> eventConfig == null: found in world but not "
                                "found in config, may be deleted from config (test events)");
    dates = get_event_dates(*event);
    eventState = get_special_event_state(Holder::SyncQueue->ServerTimeSec(), dates);
}

std::string SpecialEventsHelper::GetOverridenDuruAvatarCode(std::string_view defaultAvatar) {
    const int32_t code = GetCurrentSpecialEventCode();
    // Each step that fails, from no event to an empty name, leads on to the default avatar, so the
    // result is empty only if the default is.
    const Dictionary* event = code != 0 ? Holder::ConfigQueryHelpers->GetConfigSpecialEventByCode(code) : nullptr;
    const Value* avatar = event ? event->Find("OverridenDuruAvatar") : nullptr;
    const std::string name = avatar ? avatar->ToText() : "";
    return name.empty() ? std::string(defaultAvatar) : name;
}

std::string SpecialEventsHelper::CurrentOverridenAvatarCode(std::string_view defaultAvatar) {
    const std::string overriden = GetOverridenDuruAvatarCode(defaultAvatar);
    // The event's look replaces only the Duru avatar. Without this comparison any other default
    // would be exchanged for it too.
    if (overriden == defaultAvatar || defaultAvatar == DialogsHelper::GetAvatarModelId(AvatarType::Duru))
        return overriden;
    return std::string(defaultAvatar);
}

int32_t SpecialEventsHelper::GetActiveSpecialEventStateAt() {
    int32_t code = 0;
    Dates dates;
    ESpecialEventState state{};
    GetCurrentSpecialEventDatesAndState(code, dates, state);
    // The date given back is later than the second the state was computed for. In the span 200 to
    // 300, at 250, the answer is 300. 0 says that there is nothing to wait for, and
    // InitializeActions relies on that.
    switch (state) {
    case ESpecialEventState::started:
        return dates.availabilityDate;
    case ESpecialEventState::started_available:
        return dates.availabilityEndDate;
    case ESpecialEventState::started_unavailable:
        return dates.endDate;
    default:
        return 0;
    }
}

// Its object

static Dictionary* NextLevel(const Dictionary* item) {
    const int32_t next = Number(item, "UpgradeTo");
    // Null marks the end of the chain, be it that the level has no successor or that none is found
    // for the code.
    return next >= 1 ? Holder::ConfigQueryHelpers->GetConfigItemByCode(next) : nullptr;
}

bool SpecialEventsHelper::GetCurrentSpecialEventObjectConfigs(Dictionary*& configCurrent, Dictionary*& configNext) {
    // Both are cleared first, so they are null when there is no object, whatever the caller passed
    // in.
    configCurrent = configNext = nullptr;
    if (GetCurrentSpecialEventObjectId() == 0) {
        zoLog::Error(tag, "not found special_event object_id: special_event/data/object_id -> 0, special event may "
                          "not be active");
        return false;
    }
    configCurrent = Holder::ConfigQueryHelpers->GetConfigItemByCode(GetCurrentSpecialEventObjectCode());
    configNext = NextLevel(configCurrent);
    // Success depends on the current level alone. At the last level configNext is null and the
    // answer is still true.
    return configCurrent != nullptr;
}

bool SpecialEventsHelper::CurrentSpecialEventObjectIsMaxLevel() {
    const int32_t code = GetCurrentSpecialEventObjectCode();
    const Dictionary* item = code != 0 ? Holder::ConfigQueryHelpers->GetConfigItemByCode(code) : nullptr;
    // No object, or a code that the configuration does not know, counts as not being at the last
    // level.
    return item && Number(item, "UpgradeTo") == 0;
}

std::vector<Dictionary*> SpecialEventsHelper::GetSpecialEventObjectConfigsItems() {
    const ConfigQueryHelpers& configs = *Holder::ConfigQueryHelpers;
    // The walk begins at the event's first item and not at the player's object, so it gives the
    // same levels however far the player has built.
    const int32_t first = Number(configs.GetConfigSpecialEventByCode(GetCurrentSpecialEventCode()), "FirstItemCode");
    std::vector<Dictionary*> levels, seen;
    for (Dictionary* item = first >= 1 ? configs.GetConfigItemByCode(first) : nullptr; item; item = NextLevel(item)) {
        // There is a circle in the configuration.
        if (std::ranges::find(seen, item) != seen.end()) break;
        // Items that are left out of the result must be remembered too, or a circle among items of
        // level 0 would never end.
        seen.push_back(item);
        // An item of level 0 is walked through but not listed: a chain with levels 0, 1 and 2
        // gives two entries.
        if (Number(item, "level") > 0) levels.push_back(item);
    }
    return levels;
}

static const Dictionary* LevelToPay() {
    Dictionary *current = nullptr, *next = nullptr;
    // The answer can be ignored here, because without an object both pointers are null and so is
    // the result.
    SpecialEventsHelper::GetCurrentSpecialEventObjectConfigs(current, next);
    // At the last level there is no next one, so its own cost is given and not 0.
    return next ? next : current;
}

int32_t SpecialEventsHelper::GetCurrentSpecialEventObjectNextBuildCost() {
    return Number(LevelToPay(), "BuildCost");
}

Ref<CostValueType> SpecialEventsHelper::GetCurrentSpecialEventObjectNextBuildCostValueType() {
    const Dictionary* level = LevelToPay();
    // An unreadable resource name is logged and becomes none; the caller gets a value object in
    // that case as well.
    const auto resource = EnumNamed<ResourceType>(DictionaryUtils::GetStringOrEmpty(level, "BuildResource"));
    if (!resource)
        zoLog::Error(tag, "GetCurrentSpecialEventNextBuildCostValueType -> !EnumUtils.TryParse(resourceStr, out "
                          "ResourceType resource)");
    return New<CostValueType>(Number(level, "BuildCost"), resource.value_or(ResourceType::none));
}

// Its resource

ResourceType SpecialEventsHelper::GetSpecialEventResourceType(int32_t specialEventCode) {
    const Dictionary* event = Holder::ConfigQueryHelpers->GetConfigSpecialEventByCode(specialEventCode);
    // An unknown event and an unknown resource name both end as none, which callers have to check
    // before they use the resource.
    return EnumNamed<ResourceType>(DictionaryUtils::GetStringOrEmpty(event, "Resource")).value_or(ResourceType::none);
}

int32_t SpecialEventsHelper::GetSpecialEventResourcesCount(ResourceType resource) {
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "resources", NameOf(resource));
}

int32_t SpecialEventsHelper::GetSpecialEventResourcesCount(int32_t specialEventCode) {
    const ResourceType resource = GetSpecialEventResourceType(specialEventCode);
    // The inner call goes to the overload for ResourceType, chosen by the type of the argument, so
    // this does not call itself.
    if (resource != ResourceType::none) return GetSpecialEventResourcesCount(resource);
    zoLog::Error(tag, "HasSpecialEventResource -> resource == ResourceType.none");
    return 0;
}

// Requests for it

static DonationRequest RequestOf(OnlineAndVersion& record) {
    // Ties the record to this helper's own section names, so that the five readers below look at
    // the same request.
    return {record, SpecialEventsHelper::LIMITS_SECTION, SpecialEventsHelper::DONORS_SECTION};
}

int32_t SpecialEventsHelper::GetTotalLimit(OnlineAndVersion& record) {
    return RequestOf(record).Read(DonationRequest::LIMITS_LIMIT_KEY);
}
int32_t SpecialEventsHelper::GetLimitLeft(OnlineAndVersion& record) {
    return RequestOf(record).LimitLeft();
}
int32_t SpecialEventsHelper::GetUserUnitsMax(OnlineAndVersion& record) {
    return RequestOf(record).Read(DonationRequest::LIMITS_ONE_USER_LIMIT_KEY);
}
int32_t SpecialEventsHelper::GetUserUnitsToDonateLeft(std::string_view userName, OnlineAndVersion& record) {
    return RequestOf(record).LeftFor(userName);
}
int32_t SpecialEventsHelper::GetUserUnitsToDonated(std::string_view userName, OnlineAndVersion& record) {
    return RequestOf(record).GivenBy(userName);
}

bool SpecialEventsHelper::DonateSpecialEventResourceMessageIsNotValid(const ChatMessage& message,
                                                                      int32_t worldSpecialEventCode,
                                                                      ESpecialEventState worldSpecialEventState,
                                                                      int32_t eventAvailabilityStartTime,
                                                                      int32_t eventEndTime) {
    // Messages that are not about a special event are not judged here and pass as valid.
    if (!message.special_event) return false;
    // The time after availability still counts as running, so a request does not become invalid
    // just because started_unavailable has begun.
    const bool runs = worldSpecialEventState == ESpecialEventState::started_available ||
                      worldSpecialEventState == ESpecialEventState::started_unavailable;
    // The first second belongs to the event and the end does not: with 200 and 400, a message of
    // 199 or 400 is not valid, one of 200 or 399 is.
    return !runs || worldSpecialEventCode != message.GetSpecialEventCode() ||
           message.timestamp < eventAvailabilityStartTime || message.timestamp >= eventEndTime;
}

std::string SpecialEventsHelper::ReserveDonateSpecialEventResource(std::string_view donor_name,
                                                                   std::string_view recipient_uid,
                                                                   std::string_view limitsSection,
                                                                   std::string_view donorsSection,
                                                                   std::string_view myDonatedResourcesSection,
                                                                   DonateData::DonateReserveResult& reserveResult) {
    // Cleared before the first return, so without a record the caller gets "" and a fresh result,
    // not that of an earlier try.
    reserveResult = {};
    const Ref<OnlineAndVersion> record = OnlineStateManager::Instance().GetOnline(recipient_uid);
    if (!record) return {};
    DonationRequest request(*record, limitsSection, donorsSection);
    const int32_t event = request.Read(REQUEST_SPECIAL_EVENT_CODE);
    // The codes are compared before the state, because the state in our world says nothing about a
    // request for another event.
    const auto isOpen = [event](std::string&) {
        if (event != GetCurrentSpecialEventCode()) return DonateData::ReserverResultCode::special_events_codes_mismatch;
        return GetCurrentSpecialEventState() == ESpecialEventState::started_available
                   ? DonateData::ReserverResultCode::ok
                   : DonateData::ReserverResultCode::special_event_not_available;
    };
    // The event code as text is the key for what is reserved. DonateSpecialEventResource below
    // takes it back under the same form, so both must change together.
    const std::string token =
        request.Reserve(donor_name, myDonatedResourcesSection, std::to_string(event), isOpen, reserveResult);
    // The reason is added after Reserve has returned, and only for the two codes that isOpen
    // itself can give.
    if (reserveResult.Code == DonateData::ReserverResultCode::special_events_codes_mismatch)
        reserveResult.LogReason += " event code does not match";
    if (reserveResult.Code == DonateData::ReserverResultCode::special_event_not_available)
        reserveResult.LogReason += " special event state mismatch";
    return token;
}

Ref<Dictionary> SpecialEventsHelper::DonateSpecialEventResource(Dictionary& params, Dictionary& cmd,
                                                                std::string_view myDonatedResourceSection) {
    // Works on what was reserved before, under the key built from the command's event code. The
    // null returned afterwards means no error.
    DonationRequest::TakeFromReserved(cmd, myDonatedResourceSection,
                                      std::to_string(Number(&params, "special_event_code")));
    return nullptr;
}

Ref<Dictionary> SpecialEventsHelper::UpdateDonateRequest(Dictionary& params, Dictionary& cmd,
                                                         std::string_view donorsSection,
                                                         std::string_view limitsSection) {
    const Ref<OnlineAndVersion> record = OnlineStateManager::Instance().OurRecord();
    if (!record) return nullptr;
    // The donors of the old request go first, and the token of that change is passed to each patch
    // below, so that all of them belong to one update.
    const std::string token = DonationRequest(*record, limitsSection, donorsSection).ForgetDonors();
    // Both "l" and "ll" take the same parameter: a limit of 20 with a user limit of 5 writes 20,
    // 20 and 5.
    const std::pair<std::string_view, std::string_view> values[] = {
        {"evc", "event_code"}, {"l", "limit"}, {"ll", "limit"}, {"ul", "user_limit"}};
    for (const auto& [key, parameter] : values)
        record->PatchOnlineState(limitsSection, key, Number(&params, parameter), token);
    cmd.Set("online_token", token);
    return nullptr;
}

Ref<Dictionary> SpecialEventsHelper::TransferSpecialEventResourcesFromOnline(Dictionary&, Dictionary& cmd,
                                                                             std::string_view resources_section) {
    const Ref<OnlineAndVersion> record = OnlineStateManager::Instance().OurRecord();
    // Without a record of our own nothing is changed, and the rule still reports no error.
    if (!record) return nullptr;
    const std::string event = std::to_string(Number(&cmd, "_special_event_code"));
    const int32_t received = record->ReadOnlineState(resources_section, event, 0), count = Number(&cmd, "res_count");
    // Checked before anything is written. With 7 received and a count of 3, 4 remain; with a count
    // of 8 the error is returned and the 7 stay.
    if (received < count) return DonationRequest::DonateError();
    cmd.Set("online_token", record->PatchOnlineState(resources_section, event, received - count));
    return nullptr;
}

} // namespace orvanta

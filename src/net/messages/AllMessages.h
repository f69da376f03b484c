// Every message of the protocol, filled with something, for tests and measurements.
#pragma once

#include "engine/base/Random.h"
#include "net/messages/ChatMessages.h"
#include "net/messages/DonationMessages.h"
#include "net/messages/GameConfig.h"
#include "net/messages/InstantReplayMessages.h"
#include "net/messages/KeyValueMessages.h"
#include "net/messages/NoticeMessages.h"
#include "net/messages/SignInMessages.h"
#include "net/messages/SquadWarMessages.h"
#include "net/messages/StatisticsMessages.h"
#include "net/messages/SyncMessages.h"
#include "net/messages/SystemInformationRequest.h"
#include "net/messages/TopMessages.h"

namespace orvanta::allmessages {

using namespace Halvex;

using Types =
    std::tuple<ChatAddMessageRequest, ChatAddMessageResponse, ChatHistoryRequest, ChatHistoryResponse, DonateState,
               DonateUnitRequest, DonateUnitResponse, DroppedItem, ForceDisconnectResponse, ForceReloadResponse,
               GameConfig, GameConfigTopChallengesConfig, SquadsBiweeklyConfig, GenericEvent, InGameNoticeResponse,
               InstantReplayBattleData, InstantReplayBattleMessageData, InstantReplayBattleMessageRequest,
               InstantReplayErrorResponse, InstantReplayStartRequest, InstantReplayStartResponse,
               InstantReplaySubscribeFromUserRequest, InstantReplaySubscribeRequest, InstantReplaySubscribeResponse,
               InstantReplayUpdateForUserRequest, InstantReplayUpdateRequest, TavikKeyValuePair,
               TavikKeyValuePairListResponse, TavikKeyValuePairResponse, L10NString, MessageEntry, OnlineRecordData,
               OnlineRecordDataDonateBase, OnlineRecordLiveBattleSection, OnlineRecordScanCost, OnlineRecordSquadEvent,
               OnlineUpdateResponse, PointInt2D, PrefsCreateOrUpdateKeyRequest, PrefsGetKeyRequest,
               PrefsGetUpdatedKeyRequest, PrefsListKeysRequest, PrefsListUpdatedKeysRequest, ReserveLimitResponse,
               SectionedEvent, SendStatisticsRequest, SquadBadge, SquadChallengeStatusResponse, SquadChangedResponse,
               SquadJoinedResponse, SquadKickedResponse, SquadLeftResponse, SquadWarAttack, SquadWarAttackRewards,
               SquadWarBattleResponse, SquadWarRequest, SquadWarResponse, SquadWarSquad, SquadWarSquadMember,
               SquadWarStateChangedResponse, SyncQueueActiveTransportRequest, SyncQueueActiveTransportResponse,
               SyncQueueTransportRequest, SyncQueueTransportResponse, SystemInformationRequest, SystemRequest,
               SystemRequestReplayCheckDataOptions, SystemRequestSyncModelMailRu, SystemRequestSyncModelSteam, TopSquad,
               TopSquadsForMicropassItem, TopSquadsForMicroPassRequest, TopSquadsForMicropassResponse,
               TopSquadsResponse, TopUser, TopUserPoint, TopUserSquad, TopUsersResponse, TranslateMessageRequest,
               TranslateMessageResponse, UnitDonatedToSomeoneResponse, UnitDonatedToUsResponse, UserJoinedResponse,
               UserLeftResponse, WorldIdentifierWithCreatedDay, SignInRequest, SignInResponse>;
// Adding or removing a message means changing this number too, so the list can't grow or shrink
// unnoticed.
static_assert(std::tuple_size_v<Types> == 87);

// Picks one branch by type at compile time and calls itself for whatever the value contains, down
// to plain numbers, texts and dates. The order of the branches matters: particular types come
// before the general tests that they might also pass.
template <class T> void Fill(T& value, SeededRandom& random) {
    // Has to precede the integral test, since bool is integral too. Integers are shifted as
    // int64_t to give both small and large values; even 1000 << 20 is 1,048,576,000 and fits
    // int32_t, while narrower types keep just the low bits. Fractions are eighths, such as 5 / 8 =
    // 0.625, which binary floating point holds exactly, so they can be compared with ==. An enum
    // may get a number that has no enumerator.
    if constexpr (std::is_same_v<T, bool>)
        value = random.Next(2) == 1;
    else if constexpr (std::is_enum_v<T>)
        value = static_cast<T>(random.Next(40));
    else if constexpr (std::is_integral_v<T>)
        value = static_cast<T>(int64_t(random.Next(-1000, 1000)) << random.Next(20));
    else if constexpr (std::is_floating_point_v<T>)
        value = static_cast<T>(random.Next(-1000, 1000)) / 8;
    else if constexpr (std::is_same_v<T, std::string>)
        value = std::string(static_cast<size_t>(random.Next(1, 40)), static_cast<char>(random.Next('a', 'z')));
    else if constexpr (std::is_same_v<T, Bytes>)
        value = Bytes(static_cast<size_t>(random.Next(300)), 7);
    else if constexpr (std::is_same_v<T, DateTime>)
        value = DateTime::FromUnixSeconds(random.Next(0, 2000000000)) + TimeSpan(random.Next(2) * 1234567);
    else if constexpr (std::is_same_v<T, TimeSpan>)
        value = TimeSpan(random.Next());
    else if constexpr (std::is_same_v<T, DateTimeOffset>)
        value = {DateTime::FromUnixSeconds(random.Next(0, 2000000000)), random.Next(-720, 720)};
    else if constexpr (std::is_same_v<T, Ref<Dictionary>>)
        value = New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{{"key", random.Next()}});
    else if constexpr (WirePrimitive<T>) {
        // A wrapper is filled through its underlying value: a plain copy of that type, without
        // const or reference, goes through Fill's own branch for it and is then wrapped again.
        std::remove_cvref_t<decltype(value.AsPrimitive())> primitive{};
        Fill(primitive, random);
        // These two must hold something, so a primitive that came out without a value gets a fixed
        // text.
        if constexpr (std::is_same_v<T, UserUid> || std::is_same_v<T, Locale>) {
            if (!primitive) primitive = "never empty";
        }
        value = T(std::move(primitive));
    } else if constexpr (IsMadeOf<T, std::optional>) {
        // Cleared first, so that a draw of 0 leaves it empty even if it held something before.
        // Draws of 1 to 3 fill it, so about one in four is absent.
        value.reset();
        if (random.Next(4) > 0) Fill(value.emplace(), random);
    } else if constexpr (IsMadeOf<T, Ref>) {
        // Unlike an optional, a Ref is never left null. A message that held a plain Ref to its own
        // type would therefore make Fill recurse without end.
        value = New<typename T::element_type>();
        Fill(*value, random);
    } else if constexpr (IsMadeOf<T, OrderedMap>) {
        // Makes up to two entries, and sometimes none, so that empty maps occur as well. If both
        // rounds draw the same key, the second fills the same entry again and the map ends up with
        // one.
        for (int32_t left = random.Next(3); left > 0; --left) {
            // The map's keys are const, so the key is built in a copy without const.
            std::remove_cvref_t<decltype(value.begin()->first)> key{};
            Fill(key, random);
            Fill(value[key], random);
        }
    } else if constexpr (requires { value.emplace_back(); }) {
        // Takes whatever container can append in place. Elements are added to those already there,
        // so pass a fresh value to get at most two.
        for (int32_t left = random.Next(3); left > 0; --left) Fill(value.emplace_back(), random);
    } else {
        // What is left is treated as a structure and filled field by field. A new kind of leaf
        // type needs its own branch above, or it lands here.
        ForEachField(value, [&random](std::string_view, auto& member) { Fill(member, random); });
    }
}

template <class Visit> void ForEachType(const Visit& visit) { // visit.operator()<Message>()
    // The type_identity carries the list of types as an empty object, so no tuple of messages is
    // ever built. The fold over the comma calls visit once per type, in the order of Types.
    [&]<class... Messages>(std::type_identity<std::tuple<Messages...>>) {
        (visit.template operator()<Messages>(), ...);
    }(std::type_identity<Types>());
}

} // namespace orvanta::allmessages

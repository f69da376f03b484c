/*
 * Pins the wire format: known messages are encoded and compared with bytes written as hex. The
 * first test covers chosen cases across the message headers, such as absent values, free elements,
 * times and enumerations. The second checks each element of a fresh SystemRequest. A round trip
 * would miss a reordered member, because writer and reader would change together; fixed bytes
 * catch it.
 */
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

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using namespace Halvex;

template <class T> T Read(std::string_view hex) {
    return DecodeMessage<T>(*FromHex(hex));
}

// Written by hand from the layouts that the servers know: none of these may ever change.
TEST(MessagesTest, BytesThatPeersDependOn) {
    // Each case is a label, the bytes and the expected hex. Some worked values: the kind 1000
    // needs three bytes, cd03e8. DateTime() lies before 1970, so it takes the long timestamp
    // c70cff with four bytes of nanoseconds and -62135596800 seconds in eight. The start of 2025
    // fits into d6ff and four bytes. 3600 seconds go out as 36000000000 ticks, cf0000000861c46800.
    // The notice ends its text with 90, an empty list, and not with nil. Loyalty 12.5 travels as
    // text, a431322e35.
    const std::tuple<const char*, Bytes, std::string> cases[] = {
        {"all absent", EncodeMessage(SignInRequest()), "9bc0c000c00000c0c0c0c0c0"},
        {"name only", EncodeMessage(UserJoinedResponse{UserName("ab")}), "91a26162"},
        {"no start of the page", EncodeMessage(ChatHistoryRequest{ChatRoomName("r"), {}, 30}), "93a172c01e"},
        {"a kind of 1000",
         EncodeMessage(MessageEntry{DateTime(), UserUid("u"), {}, {}, Locale("e"), ChatMessageMode::MessageToRoom}),
         "97c70cff00000000fffffff1886e0900a175c0c0a165cd03e8c0"},
        {"reload", EncodeMessage(ForceReloadResponse{ForceReloadType::Inbox}), "9101"},
        {"notice", EncodeMessage(InGameNoticeResponse{L10NString{"k"}, InGameNoticePriority::Critical}),
         "9292a16b9001"},
        {"donated to us",
         EncodeMessage(UnitDonatedToUsResponse{UserName("a"), UserName("b"), UnitCode(7), DonateType::Squad}),
         "94a161a1620700"},
        {"donated to someone",
         EncodeMessage(UnitDonatedToSomeoneResponse{UnitCode(7), UserName("a"), UserName("b"), DonateType::Squad}),
         "9407a161a16200"},
        {"a reserved first element", EncodeMessage(InstantReplayErrorResponse{ErrorCode::WorldNotFound}), "92c001"},
        {"no error", EncodeMessage(InstantReplaySubscribeResponse()), "91c0"},
        {"error 0", EncodeMessage(InstantReplaySubscribeResponse{ErrorCode::UserOffline}), "9100"},
        {"online record", EncodeMessage(OnlineUpdateResponse{UserName("ab"), {}, 3, OnlineToken("t")}),
         "95c0a26162c003a174"},
        {"reward", EncodeMessage(DroppedItem{"7", PassRewardType::card_full, 2}), "93a1370902"},
        {"no statistics", EncodeMessage(SendStatisticsRequest()), "929090"},
        {"read a key", EncodeMessage(PrefsGetKeyRequest{"abc"}), "93a3616263c0c0"},
        {"write a new key", EncodeMessage(PrefsCreateOrUpdateKeyRequest{"abc", "x", -1}), "93a3616263a178ff"},
        {"badge", EncodeMessage(SquadBadge{255255255, 0, 255, {}, "b1", "i1"}), "96ce0f36e2d700ccffc0a26231a26931"},
        {"a place", EncodeMessage(TopUserPoint{TopPlace(1), Fame(2500)}), "9201cd09c4"},
        {"times",
         EncodeMessage(SquadChallengeStatusResponse{DateTime(2025, 1, 1, 0, 0, 0, DateTime::Kind::Utc),
                                                    TimeSpan::FromSeconds(3600)}),
         "94d6ff67748580cf0000000861c46800c0c0"},
        {"two arguments", EncodeArguments(SquadWarId(7), SquadId(9)), "920709"},
        {"a negative enumeration", EncodeMessage(SystemInformationRequestGraphicsDeviceType::GameCoreScarlett), "ff"},
        {"a decimal number", EncodeMessage(UserSquadLoyalty("12.5")), "a431322e35"}};
    // EXPECT and not ASSERT, so one run shows every layout that changed, each with its label.
    for (const auto& [what, bytes, expected] : cases) EXPECT_EQ(ToHex(bytes), expected) << what;
}

TEST(MessagesTest, ANewSyncRequestIsFullOfDefaults) {
    // dc0027 is the long array header with 0x27 = 39 elements; the short one ends at 15.
    std::string expected = "dc0027";
    for (int32_t i = 0; i < 39; ++i) {
        static const std::map<int32_t, std::string> special{
            {2, "a0"}, {10, "cb0000000000000000"}, {16, "c0"}, {37, "90"}};
        // The sets hold element positions, not values: numbers start as 00 and flags as c2, which
        // is false. Position 10 is a floating-point zero, hence cb and eight zero bytes.
        static const std::set<int32_t> numbers{4, 8, 9, 13, 14, 26, 27, 30, 38};
        static const std::set<int32_t> flags{1, 3, 15, 21, 22, 24, 25, 34, 35, 36};
        // The special positions are looked up first, and a position found nowhere is expected to
        // be nil. A new element therefore needs the count, the loop bound and often one of these
        // sets changed.
        expected += special.contains(i) ? special.at(i) : numbers.contains(i) ? "00" : flags.contains(i) ? "c2" : "c0";
    }
    auto request = New<SystemRequest>();
    // Commands travel as texts.
    request->Actions.push_back(New<Dictionary>());
    // The command just pushed must leave no trace: the array still has 39 elements and position 37
    // is still an empty list.
    EXPECT_EQ(ToHex(EncodeMessage(request)), expected);
}

} // namespace
} // namespace orvanta

/*
 * Pins down how signals behave as values: how they compare and hash, and how they read when the
 * log formats them. The signals are made directly and no bus takes part.
 */
#include "app/signals/AppSignals.h"
#include "app/signals/ChatSignals.h"
#include "app/signals/SquadRoomSignals.h"
#include "app/signals/SquadSignals.h"
#include "app/signals/SyncSignals.h"
#include "engine/base/text/Format.h"
#include "features/chat/ChatsHelper.h"
#include "net/hub/IHalvexConnection.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(SignalsTest, RecordsAreComparedByWhatTheyHold) {
    using Changed = HalvexConnectionStateChangedSignal;
    EXPECT_EQ(Changed{ConnectionState::Connected}, Changed{ConnectionState::Connected});
    EXPECT_NE(Changed{ConnectionState::Connected}, Changed{ConnectionState::Connecting});
    EXPECT_EQ(HashKey(Changed{ConnectionState::Connected}), HashKey(Changed{ConnectionState::Connected}));
    // Neither signal is given a value, so their types have to make the hashes differ.
    EXPECT_NE(HashKey(OurSquadInfoCleared()), HashKey(CurrentSquadWarChangedSignal()));

    const UserOnlineInSquadRoomSignal online{{Halvex::UserName("ann")}};
    EXPECT_EQ(online, UserOnlineInSquadRoomSignal(online));
    EXPECT_NE(online, UserOnlineInSquadRoomSignal{{Halvex::UserName("bob")}});

    // The signal holds a reference to its entry, and the reference is what gets compared. The copy
    // shares the entry and is equal; a second entry made from the same empty message is another
    // object and is not.
    const ChatNewSquadMessageSignal message{New<GameMessageEntry>(Halvex::MessageEntry())};
    EXPECT_EQ(message, ChatNewSquadMessageSignal(message));
    EXPECT_NE(message, ChatNewSquadMessageSignal{New<GameMessageEntry>(Halvex::MessageEntry())});
}

TEST(SignalsTest, ReadWellInTheLog) {
    EXPECT_EQ(Format("{0}", HalvexConnectionStateChangedSignal{ConnectionState::Connected}),
              "HalvexConnectionStateChangedSignal { ConnectionState = Connected }");
    // The type's own name is printed, without the ChatsHelper around it.
    EXPECT_EQ(Format("{0}", ChatsHelper::ResetNewSquadMessagesEventSignal()), "ResetNewSquadMessagesEventSignal { }");
    // This signal has its own form, without type name and braces.
    EXPECT_EQ(Format("{0}", QueueFailedSignal{3, true, false}),
              "FailedAttempts: 3, WaitingForWorld: True, Maintenance: False");
}

} // namespace
} // namespace orvanta

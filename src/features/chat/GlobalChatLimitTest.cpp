/*
 * Checks the global chat limit against a server clock that the test sets by hand: once the
 * configured number of messages is sent, sending is refused through the last second of the wait.
 */
#include "config/ConfigConstants.h"
#include "features/chat/CanSendGlobalChatMessageHelper.h"
#include "model/rules/TestGame.h"

#include <gtest/gtest.h>

namespace orvanta {

using Limit = CanSendGlobalChatMessageHelper;

TEST(GlobalChatLimitTest, WhoWritesMuchMustWait) {
    TestGame game("{}");
    const int32_t most = ConfigConstants::global_chat_max_messages_in_interval_count,
                  wait = ConfigConstants::global_chat_max_messages_cd, start = 1000;
    game.sync.Queue.UpdateServerTime(1000LL * start);
    for (int32_t sent = 0; sent < most; ++sent) {
        ASSERT_TRUE(Limit::CanSendMessage());
        Limit::SendMsgGlobalChatUpdateState();
    }
    EXPECT_FALSE(Limit::CanSendMessage());
    EXPECT_EQ(Limit::GetAvailableToSendMessageTime(), start + wait);

    game.sync.Queue.UpdateServerTime(1000LL * (start + wait));
    // The limit holds up to the last second.
    EXPECT_FALSE(Limit::CanSendMessage());
    game.sync.Queue.UpdateServerTime(1000LL * (start + wait + 1));
    EXPECT_TRUE(Limit::CanSendMessage());
    Limit::SendMsgGlobalChatUpdateState(); // A new run begins.
    // With a limit of one, the message just sent already fills the new run; with a higher limit
    // there is still room.
    EXPECT_EQ(Limit::CanSendMessage(), most > 1);
}

} // namespace orvanta

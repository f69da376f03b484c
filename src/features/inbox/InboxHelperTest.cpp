/*
 * Checks which inbox messages count as news, when they stop being news and when they become news
 * again. The tests add messages to a test model, mark some as shown through the helper and compare
 * the action ids that it still reports. What has been shown passes through the preferences, so a
 * second helper over the same ones has to give the same answer. The last test leaves the model
 * aside and looks at the text of a letter made by hand.
 */
#include "features/inbox/InboxHelper.h"

#include "app/managers/MessagesManager.h"
#include "localisation/L10N.h"
#include "model/modifiers/ModifierValues.h"
#include "model/rules/TestGame.h"
#include "model/world/PassRewardData.h"
#include "model/world/ResourceType.h"
#include "platform/prefs/MemoryPrefs.h"
#include "sync/records/InboxMessage.h"

namespace orvanta {
namespace {

using Ids = std::vector<int32_t>;

class InboxHelperTest : public testing::Test {
protected:
    // The members are built before this body runs, so the Lazy values and the inbox are there
    // before their bindings. Nothing may ask a Lazy for its value until the body is done.
    InboxHelperTest() {
        game.container.Bind<LibModel>().Instance(game.model);
        game.container.Bind<PlayerPrefsManager>().Instance(memory.Prefs);
        game.container.Bind<ConfigQueryHelpers>().Instance(game.queries);
        StaticDependenciesHolder::StoredPrefsManager = memory.Prefs;
    }
    ~InboxHelperTest() override { game.model.ClearInboxMessages(); }

    Ref<InboxMessage> Add(int32_t id, std::string_view text, int64_t at, std::string_view rewards = "") {
        using rules::Record;
        game.model.AddInboxMessage(
            Record({{"inbox", true},
                    {"action_id", id},
                    {"apply_at", at},
                    {"rewards", rewards},
                    {"inbox_params", Record({{"hide_if_time_param_in_past", false}, {"text", text}})}}),
            false, true);
        // The new message is taken to be the last in the model's list.
        return game.model.InboxActions().back();
    }
    // The helper is a parameter so that a test can ask a second one over the same preferences.
    static Ids News(InboxHelper& inbox) {
        Ids ids;
        for (const InboxItemNotificationData& one : inbox.GetNotShownInboxItemsNotifications())
            ids.push_back(one.Message->action_id);
        return ids;
    }

    // The game comes first: the members below take its loggers and container, and are destroyed
    // before it.
    TestGame game{"{}"};
    MemoryPrefs::Manager memory{game.loggers};
    Lazy<LibModel> model{game.container};
    Lazy<PlayerPrefsManager> prefs{game.container};
    Lazy<ConfigQueryHelpers> config{game.container};
    InboxHelper inbox{model, prefs, config};
};

TEST_F(InboxHelperTest, EachMessageIsNewsOnceAlsoInLaterRuns) {
    // The bound itself counts as read: the message at 100 is no news, those at 101 are.
    memory.Prefs.SetString("inbox_last_msg", "100");
    Add(1, "read long ago", 100);
    const Ref<InboxMessage> twin = Add(2, "come", 101);
    // The same words at another time are the same news.
    Add(3, "come", 150);
    Add(4, "go", 101);
    EXPECT_EQ(News(inbox), (Ids{2, 3, 4}));
    inbox.AddToShownInboxMessageId(*twin);
    // Showing 2 also settles 3, which has the same words; 4 differs and stays.
    EXPECT_EQ(News(inbox), Ids{4});
    EXPECT_EQ(News(*std::make_unique<InboxHelper>(model, prefs, config)), Ids{4});
    inbox.SetAllInboxNotificationsAsShown();
    EXPECT_EQ(News(inbox), Ids{});
}

TEST_F(InboxHelperTest, EachGiftIsNewsWhateverItsWords) {
    inbox.AddToShownInboxMessageId(*Add(9, "a prize", 100)); // It only tells of one.
    const Ref<InboxMessage> first = Add(1, "a prize", 101, "spice 10");
    EXPECT_EQ(News(inbox), Ids{1});
    inbox.AddToShownInboxMessageId(*first);
    const Ref<InboxMessage> second = Add(2, "a prize", 102, "spice 20");
    EXPECT_EQ(News(inbox), Ids{2});
    inbox.AddToShownInboxMessageId(*second);
    // He takes one, and wins as much again.
    game.model.RemoveInboxMessage(first);
    inbox.ForgetTakenMessage(*first);
    // Forgetting the gift of 10 must not bring back the gift of 20, which is still in the inbox
    // and was shown.
    EXPECT_EQ(News(inbox), Ids{});
    Add(3, "a prize", 103, "spice 10");
    EXPECT_EQ(News(inbox), Ids{3});
}

TEST_F(InboxHelperTest, WhatAFormerVersionHasToldIsNoNews) {
    const Ref<InboxMessage> gift = Add(1, "a prize", 101, "spice 10");
    // The id is stored before the helper is first asked for news.
    memory.Prefs.SetString("inbox_ids", "[" + std::to_string(gift->GetId()) + "]");
    EXPECT_EQ(News(inbox), Ids{});
    inbox.SetAllInboxNotificationsAsShown();
    EXPECT_EQ(News(inbox), Ids{});
    Add(2, "a prize", 102, "spice 20");
    EXPECT_EQ(News(inbox), Ids{2});
}

TEST_F(InboxHelperTest, OnlyMessagesThatAreGoneAreForgotten) {
    const Ref<InboxMessage> old = Add(1, "old", 5);
    inbox.SetAllInboxNotificationsAsShown();
    game.model.ClearInboxMessages();
    inbox.SetAllInboxNotificationsAsShown(); // It may only be that the inbox has not come yet.
    EXPECT_TRUE(inbox.InboxMessageAlreadyShown(*old));
    EXPECT_FALSE(inbox.MessageExistsInInbox(*old));
    Add(2, "new", 6);
    inbox.SetAllInboxNotificationsAsShown();
    // With a message in the inbox again, the absence of the old one counts, and its mark goes.
    EXPECT_FALSE(inbox.InboxMessageAlreadyShown(*old));
}

TEST_F(InboxHelperTest, AnEventsLetterNamesTheResourceThatItBrings) {
    const auto letter = New<InboxMessage>();
    letter->pass_reward = New<PassRewardData>();
    letter->pass_reward->type = PassRewardType::uranium;
    letter->pass_reward->count = 5000;
    const std::string name = L10N::GetLocalizedEnumTypeValueResourceType(ResourceType::uranium);
    // An empty name would be found in any text, and the check below would then prove nothing.
    EXPECT_NE(name, "");
    EXPECT_NE(inbox.GetInfo(letter.get()).find(name), std::string::npos) << inbox.GetInfo(letter.get());
}

} // namespace
} // namespace orvanta

/*
 * Runs the practice server inside the test process and drives it over real connections, with
 * TestPlayer as the client and WebRequest for plain web requests. The fixture starts a server on a
 * folder of its own before each test. A restart is played by dropping the player's hub, destroying
 * the server and calling Start again on the same folder, so what must outlive it goes through
 * players.json. Several tests change that file between two servers to set up a state that play
 * would not reach quickly. Waiting goes through the one frames object that the fixture shares with
 * its players.
 */
#include "practice/PracticeServer.h"

#include "engine/base/text/Format.h"
#include "engine/outside/Compression.h"
#include "engine/outside/Crypto.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/KeptJson.h"
#include "practice/PracticeConfig.h"
#include "practice/PracticeContent.h"
#include "practice/PracticeSettings.h"
#include "practice/TestPlayer.h"
#include "practice/journey/JourneyDoor.h"
#include "sync/queue/ActionBase.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using practice::TestPlayer;

// The server is declared last and therefore destroyed first, while the settings, the folder's name
// and the frames that it was built with or awaited on still exist.
class PracticeServerTest : public testing::Test {
protected:
    PracticeServerTest() { Start(); }
    ~PracticeServerTest() override { std::filesystem::remove_all(folder); }

    // Builds the server without starting it, so that a test can ask it something too early. The
    // settings are read from the file again, and keys that stand there are kept, so a second
    // server has the keys of the first. A test that opens again sets the server to null before,
    // because emplace destroys the settings that the old one was given.
    void Open(bool servesJourneys) {
        settings.emplace(folder + "/settings.json");
        server =
            std::make_unique<PracticeServer>(*settings, folder, Application::StreamingFolder(), "camp", servesJourneys);
    }
    void Start(bool servesJourneys = false) {
        Open(servesJourneys);
        frames.Await(server->Start());
    }
    // Makes the text of one command as a client would send it. The changes are what the client
    // claims the command does, as paths with values such as "map/2/x=13", and the server compares
    // them with its own result. The default time is taken anew at each call, so a command is
    // stamped with the moment it was made.
    static std::string Command(int32_t counter, std::string_view cmd, std::string_view changes, int32_t object = 2,
                               int32_t x = 0, int64_t at = DateTime::UtcNow().UnixSeconds()) {
        return Json::Write(rules::Record({{"cmd", cmd},
                                          {"object_code", 30101},
                                          {"object_id", object},
                                          {"at", static_cast<int32_t>(at)},
                                          {"x", x},
                                          {"y", 6},
                                          {"_command_counter", counter},
                                          {"changes", changes}}));
    }
    // Moves object 2, the one that X reads back. The target is given twice, as the command's x and
    // within the changes, so a test can let the two disagree.
    static std::string Move(int32_t counter, int32_t x, std::string_view changes) {
        return Command(counter, "move", changes, 2, x);
    }
    // Needs an answer that holds the world: a path that is not found is not checked here. For a
    // new player the value is -6, which tests use as the sign of an untouched world.
    static int32_t X(const Ref<Dictionary>& answer) {
        return FindPath(answer.get(), {"world", "map", "2", "x"})->ToInt();
    }

    LiveFrames frames;
    // The process id keeps test programs that run at the same time apart. Tests of one process use
    // the same name in turn, which works because the destructor removes the folder.
    const std::string folder = Application::DataFolder() + "/practice" + std::to_string(getpid());
    std::optional<PracticeSettings> settings;
    std::unique_ptr<PracticeServer> server;
};

TEST_F(PracticeServerTest, ANewPlayerGetsAWorldAndWhatToLoad) {
    TestPlayer player(frames, "new player");
    player.Connect();
    const Ref<Dictionary> answer = player.Synchronise({}, true);
    ASSERT_TRUE(answer);
    EXPECT_EQ(FindPath(answer.get(), {"system", "name"})->ToText(), player.Name);
    EXPECT_EQ(FindPath(answer.get(), {"world", "user", "tutor", "completed"})->ToInt(), 1);
    EXPECT_TRUE(FindPath(answer.get(), {"system", "configs", "locales", "en"}));

    // The answer names only where a part of the configuration lies and its digest. The address is
    // relative, so the server's own is put before it.
    const Value& part = *FindPath(answer.get(), {"system", "configs", "config_parts", "items"});
    WebRequest request("GET", StartSettings::Text("server_url") + (*part.AsDictionary())["config_url"].ToText());
    frames.Await(request.SendOrThrow());
    // The digest is that of the bytes as they are sent, still packed and enciphered, so it is
    // compared before anything is unpacked.
    EXPECT_EQ(ToHex(Md5Digest(request.Data())), (*part.AsDictionary())["md5"].ToText());
    Bytes plain;
    // The order is the reverse of the packing: decipher first, then unzip, then read the JSON.
    GUnzip(DecryptAesCbc(request.Data(), StartSettings::Binary("protocol_key"), StartSettings::Binary("protocol_iv")),
           plain);
    const Value tree = Json::Read({reinterpret_cast<const char*>(plain.data()), plain.size()});
    EXPECT_EQ(FindPath(tree.AsDictionary(), {"configs", "items", "30102", "UpgradeFrom"})->ToInt(), 30101);
}

TEST_F(PracticeServerTest, CommandsCountOnceAndSurviveARestart) {
    TestPlayer player(frames, "builder");
    player.Connect();
    EXPECT_EQ(X(player.Synchronise({}, true)), -6);
    // No answer at all means that the server agrees, since Synchronise then returns null. The
    // object goes from -6 to 13 and on to 14.
    EXPECT_FALSE(player.Synchronise({Move(1, 13, "map/2/x=13"), Move(2, 14, "map/2/x=14")}));
    // The first command comes again.
    EXPECT_EQ(TestPlayer::ErrorOf(player.Synchronise({Move(1, 13, "map/2/x=13"), Move(3, 15, "map/2/x=15")})), "");

    // The hub goes before the server, so that the player holds no connection to a server that is
    // gone. Connect then makes a new one.
    player.Hub = nullptr;
    server = nullptr;
    Start();
    player.Connect();
    EXPECT_EQ(X(player.Synchronise({}, true)), 15);
}

TEST_F(PracticeServerTest, AClockThatWasAheadOnceComesBack) {
    TestPlayer player(frames, "traveller");
    player.Connect();
    player.Synchronise({}, true);
    player.Hub = nullptr;
    server = nullptr;
    // The saved world claims to have been played three hours (10800 seconds) from now. The check
    // below allows one hour, enough for a slow test and far too little for the old lead.
    const auto now = static_cast<int32_t>(DateTime::UtcNow().UnixSeconds()), later = now + 10800;
    const Ref<Dictionary> saved = KeptJson::Read(folder + "/players.json");
    FindPath(saved.get(), {"Players", "traveller", "World", "user", "other"})->AsDictionary()->Set("last_at", later);
    KeptJson::Write(folder + "/players.json", Json::Write(saved));
    Start();
    player.Connect();
    player.Synchronise({}, true);
    // The command still bears the time that was ahead, as from a program that has not noticed the
    // correction. It must be accepted all the same.
    EXPECT_FALSE(player.Synchronise({Command(1, "move", "map/2/x=13", 2, 13, later)}));
    const Ref<Dictionary> answer = player.Synchronise({}, true);
    // The download time is in milliseconds, hence the division before it is compared with seconds.
    EXPECT_LT(FindPath(answer.get(), {"system", "download_time"})->ToLong() / 1000, now + 3600);
    EXPECT_EQ(X(answer), 13);
}

TEST_F(PracticeServerTest, WhatAnOlderGameHasTakenComesBack) {
    TestPlayer player(frames, "debtor");
    player.Connect();
    player.Synchronise({}, true);
    player.Hub = nullptr;
    server = nullptr;
    // The world is edited after the old server is gone and before the next one reads it, so
    // neither overwrites the other's state.
    const Ref<Dictionary> saved = KeptJson::Read(folder + "/players.json");
    Dictionary& world = *FindPath(saved.get(), {"Players", "debtor", "World"})->AsDictionary();
    FindPath(&world, {"user", "resources"})->AsDictionary()->Set("uranium", -340);
    Dictionary& map = *world["map"].AsDictionary();
    map.Set("900", rules::Record({{"code", 55104}, {"x", -9}})); // There is no such level of the hive's factory.
    map.Set("901", rules::Record({{"code", 55203}, {"factory_id", 900}}));
    // A pair whose levels disagree: 903 has code 55202 while its factory 902 has 55103. After the
    // start 903 must have 55203.
    map.Set("902", rules::Record({{"code", 55103}}));
    map.Set("903", rules::Record({{"code", 55202}, {"factory_id", 902}}));
    // The saved limit is 50 and must come back as 53, with 905 and 906 both pointing to 904 as
    // their factory.
    map.Set("904", rules::Record({{"code", 50107}, {"limit", 50}}));
    map.Set("905", rules::Record({{"code", 60106}, {"factory_id", 904}}));
    map.Set("906", rules::Record({{"code", 51108}, {"state", 1}, {"factory_id", 904}})); // It is being upgraded.
    KeptJson::Write(folder + "/players.json", Json::Write(saved));
    Start();
    player.Connect();
    const Ref<Dictionary> answer = player.Synchronise({}, true);
    // Reads a number of the world in the answer. Each path must exist, because the result of the
    // search is used unchecked.
    const auto value = [&](std::string_view section, std::string_view object, std::string_view key) {
        return FindPath(answer.get(), {"world", section, object, key})->ToInt();
    };
    EXPECT_EQ(value("user", "resources", "uranium"), 0);
    EXPECT_EQ(value("map", "900", "code"), 55103);
    EXPECT_EQ(value("map", "900", "x"), -9);
    EXPECT_EQ(value("map", "903", "code"), 55203); // else the next level would be paid for in vain
    EXPECT_EQ(value("map", "904", "limit"), 53);   // Its own levels make room for units, too.
}

TEST_F(PracticeServerTest, OnlyJourneysWithTheKeyCommandTheServer) {
    // Uses Send and not SendOrThrow, because a refusal is a result to compare here. The body is
    // the text "99", a number of seconds for the clock.
    const auto answerTo = [&](WebRequest request) {
        request.SetBody({'9', '9'});
        frames.Await(request.Send());
        return request.ResponseCode();
    };
    const auto withoutKey = [] { return WebRequest("POST", StartSettings::Text("server_url") + "/practice/clock"); };
    // The fixture's server was started without journeys, so even a request with the key gets 403.
    // The second server serves them, and there the key alone decides between 403 and 200.
    EXPECT_EQ(answerTo(JourneyDoor::Request("POST", "/practice/clock")), 403);
    server = nullptr;
    Start(/*servesJourneys=*/true);
    EXPECT_EQ(answerTo(withoutKey()), 403);
    EXPECT_EQ(answerTo(JourneyDoor::Request("POST", "/practice/clock")), 200);
}

TEST_F(PracticeServerTest, WhoAsksBeforeTheStartWaitsForIt) {
    server = nullptr;
    Open(/*servesJourneys=*/true);
    WebRequest request = JourneyDoor::Request("POST", "/practice/clock");
    request.SetBody({'9', '9'});
    // The request is begun but not awaited, because its answer can't come before the start.
    // Awaiting it here would never end.
    const Task<> answered = request.Send();
    // Until gives false when half a second passes and the request is still open. This shows that
    // it waits and has not been turned away.
    EXPECT_FALSE(frames.Until([&] { return !answered.IsPending(); }, 0.5));
    frames.Await(server->Start());
    frames.Await(answered);
    EXPECT_EQ(request.ResponseCode(), 200);
}

// The events of a week have dates of their own, and with them the rules change at midnight on Sunday.
TEST_F(PracticeServerTest, ASessionEndsByTheRulesWithWhichItHasBegun) {
    server = nullptr;
    Start(/*servesJourneys=*/true);
    // One session begins before the week changes and the other after it, so the same command at
    // the same time must be judged by two sets of rules.
    TestPlayer early(frames, "early"), late(frames, "late");
    const auto tell = [&](const char* path, const std::string& text) {
        WebRequest request = JourneyDoor::Request("POST", path);
        request.SetBody(Bytes(text.begin(), text.end()));
        frames.Await(request.Send());
    };
    // 345600 seconds are four days, which lead from the Thursday of the Unix epoch to a Monday at
    // 0:00 UTC, the midnight that ends Sunday.
    const auto nextWeek = static_cast<int32_t>(PracticeConfig::NextOf(345600, DateTime::UtcNow().UnixSeconds()));
    // What the command changes under the new week's rules: one date five days after the week
    // begins and one seven days after. Under the former rules it changes nothing, so the honest
    // claim there is an empty text.
    const std::string dates =
        Format("unlockers/1/active_till={0},unlockers/2/active_till={1}", nextWeek + 5 * 86400, nextWeek + 7 * 86400);
    // Stamped one hour into the new week, the time to which the clock is moved below.
    const auto resetUnlockers = [&](int32_t counter, const std::string& changes) {
        return Json::Write(rules::Record({{"cmd", "reset_unlockers"},
                                          {"object_code", ActionBase::GlobalCode},
                                          {"at", nextWeek + 3600},
                                          {"_command_counter", counter},
                                          {"changes", changes}}));
    };
    const auto errorOf = [&](TestPlayer& player, int32_t counter, const std::string& changes) {
        return TestPlayer::ErrorOf(player.Synchronise({resetUnlockers(counter, changes)}));
    };
    // Waits for exactly one such message. Heard is never emptied, so a second one of the same text
    // would make this fail as well.
    const auto hears = [&](TestPlayer& player, const char* what) {
        return frames.Until([&] { return std::ranges::count(player.Heard, what) == 1; });
    };
    early.Connect();
    early.Synchronise({}, true);
    tell("/practice/calendar", "");
    // The clock is told a distance and not a time: the seconds from now until one hour after the
    // week begins.
    tell("/practice/clock", std::to_string(nextWeek + 3600 - DateTime::UtcNow().UnixSeconds()));
    ASSERT_TRUE(hears(early, "reload: inbox"));
    late.Connect();
    late.Synchronise({}, true);
    // Both send the same command, and each is right by his own rules: the late one with the dates,
    // the early one without.
    EXPECT_EQ(errorOf(late, 1, dates), "");
    EXPECT_EQ(errorOf(early, 1, ""), "");
    early.Synchronise({}, true); // He comes home from a battle, and his program still has the former rules.
    EXPECT_EQ(errorOf(early, 2, ""), "");
    tell("/practice/clock", "3600");
    EXPECT_TRUE(hears(early, "reload: all")) << "he leaves something open for ever";
    // Without a session id the next request begins a new session, and from then on the new dates
    // are expected of him too.
    early.SessionId.clear();
    early.Synchronise({}, true);
    EXPECT_EQ(errorOf(early, 3, dates), "");
    // The late player's session began with the new rules, so there is nothing for which he would
    // have to reload.
    EXPECT_EQ(std::ranges::count(late.Heard, "reload: all"), 0);

    // His program was closed before the server heard of a command, and starts a week later.
    early.Hub = late.Hub = nullptr;
    server = nullptr;
    const Ref<Dictionary> saved = KeptJson::Read(folder + "/players.json");
    Dictionary& clock = *(*saved)["Clock"].AsDictionary();
    // The clock is kept in milliseconds, and 7 * 86400000 of them are one week.
    clock.Set("Time", int64_t(clock["Time"].ToLong() + 7 * 86400000LL));
    KeptJson::Write(folder + "/players.json", Json::Write(saved));
    Start();
    early.Connect();
    early.SessionId.clear();
    // The command, now a week old, comes in the very request that begins the new session. It must
    // not be refused for its age or its empty changes.
    const Ref<Dictionary> answer = early.Synchronise({resetUnlockers(4, "")}, true);
    EXPECT_EQ(TestPlayer::ErrorOf(answer), "");
}

TEST_F(PracticeServerTest, AFullDiskIsNoCrashAtItsEnd) {
    std::filesystem::remove(folder + "/players.json");
    // A folder stands where the file should be, and it is not empty, so it can neither be opened
    // for writing nor be replaced by renaming a file over it. The test passes when destroying the
    // server returns.
    std::filesystem::create_directories(folder + "/players.json/nothing can be written there");
    server = nullptr;
}

TEST_F(PracticeServerTest, AGameFromBeforeTheRosterStartsAnew) {
    server = nullptr;
    // The stream is a temporary and closes at the end of this statement, so the file is complete
    // when Start reads it.
    std::ofstream(folder + "/players.json") << R"({"Players": {"old": {"Uid": "old", "World": {"map": {}}}}})";
    Start();
    TestPlayer player(frames, "old");
    player.Connect();
    const Ref<Dictionary> answer = player.Synchronise({}, true);
    EXPECT_EQ(X(answer), -6);
    EXPECT_NE(Json::Write(*FindPath(answer.get(), {"system", "popups"})).find("starts anew"), std::string::npos);
}

TEST_F(PracticeServerTest, WhatCannotBeIsRefusedAndTheWorldStays) {
    TestPlayer player(frames, "cheat");
    player.Connect();
    player.Synchronise({}, true);
    // The code of an error is also the key of the text that the player reads, so each code that
    // the server sends must be found here.
    const Ref<Dictionary> texts = PracticeContent::Texts(Application::StreamingFolder(), "en");
    // Sends one command alone and returns the code of its refusal. An accepted command gives an
    // empty code, which the comparison at the call then reports.
    const auto refused = [&](const std::string& command) {
        const std::string code = TestPlayer::ErrorOf(player.Synchronise({command}));
        EXPECT_TRUE(texts->Contains(code)) << "the player reads " << code;
        return code;
    };
    // The move itself is possible, but it does not bring the claimed spice, so the whole command
    // is refused and not just that part.
    EXPECT_EQ(refused(Move(1, 13, "map/2/x=13,user/resources/spice=9999")), "changes_does_not_match");
    EXPECT_EQ(refused(Command(1, "make_me_rich", "")), "action_failed");
    // A day ahead of the server's clock is too far, although the move and its changes are right.
    EXPECT_EQ(refused(Command(1, "move", "map/2/x=13", 2, 13, DateTime::UtcNow().UnixSeconds() + 86400)), "wrong_time");
    // There is no such building.
    EXPECT_EQ(refused(Command(1, "upgrade", "", 77)), "action_failed");
    EXPECT_EQ(refused("{\"cmd\": "), "malformed_command");
    // The line belongs to "cheat", but the request names another user. The answer has to be an
    // error without a world.
    const Ref<Dictionary> other = player.Synchronise({}, true, "somebody else");
    EXPECT_EQ(TestPlayer::ErrorOf(other), "wrong_user");
    EXPECT_FALSE(other->Contains("world"));
    player.SessionId = "of the device before";
    EXPECT_EQ(refused(Move(1, 13, "map/2/x=13")), "session_is_over");
    // After all refusals the object still stands at -6, so none of them has left half a change
    // behind.
    EXPECT_EQ(X(player.Synchronise({}, true)), -6);
}

// His program shows a world that is not his until it begins anew. What he does there meanwhile is not lost.
TEST_F(PracticeServerTest, WhatFollowsARefusalCountsAsFarAsTheRulesAllowIt) {
    TestPlayer player(frames, "unlucky");
    player.Connect();
    player.Synchronise({}, true);
    // Counts the errors in an answer, with 0 both for an answer without errors and for none at
    // all.
    const auto errorsOf = [&](std::vector<std::string> commands, bool needsWorld = false) {
        const Ref<Dictionary> answer = player.Synchronise(std::move(commands), needsWorld);
        const Value* errors = answer ? FindPath(answer.get(), {"system", "errors"}) : nullptr;
        return errors ? errors->AsList()->Count() : 0;
    };
    // The move can be done, but the spice is wrong, as from a program whose world has drifted from
    // the server's.
    const std::string stale = "map/2/x=13,user/resources/spice=9999";
    // Only the first command is reported. The second is carried out despite its wrong claim, and
    // the impossible third is passed over without another error.
    EXPECT_EQ(errorsOf({Move(1, 12, stale), Move(2, 13, stale), Command(3, "upgrade", "", 77)}), 1);
    // Command 4 is applied before the world is put into the answer, hence 14. With this world the
    // player's program is up to date again.
    EXPECT_EQ(X(player.Synchronise({Move(4, 14, stale)}, true)), 14);
    EXPECT_EQ(errorsOf({Move(5, 13, stale)}), 1) << "His world is the true one now.";
}

// The answer with it may be lost. Then his program sends the same commands again, in another request.
TEST_F(PracticeServerTest, ARefusalIsToldAgainWhenTheCommandComesAgain) {
    TestPlayer player(frames, "deaf");
    player.Connect();
    player.Synchronise({}, true);
    // Adds the number that the client gives to an action, apart from the command counter. Here
    // action 7 has counter 1 and action 8 has counter 2.
    const auto numbered = [](int32_t number, const std::string& command) {
        const Value record = Json::Read(command);
        record.AsDictionary()->Set("action_num", number);
        return Json::Write(record);
    };
    const std::string stale = "map/2/x=13,user/resources/spice=9999";
    std::vector<std::string> commands{numbered(7, Move(1, 12, stale)), numbered(8, Move(2, 13, stale))};
    const auto told = [&](const std::vector<std::string>& sent) {
        return TestPlayer::ErrorOf(player.Synchronise(sent));
    };
    EXPECT_EQ(told(commands), "changes_does_not_match");
    EXPECT_EQ(told(commands), "changes_does_not_match");
    player.Hub = nullptr;
    server = nullptr;
    Start();
    player.Connect();
    // The first two have been judged by the old server and only the third is new. The refusal must
    // be told once more, and the new move must still count, which leaves the object at 14.
    commands.push_back(numbered(9, Move(3, 14, stale))); // He has gone on meanwhile.
    EXPECT_EQ(told(commands), "changes_does_not_match") << "The server died before it could answer.";
    EXPECT_EQ(X(player.Synchronise({}, true)), 14);
    // Action 7 was refused before, but he has fetched a world since. This 7 is another action and
    // must not get the old refusal.
    EXPECT_EQ(told({numbered(7, Move(4, 15, "map/2/x=15"))}), "") << "The next start counts its commands anew.";
}

TEST_F(PracticeServerTest, AFrameThatComesAgainEndsTheConnection) {
    TestPlayer player(frames, "victim");
    player.Connect();
    player.Synchronise({}, true);
    EXPECT_FALSE(player.Synchronise({Move(1, 13, "map/2/x=13")}));
    // Raw lies beneath the enciphering, so the bytes go out exactly as before, with a counter that
    // has been used already.
    frames.Await(player.Line->Raw->Write(player.Line->LastFrame));
    frames.Await(player.Hub->WaitForDisconnect());

    // Copied before Connect, which replaces the line and with it the last frame.
    const Bytes recorded = player.Line->LastFrame;
    player.Connect(); // the next connection does not take it either
    frames.Await(player.Line->Raw->Write(recorded));
    frames.Await(player.Hub->WaitForDisconnect());
}

TEST_F(PracticeServerTest, TwoPlayersChatDonateAndWatch) {
    TestPlayer one(frames, "one"), two(frames, "two");
    one.Connect();
    two.Connect();
    Halvex::ChatAddMessageRequest line;
    // The message is optional and empty at first, so it must be made before its fields are set.
    line.Message.emplace();
    line.Message->Message = "hello";
    line.Nonce = "n";
    line.Message->UserUid = Halvex::UserUid(one.Uid);
    line.Message->Locale = Halvex::Locale("en");
    EXPECT_EQ(frames.Await(one.Hub->ChatSquadAddMessageAsync(line)).Nonce, "n");
    Halvex::DonateUnitRequest donation;
    donation.RequesterName = Halvex::UserName(two.Name);
    donation.UnitCode = Halvex::UnitCode(1001);
    EXPECT_TRUE(frames.Await(one.Hub->DonateUnit(donation)).Success);
    donation.RequesterName = Halvex::UserName("nobody");
    // An unknown receiver is an ordinary answer without success, not an exception.
    EXPECT_FALSE(frames.Await(one.Hub->DonateUnit(donation)).Success);
    Halvex::InstantReplaySubscribeRequest watch;
    watch.SubscribeToUserName = Halvex::UserName(two.Name);
    EXPECT_FALSE(frames.Await(one.Hub->InstantReplaySubscribe(watch)).HasError());
    const auto heard = [&](const std::string& what) { return std::ranges::count(two.Heard, what) == 1; };
    // Three things that the first player did reach the second over his own connection, in their
    // own time, so they are awaited together and in no fixed order.
    EXPECT_TRUE(frames.Until([&] {
        return heard("squad: hello") && heard("received: 1001") && heard("watched by: " + one.Name);
    })) << testing::PrintToString(two.Heard);

    Halvex::ChatHistoryRequest history;
    history.Amount = 10;
    // Ten lines are asked for, but only one was written, and Amount tells how many came.
    EXPECT_EQ(frames.Await(two.Hub->ChatSquadHistoryAsync(history)).Amount, 1);
    Halvex::PrefsCreateOrUpdateKeyRequest note{"layout", "1;2;3"};
    frames.Await(one.Hub->PrefCreateOrUpdateKey(note));
    const auto found = frames.Await(one.Hub->PrefGetKey({"layout"})).KeyValuePair;
    EXPECT_EQ(found->Value, "1;2;3");
    // Notes belong to one player: the same key has no value for the other.
    EXPECT_EQ(frames.Await(two.Hub->PrefGetKey({"layout"})).KeyValuePair->Value, std::nullopt);
}

} // namespace
} // namespace orvanta

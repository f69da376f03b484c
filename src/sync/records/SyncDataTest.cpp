/*
 * Checks how server answers become records, and the helpers of some of those records. The first
 * tests feed JSON to SyncData::DeserializeFromString and pin down its tolerance: absent and null
 * keep defaults, a bad value costs just itself, and a few faults refuse the whole answer. Later
 * tests cover chat and inbox messages, squad event ranks, tournament comparison and the
 * matchmaking report, partly on records built by hand. The tests share no state, so they can run
 * in any order.
 */
#include "sync/records/SyncData.h"

#include "engine/base/Error.h"
#include "engine/base/text/Json.h"
#include "sync/records/Attack.h"
#include "sync/records/Badge.h"
#include "sync/records/ChatMessage.h"
#include "sync/records/InboxMessage.h"
#include "sync/records/MatchMakingDebug.h"
#include "sync/records/SquadEvent.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadTournament.h"
#include "sync/records/SystemResponse.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

// Both texts must give the same result: null counts as absent, and an unknown key is passed over
// without an error.
TEST(SyncDataTest, WhatIsAbsentOrNullKeepsItsDefault) {
    for (const char* json : {"{}", R"({"full_replay": null, "squads": null, "unknown": [1]})"}) {
        const Ref<SyncData> data = SyncData::DeserializeFromString(json);
        EXPECT_TRUE(data->full_replay);
        EXPECT_FALSE(data->system);
        EXPECT_FALSE(data->squads);
    }
    // The counterpart of the loop: a sent false must get through, or the true seen above would
    // prove nothing about defaults.
    EXPECT_FALSE(SyncData::DeserializeFromString(R"({"full_replay": false})")->full_replay);
}

TEST(SyncDataTest, ReadsRecordsOfAllKinds) {
    // "System" has a capital here and is lower case in the other tests; both must reach the field
    // system.
    const Ref<SyncData> data = SyncData::DeserializeFromString(R"({
        "System": {"request_num": 7, "squadwar_id": 0, "battle_type": "PVP", "download_time": 1700000000123,
                   "configs": {"config_parts": {"b": {"md5": "1"}, "a": {"md5": "2"}}},
                   "errors": [{"code": "no", "message": {"key": "k"}}],
                   "popups": [{"buttons": [{"action": "OpenShopShowDeduvas"}], "fame": {"old": 1, "new": 2}}]},
        "squads": {"17": {"name": "Aces", "badge": {"dc": 5, "b": "back", "Image": "ignored"},
                          "members": [{"name": "a", "squad": {"id": 1}}], "squad_war_state": 3}},
        "world": {"user": {"stats": {"minerals": 5, "spice": 3000000000}, "list": [1, 2], "mixed": [1, "a"]}},
        "attacks": []})");
    EXPECT_EQ(data->system->request_num, 7);
    // A sent 0 is a value, whereas the absent last_top_place in the next check is nullopt. Plain
    // numbers would lose this difference.
    EXPECT_EQ(data->system->squadwar_id, 0);
    EXPECT_EQ(data->system->last_top_place, std::nullopt);
    EXPECT_EQ(data->system->battle_type, EBattleType::PVP);
    // Milliseconds of this size exceed 32 bits, so the field has to be 64 bits wide.
    EXPECT_EQ(data->system->download_time, 1700000000123);
    // The parts stand as the server lists them.
    EXPECT_EQ(data->system->configs->config_parts->begin()->first, "b");
    EXPECT_EQ(data->system->errors[0]->message->Key, "k");
    const PopupParameters& popup = *data->system->popups[0];
    EXPECT_TRUE(popup.WaitTillPreloaderFinished());
    // The JSON key is "new" and the member is New, as C++ reserves the lower-case word.
    EXPECT_EQ(popup.fame->New, 2);
    EXPECT_EQ(popup.buttons[0]->icon_crystal_type, CrystalType::none);

    // Find leads to the stored Ref, so the first star gives the Ref and the second the record.
    const SquadInfo& squad = **data->squads->Find("17");
    // This enum arrives as the number 3, while battle_type above arrives as the name "PVP".
    // Renumbering SquadWarState would break the reading of answers.
    EXPECT_EQ(squad.squad_war_state, SquadWarState::active);
    // "dc" fills the first part and "b" the fifth. "Image" must leave no trace, and the parts that
    // were not sent stay 0 or empty.
    EXPECT_EQ(squad.badge->SquadBadge, (SquadBadge{5, 0, 0, {}, "back", {}}));
    // The member's JSON does not mention wars, so this true is a default.
    EXPECT_TRUE(squad.members[0]->participate_in_wars);
    // An empty list is present, unlike an absent one: both the optional and its emptiness are
    // checked.
    EXPECT_TRUE(data->attacks && data->attacks->empty());

    const Dictionary& user = *(*data->world)["user"].AsDictionary();
    // 5 is held as a 32-bit number, and 3000000000, being above 2147483647, as a 64-bit one.
    // Values of the two kinds are written differently in these checks.
    EXPECT_EQ((*user["stats"].AsDictionary())["minerals"], Value(5));
    EXPECT_EQ((*user["stats"].AsDictionary())["spice"], Value(int64_t(3000000000)));
    // A list of whole numbers alone reports Int as its element kind; one that mixes a number with
    // a text has no common kind and reports None.
    EXPECT_EQ(user["list"].AsList()->ElementKind(), ValueKind::Int);
    EXPECT_EQ(user["mixed"].AsList()->ElementKind(), ValueKind::None);
}

// Lists of records lose their nulls, so code that walks them meets no empty Ref from an answer.
// Raw data such as world keeps them.
TEST(SyncDataTest, ANullInAListOfRecordsIsNone) {
    const Ref<SyncData> data = SyncData::DeserializeFromString(R"({
        "system": {"errors": [null], "popups": [null, {"buttons": [null, {"action": "close"}]}]},
        "squads": {"2": {"members": [null, {"name": "a"}]}}, "attacks": [null],
        "world": {"list": [null]}})");
    EXPECT_TRUE(data->system->errors.empty());
    // ASSERT stops the test here if the size is wrong, because the next check indexes the first
    // popup.
    ASSERT_EQ(data->system->popups.size(), 1u);
    EXPECT_EQ(data->system->popups[0]->buttons.size(), 1u);
    EXPECT_EQ(data->squads->begin()->second->members.size(), 1u);
    EXPECT_TRUE(data->attacks && data->attacks->empty());
    // The data stays as it came.
    EXPECT_EQ((*data->world)["list"].AsList()->Count(), 1);
}

// The damage stays at the smallest level: a bad field falls back to its default, a bad entry
// leaves its list or table, and the neighbours are read as usual.
TEST(SyncDataTest, WhatDoesNotFitCostsOnlyItself) {
    const Ref<SyncData> data = SyncData::DeserializeFromString(R"({
        "full_replay": "perhaps", "remote_config": [], "battle_id": 5, "online_time": 3000000000,
        "system": {"request_num": 7, "battle_type": "Picnic",
                   "configs": {"locales": {"xx": {"md5": ["?"]}, "yy": 5, "en": {"md5": "1"}}}},
        "squads": {"17": {"name": "Aces", "members": [{"name": "a", "role": "Jester"}, "b", {"name": "c"}]}, "18": 3},
        "attacks": [{"id": "many", "stars": 2, "attack_info": {"101": 4, "102": "few"}}, [], {"id": 2}]})");
    EXPECT_TRUE(data->full_replay);
    EXPECT_FALSE(data->remote_config);
    EXPECT_EQ(data->battle_id, 5);
    // 3000000000 is too large for 32 bits. It must count as absent and not wrap round to a
    // negative number.
    EXPECT_EQ(data->online_time, 0);
    EXPECT_EQ(data->system->request_num, 7);
    // "Picnic" names no enumerator, so the optional stays unset.
    EXPECT_FALSE(data->system->battle_type);
    const auto& locales = data->system->configs->locales;
    // "xx" is a record with one bad field, so the record stays and md5 is empty. "yy" is the
    // number 5 and no record, so its key is missing altogether.
    EXPECT_EQ((*locales.Find("xx"))->md5, "");
    EXPECT_FALSE(locales.Contains("yy"));
    EXPECT_EQ((*locales.Find("en"))->md5, "1");

    EXPECT_FALSE(data->squads->Contains("18"));
    const SquadInfo& squad = **data->squads->Find("17");
    EXPECT_EQ(squad.name, "Aces");
    // Of three entries the text "b" goes. The member "a" stays although its role is unknown.
    ASSERT_EQ(squad.members.size(), 2u);
    EXPECT_EQ(squad.members[0]->name, "a");
    EXPECT_EQ(squad.members[1]->name, "c");
    // The empty list in the middle is no attack, so the third entry moves up to index 1.
    ASSERT_EQ(data->attacks->size(), 2u);
    EXPECT_EQ((*data->attacks)[0]->stars, 2);
    // In a table of numbers just the unreadable "few" is lost: 101 stays and 102 goes.
    EXPECT_EQ((*data->attacks)[0]->attack_info->Count(), 1);
    EXPECT_EQ((*data->attacks)[1]->id, 2);
}

// Three reasons to refuse an answer as a whole: text after the end of the JSON, a list in place of
// a record, and a request number that is none. The message must not repeat the content, since it
// may hold tokens.
TEST(SyncDataTest, RefusesWhatMayBeNoAnswerWithoutQuotingIt) {
    for (const char* json :
         {R"({"uid_token": "secret"} x)", R"(["secret"])", R"({"system": {"request_num": "secret"}})"}) {
        try {
            SyncData::DeserializeFromString(json);
            // Reached just when nothing was thrown, which is a failure in itself.
            ADD_FAILURE() << json;
        } catch (const Error& error) {
            EXPECT_EQ(error.Message().find("secret"), std::string::npos) << error.Message();
        }
    }
}

TEST(SyncDataTest, ChatMessagesTravelWithShortKeys) {
    const Value json = Json::Read(R"({"id": 5, "tp": 2, "s_n": "abc", "ts": 100, "fr": true, "type": 3})");
    ChatMessage message;
    ReadFields(*json.AsDictionary(), message);
    EXPECT_EQ(message.type, ChatMessageMode::DonateMessage);
    // The parts are joined without a separator: sender "abc", time 100 and id 5 give "abc1005".
    EXPECT_EQ(message.getIdent(), "abc1005");
    EXPECT_TRUE(message.IsItSameRequest("abc", false, 0));
    EXPECT_FALSE(message.IsItSameRequest("abc", true, 0));

    const Ref<Dictionary> written = WriteFields(message);
    // Writing must use the same short key as reading; the long name must not appear beside it.
    EXPECT_EQ((*written)["s_n"], Value("abc"));
    EXPECT_FALSE(written->Contains("sender_name"));

    // One message, a spinner, another message and a second request for a spinner. The size is 3
    // and not 4, and the spinner is last: the list holds a single spinner, which ends up behind
    // the newest message.
    ChatMessage::Messages list{New<ChatMessage>()};
    ChatMessage::AddSpinnerMessage(list);
    list.push_back(New<ChatMessage>());
    ChatMessage::AddSpinnerMessage(list);
    EXPECT_EQ(list.size(), 3u);
    EXPECT_EQ(list.back()->type, ChatMessageMode::Spinner);
}

TEST(SyncDataTest, AMessageOfTheInboxIsKnownWhateverTimeItShows) {
    const auto idOf = [](const char* text, int32_t code) {
        InboxMessage message;
        message.text = text;
        message.code = code;
        return message.GetId();
    };
    // The two texts differ just in the number between #@ and ##, which must not enter the id. The
    // code does count, as the next check shows.
    EXPECT_EQ(idOf("ends in #@1700000000##", 1), idOf("ends in #@1800000000##", 1));
    EXPECT_NE(idOf("ends", 1), idOf("ends", 2));
}

TEST(SyncDataTest, RanksOfTheSquadEvent) {
    std::vector<Ref<SquadEventTournamentDataTable>> rows;
    // The old points 9, 3 and 5 give the old order Beta, Gamma, alpha. The new points 5, 5 and 7
    // put Gamma first and leave the other two level.
    for (const auto& [name, old, points] : {std::tuple{"Beta", 9, 5}, {"alpha", 3, 5}, {"Gamma", 5, 7}}) {
        rows.push_back(New<SquadEventTournamentDataTable>());
        rows.back()->name = name;
        rows.back()->old_points = old;
        rows.back()->points = points;
    }
    SquadEventTournamentDataTable::SortTopSquadEventItemsByPoints(rows);
    // Each row holds name, rank and change, where a positive change is a climb. Gamma goes from 2
    // to 1 (+1), alpha from 3 to 2 (+1) and Beta from 1 to 3 (-2). The level pair still gets
    // separate ranks, with alpha first.
    const std::tuple<std::string, int32_t, int32_t> expected[] = {{"Gamma", 1, 1}, {"alpha", 2, 1}, {"Beta", 3, -2}};
    for (size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(std::tuple(rows[i]->name, rows[i]->Rank, rows[i]->PositionChange), expected[i]);
    }
}

TEST(SyncDataTest, TournamentsAreComparedByWhatTheyMean) {
    SquadTournamentInfo a, b;
    // A multiplier of 1 changes nothing, so it equals one that was never set; 1.1 does not.
    b.newbee_multi = 1;
    EXPECT_TRUE(SquadTournamentInfo::Equals(&a, &b));
    b.newbee_multi = 1.1f;
    EXPECT_FALSE(SquadTournamentInfo::Equals(&a, &b));
    b = a;
    // Here an unset score and a score of 0 are different things, unlike the multiplier above.
    b.score = 0;
    EXPECT_FALSE(SquadTournamentInfo::Equals(&a, &b));
    EXPECT_FALSE(SquadTournamentInfo::Equals(&a, nullptr));
    SquadsTournamentTrophies trophies;
    trophies.win_1 = 10;
    trophies.on_lose_attacker_lose = -5;
    // 1 selects win_1. Both 0 and the out-of-range 6 fall back to on_lose_attacker_lose, here -5.
    EXPECT_EQ(trophies.GetTournamentScore(1), 10);
    EXPECT_EQ(trophies.GetTournamentScore(0), -5);
    EXPECT_EQ(trophies.GetTournamentScore(6), -5);
}

TEST(SyncDataTest, DownloadsWarsAndRewardsArriveWhole) {
    // Holds squad_tournament and squadTournament side by side to show that neither is taken for
    // the other. The numbers differ between sibling records, so a mix-up of current and last would
    // be noticed.
    const Ref<SyncData> data = SyncData::DeserializeFromString(R"({
        "system": {"configs": {"main": {"config_url": "a", "full_url": "b", "md5": "c"}}},
        "squad_war": {"current": {"id": 4}, "last": {"id": 3}},
        "squad_tournament": {"current": {"id": 6}, "last": {"id": 5}, "best_squad_user_place": 2},
        "squadTournament": {"tournamentId": 6, "previousTournamentId": 5},
        "event_squads": {"reward": {"first_place": {"points": 9}, "current": {"points": 8}, "next": {"points": 7}}}})");
    EXPECT_EQ(data->system->configs->main->config_url, "a");
    EXPECT_EQ(data->system->configs->main->full_url, "b");
    EXPECT_EQ(data->squad_war->current->id, 4);
    EXPECT_EQ(data->squad_tournament->current->id, 6);
    EXPECT_EQ(data->squad_tournament->best_squad_user_place, 2);
    EXPECT_EQ(data->squadTournament->tournamentId, 6);
    EXPECT_EQ(data->event_squads->reward->first_place->points, 9);
    EXPECT_EQ(data->event_squads->reward->current->points, 8);
}

TEST(SyncDataTest, TheMatchmakersAccount) {
    // The report starts with the last entry of allResults as the main result; the earlier one
    // follows as skipped. The parameter "a" is null and is left out, so the rule shows just [b:
    // 3]. The run of spaces and a tab in the query shrinks to one space.
    const Ref<SyncData> data =
        SyncData::DeserializeFromString(R"({"debug": {"matchmaking": {"serviceResult": {"debug": {
        "inputParams": {"fame": 5},
        "allResults": [{"name": "first", "statName": "f"},
                       {"name": "last", "statName": "l", "result": {
                           "ruleSet": {"name": "set", "rules": [{"description": "near", "conditions": [
                               {"params": [{"name": "a", "value": null}, {"name": "b", "value": 3}]}]}]},
                           "runnerResult": {"searches": 2, "debug": {"query": {"parsed": "select \t  x"}}}}}]}}}}})");
    EXPECT_EQ(data->debug->GetRulesAsText(), "#BInput:## {\"fame\":5}\n"
                                             "\n\n=======\n#RMain Result##\n#BName:##  last\n#BStat name:##  l\n"
                                             "#BRuleset:## set\n\n#BRule:## near #Y[b: 3]## "
                                             "\n#BRunnerResult## searches: 2"
                                             "\n#BRunnerResult## parsed query: #Y<size=92%>select x</size>##"
                                             "\n\n=======\n#RSkipped result (no opponent)##\n#BName:##  first\n"
                                             "#BStat name:##  f\n");
    // A record without any content must give a readable line and not fail on its unset parts.
    EXPECT_EQ(MatchMakingDebug().GetRulesAsText(), "No debug data\n");
}

} // namespace
} // namespace orvanta

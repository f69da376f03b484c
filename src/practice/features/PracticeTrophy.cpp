/*
 * Once a second, looks up which invasion the game's content has running now and brings the
 * players' star counts in the hub's online records up to date. The campaign and end time last seen
 * are stored in the kept state, and a change of the end time is what triggers the payment. Squad
 * totals are then summed from those online records, so counting has to have happened while the
 * invasion ran. The payment itself is a letter that the player collects.
 */
#include "core/collections/DictionaryUtils.h"
#include "engine/base/tasks/Frame.h"
#include "features/campaign/InvasionCampaignHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "net/messages/OnlineRecord.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeHub.h"
#include "practice/PracticeLetters.h"
#include "practice/PracticePlayer.h"
#include "practice/squads/PracticeSquads.h"

namespace orvanta {
namespace {

using rules::Int;
using rules::Record;

// The stars that a squad's members win in an invasion fill its trophy. When the invasion is over, each of them who has
// helped gets his share by letter.
class PracticeTrophy : public PracticeFeature {
public:
    // The loop runs detached from here on; the server's Life token is what ends it.
    explicit PracticeTrophy(const Server& server) : _game(server.Game), _hub(server.Hub) {
        Watch(server.Life).Forget();
    }

private:
    // Campaign 0 stands for no invasion. End is in Unix seconds and tells two runs of one campaign
    // apart.
    struct Invasion {
        int32_t Campaign = 0, End = 0;
    };

    Task<> Watch(CancellationToken life);
    Invasion Present() const;
    void CountStars(const PracticePlayer& player, int32_t campaign);
    void Pay(PracticePlayer& player, int32_t campaign);
    int32_t StarsOf(const std::string& player, int32_t campaign) const;
    // The callers dereference the result at once, so the sections they name must exist in the
    // content.
    const Dictionary* Section(std::string_view name) const { return (*_game.Content().Config())[name].AsDictionary(); }

    PracticeGame& _game;
    PracticeHub& _hub;
};

Task<> PracticeTrophy::Watch(CancellationToken life) {
    while (!co_await Frame::Delay(1, TimeKind::Real, life).Quietly()) {
        // Nothing is noted on a skipped pass, so an invasion that ends meanwhile is still
        // recognised on a later one.
        if (!_game.AreRulesCurrent()) continue;
        const Invasion present = Present();
        Dictionary& kept = *_game.State().Kept;
        const int32_t last = Int(kept, "invasion", 0);
        // Compares the end and not the campaign, so a campaign that returns with a new end also
        // counts as over. Say 7 is kept with end 1000: at second 1000 Present() gives zeros, 0
        // differs from 1000, and campaign 7 is paid. The zeros are then stored, so the next pass
        // finds last == 0 and doesn't pay again.
        const bool isOver = last != 0 && Int(kept, "invasion_end", 0) != present.End;
        for (const auto& [uid, player] : _game.State().Players) {
            if (isOver) Pay(*player, last);
            if (present.Campaign != 0) CountStars(*player, present.Campaign);
        }
        kept.Set("invasion", present.Campaign);
        kept.Set("invasion_end", present.End);
    }
}

PracticeTrophy::Invasion PracticeTrophy::Present() const {
    const auto now = static_cast<int32_t>(_game.NowMilliseconds() / 1000);
    for (const int32_t code : InvasionCampaignHelper::INVASION_ASTEROIDS) {
        const Dictionary& item = *(*Section("items"))[std::to_string(code)].AsDictionary();
        const int32_t end = Int(item, "campaign_end", 0);
        // The end is exclusive: in the second of campaign_end the invasion is already over. If
        // several are running, the first in the list of asteroids wins.
        if (Int(item, "campaign_start", 0) <= now && now < end) return {Int(item, "campaign_id", 0), end};
    }
    return {};
}

// Missions that were won in an earlier invasion of this campaign don't count.
void PracticeTrophy::CountStars(const PracticePlayer& player, int32_t campaign) {
    int32_t stars = 0;
    const std::string key = std::to_string(campaign);
    for (const auto& [code, mission] : *Section("campaign_missions")) {
        if (Int(*mission.AsDictionary(), "campaign_id", 0) != campaign) continue;
        if (DictionaryUtils::Get(*player.World, "invasion", key, code) != 0)
            stars += DictionaryUtils::Get(*player.World, "pve", code, "stars");
    }
    // An unchanged count leaves the online record alone, so the pass each second costs no needless
    // change. Someone without stars compares equal to the 0 of a missing record and gets no entry.
    if (player.IsGuest || stars == StarsOf(player.Name, campaign)) return;
    _hub.ChangeOnline(player.Name, [&](Halvex::OnlineRecordData& record) {
        (record.InvasionStars ? *record.InvasionStars : record.InvasionStars.emplace())[key] = stars;
    });
}

// A player unknown to the hub, one without any stars and one without stars in this campaign all
// give 0, so callers need no checks of their own.
int32_t PracticeTrophy::StarsOf(const std::string& player, int32_t campaign) const {
    const auto known = _hub.Onlines().find(player);
    if (known == _hub.Onlines().end() || !known->second.InvasionStars) return 0;
    const int32_t* stars = known->second.InvasionStars->Find(std::to_string(campaign));
    return stars ? *stars : 0;
}

void PracticeTrophy::Pay(PracticePlayer& player, int32_t campaign) {
    const PracticeSquad* squad = _game.Squads().Of(player.Name);
    if (!squad || StarsOf(player.Name, campaign) == 0) return;
    int32_t stars = 0;
    // The squad is taken as it stands at the moment of payment: the stars of someone who has left
    // are not in the sum.
    for (const PracticeMember& member : squad->Members) stars += StarsOf(member.Name, campaign);
    const Dictionary* reached = nullptr;
    // The last match wins, so the levels must be listed by rising stars_total. With levels at 10,
    // 50 and 200, a squad with 120 stars reaches the one at 50.
    for (const auto& [level, value] : *Section("invasion_squad_rewards"))
        if (Int(*value.AsDictionary(), "stars_total", 0) <= stars) reached = value.AsDictionary();
    // The value stored under upgrade 40100 is itself the code of an item, and that item holds the
    // player's percentage. Members of one squad can therefore get different shares of the same
    // reward.
    const std::string center = std::to_string(DictionaryUtils::Get(*player.World, "user", "upgrades", "40100"));
    const Dictionary* item = (*Section("items"))[center].AsDictionary();
    const int32_t percent = DictionaryUtils::GetIntOrDefault(item, "invasion_squad_reward_coef", 0);
    if (!reached || percent == 0) return;
    // Multiplies before dividing, since percent / 100 alone would be 0 for anything under 100. The
    // rest is dropped: 25 percent of 1510 gives 377.
    const auto share = [&](const char* good) { return Int(*reached, good, 0) * percent / 100; };
    PracticeLetters(player).Add(Record({{"cmd", "take_squad_event_reward"},
                                        {"object_code", 40101},
                                        {"object_id", 1},
                                        {"minerals", share("minerals")},
                                        {"uranium", share("uranium")},
                                        {"gold_ore", 0},
                                        {"is_first", 0}}),
                                Record({{"title", "fsqc_trophy_info_title"},
                                        {"text", "practice_trophy_share"},
                                        {"show_button", true},
                                        {"button_text", "fso_collect"}}));
}

const PracticeFeature::Registered<PracticeTrophy> feature;

} // namespace
} // namespace orvanta

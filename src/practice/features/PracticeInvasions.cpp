#include "core/collections/DictionaryUtils.h"
#include "features/campaign/InvasionCampaignHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "net/messages/OnlineRecord.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticeConfig.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeHub.h"
#include "practice/PracticeLetters.h"
#include "practice/PracticePlayer.h"
#include "practice/squads/PracticeSquads.h"

namespace orvanta {
namespace {

using rules::Int;

constexpr int32_t lastBattles = 300; // Who has begun one in time may still win it.
constexpr int32_t week = 7 * 86400;

// The stars that a squad's members win in an invasion fill its trophy. When the invasion is over, each of them who has
// helped gets his share by letter. The prizes of the camps are the rules' affair (space.lua).
class PracticeInvasions : public PracticeFeature {
public:
    explicit PracticeInvasions(const Server& server) : _game(server.Game), _hub(server.Hub) {
        _game.Agenda().On(end, [this](const PracticeAppointment& invasion) {
            Close(invasion.Key, Int(invasion.Agreed));
            Plan(Now());
        });
        for (const Dictionary* item : Asteroids()) TakeOver((*item)["campaign_id"].ToText());
        Plan(Now() - week); // An older game may not have closed the last ones.
        _game.OnRequest([this](PracticeExchange& exchange) { CountStars(exchange.Player); });
    }

private:
    static constexpr const char* end = "an invasion's trophy"; // in the agenda, with the invasion's start
    int32_t Now() const { return static_cast<int32_t>(_game.NowMilliseconds() / 1000); }
    const Dictionary* Section(std::string_view name) const { return (*_game.Content().Config())[name].AsDictionary(); }

    std::vector<const Dictionary*> Asteroids() const;
    void Plan(int32_t from);
    void TakeOver(const std::string& campaign);
    void Close(const std::string& campaign, int32_t start);
    void CountStars(const PracticePlayer& player);
    void SetStars(const PracticePlayer& player, const std::string& campaign, int32_t stars);
    int32_t StarsOf(const std::string& player, const std::string& campaign) const;
    void PayShare(PracticePlayer& player, const std::string& campaign);

    PracticeGame& _game;
    PracticeHub& _hub;
};

std::vector<const Dictionary*> PracticeInvasions::Asteroids() const {
    std::vector<const Dictionary*> items;
    for (const int32_t code : InvasionCampaignHelper::INVASION_ASTEROIDS)
        items.push_back((*Section("items"))[std::to_string(code)].AsDictionary());
    return items;
}

// The worlds know an invasion by its start.
static int32_t StartIn(const PracticePlayer& player, const std::string& campaign) {
    return DictionaryUtils::Get(*player.World, "invasion", campaign, "began");
}

// Each comes every week.
void PracticeInvasions::Plan(int32_t from) {
    for (const Dictionary* item : Asteroids()) {
        const std::string campaign = (*item)["campaign_id"].ToText();
        const int32_t length = Int(*item, "campaign_end") - Int(*item, "campaign_start") + lastBattles;
        const auto at = static_cast<int32_t>(PracticeConfig::NextOf(Int(*item, "campaign_end") + lastBattles, from));
        if (!_game.Agenda().Find(end, campaign)) _game.Agenda().Add(at, end, campaign, at - length);
    }
}

// Older games sent the prizes of the camps with the trophy, when they took the stars back, and left them claimable.
void PracticeInvasions::TakeOver(const std::string& campaign) {
    constexpr const char* olderEnd = "end of an invasion";
    constexpr int32_t claimable = 1, claimed = 2;
    const PracticeAppointment* next = _game.Agenda().Find(olderEnd, campaign);
    if (!next) return;
    for (const auto& [uid, player] : _game.State().Players) {
        const int32_t start = StartIn(*player, campaign);
        if (start == 0 || start >= Int(next->Agreed) || StarsOf(player->Name, campaign) != 0) continue;
        Dictionary& camps = *FindPath(player->World.get(), {"invasion", campaign})->AsDictionary();
        for (const auto& [mission, value] : *Section("campaign_missions"))
            if (Int(camps, mission, 0) == claimable) camps.Set(mission, claimed);
    }
    _game.Agenda().Remove(olderEnd, campaign);
}

void PracticeInvasions::Close(const std::string& campaign, int32_t start) {
    std::vector<PracticePlayer*> helpers;
    for (const auto& [uid, player] : _game.State().Players)
        if (StarsOf(player->Name, campaign) != 0 && StartIn(*player, campaign) <= start)
            helpers.push_back(player.get());
    for (PracticePlayer* player : helpers) PayShare(*player, campaign);
    for (const PracticePlayer* player : helpers) SetStars(*player, campaign, 0);
}

// Whoever has begun a battle in time may still win it, also when the next week's dates are known by then.
void PracticeInvasions::CountStars(const PracticePlayer& player) {
    if (player.IsGuest) return;
    for (const Dictionary* item : Asteroids()) {
        const std::string campaign = (*item)["campaign_id"].ToText();
        const PracticeAppointment* next = _game.Agenda().Find(end, campaign);
        if (!next || StartIn(player, campaign) != Int(next->Agreed)) continue;
        int32_t stars = 0;
        for (const auto& [mission, value] : *Section("campaign_missions"))
            if ((*value.AsDictionary())["campaign_id"].ToText() == campaign &&
                DictionaryUtils::Get(*player.World, "invasion", campaign, mission) != 0)
                stars += DictionaryUtils::Get(*player.World, "pve", mission, "stars");
        SetStars(player, campaign, stars);
    }
}

void PracticeInvasions::SetStars(const PracticePlayer& player, const std::string& campaign, int32_t stars) {
    if (stars == StarsOf(player.Name, campaign)) return;
    _hub.ChangeOnline(player.Name, [&](Halvex::OnlineRecordData& record) {
        (record.InvasionStars ? *record.InvasionStars : record.InvasionStars.emplace())[campaign] = stars;
    });
}

int32_t PracticeInvasions::StarsOf(const std::string& player, const std::string& campaign) const {
    const auto known = _hub.Onlines().find(player);
    if (known == _hub.Onlines().end() || !known->second.InvasionStars) return 0;
    return known->second.InvasionStars->Get(campaign, 0);
}

void PracticeInvasions::PayShare(PracticePlayer& player, const std::string& campaign) {
    const PracticeSquad* squad = _game.Squads().Of(player.Name);
    if (!squad) return;
    int32_t stars = 0;
    for (const PracticeMember& member : squad->Members) stars += StarsOf(member.Name, campaign);
    const Dictionary* reached = nullptr;
    for (const auto& [level, value] : *Section("invasion_squad_rewards"))
        if (Int(*value.AsDictionary(), "stars_total", 0) <= stars) reached = value.AsDictionary();
    const std::string center = std::to_string(DictionaryUtils::Get(*player.World, "user", "upgrades", "40100"));
    const Dictionary* item = (*Section("items"))[center].AsDictionary();
    const int32_t percent = DictionaryUtils::GetIntOrDefault(item, "invasion_squad_reward_coef", 0);
    if (!reached || percent == 0) return;
    const auto share = [&](const char* good) { return Int(*reached, good, 0) * percent / 100; };
    PracticeLetters(_game, player)
        .AddShare({share("minerals"), share("uranium")}, "fsqc_trophy_info_title", "practice_trophy_part");
}

const PracticeFeature::Registered<PracticeInvasions> feature;

} // namespace
} // namespace orvanta

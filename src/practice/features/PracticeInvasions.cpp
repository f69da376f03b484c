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

// The stars that a squad's members win in an invasion fill its trophy. When the invasion is over, each of them who has
// helped gets his share by letter, and whoever has left prizes in the camps gets those.
class PracticeInvasions : public PracticeFeature {
public:
    explicit PracticeInvasions(const Server& server) : _game(server.Game), _hub(server.Hub) {
        _game.Agenda().On(end, [this](const PracticeAppointment& invasion) {
            Close(rules::Int(invasion.Key), rules::Int(invasion.Agreed));
            Plan();
        });
        Plan();
        _game.OnRequest([this](PracticeExchange& exchange) { CountStars(exchange.Player); });
    }

private:
    static constexpr const char* end = "end of an invasion"; // in the agenda
    int32_t Now() const { return static_cast<int32_t>(_game.NowMilliseconds() / 1000); }
    const Dictionary* Section(std::string_view name) const { return (*_game.Content().Config())[name].AsDictionary(); }

    std::vector<const Dictionary*> Asteroids() const;
    void Plan();
    void Close(int32_t campaign, int32_t start);
    void CountStars(const PracticePlayer& player);
    void SetStars(const PracticePlayer& player, int32_t campaign, int32_t stars);
    int32_t StarsOf(const std::string& player, int32_t campaign) const;
    void PayShare(PracticePlayer& player, int32_t campaign);
    void SendPrizes(PracticePlayer& player, int32_t campaign);

    PracticeGame& _game;
    PracticeHub& _hub;
};

std::vector<const Dictionary*> PracticeInvasions::Asteroids() const {
    std::vector<const Dictionary*> items;
    for (const int32_t code : InvasionCampaignHelper::INVASION_ASTEROIDS)
        items.push_back((*Section("items"))[std::to_string(code)].AsDictionary());
    return items;
}

// Each comes every week, and its worlds know it by its start.
void PracticeInvasions::Plan() {
    for (const Dictionary* item : Asteroids()) {
        const std::string campaign = (*item)["campaign_id"].ToText();
        const int32_t length = Int(*item, "campaign_end") - Int(*item, "campaign_start") + lastBattles;
        const auto at = static_cast<int32_t>(PracticeConfig::NextOf(Int(*item, "campaign_end") + lastBattles, Now()));
        if (!_game.Agenda().Find(end, campaign)) _game.Agenda().Add(at, end, campaign, at - length);
    }
}

// What a world holds of a campaign may be of an earlier invasion.
static bool TookPart(const PracticePlayer& player, int32_t campaign, int32_t start) {
    return DictionaryUtils::Get(*player.World, "invasion", std::to_string(campaign), "began") == start;
}

void PracticeInvasions::Close(int32_t campaign, int32_t start) {
    for (const auto& [uid, player] : _game.State().Players) {
        if (!TookPart(*player, campaign, start)) continue;
        PayShare(*player, campaign);
        SendPrizes(*player, campaign);
    }
    for (const auto& [uid, player] : _game.State().Players) SetStars(*player, campaign, 0);
}

// ---- The squad's trophy

void PracticeInvasions::CountStars(const PracticePlayer& player) {
    if (player.IsGuest) return;
    for (const Dictionary* item : Asteroids()) {
        const int32_t campaign = Int(*item, "campaign_id");
        const bool isOver = Now() >= Int(*item, "campaign_end") + lastBattles;
        if (isOver || !TookPart(player, campaign, Int(*item, "campaign_start"))) continue;
        int32_t stars = 0;
        for (const auto& [mission, value] : *Section("campaign_missions"))
            if (Int(*value.AsDictionary(), "campaign_id", 0) == campaign &&
                DictionaryUtils::Get(*player.World, "invasion", std::to_string(campaign), mission) != 0)
                stars += DictionaryUtils::Get(*player.World, "pve", mission, "stars");
        SetStars(player, campaign, stars);
    }
}

void PracticeInvasions::SetStars(const PracticePlayer& player, int32_t campaign, int32_t stars) {
    if (stars == StarsOf(player.Name, campaign)) return;
    _hub.ChangeOnline(player.Name, [&](Halvex::OnlineRecordData& record) {
        (record.InvasionStars ? *record.InvasionStars : record.InvasionStars.emplace())[std::to_string(campaign)] =
            stars;
    });
}

int32_t PracticeInvasions::StarsOf(const std::string& player, int32_t campaign) const {
    const auto known = _hub.Onlines().find(player);
    if (known == _hub.Onlines().end() || !known->second.InvasionStars) return 0;
    return known->second.InvasionStars->Get(std::to_string(campaign), 0);
}

void PracticeInvasions::PayShare(PracticePlayer& player, int32_t campaign) {
    const PracticeSquad* squad = _game.Squads().Of(player.Name);
    if (!squad || StarsOf(player.Name, campaign) == 0) return;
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

// ---- Prizes of the camps. From now on the rules refuse to pay them out there.

void PracticeInvasions::SendPrizes(PracticePlayer& player, int32_t campaign) {
    constexpr int32_t claimable = 1;
    constexpr std::pair<const char*, const char*> goods[] = {{"spice", "checkpoint_reward"},
                                                             {"minerals", "checkpoint_reward_minerals"},
                                                             {"uranium", "checkpoint_reward_uranium"},
                                                             {"gold_ore", "checkpoint_reward_gold_ore"}};
    for (const auto& [good, prize] : goods) {
        int32_t sum = 0;
        for (const auto& [mission, value] : *Section("campaign_missions"))
            if (DictionaryUtils::Get(*player.World, "invasion", std::to_string(campaign), mission) == claimable)
                sum += Int(*value.AsDictionary(), prize, 0);
        if (sum == 0) continue;
        PracticeLetters(_game, player)
            .AddReward(std::string(good) + " " + std::to_string(sum), "practice_unclaimed_title", "practice_unclaimed");
    }
}

const PracticeFeature::Registered<PracticeInvasions> feature;

} // namespace
} // namespace orvanta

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
// helped gets his share by letter. The prizes of the camps are the rules' affair (space.lua).
class PracticeInvasions : public PracticeFeature {
public:
    explicit PracticeInvasions(const Server& server) : _game(server.Game), _hub(server.Hub) {
        _game.Agenda().On(end, [this](const PracticeAppointment& invasion) {
            Close(invasion.Key, Int(invasion.Agreed));
            Plan();
        });
        for (const Dictionary* item : Asteroids()) TakeOver(*item);
        for (const char* former : {"invasion", "invasion_end"}) _game.State().Kept->Remove(former);
        Plan();
        _game.OnRequest([this](PracticeExchange& exchange) { CountStars(exchange.Player); });
        _game.OnAnswer([this](PracticeExchange& exchange) {
            if (!exchange.NeedsWorld) return;
            CountStars(exchange.Player); // All of his battles have been reckoned by now.
            PayLate(exchange.Player);
        });
    }

private:
    static constexpr const char* end = "an invasion's trophy"; // in the agenda, with the invasion's start
    // of what a player keeps: the stars of the others in his squad at the end, and those of his own that were paid. A
    // battle that was cut off may bring more.
    static std::string LateKey(const std::string& campaign) { return "late_trophy_" + campaign; }
    static std::string PaidKey(const std::string& campaign) { return "paid_trophy_" + campaign; }
    static constexpr int32_t none = -1; // The trophy's first level takes no star at all.
    int32_t Now() const { return static_cast<int32_t>(_game.NowMilliseconds() / 1000); }
    const Dictionary* Section(std::string_view name) const { return (*_game.Content().Config())[name].AsDictionary(); }

    std::vector<const Dictionary*> Asteroids() const;
    void Plan();
    void TakeOver(const Dictionary& item);
    void SendPacks(PracticePlayer& player, const std::string& campaign);
    void Close(const std::string& campaign, int32_t start);
    int32_t Count(const PracticePlayer& player, const std::string& campaign) const;
    bool IsInPresent(const PracticePlayer& player, const std::string& campaign) const; // whose trophy is still to come
    void CountStars(const PracticePlayer& player);
    void SetStars(const PracticePlayer& player, const std::string& campaign, int32_t stars);
    int32_t StarsOf(const std::string& player, const std::string& campaign) const;
    int32_t StarsOfSquad(const PracticePlayer& player, const std::string& campaign);
    int32_t TrophyOf(int32_t stars, const char* good) const;
    void PayShare(PracticePlayer& player, int32_t stars, int32_t paidStars = none);
    void PayLate(PracticePlayer& player);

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
void PracticeInvasions::Plan() {
    for (const Dictionary* item : Asteroids()) {
        const std::string campaign = (*item)["campaign_id"].ToText();
        const int32_t length = Int(*item, "campaign_end") - Int(*item, "campaign_start") + lastBattles;
        const auto at = static_cast<int32_t>(PracticeConfig::NextOf(Int(*item, "campaign_end") + lastBattles, Now()));
        if (!_game.Agenda().Find(end, campaign)) _game.Agenda().Add(at, end, campaign, at - length);
    }
}

// The first games noted the invasion whose trophy they had still to pay, and never took the stars back. Those after
// them planned each end, and forgot what was noted. They sent the prizes of the camps then, too, but no packs of cards,
// and left them claimable.
void PracticeInvasions::TakeOver(const Dictionary& item) {
    constexpr const char* formerEnd = "end of an invasion";
    const std::string campaign = item["campaign_id"].ToText();
    PracticeAgenda& agenda = _game.Agenda();
    if (agenda.Find(end, campaign)) return;
    const Dictionary& kept = *_game.State().Kept;
    const int32_t length = Int(item, "campaign_end") - Int(item, "campaign_start");
    const int32_t unpaid = kept["invasion"].ToText() == campaign ? Int(kept, "invasion_end") - length : 0;
    const PracticeAppointment* planned = agenda.Find(formerEnd, campaign);
    const int32_t present = planned ? Int(planned->Agreed) : unpaid;
    for (const auto& [uid, player] : _game.State().Players) {
        const int32_t start = StartIn(*player, campaign);
        if (present != 0 && start >= present) continue;
        if (planned && StarsOf(player->Name, campaign) == 0) SendPacks(*player, campaign);
        if (start != unpaid) SetStars(*player, campaign, 0);
    }
    if (present != 0) agenda.Add(present + length + lastBattles, end, campaign, present);
    agenda.Remove(formerEnd, campaign);
}

void PracticeInvasions::SendPacks(PracticePlayer& player, const std::string& campaign) {
    constexpr int32_t claimable = 1, claimed = 2;
    const Value* camps = FindPath(player.World.get(), {"invasion", campaign});
    for (const auto& [mission, value] : *Section("campaign_missions")) {
        if (!camps || Int(*camps->AsDictionary(), mission, 0) != claimable) continue;
        camps->AsDictionary()->Set(mission, claimed);
        if (const Value* pack = value.AsDictionary()->Find("checkpoint_reward_containers"))
            PracticeLetters(_game, player)
                .AddReward("cards_chest " + pack->ToText() + " 1", "practice_unclaimed_title", "practice_unclaimed");
    }
}

// What he has won in a battle that was cut off is known only when he returns. His world may know the next invasion
// already, but the squad has counted no star of it yet.
void PracticeInvasions::Close(const std::string& campaign, int32_t start) {
    std::vector<PracticePlayer*> helpers;
    for (const auto& [uid, player] : _game.State().Players) {
        const int32_t own = StarsOf(player->Name, campaign);
        if (own != 0) helpers.push_back(player.get());
        if (StartIn(*player, campaign) != start) continue;
        player->Kept->Set(LateKey(campaign), StarsOfSquad(*player, campaign) - own);
        player->Kept->Set(PaidKey(campaign), own);
    }
    for (PracticePlayer* player : helpers) PayShare(*player, StarsOfSquad(*player, campaign));
    for (const PracticePlayer* player : helpers) SetStars(*player, campaign, 0);
}

void PracticeInvasions::PayLate(PracticePlayer& player) {
    for (const Dictionary* item : Asteroids()) {
        const std::string campaign = (*item)["campaign_id"].ToText();
        if (!player.Kept->Contains(LateKey(campaign))) continue;
        const int32_t others = Int(*player.Kept, LateKey(campaign)), paid = Int(*player.Kept, PaidKey(campaign), 0),
                      stars = Count(player, campaign);
        if (stars > paid && !IsInPresent(player, campaign))
            PayShare(player, others + stars, paid == 0 ? none : others + paid);
        player.Kept->Remove(LateKey(campaign));
        player.Kept->Remove(PaidKey(campaign));
    }
}

// ---- Stars

int32_t PracticeInvasions::Count(const PracticePlayer& player, const std::string& campaign) const {
    int32_t stars = 0;
    for (const auto& [mission, value] : *Section("campaign_missions"))
        if ((*value.AsDictionary())["campaign_id"].ToText() == campaign &&
            DictionaryUtils::Get(*player.World, "invasion", campaign, mission) != 0)
            stars += DictionaryUtils::Get(*player.World, "pve", mission, "stars");
    return stars;
}

bool PracticeInvasions::IsInPresent(const PracticePlayer& player, const std::string& campaign) const {
    const PracticeAppointment* next = _game.Agenda().Find(end, campaign);
    return next && StartIn(player, campaign) == Int(next->Agreed);
}

// Whoever has begun a battle in time may still win it, also when the next week's dates are known by then.
void PracticeInvasions::CountStars(const PracticePlayer& player) {
    if (player.IsGuest) return;
    for (const Dictionary* item : Asteroids()) {
        const std::string campaign = (*item)["campaign_id"].ToText();
        if (IsInPresent(player, campaign)) SetStars(player, campaign, Count(player, campaign));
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

int32_t PracticeInvasions::StarsOfSquad(const PracticePlayer& player, const std::string& campaign) {
    int32_t stars = 0;
    if (const PracticeSquad* squad = _game.Squads().Of(player.Name))
        for (const PracticeMember& member : squad->Members) stars += StarsOf(member.Name, campaign);
    return stars;
}

int32_t PracticeInvasions::TrophyOf(int32_t stars, const char* good) const {
    int32_t amount = 0;
    for (const auto& [level, value] : *Section("invasion_squad_rewards"))
        if (Int(*value.AsDictionary(), "stars_total", 0) <= stars) amount = Int(*value.AsDictionary(), good, 0);
    return amount;
}

void PracticeInvasions::PayShare(PracticePlayer& player, int32_t stars, int32_t paidStars) {
    if (!_game.Squads().Of(player.Name)) return;
    const auto share = [&](const char* good) {
        return (TrophyOf(stars, good) - TrophyOf(paidStars, good)) * PracticeSquads::ShareOf(player) / 100;
    };
    const int32_t minerals = share("minerals"), uranium = share("uranium");
    if (minerals + uranium == 0) return;
    PracticeLetters(_game, player).AddShare({minerals, uranium}, "fsqc_trophy_info_title", "practice_trophy_part");
}

const PracticeFeature::Registered<PracticeInvasions> feature;

} // namespace
} // namespace orvanta

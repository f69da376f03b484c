/*
 * Produces a well-formed example of each realtime message, lets an Oddity alter one of them, and
 * sends the result to everybody. Sample fills any message type recursively with plausible values
 * taken from the first player. SoundNews collects the filled messages in a dictionary keyed by
 * broadcast name, and both routes build it anew: one lists the possible oddities in it, the other
 * applies those that are posted. A chat line is kept as a separate entry, because it travels as
 * text inside another message.
 */
#include "core/collections/DictionaryUtils.h"
#include "engine/base/Guid.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Peer.h"
#include "net/messages/DonationMessages.h"
#include "net/messages/InstantReplayMessages.h"
#include "net/messages/NoticeMessages.h"
#include "net/messages/SquadMessages.h"
#include "net/messages/SquadWarMessages.h"
#include "practice/Oddity.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeHub.h"
#include "practice/PracticePlayer.h"
#include "practice/squads/PracticeSquads.h"
#include "sync/records/ChatMessage.h"

namespace orvanta {
namespace {

using namespace Halvex;

// Gives every member something that the player's game takes for its own business.
class Sample {
public:
    // Keeps a reference to the player, so a Sample must not outlive him; here each one lives only
    // within a single call.
    Sample(const PracticePlayer& player, int32_t squad) : _player(player), _squad(squad) {}

    // Picks the value by type at compile time, and the order of the branches counts: names, ids
    // and the like come before the general cases, so that they get the player's own data and not a
    // mere sample. Optionals, Refs and lists are always given an element and filled further, so a
    // record type that contains itself would never come to an end. A type that fits no branch
    // keeps its value.
    template <class T> void Fill(T& value) const {
        if constexpr (std::is_same_v<T, UserName>)
            value = UserName(_player.Name);
        else if constexpr (std::is_same_v<T, UserUid>)
            value = UserUid(_player.Uid);
        else if constexpr (std::is_same_v<T, SquadId>)
            value = SquadId(_squad);
        else if constexpr (std::is_same_v<T, Locale>)
            value = Locale("en");
        else if constexpr (std::is_same_v<T, std::string>)
            value = "{}";
        else if constexpr (std::is_same_v<T, DateTime>)
            value = DateTime::UtcNow();
        else if constexpr (WirePrimitive<T>) {
            // Fills the bare value inside the wrapper and wraps it again: one around an integer
            // ends up holding 1.
            std::remove_cvref_t<decltype(value.AsPrimitive())> primitive{};
            Fill(primitive);
            value = T(std::move(primitive));
        } else if constexpr (IsMadeOf<T, std::optional>)
            Fill(value.emplace());
        else if constexpr (IsMadeOf<T, Ref>) {
            value = New<typename T::element_type>();
            Fill(*value);
        } else if constexpr (IsMadeOf<T, OrderedMap>)
            Fill(value["100"]);
        else if constexpr (requires { value.emplace_back(); })
            Fill(value.emplace_back());
        else if constexpr (std::is_enum_v<T>)
            value = T();
        else if constexpr (std::is_arithmetic_v<T>)
            value = T(1);
        else if constexpr (fields::isDescribed<T>)
            ForEachField(value, [&](std::string_view, auto& member) { Fill(member); });
    }

private:
    const PracticePlayer& _player;
    int32_t _squad;
};

// What the realtime server tells of its own accord, with odd values. /practice/odd/news lists them; what is posted to
// /practice/odd_news, a name in each line, is told at once.
class PracticeOddNews : public PracticeFeature {
public:
    explicit PracticeOddNews(const Server& server) : _game(server.Game), _hub(server.Hub) {
        server.Web.On("/practice/odd/news", [this](WebQuestion) {
            const std::string names =
                Strings::Join("\n", Oddity::NamesIn(SoundNews(), "news", /*numbersAreNames=*/true));
            return Task<WebAnswer>::Done(WebAnswer{.Body = Bytes(names.begin(), names.end())});
        });
        server.Web.On("/practice/odd_news", [this](WebQuestion question) {
            // Each line is applied to fresh news of its own, so several names in one post do not
            // add up. Lines that Oddity cannot read are passed over.
            for (const std::string& name :
                 Strings::Split(std::string(question.Body.begin(), question.Body.end()), '\n')) {
                if (const auto one = Oddity::Named(name)) Tell(*one);
            }
            return Task<WebAnswer>::Done(WebAnswer());
        });
    }

private:
    template <class Message> void Add(Dictionary& news, const Sample& sample, std::string_view broadcast) const {
        Message message;
        sample.Fill(message);
        // Encoding the message and reading it back gives the generic value a client would receive,
        // which is the form that oddities are applied to.
        news.Set(broadcast, MessageReader(EncodeMessage(message)).Any());
    }

    // Needs at least one player in the state; both routes depend on it.
    const PracticePlayer& FirstPlayer() const { return *_game.State().Players.begin()->second; }

    // The keys are the very names that Tell broadcasts under, so a new message needs only a line
    // here to be both listed and sent.
    Ref<Dictionary> SoundNews() const {
        const PracticePlayer& player = FirstPlayer();
        const Sample sample(player, _game.Squads().IdOf(player.Name));
        const auto news = New<Dictionary>();
        Add<UserJoinedResponse>(*news, sample, "OnUserOnlineInSquadGroup");
        Add<UserLeftResponse>(*news, sample, "OnUserOfflineInSquadGroup");
        Add<ChatAddMessageResponse>(*news, sample, "OnChatNewMessageInSquadChat");
        Add<ChatAddMessageResponse>(*news, sample, "OnChatNewMessageInGlobalChat");
        Add<OnlineUpdateResponse>(*news, sample, "OnOnlineUpdated");
        Add<UnitDonatedToSomeoneResponse>(*news, sample, "OnUnitDonatedToSomeone");
        Add<UnitDonatedToUsResponse>(*news, sample, "OnUnitDonatedToUs");
        Add<SquadKickedResponse>(*news, sample, "OnSquadKicked");
        Add<SquadJoinedResponse>(*news, sample, "OnSquadJoined");
        Add<SquadLeftResponse>(*news, sample, "OnSquadLeft");
        Add<SquadChangedResponse>(*news, sample, "OnSquadChanged");
        Add<SquadWarBattleResponse>(*news, sample, "OnSquadWarBattle");
        Add<SquadWarStateChangedResponse>(*news, sample, "OnSquadWarStateChanged");
        Add<ForceDisconnectResponse>(*news, sample, "OnForceDisconnect");
        Add<ForceReloadResponse>(*news, sample, "OnForceReload");
        Add<InGameNoticeResponse>(*news, sample, "OnInGameNotice");
        Add<InstantReplayStartResponse>(*news, sample, "OnInstantReplayStart");
        Add<InstantReplaySubscribeFromUserRequest>(*news, sample, "OnInstantReplaySubscribeFromUser");
        Add<InstantReplayUpdateForUserRequest>(*news, sample, "OnInstantReplayUpdate");
        Add<InstantReplayBattleMessageData>(*news, sample, "OnInstantReplayBattleMessage");
        // A chat line is a record and not a message of its own, so it is written field by field
        // and stored under a key that is no broadcast.
        const auto line = New<ChatMessage>();
        sample.Fill(*line);
        news->Set(ChatLine, WriteFields(*line));
        return news;
    }

    void Tell(const Oddity& one) {
        const Value news = one.In(SoundNews());
        const Value* odd = news.AsDictionary()->Find(one.SecondWord());
        // The entry can be missing if the name speaks of an unknown broadcast or if the oddity has
        // removed it.
        if (!odd) return;
        if (one.SecondWord() != ChatLine) return _hub.TellAll(one.SecondWord(), *odd);
        // The lines of a chat hold their record as a text.
        MessageEntry entry;
        // Fill would put "{}" into both texts, so it has to run before they are replaced by the
        // odd line.
        Sample(FirstPlayer(), /*squad=*/0).Fill(entry);
        entry.Message = entry.Payload = Json::Write(*odd);
        // Both rooms get the same entry, each time with a new Guid.
        for (const char* room : {"OnChatNewMessageInSquadChat", "OnChatNewMessageInGlobalChat"})
            _hub.TellAll(room, ChatAddMessageResponse{entry, Guid::Create().ToText()});
    }

    static constexpr const char* ChatLine = "line";
    PracticeGame& _game;
    PracticeHub& _hub;
};

const PracticeFeature::Registered<PracticeOddNews> feature;

} // namespace
} // namespace orvanta

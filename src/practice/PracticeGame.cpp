#include "practice/PracticeGame.h"

#include "config/ConfigLoader.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Guid.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Crypto.h"
#include "model/modifiers/ModifierValues.h"
#include "net/messages/SystemRequest.h"
#include "practice/PracticePlayer.h"

namespace orvanta {

using rules::Record;

static constexpr int32_t squadId = 1;

PracticeGame::PracticeGame(std::string serverUrl, std::string dataFolder, std::string contentFolder)
    : _statePath(dataFolder + "/players.json")
    , _content(std::move(contentFolder))
    , _rules(std::move(serverUrl))
    , _state(PracticeState::Load(_statePath)) {}

PracticeGame::~PracticeGame() = default;

Task<> PracticeGame::LoadRules() {
    _areRulesCurrent = false;
    co_await _rules.Load(_content.Versions());
    _areRulesCurrent = true;
}

Task<bool> PracticeGame::RefreshContent() {
    try {
        if (!_content.Refresh() && _areRulesCurrent) co_return false;
        co_await LoadRules();
        co_return true;
    } catch (const Error& mistake) { // in a file that somebody is writing at this moment
        zoLog::Error("PracticeGame", "The content can't be used: " + mistake.Message());
        co_return false;
    }
}

void PracticeGame::Save() const {
    _state->Save(_statePath);
}

int64_t PracticeGame::NowMilliseconds() const {
    return DateTime::UtcNow().UnixMilliseconds() + _state->ClockAhead * 1000;
}

Ref<PracticePlayer> PracticeGame::PlayerOf(const std::string& uid) {
    Ref<PracticePlayer>& player = _state->Players[uid];
    if (player) return player;
    player = New<PracticePlayer>();
    player->Uid = uid;
    player->Name = "Pilot " + std::to_string(1000 + (Strings::Hash(uid) & 0x7fffffff) % 9000);
    while (_state->Named(player->Name) != player.get()) player->Name += "I";
    player->World = _content.NewWorld(NowMilliseconds() / 1000);
    Save();
    return player;
}

const std::vector<std::string>& PracticeGame::ComputerMembers() {
    static const std::vector<std::string> names = {"Mirela", "Tarek"};
    return names;
}

// Commands

// Journeys step the client's clock, which then runs ahead of ours. Times that the client has seen must not come back.
void PracticeGame::FollowClock(int32_t at) {
    const int64_t ahead = at - NowMilliseconds() / 1000;
    if (ahead > 0) _state->ClockAhead += ahead;
}

std::string PracticeGame::Carry(PracticePlayer& player, const Dictionary& record) {
    const int32_t counter = record["_command_counter"].ToInt(), at = record["at"].ToInt();
    if (counter <= player.LastCommand) return ""; // it came before, and its answer was lost
    Dictionary& other = *FindPath(player.World.get(), {"user", "other"})->AsDictionary();
    const Value& lastAt = other["last_at"];
    if (!lastAt.IsNone() && at < lastAt.ToInt()) return "wrong_time";
    if (std::string error = _rules.Carry(player.World, record); !error.empty()) return error;
    FollowClock(at);
    player.LastCommand = counter;
    other.Set("last_command_counter", counter);
    other.Set("last_at", at);
    return "";
}

PracticeGame::Verdict PracticeGame::CarryAll(PracticePlayer& player, const SystemRequest& request) {
    if (request.UserId && *request.UserId != player.Uid) return {"wrong_user"};
    if (request.UidToken && *request.UidToken != TokenOf(player)) return {"wrong_user"};
    const std::string& current = _sessions[player.Uid].Id;
    const bool isOther = !current.empty() && request.SessionId && *request.SessionId != current;
    if (isOther && request.NeedWorld == 0) return {"session_is_over"};
    Verdict verdict;
    for (const std::string& text : request.StringifiedActions.value_or(std::vector<std::string>())) {
        int32_t number = 0;
        std::string error = "malformed_command";
        try {
            const Value record = Json::Read(text);
            if (const Dictionary* command = record.AsDictionary()) {
                number = (*command)["action_num"].IsNone() ? 0 : (*command)["action_num"].ToInt();
                error = Carry(player, *command);
                verdict.AsksForSquad |= (*command)["cmd"].ToText() == "squad_get_info";
            }
        } catch (const Error& mistake) {
            zoLog::Warn("PracticeGame", "A command can't be read: " + mistake.Message());
        }
        if (!error.empty()) return {error, number};
    }
    return verdict;
}

// Answers

// The same after a restart of the server: the client may still hold it.
std::string PracticeGame::TokenOf(const PracticePlayer& player) {
    const std::string& uid = player.Uid;
    return ToHex(HmacSha256(StartSettings::Binary("protocol_key"),
                            BytesView(reinterpret_cast<const uint8_t*>(uid.data()), uid.size())));
}

Ref<Dictionary> PracticeGame::Answer(PracticePlayer& player, const SystemRequest& request) {
    const Verdict verdict = CarryAll(player, request);
    const bool isStranger = verdict.Error == "wrong_user";
    const bool needsWorld = request.NeedWorld == 1 && !isStranger;
    Session& session = _sessions[player.Uid];
    const bool hasNews = session.Versions && session.Versions != _content.Versions();
    const bool hasCommands = request.StringifiedActions && !request.StringifiedActions->empty();
    if (needsWorld) session.Id = Guid::Create().ToText();
    if (hasCommands || needsWorld) Save(); // before the client hears of it
    if (verdict.Error.empty() && !verdict.AsksForSquad && !needsWorld && !hasNews && !NextPopups) return nullptr;

    const auto system = Record({{"v", 1},
                                {"request_num", request.RequestNum},
                                {"download_time", NowMilliseconds()},
                                {"session_id", session.Id},
                                {"user_id", player.Uid},
                                {"name", player.Name}});
    const auto answer = Record({{"system", system}});
    if (NextPopups) system->Set("popups", std::exchange(NextPopups, nullptr));
    if (!verdict.Error.empty()) {
        const auto errors = New<List>();
        errors->Add(Record({{"code", verdict.Error}, {"action_num", verdict.ActionNumber}}));
        system->Set("errors", errors);
    }
    system->Set("configs", _content.Versions());
    session.Versions = _content.Versions();
    if (verdict.AsksForSquad) AddSquad(*answer, *system);
    if (needsWorld) AddWorld(*answer, *system, player);
    return answer;
}

void PracticeGame::AddWorld(Dictionary& answer, Dictionary& system, PracticePlayer& player) {
    answer.Set("world", player.World);
    answer.Set("uid_token", TokenOf(player));
    answer.Set("remote_config", New<Dictionary>());
    answer.Set("actions_to_execute", Messages(player));
    AddSquad(answer, system);
}

Ref<List> PracticeGame::Messages(const PracticePlayer& player) {
    const auto messages = New<List>();
    const Dictionary* gifts = StaticDependenciesHolder::ConfigLoader->Section({"gifts"});
    if (gifts == nullptr) return messages;
    for (const auto& [id, gift] : *gifts) {
        const Value* taken = FindPath(player.World.get(), {"user", "gifts", id});
        if (taken != nullptr && taken->ToInt() != 0) continue;
        messages->Add(Record({{"action_id", Strings::ParseInt(id).value_or(0)},
                              {"inbox", true},
                              {"cmd", "take_gift"},
                              {"object_code", 40101},
                              {"object_id", 1},
                              {"gift", id},
                              {"inbox_params", (*gift.AsDictionary())["inbox_params"]}}));
    }
    return messages;
}

void PracticeGame::AddSquad(Dictionary& answer, Dictionary& system) const {
    const auto badge = Record({{"dc", 0}, {"bc", 40090160}, {"ic", 240240240}, {"b", "back_1"}, {"i", "icon_1"}});
    const auto members = New<List>();
    const auto add = [&](const std::string& name, const std::string& uid, int32_t role) {
        members->Add(Record({{"name", name}, {"uid", uid}, {"type", role}, {"level", 1}, {"fame", 100}}));
    };
    for (const std::string& name : ComputerMembers()) add(name, "computer-" + name, members->Count() == 0 ? 0 : 2);
    for (const auto& [uid, player] : _state->Players) add(player->Name, uid, 2);

    const auto squad = Record({{"id", squadId}, {"name", "First Light"}, {"badge", badge}, {"lvl", 1}, {"exp", 0}});
    const Ref<Dictionary> details = squad->Copy();
    details->Set("description", "They hold the line where the sun comes up.");
    details->Set("members", members);
    details->Set("members_count", members->Count());
    squad->Set("role", 2);
    system.Set("squad_id", squadId);
    answer.Set("squad", squad);
    answer.Set("squads", Record({{std::to_string(squadId), details}}));
}

Ref<Dictionary> PracticeGame::OpponentWorld() const {
    return _content.NewWorld(NowMilliseconds() / 1000);
}

} // namespace orvanta

/*
 * Counts refusals by command and target, and tells callers which commands to hold back. Learn
 * takes each sent batch with its answer and raises or erases counts; IsHopeless reads them with
 * the same key. Both go by real time.
 */
#include "sync/queue/RefusedCommands.h"

#include "core/log/zoLog.h"
#include "engine/base/tasks/Time.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {

static constexpr int32_t mostRefusals = 2;
static constexpr float startSeconds = 60; // what is refused later, the player has ordered
static constexpr float nextStartSeconds = 120;

RefusedCommands& RefusedCommands::Instance() {
    static RefusedCommands commands;
    return commands;
}

static std::string KeyOf(std::string_view command, const Dictionary& parameters) {
    std::string key(command);
    for (const char* name : {"object_code", "object_id", "quest_id"}) key += ' ' + parameters[name].ToText();
    return key;
}

void RefusedCommands::Learn(const std::vector<Ref<Dictionary>>& sent, const SyncData* answer) {
    static const std::vector<Ref<Errors>> none;
    const std::vector<Ref<Errors>>& errors = answer && answer->system ? answer->system->errors : none;
    const float now = Time::Real();
    if (answer && answer->world) _worldCame = now;
    // Without errors there is work only if something was counted before. With errors, a world that
    // came at 100 s lets refusals count up to 160 s.
    if (errors.empty() ? _refusals.empty() : now > _worldCame + startSeconds) return;
    for (const Ref<Dictionary>& record : sent) {
        const std::string key = KeyOf((*record)["cmd"].ToText(), *record);
        const int32_t number = (*record)["action_num"].AsInt().value_or(0);
        // After the others the player stays where he is.
        const bool isRefused = std::ranges::any_of(errors, [number](const Ref<Errors>& error) {
            return error->action_num == number && number != 0 && !error->notify_only;
        });
        if (!isRefused) {
            // Only an answer free of errors clears a count; beside another command's error it
            // stays.
            if (errors.empty()) _refusals.erase(key);
            continue;
        }
        Refusals& refusals = _refusals[key];
        refusals.Last = now;
        // Equality, not >=, so the warning is logged once for each count.
        if (++refusals.Count == mostRefusals) zoLog::Warn("RefusedCommands", "The server always refuses " + key);
    }
}

bool RefusedCommands::IsHopeless(std::string_view command, const Dictionary& parameters) const {
    if (_refusals.empty()) return false;
    const auto found = _refusals.find(KeyOf(command, parameters));
    // Refused twice, the last time at 30 s, a command is held back until 150 s.
    return found != _refusals.end() && found->second.Count >= mostRefusals &&
           Time::Real() < found->second.Last + nextStartSeconds;
}

} // namespace orvanta

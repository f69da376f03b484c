/*
 * Counts events by name in one table, which ToJson writes out. They come either in batches from
 * the hub or as an enciphered post, and both build the same path of section, type, subtype and
 * name, so an event adds to one count whichever way it came.
 */
#include "practice/PracticeStatistics.h"

#include "core/settings/StartSettings.h"
#include "engine/base/Error.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Compression.h"
#include "engine/outside/Crypto.h"
#include "net/messages/StatisticsMessages.h"

namespace orvanta {

void PracticeStatistics::Take(const Halvex::SendStatisticsRequest& batch) {
    for (const auto& event : batch.SectionedEvents.value_or(std::vector<Halvex::SectionedEvent>())) {
        // A missing word becomes an empty text, so a path has four parts in a fixed order.
        const std::string path[] = {event.Section.value_or(""), event.Type.value_or(""), event.Subtype.value_or(""),
                                    event.Name.value_or("")};
        ++_counts[Strings::Join("/", path)];
    }
    for (const auto& event : batch.GenericEvents.value_or(std::vector<Halvex::GenericEvent>())) {
        ++_counts["event " + std::to_string(event.EventId)];
    }
}

bool PracticeStatistics::TakePost(BytesView body) {
    try {
        Bytes plain;
        // Deciphering with other keys or unzipping the result may throw, which the handler below
        // turns into false.
        GUnzip(DecryptAesCbc(body, StartSettings::Binary("protocol_key"), StartSettings::Binary("protocol_iv")), plain);
        const Value post = Json::Read({reinterpret_cast<const char*>(plain.data()), plain.size()});
        const Value* stats = FindPath(post.AsDictionary(), {"stats"});
        // A post that can be read but has no list of stats is refused too, and nothing is counted.
        if (!stats || !stats->AsList()) return false;
        for (const Value& stat : *stats->AsList()) {
            std::string path[4];
            for (size_t i = 0; const char* key : {"section", "type", "subtype", "name"}) {
                const Value* word = FindPath(stat.AsDictionary(), {key});
                path[i++] = word ? word->ToText() : "";
            }
            ++_counts[Strings::Join("/", path)];
        }
        return true;
    } catch (const std::exception&) {
        // Who sent it has other keys.
        return false;
    }
}

std::string PracticeStatistics::ToJson() const {
    const auto counts = New<Dictionary>();
    for (const auto& [name, count] : _counts) counts->Set(name, count);
    return Json::Write(counts);
}

} // namespace orvanta

/*
 * Turns JSON into sync records and back, and answers small questions about war state, sales and
 * equality. Reading is lenient: a misfit is logged and the rest of the data is kept, but a misfit
 * in the request number throws. DeserializeFromString only parses the text and leaves these rules
 * to FromValue.
 */
#include "sync/records/SyncData.h"

#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/LenientReader.h"
#include "engine/base/text/Json.h"
#include "model/world/LibModel.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/Attack.h"
#include "sync/records/MatchMakingDebug.h"
#include "sync/records/SquadEvent.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadTournament.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {

SyncData::SyncData() = default;
SyncData::~SyncData() = default;

Ref<SyncData> SyncData::DeserializeFromString(std::string_view json) {
    return FromValue(Json::Read(json));
}

// The list of what was refused, or one of it. Who can't read that must not take it for accepted.
static bool IsVerdict(std::string_view path) {
    constexpr std::string_view errors = "system/errors";
    // Accepts system/errors and system/errors/3, but not system/errors/3/code: a misfit inside an
    // entry still leaves that entry in the list.
    return path.starts_with(errors) && path.find('/', errors.size() + 1) == path.npos;
}

Ref<SyncData> SyncData::FromValue(const Value& json) {
    auto data = New<SyncData>();
    LenientReader reader;
    reader.Read(fields::DictionaryOf(json), *data);
    // Misfits are judged after the whole read, so one bad field doesn't stop the others from being
    // filled.
    for (const auto& [path, problem] : reader.Misfits) {
        const std::string line = path + " does not fit: " + problem;
        if (path == "system/request_num") throw ConversionError(line); // It may be the answer to any request.
        zoLog::Error("SyncData", line);
        // A blank entry stands in for the unreadable one, so the error list isn't empty.
        if (IsVerdict(path)) data->system->errors.push_back(New<Errors>());
    }
    return data;
}

Value SyncData::ToValue() const {
    return WriteFields(*this);
}

bool SyncData::WarStateIsActiveOrResults(SquadWarState state) {
    return state == SquadWarState::active || state == SquadWarState::results;
}

bool SyncData::WarStateIsActiveOrPreparing(SquadWarState state) {
    return state == SquadWarState::active || state == SquadWarState::preparing;
}

bool SyncData::WarStateIsActiveOrPreparingOrResults(SquadWarState state) {
    return WarStateIsActiveOrPreparing(state) || state == SquadWarState::results;
}

std::string SyncData::GetSaleType() const {
    // When flags are present their sale type wins, even if it is empty.
    return flags ? flags->sale_type : GetSaleTypeFromModel();
}

std::string SyncData::GetSaleTypeFromModel() {
    const int32_t until =
        StaticDependenciesHolder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "other", "generic_sale");
    // The stored value is an end time in server seconds. At exactly that second the sale is
    // already over, and the result is empty.
    return until > StaticDependenciesHolder::SyncQueue->ServerTimeSec() ? NameOf(SaleTypes::generic_sale) : "";
}

bool SquadWarInfo::Equals(const SquadWarInfo* p1, const SquadWarInfo* p2) {
    if (!p1 || !p2) return p1 == p2;
    return p1->id == p2->id && p1->prepare == p2->prepare && p1->start == p2->start && p1->end == p2->end;
}

bool SquadWarResponse::Equals(const SquadWarResponse* p1, const SquadWarResponse* p2) {
    if (!p1 || !p2) return p1 == p2;
    // Either war may be missing; two missing ones count as equal.
    return SquadWarInfo::Equals(p1->current.get(), p2->current.get()) &&
           SquadWarInfo::Equals(p1->last.get(), p2->last.get()) && p1->our_world == p2->our_world;
}

} // namespace orvanta

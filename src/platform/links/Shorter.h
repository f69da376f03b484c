#pragma once

#include "engine/base/Describe.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class Uri;

struct LinkDataResponse { // what the link service knows of a short link
    std::string CreatedAt, Query, Uid, TrackID;
    Ref<Dictionary> Info;
    static constexpr DataName DataNames[] = {
        {"CreatedAt", "created_at"}, {"Query", "query"}, {"Uid", "uid"}, {"TrackID", "track_id"}, {"Info", "info"}};
    BOOST_DESCRIBE_CLASS(LinkDataResponse, (), (CreatedAt, Query, Uid, TrackID, Info), (), ())
};

struct RequestLinkDataResponse { // one of the two
    std::string Error;
    std::optional<orvanta::LinkDataResponse> LinkDataResponse;
};

// One link for one share: long at first, short as soon as the link service has given one.
class Shorter : public RefCounted {
public:
    static constexpr int32_t CreateLinkTimeoutSeconds = 10;

    Shorter(std::string_view game, std::string_view uid, std::string_view key, std::string_view platform,
            std::string_view query, std::string_view info);
    ~Shorter() override;

    Task<> CreateLink(); // never fails: without an answer the long link stays
    const std::string& CurrentUrl() const { return _currentUrl; }
    static Task<RequestLinkDataResponse> RequestLinkData(Uri link); // never fails

private:
    Bytes _data;
    std::string _currentUrl;
};

} // namespace orvanta

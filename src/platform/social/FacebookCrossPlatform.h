#pragma once

#include "engine/base/Describe.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

// Asks Facebook with a token that was got elsewhere, where its own package does not run. The token never reaches a log.
class FacebookCrossPlatform : public RefCounted {
public:
    struct FetchMeResponseData {
        std::string Error; // "" on success
        std::string Id, Name;
        bool IsError() const { return !Error.empty(); }
    };
    explicit FacebookCrossPlatform(std::string token) : _token(std::move(token)) {}

    Task<FetchMeResponseData> FetchMe(); // never fails: see Error
    static std::string AddressOf(std::string_view query, const std::vector<std::string>& fields);

private:
    std::string _token;
};

} // namespace orvanta

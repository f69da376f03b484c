#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Describe.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

// Asks Facebook with a token that was got elsewhere, where its own package does not run. The token never reaches a log.
class FacebookCrossPlatform : public RefCounted {
public:
    struct ResponseData {
        std::string Error; // "" on success
        bool IsError() const { return !Error.empty(); }
        BOOST_DESCRIBE_CLASS(ResponseData, (), (), (), ())
    };
    struct FetchMeResponseData : ResponseData {
        std::string Id, Name;
        static constexpr DataName DataNames[] = {{"Id", "id"}, {"Name", "name"}};
        BOOST_DESCRIBE_CLASS(FetchMeResponseData, (ResponseData), (Id, Name), (), ())
    };
    explicit FacebookCrossPlatform(std::string token) : _token(std::move(token)) {}

    // These two never fail: see Error.
    Task<FetchMeResponseData> FetchMe();
    template <class T> Task<T> GraphRequest(std::string query, std::vector<std::string> fields) {
        T answer;
        answer.Error = co_await Ask(std::move(query), std::move(fields),
                                    [&answer](const Dictionary& from) { ReadFields(from, answer); });
        co_return answer;
    }
    static std::string GetFieldsStr(const std::vector<std::string>& fields);

private:
    Task<std::string> Ask(std::string query, std::vector<std::string> fields, Callback<void(const Dictionary&)> read);

    std::string _token;
};

} // namespace orvanta

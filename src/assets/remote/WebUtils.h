#pragma once

#include "engine/base/Callback.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Routine.h"

namespace orvanta {

class Texture2D;

class WebUtils {
public:
    using Query = OrderedMap<std::string, std::string>;
    static Query ParseQuery(std::string_view queryString); // the same key twice is an error
    static Query parseURL(std::string_view url);           // what follows its one "?"
    static std::string toQueryString(const Query& query);
    static bool KeepsSecrets(std::string_view url); // is encrypted on the way, or never leaves this machine
    static bool CheckSupportedExternalImage(std::string_view url); // PNG or JPEG, by name
    // Ends by calling the handler with the picture or none; it belongs to the handler then.
    static Routine fetchImageAtUrl(std::string url, Callback<void(Handle<Texture2D>)> completionHandler);
};

struct IntegrationUrlData {
    std::string GameRecipient; // the partner game's code
    std::string GoUrl;
};

class IntegrationUrlGenerator {
public:
    static void GenerateUrl(const IntegrationUrlData& data, const Callback<void(const std::string&)>& cb);
};

} // namespace orvanta

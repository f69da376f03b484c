#pragma once

#include "engine/base/Callback.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Routine.h"

namespace orvanta {

class Texture2D;

class WebUtils {
public:
    using Query = OrderedMap<std::string, std::string>;
    // The same key twice is an error.
    static Query ParseQuery(std::string_view queryString);
    // Parses what follows the one "?" of the address.
    static Query parseURL(std::string_view url);
    static std::string toQueryString(const Query& query);
    // Whether the address is encrypted on the way, or never leaves this machine.
    static bool KeepsSecrets(std::string_view url);
    // Accepts PNG and JPEG, by the name.
    static bool CheckSupportedExternalImage(std::string_view url);
    // Ends by calling the handler with the picture or none; it belongs to the handler then.
    static Routine fetchImageAtUrl(std::string url, Callback<void(Handle<Texture2D>)> completionHandler);
};

struct IntegrationUrlData {
    // The code of the partner game.
    std::string GameRecipient;
    std::string GoUrl;
};

class IntegrationUrlGenerator {
public:
    static void GenerateUrl(const IntegrationUrlData& data, const Callback<void(const std::string&)>& cb);
};

} // namespace orvanta

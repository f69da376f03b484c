#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// A JSON object in a file that the player must not lose: the version before the last write stays beside it.
class KeptJson {
public:
    // None when there is no version. A damaged file is set aside. For it or a lost one the earlier version is used, and
    // told of; without a whole version it throws a FileError. What `take` raises an error for is damaged, too.
    using Take = std::function<void(const Dictionary& tree)>;
    static Ref<Dictionary> Read(const std::string& path, const Take& take = nullptr);
    static void Write(const std::string& path, std::string_view text);
    static void Delete(const std::string& path);
};

} // namespace orvanta

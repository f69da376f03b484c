#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// The files of content/config, joined and written out as the client reads them. The README there tells the notation.
class PracticeConfig {
public:
    // A variant is written like a file, and replaces what the files say. Events take place in the week of `now`.
    explicit PracticeConfig(const std::string& folder, const Dictionary* variant = nullptr, int64_t now = 0);
    static int64_t StartOfWeek(int64_t now);
    static int64_t NextOf(int64_t weekly, int64_t now); // after now: events recur by the week

    const Ref<Dictionary>& Sections() const { return _sections; }
    const std::vector<std::string>& Conflicts() const { return _conflicts; } // where two files differ

private:
    void Join(Dictionary& all, const Dictionary& file, const std::string& place);

    Ref<Dictionary> _sections = New<Dictionary>();
    std::vector<std::string> _conflicts;
};

} // namespace orvanta

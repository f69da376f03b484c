#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// A class of things is written once, with rules for how it grows. The client wants one entry for each level.
class PracticeLevels {
public:
    explicit PracticeLevels(const Dictionary* kinds) : _kinds(kinds) {} // Kinds hold what many classes share.

    void Expand(std::string_view key, const Dictionary& written, Dictionary& section) const;

private:
    Ref<Dictionary> WithKinds(const Dictionary& written, int32_t depth) const;

    const Dictionary* _kinds;
};

} // namespace orvanta

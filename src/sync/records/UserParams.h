#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

// How a player is shown beside his name.
class UserParams : public RefCounted {
public:
    bool hasGoldenPass = false;
    std::optional<int32_t> ccLevel;

    // The name, marked for a holder of the golden pass.
    std::string GetNameWidthGoldenPassTag(std::string_view name) const;
    static std::string NameWithTag(const Ref<UserParams>& params, std::string_view name); // also without parameters

    BOOST_DESCRIBE_CLASS(UserParams, (), (hasGoldenPass, ccLevel), (), ())
};

} // namespace orvanta

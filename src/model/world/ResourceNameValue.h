#pragma once

namespace orvanta {

struct ResourceNameValue {
    std::string Name;
    int32_t Value = 0;
    bool operator==(const ResourceNameValue&) const = default;
};

} // namespace orvanta

#pragma once

namespace orvanta {

struct ResourceNameValue { // an amount of a resource
    std::string Name;
    int32_t Value = 0;
    bool operator==(const ResourceNameValue&) const = default;
};

} // namespace orvanta

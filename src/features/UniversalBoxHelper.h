#pragma once

namespace orvanta {

class UniversalBoxHelper {
public:
    int32_t GetUniversalBoxId(std::string_view boxId) const; // 0: there is no such box
};

} // namespace orvanta

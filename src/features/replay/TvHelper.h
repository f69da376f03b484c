#pragma once

namespace orvanta {

class TvHelper {
public:
    void IncreaseSharingReplayCount(std::string_view ident);
    void IncreaseViewCount(std::string_view ident);
    int32_t NewAttacksCount() const;
};

} // namespace orvanta

#pragma once

namespace orvanta {

class MicroPassHelper { // small passes
public:
    bool HasSpecialNickName() const;
    std::vector<int32_t> GetAvailablePresaleCodes() const; // They stand in the order of the passes' buttons.
    void UpdateMicroPasses(bool reset);
};

} // namespace orvanta

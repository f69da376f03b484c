#pragma once

namespace orvanta {

class MicroPassButtonData;
class MicroPassesButtonsData;

class MicroPassHelper { // small passes
public:
    bool HasSpecialNickName() const;
    std::vector<int32_t> GetAvailablePresaleCodes() const; // They stand in the order of the passes' buttons.
    void UpdateMicroPasses(bool reset);
    Ref<MicroPassesButtonsData> GetMicroPassesButtons();
    Ref<MicroPassButtonData> GetMicroPassesButton(int32_t code); // It may give none.
};

} // namespace orvanta

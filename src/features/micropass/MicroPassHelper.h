#pragma once

#include "model/world/Label.h"

namespace orvanta {

class MicroPassButtonData;
class MicroPassesButtonsData;

struct MicroPassesLocalPushesDataResult { // what the scripts want to remind of
    struct Push {
        int32_t At = 0; // server seconds
        Label Message;
        BOOST_DESCRIBE_CLASS(Push, (), (At, Message), (), ())
    };
    std::vector<Push> Pushes;
    BOOST_DESCRIBE_CLASS(MicroPassesLocalPushesDataResult, (), (Pushes), (), ())
};

class MicroPassHelper { // small passes
public:
    bool HasSpecialNickName() const;
    MicroPassesLocalPushesDataResult LuaGetGetLocalPushesData();
    std::vector<int32_t> GetAvailablePresaleCodes() const; // They stand in the order of the passes' buttons.
    void UpdateMicroPasses(bool reset);
    Ref<MicroPassesButtonsData> GetMicroPassesButtons();
    Ref<MicroPassButtonData> GetMicroPassesButton(int32_t code); // It may give none.
};

} // namespace orvanta

#pragma once

namespace orvanta {

class MicroPassHelper;

class NickNameHelper {
public:
    explicit NickNameHelper(MicroPassHelper& microPassHelper) : _microPassHelper(microPassHelper) {}
    bool GoldNickName() const; // The golden pass and some micro passes show the player's name in gold.

private:
    MicroPassHelper& _microPassHelper;
};

} // namespace orvanta

#pragma once

namespace orvanta {

class NickNameHelper {
public:
    bool GoldNickName() const;
};

} // namespace orvanta

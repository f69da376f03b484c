#pragma once

namespace orvanta {

class MicroPassHelper { // small passes
public:
    bool HasSpecialNickName() const;
};

} // namespace orvanta

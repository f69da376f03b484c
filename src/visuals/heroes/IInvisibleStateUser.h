#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

enum class InvisibleStateType : int32_t { UNDEFINED = 0, VISIBLE = 1, INVISIBLE = 2 };

// The view of a unit that hides.
class IInvisibleStateUser {
public:
    virtual void SetInvisibleState(InvisibleStateType state) = 0;

protected:
    ~IInvisibleStateUser() = default;
};

} // namespace orvanta
